namespace Velorn.Game.Foundation;

/// <summary>
/// What other editions do here: quick saves, a start screen for several users, save files of a console. Scenes
/// and callers may go on asking.
/// </summary>
public sealed partial class VelornSave
{
    public Label? stillReadingLabel;

    /// <summary>Never raised: nobody signs in to the save itself.</summary>
    public static event Action? OnUserSignedIn
    {
        add { }
        remove { }
    }

    public static bool HasQuickLoadInProgress() => false;

    public static bool HasLastCheckpointQuickSaveForCurrentLevel() => false;

    public static bool HasLastValidSaveBackup() => false;

    public static void CreateLastValidSaveBackup() { }

    public static void HardReplacePersistentDataWith(Dictionary<string, string> table) { }

    public static void RefreshSaveFromCloud() { }

    public static void LoadSavedOrDefaultResolution() { }

    public static void ReadDataFromCS(string filename) { }

    public static void OnSavedDataHasBeenRead() { }

    public static void SaveLegacyGPGDataToCloudSaveForConversion() => Log.Info("Request to SAVE data in Google Play Saved "
        + $"Games Slot: {AchievementsController.currentSavedGameSlotMetadata?.FileName} for INITIAL CONVERSION");

    public static void FinishSavesInstantly() => Log.Info("Finish Saving Instantly!");

    public static void DisableInstantSaving() => Log.Info("Resume normal async saves");

    /// <summary>There is no table in the cloud to wait for, so only a waiting overlay goes.</summary>
    public void OnKeyValueStoreInitialised(bool _success)
    {
        if (MenuController.PleaseWaitDisplayed)
            MenuController.GetInstance()?.HidePleaseWait(0);
    }

    public void ReloadMenuNow() => World.Scenes.Load(GameScene.Menu);

    public void StartXboxEngagementScreen() { }

    public void CompletedEngagementScreen() { }

    public void ReturnToEngagementScreen() { }

    public void SetEngagementScreen() { }

    public void SetEngagementScreenText(string newText) { }

    public void UpdateMainMenuTip(bool newGame, bool stillReadingState) { }

    public void SetStillReadingVisuals() { }

    public void UpdateMenuTipNow() { }

    public void UpdateStillReadingText()
    {
        if (stillReadingLabel.Exists())
            stillReadingLabel.Text = "";
    }
}
