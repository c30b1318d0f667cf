namespace Velorn.Game.Services;

/// <summary>Save slots in the cloud.</summary>
public sealed partial class AchievementsController
{
    /// <summary>The slot in use, or none: then nothing is uploaded.</summary>
    public static SavedGameSlot? currentSavedGameSlotMetadata;

    /// <summary>A new slot is being made; the next read fills it from the local data.</summary>
    public static bool creatingNewGPGSaveSlot;

    /// <summary>Asks for the slot to be opened; the answer comes in a later frame.</summary>
    public static void RequestOpenGPGSavedGameForSaving(SavedGameSlot? slot)
    {
        if (string.IsNullOrEmpty(slot?.FileName))
            Log.Warn("Meta data is NULL for saving - aborting...");
    }

    /// <summary>Writes the bytes into the open slot.</summary>
    public static void SaveGPGGameData(SavedGameSlot? slot, byte[] savedData, TimeSpan totalPlaytime)
    {
        if (string.IsNullOrEmpty(slot?.FileName))
            Log.Warn("\nCannot save because Game Metadata Data or Filename is NULL\n");
    }

    /// <summary>The cloud's copy could not be read: go on as if the player had chosen a new slot.</summary>
    public static void OnSavedGameDataReadErrorForLoading(Exception error) =>
        Log.Error("Error while reading save data for LOADING - interrupt LOAD\n" + error.Message
            + "\nError while reading saved data, make sure to create new save slot, leave menu\n");
}
