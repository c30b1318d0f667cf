/*
 * Fills the current profile from the save file, then informs listeners and reports a failure.
 * Listeners are told in every case, so they can't take the event as proof that a file was read. An
 * unreadable file is remembered in holdsUnreadable, which the next write passes on.
 */
namespace Velorn.Game.Foundation;

/// <summary>Reads the save file at the start.</summary>
public sealed partial class VelornSave
{
    public static void Load() => Instance?.LoadSaveGame();

    public void LoadSaveGame()
    {
        var isRead = ReadDataFromDisk();
        OnSavedDataLoaded?.Invoke();
        if (firstReadEver)
            RestoreLanguage();
        firstReadEver = false;
        if (!isRead)
            OnReadDataError();
    }

    /// <summary>Returns false when there is a file that cannot be read.</summary>
    private bool ReadDataFromDisk()
    {
        holdsUnreadable = false;
        try
        {
            if (SaveFiles.Read() is { } saved)
            {
                Log.Info("Save file was found in persistent data path, not trying other folders");
                Profile.Begin(saved);
                return true;
            }
            Log.Info("No Persistent Game Data Found, should start new game - Checking for Backup, or start new game...");
            // Having no file counts as success only if there is no backup either; otherwise
            // LoadSaveGame reports a read error.
            return !SaveFiles.HasBackup;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            Log.Warn($"The save file cannot be read: {error.Message}");
            holdsUnreadable = true;
            return false;
        }
    }
}
