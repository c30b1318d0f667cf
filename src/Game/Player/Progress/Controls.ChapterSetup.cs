namespace Velorn.Game.Player;

/// <summary>The beginning of a chapter: greetings and the first door.</summary>
public sealed partial class Controls
{
    public SceneObject? firstDoor;
    public SceneObject? firstDoorKeypad;

    /// <summary>No lessons in speed runs or in a new game after an ending.</summary>
    internal static bool SkipsLessons => OptionsController.speedRunMode || OptionsController.disableCutscenes;

    private void PrepareChapter()
    {
        if (Journey.IsAtStart && Journey.Level.Greeting.Length > 0)
            CallLater(nameof(Greet), 1);
    }

    internal void Greet()
    {
        Hud.PlayDialog(Journey.Level.Greeting, canRepeat: true);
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

    /// <summary>The player has looked around: the first door opens.</summary>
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
