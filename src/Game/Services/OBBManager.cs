namespace Velorn.Game.Services;

/// <summary>The boot gate: holds the game in the boot scene until everything that must be asked or read is done.</summary>
public sealed class OBBManager : Component
{
    public static bool playingWithoutCloudSave;
    public static bool cloudSaveInitCurrentlyRunning;
    public static bool cloudSaveInitializedSuccessfully;
    public static bool cloudSaveInitialSyncCompletedSuccessfully;

    /// <summary>A permission is being asked for.</summary>
    public static bool permissionsDisplayed;

    /// <summary>Part of the game's files is missing.</summary>
    public static bool OBB_Missing;

    private bool saveWasRead;

    protected override void OnCreate() => VelornSave.OnSavedDataLoaded += OnVelornSaveExecuteFirstRead;

    protected override void OnDestroy() => VelornSave.OnSavedDataLoaded -= OnVelornSaveExecuteFirstRead;

    protected override void OnFrame()
    {
        if (saveWasRead)
            SwitchToMainMenu();
    }

    public void SwitchToMainMenu()
    {
        Enabled = false;
        Log.Info("Switching to main menu!");
        VelornSave.Instance?.LeaveLoadScene();
    }

    private void OnVelornSaveExecuteFirstRead()
    {
        saveWasRead = true;
        VelornSave.OnSavedDataLoaded -= OnVelornSaveExecuteFirstRead;
    }
}
