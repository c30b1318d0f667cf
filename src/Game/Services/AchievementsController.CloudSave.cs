namespace Velorn.Game.Services;

/// <summary>Save slots in the cloud.</summary>
public sealed partial class AchievementsController
{
    /// <summary>Where the slots are.</summary>
    public static ISavedGames savedGames = new NoSavedGames();

    /// <summary>The slot in use, or none: then nothing is uploaded.</summary>
    public static SavedGameSlot? currentSavedGameSlotMetadata;

    /// <summary>A new slot is being made; the next read fills it from the local data.</summary>
    public static bool creatingNewGPGSaveSlot;

    /// <summary>Opens the slot; the save store then hands over its data.</summary>
    public static void RequestOpenGPGSavedGameForSaving(SavedGameSlot? slot)
    {
        if (slot is { FileName.Length: > 0 })
            savedGames.Open(slot.FileName, OnGPGSavedGameOpenedForSaving);
        else
            Log.Warn("Meta data is NULL for saving - aborting...");
    }

    public static void OnGPGSavedGameOpenedForSaving(SavedGameSlot? slot)
    {
        if (slot is not { FileName.Length: > 0 })
            return;
        currentSavedGameSlotMetadata = slot;
        VelornSave.SaveGPGDataToCloudSave();
        OBBManager.playingWithoutCloudSave = false;
        OBBManager.cloudSaveInitCurrentlyRunning = false;
        OBBManager.cloudSaveInitializedSuccessfully = true;
    }

    /// <summary>Writes the bytes into the open slot.</summary>
    public static void SaveGPGGameData(SavedGameSlot? slot, byte[] savedData, TimeSpan totalPlaytime)
    {
        if (slot is not { FileName.Length: > 0 })
        {
            Log.Warn("\nCannot save because Game Metadata Data or Filename is NULL\n");
            return;
        }
        var description = $"{VelornSave.GetInt("Current_Level", 1, true)}, {VelornSave.GetInt("Cycle_Count", 1, true)}, "
            + VelornSave.GetInt("Total_Deaths", 0, true);
        savedGames.Commit(slot, savedData, description, totalPlaytime,
            isWritten => Log.Info($"Saved game {slot.FileName}: {(isWritten ? "written" : "not written")}"));
    }

    /// <summary>The cloud's copy could not be read: go on as if the player had chosen a new slot.</summary>
    public static void OnSavedGameDataReadErrorForLoading(Exception error) =>
        Log.Error("Error while reading save data for LOADING - interrupt LOAD\n" + error.Message
            + "\nError while reading saved data, make sure to create new save slot, leave menu\n");
}
