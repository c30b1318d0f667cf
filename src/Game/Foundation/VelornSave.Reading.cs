namespace Velorn.Game.Foundation;

/// <summary>Reads the save file at the start, and keeps one that cannot be read.</summary>
public sealed partial class VelornSave
{
    public static void Load() => Instance?.LoadSaveGame();

    public void LoadSaveGame()
    {
        ReadDataFromDisk();
        OnSavedDataLoaded?.Invoke();
        if (!firstReadEver)
            return;
        firstReadEver = false;
        RestoreLanguage();
    }

    private void ReadDataFromDisk()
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
                OnReadDataError();
            }
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            Log.Warn($"The save file cannot be read: {error.Message}");
            OnReadDataError();
        }
    }
}
