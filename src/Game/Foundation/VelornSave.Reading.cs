namespace Velorn.Game.Foundation;

/// <summary>Reads the save file at the start, and keeps one that cannot be read.</summary>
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

    /// <summary>False when there was something to read, and it could not be.</summary>
    private static bool ReadDataFromDisk()
    {
        try
        {
            if (SaveFiles.Read() is { } saved)
            {
                m_localPersistentData = saved;
                m_localLevelSavedData = new OrderedDictionary<string, string>(saved);
            }
            else if (SaveFiles.HasBackup)
            {
                return false;
            }
            return true;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            Log.Warn($"The save file cannot be read: {error.Message}");
            return false;
        }
    }
}
