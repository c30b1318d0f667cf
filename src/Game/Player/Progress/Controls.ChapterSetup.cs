namespace Velorn.Game.Player;

/// <summary>The first moments of a chapter: who speaks, and which door stands open.</summary>
public sealed partial class Controls
{
    public SceneObject? firstDoor;
    public SceneObject? firstDoorKeypad;

    private readonly FirstLesson firstLesson;

    /// <summary>Nobody is taught who plays for the time or has seen it all.</summary>
    internal static bool SkipsLessons => OptionsController.speedRunMode || OptionsController.disableCutscenes;

    private void PrepareChapter()
    {
        if (Journey.IsAtStart && Journey.Level.Greeting.Length > 0)
            CallLater(nameof(Greet), 1);
    }

    internal void Greet()
    {
        PlayDialog(Journey.Level.Greeting, 0, true, false);
        Hud.ShowJumpHelp(true, false);
    }

    internal static void AllowJumpHelp()
    {
        Hud.jumpHelpAuthorized = true;
        Hud.SaveJumpHelpAuthorizedState();
        Hud.ShowJumpHelp(true, true);
    }

    public void OpenCH2FirstDoor() => World.Find("Portes/PorteDebut")?.Get<PorteScript>()?.OpenSoon();

    public void OnNewSpeedrunModeChangedNowInGame()
    {
        if (OptionsController.speedRunMode)
            OpenCH2FirstDoor();
    }

    /// <summary>The player has looked around: the way out wakes up.</summary>
    public void UnlockFirstDoor()
    {
        AllowAndShowPauseButton();
        firstDoorKeypad?.SetActive(true);
        if (!Journey.Level.BeginsStory)
        {
            firstDoor?.Send("Activate");
            return;
        }
        FirstLesson.SolveKeypad(firstDoorKeypad);
    }
}
