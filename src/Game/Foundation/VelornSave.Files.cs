namespace Velorn.Game.Foundation;

/// <summary>Deletes save files. What is not there is passed over, and names lead nowhere else.</summary>
public sealed partial class VelornSave
{
    private const int Chapters = 6;

    public static void DeleteSaveGame(string saveName) => SaveFiles.Delete(saveName);

    public static void DeleteBackupSaveGame(string saveName)
    {
        DeleteSaveGame(saveName);
        Log.Info("DELETED BACKUP SAVE GAME FILE");
    }

    /// <summary>Something in the save makes no sense: as it is now, it stays beside what is made of it.</summary>
    public static void KeepCopy() => SaveFiles.KeepReplaced(m_localPersistentData);

    public static void DeletePersistentSaveGame() => SaveFiles.DeleteMain();

    public static void DeleteAutoSaveForLevel(int _level) => DeleteSaveGame($"Chapter_{_level}_AutoSave.dat");

    public static void DeleteQuickSaveForLevel(int _level) => DeleteSaveGame($"Chapter_{_level}_QuickSave.dat");

    public static void DeleteAutoSaveSaveForAllLevels()
    {
        for (var level = 1; level <= Chapters; level++)
            DeleteAutoSaveForLevel(level);
    }

    public static void DeleteQuickSaveSaveForAllLevels()
    {
        for (var level = 1; level <= Chapters; level++)
            DeleteQuickSaveForLevel(level);
    }

    /// <summary>Every ".dat" file, in subfolders too. Levels stay, and so do the keys in memory.</summary>
    public static void DeleteAllSaveFiles() => SaveFiles.DeleteAll();
}
