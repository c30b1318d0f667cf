namespace Velorn.Game.Hud;

/// <summary>The older overlay: full-screen fades and flashes, the touch joysticks, text layers.</summary>
public sealed partial class GUIController : Component
{
    private static GUIController? instance;

    public static bool onOptionsMenu;

    public Joystick movementJoystick = new() { type = JoystickType.Movement };
    public Joystick cameraJoystick = new() { type = JoystickType.Camera };

    public string activeScreenLayer = "";
    public string activeTutorial = "";

    /// <summary>The full-screen fades are drawn.</summary>
    public bool fadesVisible = true;

    /// <summary>The level's overlay, or none.</summary>
    public static GUIController? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate() => instance = this;

    protected override void OnLateFrame()
    {
        FollowFingers();
        StepFade();
    }

    public void ShowJoystick(JoystickType type, Vector2 position) => StickOf(type).Show(position);

    public void HideJoystick(JoystickType type) => StickOf(type).Hide();

    public void ShowScreenLayer(string type) => activeScreenLayer = type;

    public void HideScreenLayer(string type)
    {
        if (activeScreenLayer == type)
            activeScreenLayer = "";
    }

    public void SetLayerScreenText(string newText) { }

    public void ShowTutorial(string type, string stringToShow, bool freezeGame) => activeTutorial = type;

    public void RemoveTutorial(string type)
    {
        if (activeTutorial == type)
            activeTutorial = "";
    }

    public bool IsActiveTutorial(string type) => activeTutorial == type;

    public void ActivateObjective(string objective, bool accomplishPrevious) { }

    public void AccomplishObjective(string objective, string next, bool accomplishAllPrevious) =>
        InGameUIManager.Instance.DisplayObjective(next, false, accomplishAllPrevious, objective, 0, false, "");

    public void PlayPressed() => Controls.Instance?.SetPause(false);

    public void ShowPauseButton()
    {
        if (Controls.Instance is { } player)
            player.pauseButtonAllowed = true;
    }

    public void UpdateScreenSize() { }

    private Joystick StickOf(JoystickType type) =>
        type == JoystickType.Movement ? movementJoystick : cameraJoystick;
}
