namespace Velorn.Game.Player;

/// <summary>What each chapter changes when it starts: what the player owns, who speaks, which door stands open.</summary>
public sealed partial class Controls
{
    public SceneObject? firstDoor;
    public SceneObject? firstDoorKeypad;

    /// <summary>The first level's first door was asked to unlock.</summary>
    internal bool firstDoorUnlockRequested;

    private void PrepareChapter(string checkpoint)
    {
        if (currentLevel != 2)
            return;
        if (checkpoint == Journey.StartCheckpoint)
        {
            Hud.PlayDialog(["WhatsThisPlace1", "WhatsThisPlace2", "WhatsThisPlace3", "WhatsThisPlace4",
                "WhatsThisPlace5"], 1, true, false, false, false, null);
            Hud.ShowJumpHelp(true, false);
        }
        else if (checkpoint == "Room1A")
        {
            OpenCH2FirstDoor();
        }
    }

    /// <summary>The last chapter and its ending: empty hands but for the blowtorch.</summary>
    internal void InitializeLevel5()
    {
        var isTreeEnding = currentLevel == MenuController.treeEndingChapterNumber;
        if (Journey.IsAtStart && !isTreeEnding)
            CallLater(nameof(Level5StartDialogs), 1);
        if (!Journey.IsAtStart && !Journey.Loadout.HasFlag(Loadout.SoulEffects))
        {
            AllowJumpHelp();
            Hud.ShowMobileControls(true);
            canJump = true;
        }
        m_floorTypeOverride = m_previousFloorType = isTreeEnding ? FootStepController.FloorType.ROCKS : FootStepController.FloorType.WOOD;
    }

    internal void Level5StartDialogs() =>
        Hud.PlayDialog(["OpenWhiteDoor1", "OpenWhiteDoor2", "OpenWhiteDoor3"], 0, true, false, false, false, null);

    private static void AllowJumpHelp()
    {
        Hud.jumpHelpAuthorized = true;
        Hud.SaveJumpHelpAuthorizedState();
        Hud.ShowJumpHelp(true, true);
    }

    public void OpenCH2FirstDoor()
    {
        if (World.Find("Portes/PorteDebut")?.Get<PorteScript>() is not { } door)
            return;
        door.CancelCalls(nameof(PorteScript.Activate));
        door.CancelCalls(nameof(PorteScript.Open));
        door.CallLater(nameof(PorteScript.Open), 1);
    }

    public void OnNewSpeedrunModeChangedNowInGame()
    {
        if (OptionsController.speedRunMode && currentLevel == 2)
            OpenCH2FirstDoor();
    }

    /// <summary>The player has looked around: the way out wakes up. Who has been here before need not type.</summary>
    public void UnlockFirstDoor()
    {
        AllowAndShowPauseButton();
        firstDoorKeypad?.SetActive(true);
        if (currentLevel != 1)
        {
            firstDoor?.Send("Activate");
            return;
        }
        var birthYear = VelornSave.GetString("Player_Birth_Year", "", true);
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
