namespace Velorn.Game.Player;

/// <summary>What each chapter changes when it starts: what the player owns, who speaks, which door stands open.</summary>
public sealed partial class Controls
{
    /// <summary>From this place among the first chapter's checkpoints on, the taser has been found.</summary>
    private const int FirstCheckpointWithTaser = 8;

    public SceneObject? firstDoor;
    public SceneObject? firstDoorKeypad;

    /// <summary>The first level's first door was asked to unlock.</summary>
    internal bool firstDoorUnlockRequested;

    private void PrepareChapter(string checkpoint)
    {
        switch (currentLevel)
        {
            case 1 when !HasItem("Has_Gun"):
                GiveTaserIfPassed(checkpoint);
                break;
            case 2:
                if (IsLevelStart(checkpoint))
                {
                    SaveItem("Has_JetPack", false);
                    Hud.PlayDialog(["WhatsThisPlace1", "WhatsThisPlace2", "WhatsThisPlace3", "WhatsThisPlace4",
                        "WhatsThisPlace5"], 1, true, false, false, false, null);
                    Hud.ShowJumpHelp(true, false);
                }
                else if (checkpoint == "Room1A")
                {
                    OpenCH2FirstDoor();
                }
                SaveItem("Has_Gun", true);
                break;
            case 3 or MenuController.memoriesChapterNumber:
                EquipForMemories(checkpoint);
                break;
        }
    }

    private void GiveTaserIfPassed(string checkpoint)
    {
        if (IsLevelStart(checkpoint)
            || World.Find("Checkpoints")?.FindChild(checkpoint) is not { SiblingIndex: >= FirstCheckpointWithTaser })
            return;
        SaveItem("Has_Gun", true);
        VelornSave.SaveKey("Current_Ammo", 3, true);
        gunController?.SetAmmos(3, VelornSave.GetInt("Current_MaxAmmo", 6, true));
    }

    /// <summary>Taser and jetpack, until the jetpack breaks in chapter 4 and a blowtorch takes its place.</summary>
    private void EquipForMemories(string checkpoint)
    {
        var isAfterCrash = currentLevel == MenuController.memoriesChapterNumber && checkpoint is "Room4" or "Room5";
        SaveItem("Has_Gun", true);
        SaveItem("Has_JetPack", !isAfterCrash);
        SaveItem("Has_BlowTorch", isAfterCrash);
        SaveItem(SoulEffectsKey, isAfterCrash && checkpoint == "Room5");
    }

    /// <summary>The last chapter and its ending: empty hands but for the blowtorch.</summary>
    internal void InitializeLevel5()
    {
        SaveItem("Has_JetPack", false);
        SaveItem("Has_BlowTorch", true);
        SaveItem("Has_Gun", false);
        // The inventory has been taken from the save already.
        hasBlowTorch = true;
        hasJetPack = false;
        DeactivateWeapon();
        DeactivateGunNow();
        DeactivateJetPack();
        if (!VelornSave.HasKey("Last_Checkpoint"))
            VelornSave.SaveKey("Last_Checkpoint", StartCheckpoint, true);

        var isTreeEnding = SceneName.Contains("TreeEnding");
        var checkpoint = SavedCheckpoint;
        if (checkpoint == StartCheckpoint && !isTreeEnding)
            CallLater(nameof(Level5StartDialogs), 1);
        if (checkpoint is StartCheckpoint or "Room1")
        {
            SaveItem(SoulEffectsKey, !isTreeEnding);
        }
        else
        {
            SaveItem(SoulEffectsKey, false);
            soulEffectsActive = false;
            AllowJumpHelp();
            Hud.ShowMobileControls(true);
            canJump = true;
        }
        m_floorTypeOverride = m_previousFloorType = currentLevel == MenuController.treeEndingChapterNumber
            ? FootStepController.FloorType.ROCKS
            : FootStepController.FloorType.WOOD;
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
