using System.Globalization;

namespace Velorn.Game.Services;

/// <summary>
/// The current player's save slot. After each sign-in one is chosen, opened and read; from then on every write of the save
/// file is copied to it.
/// </summary>
public sealed partial class AchievementsController
{
    private const int MostSlotsShown = 5;

    private readonly SlotChoice choice = new();

    internal static SlotChoice Choice => Instance.choice;

    /// <summary>Called after a sign-in, and when the player wants to switch.</summary>
    public static void ShowGPGSaveSlotSelectionUI()
    {
        if (!IsSafeToChange())
            return;
        if (!World.Current.Scenes.IsIn(GameScene.Boot))
            IAccountMenu.Current?.ShowPleaseWait("SyncingSave", false);
        if (Choice.MayHaveOld)
            UpdateAllGPGCloudSavesMetadataFromLegacy();
        else if (Choice.IsAskedFor)
            ShowGPGSaveSlotSelectionUIWihtoutLegacyCheck();
        else
            CheckGPGCloudSavesAutoLoading();
    }

    public static void UpdateAllGPGCloudSavesMetadataFromLegacy() => service.ListSlots(OnSavesReceivedForLegacyConversion);

    public static void OnSavesReceivedForLegacyConversion(ServiceStatus status, IReadOnlyList<SavedGameSlot> slots)
    {
        var (choice, isListed) = (Choice, status == ServiceStatus.Success);
        choice.Found = isListed ? slots.Count : 0;
        choice.Next = isListed && !choice.IsAskedFor ? SlotToGoOnWith(slots) : null;
        choice.Old = isListed ? [.. slots.Where(IsOld)] : [];
        choice.OldGuest = isListed ? VelornSave.FindOldGuest() : null;
        if (choice.Old.Count > 0 || choice.OldGuest != null)
        {
            Instance.StartRoutine(LegacyConversionRoutine());
            return;
        }
        choice.AllConverted = isListed;
        choice.MayHaveOld = !isListed;
        if (choice is { IsAskedFor: true, Found: > 0 })
            ShowGPGSaveSlotSelectionUIWihtoutLegacyCheck();
        else
            CheckGPGCloudSavesAutoLoading();
        choice.IsAskedFor = false;
    }

    /// <summary>
    /// The slot to which the save on this computer belongs: file dates can't tell, as clocks are set back. None, which leads to a new
    /// slot, when it was deleted, or when the game has none yet. The slot used last when there is no game here.
    /// </summary>
    private static SavedGameSlot? SlotToGoOnWith(IReadOnlyList<SavedGameSlot> slots) => VelornSave.HasGame || VelornSave.SlotOfSave != ""
        ? slots.FirstOrDefault(slot => slot.FileName == VelornSave.SlotOfSave)
        : slots.MaxBy(slot => slot.LastModified);

    /// <summary>Whoever begins a new game without a profile leaves that of the player before alone: he gets a slot, and is not signed in to it.</summary>
    public static void BeginAsGuest()
    {
        if (!IsSafeToChange())
            return;
        service.NameOfNextPlayer = Utils.GetLoc("Guest");
        Choice.StartsEmpty = true;
        OnGPGSavedGameSelectedForLoad(ServiceStatus.Success, null);
    }

    public static void CheckGPGCloudSavesAutoLoading() => OnGPGSavedGameSelectedForLoad(ServiceStatus.Success, Choice.Next);

    public static void ShowGPGSaveSlotSelectionUIWihtoutLegacyCheck()
    {
        IAccountMenu.Current?.TimeoutPleaseWait();
        service.PickSlot(Utils.GetLoc("SwitchProfiles_Title"), MostSlotsShown, (status, slot) =>
        {
            var wasSignedOut = Choice.IsForSignIn;
            Choice.StartsEmpty = status == ServiceStatus.Success && slot == null;
            OnGPGSavedGameSelectedForLoad(status, slot);
            if (status == ServiceStatus.Cancelled && wasSignedOut)
                StaySignedOut();
        });
        Choice.IsAskedFor = false;
    }

    /// <param name="slot">Null for a new one.</param>
    public static void OnGPGSavedGameSelectedForLoad(ServiceStatus status, SavedGameSlot? slot)
    {
        if (status != ServiceStatus.Success || !IsSafeToChange())
        {
            Log.Info("No slot was chosen: " + status);
            StayAsBefore();
            return;
        }
        Choice.IsNew = slot == null;
        OBBManager.playingWithoutCloudSave = false;
        (OBBManager.cloudSaveInitCurrentlyRunning, OBBManager.cloudSaveInitializedSuccessfully) = (true, true);
        OBBManager.cloudSaveInitialSyncCompletedSuccessfully = false;
        OpenGPGSavedGameForLoading(slot?.FileName ?? NewSlotName());
    }

    /// <summary>
    /// The next player's save takes the place of this one, so this one must be safe in its file and its slot. If it can't be written,
    /// the player is told why nobody else can play yet.
    /// </summary>
    private static bool IsSafeToChange()
    {
        // At the start there is no player yet who could lose anything.
        if (World.Current.Scenes.IsIn(GameScene.Boot) || VelornSave.FinishWriting())
            return true;
        Log.Warn("The player can't be changed while his game can't be saved");
        EndWaiting();
        IAccountMenu.Current?.TellSavingTrouble();
        return false;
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
        StayAsBefore();
    }

    public static void LoadGPGSavedGameData(SavedGameSlot slot)
    {
        Choice.Next = slot;
        service.ReadSlot(slot, OnSavedGameDataRead);
    }

    public static void OnSavedGameDataRead(ServiceStatus status, byte[] bytes)
    {
        if (status == ServiceStatus.Success)
        {
            VelornSave.LoadGPGSaveGameByteData(bytes);
            Instance.LoadAchievements(false);
            EndWaiting();
            return;
        }
        Log.Warn("The saved game cannot be read: " + status);
        StayAsBefore();
    }

    /// <summary>Whoever played before plays on, with his slot if he has one.</summary>
    private static void StayAsBefore()
    {
        Choice.IsNew = Choice.StartsEmpty = Choice.IsForSignIn = false;
        OBBManager.playingWithoutCloudSave = OwnSlot.Current.Slot == null;
        (OBBManager.cloudSaveInitCurrentlyRunning, OBBManager.cloudSaveInitializedSuccessfully) = (false, true);
        OBBManager.cloudSaveInitialSyncCompletedSuccessfully = false;
        EndWaiting();
    }

    /// <summary>
    /// The slot's content is invalid, and stays as it is. Whoever plays already plays on; otherwise the save goes into a new slot.
    /// </summary>
    public static void OnSavedGameDataReadErrorForLoading(Exception error)
    {
        Log.Error("The player's save cannot be read: " + error.Message);
        if (OwnSlot.Current.Slot != null)
            StayAsBefore();
        else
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
        if (status != ServiceStatus.Success || slot == null || slot.FileName != OwnSlot.Current.Slot?.FileName)
            return;
        OwnSlot.Current.Slot = slot;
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

    private static void EndWaiting() => IAccountMenu.Current?.TimeoutPleaseWait();

    private static string NewSlotName()
    {
        var now = DateTime.Now;
        return string.Create(CultureInfo.InvariantCulture, $"Velorn_Save_{now.Day}_{now.Hour}_{now.Minute}_{now.Second}_{now.Millisecond}");
    }
}
