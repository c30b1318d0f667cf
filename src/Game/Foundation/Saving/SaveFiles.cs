using System.Globalization;

namespace Velorn.Game.Foundation;

/// <summary>
/// The files of the save folder. Each is replaced as a whole, so that whatever ends the program leaves either the
/// old one or the new one; and one that cannot be read is never written over.
/// </summary>
internal static class SaveFiles
{
    public const string LevelExtension = ".lvl";

    /// <summary>A player's slot follows. No level can have this name, as names hold no "$".</summary>
    private const string UnsavedLevel = "Unsaved_Level", UnsavedOfPlayer = UnsavedLevel + "$";

    private const string MainName = "VelornSave.dat";
    private const string BackupName = "VelornSave_Backup";
    private const string SaveExtension = ".dat";

    /// <summary>Where earlier versions kept the game of whoever played without a profile, while somebody played with one.</summary>
    private const string WithoutProfileName = "VelornSave_WithoutProfile" + SaveExtension;

    public static bool HasBackup => File.Exists(Path.Combine(DataFolder.Path, BackupName + SaveExtension));

    private static string MainPath => Path.Combine(DataFolder.Path, MainName);

    /// <summary>The saved keys, or null when there is no file. One that cannot be read is an error.</summary>
    public static OrderedDictionary<string, string>? Read()
    {
        if (!File.Exists(MainPath))
            return null;
        return Check(StringDocument.ReadFile(MainPath));
    }

    /// <summary>A table that names a level which no edition has is damaged.</summary>
    public static OrderedDictionary<string, string> Check(OrderedDictionary<string, string> table)
    {
        if (table.TryGetValue("Current_Level", out var level)
            && !(int.TryParse(level, CultureInfo.InvariantCulture, out var number) && GameScenes.OfLevel(number) is >= GameScene.Menu and <= GameScene.TreeEnding))
            throw new InvalidDataException("There is no level " + level);
        return table;
    }

    /// <param name="keepsPresent">The file there could not be read, so it is put aside first.</param>
    public static void Write(IEnumerable<KeyValuePair<string, string>> table, bool keepsPresent)
    {
        if (keepsPresent && File.Exists(MainPath))
            PutAside();
        StringDocument.WriteFile(MainPath, table, isSealed: true);
    }

    /// <summary>Keeps what another save is about to replace, under today's date.</summary>
    public static void KeepReplaced(OrderedDictionary<string, string> table)
    {
        var kept = FreePath("VelornSave_" + DateTime.Now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture));
        StringDocument.WriteFile(kept, table);
        Log.Info("The replaced save file is kept as " + Path.GetFileName(kept));
    }

    /// <summary>Null when there is none.</summary>
    public static OrderedDictionary<string, string>? ReadWithoutProfile() => ReadTable(Path.Combine(DataFolder.Path, WithoutProfileName));

    public static void DeleteWithoutProfile() => Delete(WithoutProfileName);

    /// <summary>Deletes a file of the save folder. What is not there is passed over.</summary>
    public static void Delete(string name)
    {
        if (DataFolder.PathOf(name) is { } path)
            DeletePath(path);
    }

    public static void DeleteMain() => Delete(MainName);

    /// <summary>Every save file, in subfolders too. Levels stay, and so does the game without a profile until somebody has it.</summary>
    /// <param name="isKept">One that can't be read is not kept: nobody could play it.</param>
    public static void DeleteAll(Predicate<OrderedDictionary<string, string>> isKept)
    {
        // Links could lead out of the folder. The extension is compared below, with case, on every system.
        var below = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
        var files = Directory.GetFiles(DataFolder.Path, "*", below)
            .Where(file => Path.GetExtension(file) == SaveExtension && Path.GetFileName(file) != WithoutProfileName && !(ReadTable(file) is { } table && isKept(table))).ToArray();
        Log.Info($"Found {files.Length} Save Files do Delete");
        foreach (var file in files)
            DeletePath(file);
    }

    /// <summary>Null when the name is not a plain file name: it may come from a server.</summary>
    public static string? LevelPath(string levelName) => DataFolder.PathOf(levelName + LevelExtension);

    /// <summary>The name of the level file for what the player in this slot had not saved when the program ended.</summary>
    public static string UnsavedLevelOf(string slot) => slot == "" ? UnsavedLevel : UnsavedOfPlayer + slot;

    public static bool IsUnsavedOfPlayer(string levelName) => levelName.StartsWith(UnsavedOfPlayer, StringComparison.Ordinal);

    /// <summary>The keys of a level, or null when there is none or it cannot be read.</summary>
    public static OrderedDictionary<string, string>? ReadLevel(string levelName) =>
        LevelPath(levelName) is { } path ? ReadTable(path) : null;

    private static OrderedDictionary<string, string>? ReadTable(string path)
    {
        if (!File.Exists(path))
            return null;
        try
        {
            return StringDocument.ReadFile(path);
        }
        catch (Exception error) when (IsExpected(error))
        {
            Log.Warn($"{Path.GetFileName(path)} cannot be read: {error.Message}");
            return null;
        }
    }

    /// <summary>Errors of the file system or in a file's content, as opposed to bugs.</summary>
    public static bool IsExpected(Exception error) =>
        error is IOException or UnauthorizedAccessException or InvalidDataException;

    private static void PutAside()
    {
        var kept = FreePath(BackupName);
        File.Move(RealFile.At(MainPath), kept);
        Log.Info("The unreadable save file is kept as " + Path.GetFileName(kept));
    }

    /// <summary>A name that nothing has yet, so that what was kept earlier stays too.</summary>
    private static string FreePath(string name)
    {
        var path = Path.Combine(DataFolder.Path, name + SaveExtension);
        for (var number = 2; File.Exists(path); number++)
            path = Path.Combine(DataFolder.Path, $"{name}_{number}{SaveExtension}");
        return path;
    }

    private static void DeletePath(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception error) when (IsExpected(error))
        {
            Log.Error($"{Path.GetFileName(path)} could not be deleted: {error.Message}");
        }
    }
}
