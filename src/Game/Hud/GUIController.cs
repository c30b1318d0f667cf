namespace Velorn.Game.Hud;

/// <summary>
/// The older of the two layers over a level, drawn anew each frame and over everything: full-screen colours, the touch
/// joysticks and the first lessons of a touch screen.
/// </summary>
public sealed partial class GUIController : Component
{
    private static GUIController? instance;

    public static bool onOptionsMenu;

    /// <summary>The level's overlay, or none.</summary>
    public static GUIController? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate() => instance = this;

    protected override void OnStart() => UpdateScreenSize();

    /// <summary>What it told the HUD to show is this level's.</summary>
    protected override void OnDisable()
    {
        if (tutorialPlace > 0)
            InGameUIManager.Instance.ShowLesson("", 0);
    }

    protected override void OnLateFrame()
    {
        FollowFingers();
        StepFade();
        StepScreenLayer();
        StepFlash();
        StepTutorial();
    }

    protected override void OnDraw(ImmediateDrawing draw)
    {
        if (Controls.Instance is { pause: true })
            return;
        if (Controls.Instance is not { inKinematic: true })
        {
            DrawJoysticks(draw);
            DrawFlash(draw);
            DrawScreenLayer(draw);
        }
        DrawFade(draw);
    }

    /// <summary>The chapter's card; and a little later the player may pause.</summary>
    internal void ShowChapterText()
    {
        if (Controls.Instance is { Journey.Level.BeginsStory: false } player)
        {
            player.DisplayHealthBar(false);
            CallLater(nameof(ShowPauseButton), 5);
        }
        InGameUIManager.Instance.ShowChapterText();
    }

    public void ShowPauseButton()
    {
        Controls.Instance?.AllowAndShowPauseButton();
        InGameUIManager.Instance.ShowMobileControls(true);
        InGameUIManager.Instance.ShowJumpHelp(true, false);
    }

    public void ActivateObjective(string objectiveToActivate, bool accomplishPrevious) =>
        InGameUIManager.Instance.DisplayObjective(objectiveToActivate, false, accomplishPrevious, "", -1, false, "");

    public void AccomplishObjective(string objectiveToAccomplish, string newObjectiveToActivate, bool accomplishAllPrevious) =>
        InGameUIManager.Instance.DisplayObjective(newObjectiveToActivate, false, accomplishAllPrevious, objectiveToAccomplish, -1, false, "");

    public void PlayPressed() => Controls.Instance?.SetPause(false);

    /// <summary>The stick is as large on every screen as it is drawn, and one that stays in its place as large as the player wants it.</summary>
    public void UpdateScreenSize()
    {
        var scale = Controls.StaticMoveJoy ? ControlPlaces.Of(ControlsLayoutElement.ControlType.STATIC_MOVE_JOY).Size / ControlPlaces.StickSize : 1;
        movementJoystick.scaleCenter = movementJoystick.scaleDynamic = scale;
        movementJoystick.dynamicRadius = World.Display.Width * JoystickSize / 2 * scale;
    }
}
