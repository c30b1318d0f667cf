namespace Velorn.Game.Player;

/// <summary>The first moments of a chapter: who speaks, and which door stands open.</summary>
public sealed partial class Controls
{
    public SceneObject? firstDoor;
    public SceneObject? firstDoorKeypad;

    /// <summary>The first level's first door was asked to unlock.</summary>
    internal bool firstDoorUnlockRequested;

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

    /// <summary>The player has looked around: the way out wakes up. Who has been here before need not type.</summary>
    public void UnlockFirstDoor()
    {
        AllowAndShowPauseButton();
        firstDoorKeypad?.SetActive(true);
        if (!Journey.Level.BeginsStory)
        {
            firstDoor?.Send("Activate");
            return;
        }
        var birthYear = GameProgress.BirthYear.Value;
        if ((OptionsController.speedRunMode || MenuController.m_demo) && (birthYear.Length > 0 || MenuController.m_demo)
            && firstDoorKeypad?.Get<InterrupteurController>() is { } keypad)
            SolveFirstKeypad(keypad, birthYear);
    }

    private static void SolveFirstKeypad(InterrupteurController keypad, string birthYear)
    {
        foreach (var one in keypad.objectsToEnableOnly)
            one.SetActive(true);
        foreach (var one in keypad.objectsToActivate)
        {
            if (one.Get<KeycodeController>() is not { } code)
                continue;
            code.SendWinEvents();
            code.SendWinEvents2();
        }
        keypad.IsNowUnusable();
        keypad.UpdateKeypadInputText(birthYear);
        keypad.KeypadIsAlreadySuccessful();
        keypad.CallLater("DisableAssociatedPointLight", 0.1f);
        keypad.CallLater("DisableAssociatedPointLight", 1);
    }
}
