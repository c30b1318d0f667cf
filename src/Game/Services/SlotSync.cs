namespace Velorn.Game.Services;

/// <summary>
/// Copies the save to the current player's slot, and replaces it when another slot is loaded. These are extension members of
/// <see cref="VelornSave"/>, so that the save itself knows nothing of slots.
/// </summary>
public static class SlotSync
{
    extension(VelornSave)
    {
        /// <summary>After a write: asks for the slot to be opened. The hub goes on with <see cref="SaveGPGDataToCloudSave"/>.</summary>
        public static void OpenCurrentCloudSave()
        {
            if (AchievementsController.currentSavedGameSlotMetadata is { } slot)
                AchievementsController.RequestOpenGPGSavedGameForSaving(slot);
        }

        /// <summary>Nothing waits any longer, neither for the file nor for the slot.</summary>
        public static void FinishWriting()
        {
            VelornSave.Instance?.FinishPendingWrites();
            SaveGPGDataToCloudSave();
        }

        public static void SaveGPGDataToCloudSave()
        {
            // While another player takes over, the data here is still that of the one before.
            if (AchievementsController.currentSavedGameSlotMetadata is not { FileName.Length: > 0 } slot || slot.FileName != VelornSave.SlotOfSave)
                return;
            if (VelornSave.Table.Count >= 2)
                AchievementsController.SaveGPGGameData(slot, StringDocument.Write(VelornSave.Table), VelornSave.GetTotalPlayTimeAsTimeSpan());
        }

        /// <summary>
        /// Takes the bytes of a slot that was read. A new slot has none: it gets the data that is here, or none when it is for
        /// somebody else.
        /// </summary>
        public static void LoadGPGSaveGameByteData(byte[]? dataToLoad)
        {
            var slot = AchievementsController.currentSavedGameSlotMetadata?.FileName ?? "";
            var before = VelornSave.Table;
            if (dataToLoad is { Length: > 1 })
            {
                if (!World.Current.Scenes.IsIn(GameScene.Boot))
                    IAccountMenu.Current?.ShowPleaseWait("SyncingSave", false);
                if (!Try(() => VelornSave.TakeOver(slot, StringDocument.Read(dataToLoad))))
                    return;
            }
            else if (AchievementsController.newSlotStartsEmpty)
            {
                Log.Info("Somebody new begins to play");
                if (!Try(VelornSave.BeginAnew))
                    return;
            }
            AchievementsController.creatingNewGPGSaveSlot = AchievementsController.newSlotStartsEmpty = false;
            if (slot != "")
                VelornSave.SlotOfSave = slot;
            if (VelornSave.Table != before)
                BeginWithOtherSave();
            OBBManager.playingWithoutCloudSave = OBBManager.cloudSaveInitCurrentlyRunning = false;
            OBBManager.cloudSaveInitializedSuccessfully = OBBManager.cloudSaveInitialSyncCompletedSuccessfully = true;
        }

        /// <summary>After a player has signed out.</summary>
        public static void PlayWithoutSlot()
        {
            var before = VelornSave.Table;
            if (Try(VelornSave.GoOnWithoutSlot) && VelornSave.Table != before)
                BeginWithOtherSave();
        }

        /// <summary>Takes over another table when it holds more play time, or when forced. Answers whether it did.</summary>
        public static bool ReplacePersistentDataWith(IReadOnlyDictionary<string, string>? _cloudDict, bool _forceReplace)
        {
            if (_cloudDict is not { Count: > 0 } || !(_forceReplace || VelornSave.HasMorePlayTime(_cloudDict)))
            {
                Log.Info("The save stays: it has more play time than the other one");
                return false;
            }
            if (!Try(() => VelornSave.TakeOver(new OrderedDictionary<string, string>(_cloudDict))))
                return false;
            VelornSave.RestoreLanguage();
            Log.Info("The save was replaced by the other one, which has more play time");
            IAccountMenu.Current?.LeaveLevelOfOtherSave();
            return true;
        }
    }

    private static void BeginWithOtherSave()
    {
        IAccountMenu.Current?.RestartWithOtherSave();
        VelornSave.RestoreLanguage();
        IAccountMenu.Current?.LeaveLevelOfOtherSave();
    }

    /// <summary>False when the other table cannot be read, or the present one not be kept beside it.</summary>
    private static bool Try(Action takeOver)
    {
        try
        {
            takeOver();
            return true;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            IAccountMenu.Current?.TimeoutPleaseWait();
            AchievementsController.OnSavedGameDataReadErrorForLoading(error);
            return false;
        }
    }
}
