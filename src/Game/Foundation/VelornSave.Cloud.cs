namespace Velorn.Game.Foundation;

/// <summary>Hands every written save to the cloud's slot, and takes over what a slot holds.</summary>
public sealed partial class VelornSave
{
    /// <summary>The slot that the save belongs to.</summary>
    private const string SlotKey = "Save_Slot";

    /// <summary>They belong to this device, whatever the cloud says.</summary>
    private static readonly string[] deviceSettings =
        ["Resolution_Index", "LightingMode", "Quality_Setting", "ReflectionsProbes_Mode"];

    /// <summary>Every start writes them.</summary>
    private static readonly string[] windowSize = ["NativeWidth", "NativeHeight"];

    /// <summary>The file name of the slot that the save belongs to, or nothing.</summary>
    public static string SlotOfSave => GetString(SlotKey, "", true);

    /// <summary>Seconds of play, at least one.</summary>
    public static TimeSpan GetTotalPlayTimeAsTimeSpan() =>
        TimeSpan.FromSeconds(Math.Clamp(GameProgress.PlayTime.Value, 1, int.MaxValue));

    /// <summary>After a write: asks for the slot to be opened. The hub goes on with <see cref="SaveGPGDataToCloudSave"/>.</summary>
    public static void OpenCurrentCloudSave()
    {
        if (AchievementsController.currentSavedGameSlotMetadata is { } slot)
            AchievementsController.RequestOpenGPGSavedGameForSaving(slot);
    }

    /// <summary>Nothing waits any longer, neither for the file nor for the slot.</summary>
    public static void FinishWriting()
    {
        Instance?.FinishPendingWrites();
        SaveGPGDataToCloudSave();
    }

    public static void SaveGPGDataToCloudSave()
    {
        // While another player takes over, the data here is still that of the one before.
        if (AchievementsController.currentSavedGameSlotMetadata is not { FileName.Length: > 0 } slot || slot.FileName != SlotOfSave)
            return;
        Log.Info("Request to SAVE data in Google Play Saved Games Slot: " + slot.FileName);
        if (m_localPersistentData.Count >= 2)
            AchievementsController.SaveGPGGameData(slot, StringDocument.Write(m_localPersistentData), GetTotalPlayTimeAsTimeSpan());
    }

    /// <summary>
    /// Takes the bytes of a slot that was read. A new slot has none: it gets the data that is here, or none when it is for
    /// somebody else.
    /// </summary>
    public static void LoadGPGSaveGameByteData(byte[]? dataToLoad)
    {
        var slot = AchievementsController.currentSavedGameSlotMetadata?.FileName ?? "";
        var before = m_localPersistentData;
        if (dataToLoad is { Length: > 1 })
        {
            ShowSyncing();
            if (!TryTakeOver(() => NewerVersion(slot, StringDocument.Read(dataToLoad))))
                return;
        }
        else if (AchievementsController.newSlotStartsEmpty)
        {
            Log.Info("Somebody new begins to play");
            BeginAnew();
        }
        AchievementsController.creatingNewGPGSaveSlot = AchievementsController.newSlotStartsEmpty = false;
        if (slot != "")
            SaveKey(SlotKey, slot, true);
        if (m_localPersistentData != before)
        {
            RestartMenu();
            RestoreLanguage();
            LeaveLevel();
        }
        CloudIsReady();
    }

    /// <summary>The save here may be a version of the same slot: then the one with more play time goes on, and the other is kept.</summary>
    private static OrderedDictionary<string, string> NewerVersion(string slot, OrderedDictionary<string, string> read)
    {
        if (slot == "" || slot != SlotOfSave || HasMorePlayTime(read))
            return read;
        if (!IsSame(read, m_localPersistentData))
            SaveFiles.KeepReplaced(read);
        return m_localPersistentData;
    }

    private static bool IsSame(OrderedDictionary<string, string> one, OrderedDictionary<string, string> other) =>
        one.Where(pair => !windowSize.Contains(pair.Key)).ToHashSet().SetEquals(other.Where(pair => !windowSize.Contains(pair.Key)));

    private static void BeginAnew()
    {
        var kept = m_localPersistentData.Where(pair => deviceSettings.Contains(pair.Key) || windowSize.Contains(pair.Key) || pair.Key == LanguageKey).ToArray();
        m_localPersistentData = new OrderedDictionary<string, string>(kept);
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
        other.TryGetValue(GameProgress.PlayTime.Key, out var time)
        && (!GameProgress.PlayTime.IsSet || ValueText.ToFloat(time) > GameProgress.PlayTime.Value);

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
        if (table.Count <= 1 || table == m_localPersistentData)
            return;
        var settings = m_localPersistentData.Count > 1 ? DeviceSettings() : [];
        // What has a slot of its own stays there.
        if (m_localPersistentData.Count > 1 && !IsSame(m_localPersistentData, table) && (SlotOfSave == "" || SlotOfSave == table.GetValueOrDefault(SlotKey)))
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
}
