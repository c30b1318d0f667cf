namespace Velorn.Game.Services;

/// <summary>
/// The boot gate: holds the game in the boot scene until the player is signed in and his save is read. Nothing waits longer
/// than it must; whoever cannot be signed in plays with the save of this computer.
/// </summary>
public sealed class OBBManager : Component
{
    private const string PrivacyWasShown = "AndroidPermDialogShownOnce";

    public static bool cloudSaveInitCurrentlyRunning;
    public static bool cloudSaveInitializedSuccessfully;
    public static bool cloudSaveInitialSyncCompletedSuccessfully;

    /// <summary>Something is to be read and confirmed first.</summary>
    public static bool permissionsDisplayed;

    /// <summary>Part of the game's files is missing.</summary>
    public static bool OBB_Missing;

    /// <summary>Says what becomes of what the game knows about its player. None where nobody can read it.</summary>
    public TitleNotice? permissionsWindow;

    private bool saveWasRead;

    /// <summary>Only the save file of this computer counts.</summary>
    public static bool playingWithoutCloudSave { get; set; }

    public static bool CloudSaveReady() => AchievementsController.WantsToStaySignedOut
        || cloudSaveInitialSyncCompletedSuccessfully && cloudSaveInitializedSuccessfully && !cloudSaveInitCurrentlyRunning;

    protected override void OnCreate() => VelornSave.OnSavedDataLoaded += OnVelornSaveExecuteFirstRead;

    protected override void OnDestroy() => VelornSave.OnSavedDataLoaded -= OnVelornSaveExecuteFirstRead;

    protected override void OnFrame()
    {
        var actions = InputActionsSingleton.Instance.playerActions;
        if (permissionsDisplayed && permissionsWindow.Exists() && (actions.Submit.WasPressed || actions.Cancel.WasPressed))
            PermissionDialogRemoved();
        if (saveWasRead && !permissionsDisplayed && (CloudSaveReady() || playingWithoutCloudSave))
            SwitchToMainMenu();
    }

    /// <summary>Shown to everybody once.</summary>
    public void ShowPermissionsWarning()
    {
        if (!permissionsWindow.Exists())
            return;
        // At the very first start the language is only found right after this.
        permissionsWindow.Text.Get<LocalisedLabel>()!.Key = "AndroidPermissionsTextContent_GooglePlay";
        permissionsWindow.Object.SetActive(true);
        permissionsDisplayed = true;
    }

    public void PermissionDialogRemoved()
    {
        permissionsWindow?.Object.SetActive(false);
        permissionsDisplayed = false;
        World.Preferences.Set(PrivacyWasShown, 1);
        World.Preferences.Flush();
    }

    public void SwitchToMainMenu()
    {
        Enabled = false;
        Log.Info("Switching to main menu!");
        VelornSave.Instance?.LeaveLoadScene();
    }

    /// <summary>The slot is read over the save, so the save comes first.</summary>
    private void OnVelornSaveExecuteFirstRead()
    {
        saveWasRead = true;
        VelornSave.OnSavedDataLoaded -= OnVelornSaveExecuteFirstRead;
        if (World.Preferences.GetInt(PrivacyWasShown) == 0)
            ShowPermissionsWarning();
        if (AchievementsController.WantsToStaySignedOut)
        {
            playingWithoutCloudSave = true;
            return;
        }
        (playingWithoutCloudSave, cloudSaveInitCurrentlyRunning) = (false, true);
        if (AchievementsController.service.IsSignedIn)
            AchievementsController.ShowGPGSaveSlotSelectionUI();
        else
            AchievementsController.Login();
    }
}
