namespace Velorn.Game.Editor;

/// <summary>
/// The player's level files. Friends put theirs into his folder, and browsers and messengers change names on the way: such
/// files are listed as they are called, and get a proper name when they are opened.
/// </summary>
internal static class LevelFiles
{
    /// <summary>A copy of an earlier level, for emergencies.</summary>
    public const string KeptEnd = "_before";

    /// <summary>The names of all levels, the latest first.</summary>
    public static IEnumerable<string> List(string version) =>
        new DirectoryInfo(DataFolder.Path).GetFiles("*" + SaveFiles.LevelExtension)
            .Where(file => DataFolder.IsPlainName(file.Name) && Stem(file.Name) is var stem && stem != LevelEditorController.UnsavedStem && !stem.EndsWith(KeptEnd))
            .OrderByDescending(file => file.LastWriteTimeUtc)
            .Select(file => Stem(file.Name).EndsWith("_" + version) ? Stem(file.Name)[..^(version.Length + 1)] : file.Name);

    /// <summary>
    /// Makes sure that a listed level's file has the name that stands in it, and returns that. Null when it cannot be read.
    /// </summary>
    public static string? Adopt(string listed, string version)
    {
        var end = "_" + version;
        var isRenamed = listed.EndsWith(SaveFiles.LevelExtension) && !Exists(listed + end);
        var stem = isRenamed ? Stem(listed) : listed + end;
        if (!Exists(stem))
            return listed;
        if (LevelDocument.NameIn(stem) is not var (own, ownVersion))
            return null;
        if (ownVersion == version && own + end == stem)
            return own;
        if (own.Length == 0 || SaveFiles.LevelPath(own + end) == null)
            own = "Level";
        var name = !Exists(own + end) ? own : isRenamed ? FreeName(own, version) : listed;
        try
        {
            LevelDocument.Rename(stem, name, version);
            if (name + end != stem)
                File.Delete(SaveFiles.LevelPath(stem)!);
            return name;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            Log.Warn($"{stem} cannot be renamed: {error.Message}");
            return null;
        }
    }

    /// <summary>The name itself, or else with the first number that no other level has.</summary>
    public static string FreeName(string wanted, string version)
    {
        var name = wanted;
        for (var number = 2; Exists($"{name}_{version}"); number++)
            name = $"{wanted} {number}";
        return name;
    }

    private static bool Exists(string stem) => SaveFiles.LevelPath(stem) is { } path && File.Exists(path);

    private static string Stem(string file) => Path.GetFileNameWithoutExtension(file);
}
