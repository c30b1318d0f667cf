namespace Velorn.Game.Foundation;

/// <summary>Hands every written save to the cloud's slot, and takes over what a slot holds.</summary>
public sealed partial class VelornSave
{
    private const string PlayTimeKey = "TimeElapsedPlaying";

    /// <summary>They belong to this device, whatever the cloud says.</summary>
    private static readonly string[] deviceSettings =
        ["Resolution_Index", "LightingMode", "Quality_Setting", "ReflectionsProbes_Mode"];

    /// <summary>Seconds of play, at least one.</summary>
    public static TimeSpan GetTotalPlayTimeAsTimeSpan() =>
        TimeSpan.FromSeconds(Math.Clamp(GetFloat(PlayTimeKey, 0, true), 1, int.MaxValue));

    /// <summary>After a write: asks for the slot to be opened. The hub goes on with <see cref="SaveGPGDataToCloudSave"/>.</summary>
    public static void OpenCurrentCloudSave()
    {
        if (AchievementsController.currentSavedGameSlotMetadata is { } slot)
            AchievementsController.RequestOpenGPGSavedGameForSaving(slot);
    }

    public static void SaveGPGDataToCloudSave()
    {
        if (AchievementsController.currentSavedGameSlotMetadata is not { FileName.Length: > 0 } slot)
            return;
        Log.Info("Request to SAVE data in Google Play Saved Games Slot: " + slot.FileName);
        if (m_localPersistentData.Count >= 2)
            AchievementsController.SaveGPGGameData(slot, StringDocument.Write(m_localPersistentData), GetTotalPlayTimeAsTimeSpan());
    }

    /// <summary>Takes the bytes of a slot that was read. Next to nothing in them leaves the local data alone.</summary>
    public static void LoadGPGSaveGameByteData(byte[]? dataToLoad)
    {
        var isNewSlot = AchievementsController.creatingNewGPGSaveSlot;
        if (dataToLoad is { Length: > 1 })
        {
            ShowSyncing();
            if (!TryTakeOver(() => StringDocument.Read(dataToLoad)))
                return;
        }
        else if (!isNewSlot)
        {
            Log.Info("\nData to load is NULL, create new save, make sure to leave menu\n");
            CloudIsReady();
            return;
        }

        if (!isNewSlot)
        {
            RestartMenu();
            RestoreLanguage();
        }
        CloudIsReady();
        if (!isNewSlot)
            LeaveLevel();
        else if (dataToLoad is not { Length: > 1 })
            FillNewSlot();
        AchievementsController.creatingNewGPGSaveSlot = false;
    }

    /// <summary>
    /// Takes over another table when it holds more play time, or when forced. Answers whether it did.
    /// </summary>
    public static bool ReplacePersistentDataWith(IReadOnlyDictionary<string, string>? _cloudDict, bool _forceReplace)
    {
        Log.Info($"Checking to replacing local save with CLOUD save dict... Force Replace: {_forceReplace}");
        if (_cloudDict is not { Count: > 0 } || !(_forceReplace || HasMorePlayTime(_cloudDict)))
        {
            Log.Info("DID NOT replace local data by cloud version, because local has more play time");
            return false;
        }
        if (!TryTakeOver(() => new OrderedDictionary<string, string>(_cloudDict)))
            return false;
        RestoreLanguage();
        Log.Info("Actually replaced local data with the new cloud save data, because it had more play time");
        LeaveLevel();
        return true;
    }

    private static bool HasMorePlayTime(IReadOnlyDictionary<string, string> other) =>
        other.TryGetValue(PlayTimeKey, out var time)
        && (!HasKey(PlayTimeKey) || ValueText.ToFloat(time) > GetFloat(PlayTimeKey, 0, true));

    private static void ShowSyncing()
    {
        if (!IsInBootScene && !MenuController.PleaseWaitDisplayed)
            MenuController.GetInstance()?.ShowPleaseWait("SyncingSave", false);
    }

    /// <summary>False when the other table cannot be read, or the local one not be kept beside it.</summary>
    private static bool TryTakeOver(Func<OrderedDictionary<string, string>> read)
    {
        try
        {
            TakeOver(read());
            Log.Info("Finished deserializing GPG saved data");
            return true;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            if (MenuController.PleaseWaitDisplayed)
                MenuController.GetInstance()?.HidePleaseWait(0);
            AchievementsController.OnSavedGameDataReadErrorForLoading(error);
            return false;
        }
    }

    /// <summary>A table with next to nothing in it leaves the local one alone.</summary>
    private static void TakeOver(OrderedDictionary<string, string> table)
    {
        if (table.Count <= 1)
            return;
        var settings = m_localPersistentData.Count > 1 ? DeviceSettings() : [];
        if (m_localPersistentData.Count > 1 && !m_localPersistentData.SequenceEqual(table))
            SaveFiles.KeepReplaced(m_localPersistentData);
        m_localPersistentData = table;
        foreach (var (key, value) in settings)
            SaveKey(key, value, true);
        RequestToSave(true, false);
    }

    private static (string Key, int Value)[] DeviceSettings() =>
        [.. deviceSettings.Where(HasKey).Select(key => (key, GetInt(key, 0, true)))];

    private static void RestartMenu()
    {
        if (!World.Current.Scenes.IsIn(GameScene.Menu))
            return;
        Log.Info("Replaced saved game data, reloading main menu level...");
        if (MenuController.GetInstance() is not { } menu)
            return;
        if (!menu.m_comingFromGame && (menu.m_uiContext != MenuController.UIContext.MAIN_MENU || menu.m_switchingContext))
            menu.HardDisableAllPages();
        menu.OnLevelFinishedLoading(World.Current.Scenes.Active);
        if (MenuController.PleaseWaitDisplayed)
            menu.HidePleaseWait(2);
    }

    private static void CloudIsReady()
    {
        OBBManager.playingWithoutCloudSave = false;
        OBBManager.cloudSaveInitCurrentlyRunning = false;
        OBBManager.cloudSaveInitializedSuccessfully = true;
        OBBManager.cloudSaveInitialSyncCompletedSuccessfully = true;
    }

    /// <summary>A running level belongs to the data that was just replaced.</summary>
    private static void LeaveLevel()
    {
        if (World.Current.Scenes.Active.Index <= (int)GameScene.Menu || Controls.Instance == null || MenuController.GetInstance() is not { } menu)
            return;
        Log.Info("Changed happend in gameplay, returning to main menu now...");
        menu.HardDisableAllPages();
        menu.ReturnToMainMenu();
        if (MenuController.PleaseWaitDisplayed)
            menu.HidePleaseWait(3);
    }

    private static void FillNewSlot()
    {
        Log.Info("\nData to load from cloud was NULL while creating a new slot - force a re-save request now...");
        RequestToSave(true, false);
        MenuController.GetInstance()?.changeGPGProfileButton?.SetActive(true);
    }
}
