using System.Globalization;

namespace Velorn.Game.Services;

/// <summary>
/// The current player's save slot. After each sign-in one is chosen, opened and read; from then on every write of the save
/// file is copied to it.
/// </summary>
public sealed partial class AchievementsController
{
    private const int MostSlotsShown = 5;

    /// <summary>The file name of the current slot, or empty.</summary>
    public static string currentActiveGPGSaveSlotFileName = "";

    /// <summary>The current slot. Without one, the save is only written to its file.</summary>
    public static SavedGameSlot? currentSavedGameSlotMetadata;

    /// <summary>A new slot is being created.</summary>
    public static bool creatingNewGPGSaveSlot;

    /// <summary>The new slot is for another player, who starts with an empty save.</summary>
    public static bool newSlotStartsEmpty;

    public static int cloudSavesFoundCount;
    public static SavedGameSlot? cloudSaveToAutoLoad;

    /// <summary>Let the player choose a slot instead of continuing with the last one.</summary>
    public static bool explicitRequestToShowSavedGamesUI;

    /// <summary>Called after a sign-in, and when the player wants to switch.</summary>
    public static void ShowGPGSaveSlotSelectionUI()
    {
        if (!World.Current.Scenes.IsIn(GameScene.Boot))
            IAccountMenu.Current?.ShowPleaseWait("SyncingSave", false);
        if (legacyConversionRequired)
            UpdateAllGPGCloudSavesMetadataFromLegacy();
        else if (explicitRequestToShowSavedGamesUI)
            ShowGPGSaveSlotSelectionUIWihtoutLegacyCheck();
        else
            CheckGPGCloudSavesAutoLoading();
    }

    public static void UpdateAllGPGCloudSavesMetadataFromLegacy() => service.ListSlots(OnSavesReceivedForLegacyConversion);

    public static void OnSavesReceivedForLegacyConversion(ServiceStatus status, IReadOnlyList<SavedGameSlot> slots)
    {
        var isListed = status == ServiceStatus.Success;
        cloudSavesFoundCount = isListed ? slots.Count : 0;
        cloudSaveToAutoLoad = isListed ? SlotToGoOnWith(slots) : null;
        legacySavesFound = isListed ? [.. slots.Where(IsOld)] : [];
        if (explicitRequestToShowSavedGamesUI)
            (cloudSaveToAutoLoad, creatingNewGPGSaveSlot) = (null, false);
        if (legacySavesFound.Count > 0)
        {
            Instance.StartRoutine(LegacyConversionRoutine());
            return;
        }
        allLegacyConversionsSuccessful = isListed;
        legacyConversionRequired = !isListed;
        if (explicitRequestToShowSavedGamesUI && cloudSavesFoundCount > 0)
            ShowGPGSaveSlotSelectionUIWihtoutLegacyCheck();
        else
            CheckGPGCloudSavesAutoLoading();
        explicitRequestToShowSavedGamesUI = false;
    }

    /// <summary>The slot used last. None, which leads to a new slot, when the save on this computer belongs to a slot that was deleted.</summary>
    private static SavedGameSlot? SlotToGoOnWith(IReadOnlyList<SavedGameSlot> slots)
    {
        var own = VelornSave.SlotOfSave;
        return own == "" || slots.Any(slot => slot.FileName == own) ? slots.MaxBy(slot => slot.LastModified) : null;
    }

    public static void CheckGPGCloudSavesAutoLoading() => OnGPGSavedGameSelectedForLoad(ServiceStatus.Success, cloudSaveToAutoLoad);

    public static void ShowGPGSaveSlotSelectionUIWihtoutLegacyCheck()
    {
        IAccountMenu.Current?.TimeoutPleaseWait();
        service.PickSlot(Utils.GetLoc("SwitchProfiles_Title"), MostSlotsShown, (status, slot) =>
        {
            newSlotStartsEmpty = status == ServiceStatus.Success && slot == null;
            OnGPGSavedGameSelectedForLoad(status, slot);
        });
        explicitRequestToShowSavedGamesUI = false;
    }

    /// <param name="slot">Null for a new one.</param>
    public static void OnGPGSavedGameSelectedForLoad(ServiceStatus status, SavedGameSlot? slot)
    {
        if (status != ServiceStatus.Success)
        {
            Log.Info("No slot was chosen: " + status);
            creatingNewGPGSaveSlot = false;
            OBBManager.playingWithoutCloudSave = currentActiveGPGSaveSlotFileName == "";
            (OBBManager.cloudSaveInitCurrentlyRunning, OBBManager.cloudSaveInitializedSuccessfully) = (false, true);
            OBBManager.cloudSaveInitialSyncCompletedSuccessfully = false;
            EndWaiting();
            return;
        }
        // Pending changes still belong to the old slot.
        VelornSave.FinishWriting();
        creatingNewGPGSaveSlot = slot == null;
        currentActiveGPGSaveSlotFileName = slot?.FileName ?? NewSlotName();
        currentSavedGameSlotMetadata = slot;
        OBBManager.playingWithoutCloudSave = false;
        (OBBManager.cloudSaveInitCurrentlyRunning, OBBManager.cloudSaveInitializedSuccessfully) = (true, true);
        OBBManager.cloudSaveInitialSyncCompletedSuccessfully = false;
        OpenGPGSavedGameForLoading(currentActiveGPGSaveSlotFileName);
    }

    public static void OpenGPGSavedGameForLoading(string fileName) => service.OpenSlot(fileName, OnGPGSavedGameOpenedForLoading);

    public static void OnGPGSavedGameOpenedForLoading(ServiceStatus status, SavedGameSlot? slot)
    {
        if (status == ServiceStatus.Success && slot is { FileName.Length: > 0 })
        {
            Log.Info("Reading saved game: " + slot.FileName);
            LoadGPGSavedGameData(slot);
            return;
        }
        PlayWithoutSlot();
        EndWaiting();
    }

    public static void LoadGPGSavedGameData(SavedGameSlot slot)
    {
        currentSavedGameSlotMetadata = cloudSaveToAutoLoad = slot;
        service.ReadSlot(slot, OnSavedGameDataRead);
    }

    public static void OnSavedGameDataRead(ServiceStatus status, byte[] bytes)
    {
        if (status == ServiceStatus.Success)
        {
            VelornSave.LoadGPGSaveGameByteData(bytes);
            Instance.LoadAchievements(false);
        }
        else
        {
            Log.Warn("The saved game cannot be read: " + status);
            PlayWithoutSlot();
        }
        EndWaiting();
    }

    /// <summary>The slot's content is invalid: the save goes into a new slot, and the damaged one stays as it is.</summary>
    public static void OnSavedGameDataReadErrorForLoading(Exception error)
    {
        Log.Error("The player's save cannot be read: " + error.Message);
        if (service.IsSignedIn)
            OnGPGSavedGameSelectedForLoad(ServiceStatus.Success, null);
    }

    /// <summary>Opens the slot after the save file was written, to copy the save into it.</summary>
    public static void RequestOpenGPGSavedGameForSaving(SavedGameSlot? slot)
    {
        if (slot is { FileName.Length: > 0 })
            service.OpenSlot(slot.FileName, OnGPGSavedGameOpenedForSaving);
        else
            Log.Warn("No player's save is open, so none is written");
    }

    public static void OnGPGSavedGameOpenedForSaving(ServiceStatus status, SavedGameSlot? slot)
    {
        // Another player may have been chosen meanwhile.
        if (status != ServiceStatus.Success || slot?.FileName != currentActiveGPGSaveSlotFileName)
            return;
        currentSavedGameSlotMetadata = slot;
        VelornSave.SaveGPGDataToCloudSave();
        OBBManager.playingWithoutCloudSave = false;
        (OBBManager.cloudSaveInitCurrentlyRunning, OBBManager.cloudSaveInitializedSuccessfully) = (false, true);
    }

    public static void SaveGPGGameData(SavedGameSlot? slot, byte[] savedData, TimeSpan totalPlaytime)
    {
        if (slot is { FileName.Length: > 0 })
            service.CommitSlot(slot, savedData, GetGPGSavedGameDescription(slot.Description), totalPlaytime, OnSavedGameWritten);
        else
            Log.Warn("No player's save is open, so none is written");
    }

    public static void OnSavedGameWritten(ServiceStatus status, SavedGameSlot slot) => Log.Info(status == ServiceStatus.Success
        ? $"Wrote the save of player {slot.FileName}"
        : $"The save of player {slot.FileName} could not be written: {status}");

    private static void ForgetSlot()
    {
        (currentActiveGPGSaveSlotFileName, currentSavedGameSlotMetadata) = ("", null);
        (allLegacyConversionsSuccessful, legacyConversionRequired, explicitRequestToShowSavedGamesUI) = (false, true, true);
    }

    private static void PlayWithoutSlot()
    {
        OBBManager.playingWithoutCloudSave = true;
        (OBBManager.cloudSaveInitCurrentlyRunning, OBBManager.cloudSaveInitializedSuccessfully) = (false, true);
        OBBManager.cloudSaveInitialSyncCompletedSuccessfully = false;
    }

    private static void EndWaiting() => IAccountMenu.Current?.TimeoutPleaseWait();

    private static string NewSlotName()
    {
        var now = DateTime.Now;
        return string.Create(CultureInfo.InvariantCulture, $"Velorn_Save_{now.Day}_{now.Hour}_{now.Minute}_{now.Second}_{now.Millisecond}");
    }
}
