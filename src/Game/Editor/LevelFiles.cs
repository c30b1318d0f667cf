using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Velorn.Game.Editor;

/// <summary>
/// The player's level files. Friends put theirs into his folder, and browsers and messengers change names on the way: such
/// files are listed as they are called, and get a proper name when they are opened.
/// </summary>
internal static class LevelFiles
{
    /// <summary>Ends the name of an earlier version that was set aside. A number may follow.</summary>
    private const string EarlierEnd = "_before";

    /// <summary>Followed by a level's file name: its mark when this player saved it last.</summary>
    private const string OwnKey = "LevelEditor_Own$";

    /// <summary>Followed by the player's slot.</summary>
    private const string NameKey = "LevelEditor_Name$";

    /// <summary>The name of the level that the player opened or saved last. His next visit begins with it.</summary>
    public static string LastName
    {
        get => World.Current.Preferences.GetString(NameKey + VelornSave.SlotOfSave);
        set => World.Current.Preferences.Set(NameKey + VelornSave.SlotOfSave, value);
    }

    /// <summary>All levels, the latest first, and then the earlier versions. Whatever has no proper name is listed as its file is called.</summary>
    public static IEnumerable<string> List(string version) =>
        new DirectoryInfo(DataFolder.Path).GetFiles("*" + SaveFiles.LevelExtension)
            .Where(file => DataFolder.IsPlainName(file.Name) && Stem(file.Name) != LevelEditorController.UnsavedStem && !SaveFiles.IsUnsavedOfPlayer(file.Name))
            .OrderBy(file => EarlierOf(file.Name, version) != null).ThenByDescending(file => file.LastWriteTimeUtc)
            .Select(file => Stem(file.Name).EndsWith("_" + version) ? Stem(file.Name)[..^(version.Length + 1)] : file.Name);

    /// <summary>How the player reads a listed level.</summary>
    public static string TitleOf(string listed, string version) =>
        EarlierOf(listed, version) is var (name, number) ? Utils.GetLoc("Editor_Earlier", name) + number : listed;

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

    /// <summary>The name itself, or else with the next number that no other level has: after "Tower" and "Tower 2" comes "Tower 3".</summary>
    public static string FreeName(string wanted, string version)
    {
        if (!Exists($"{wanted}_{version}"))
            return wanted;
        var (name, number) = (wanted, 1);
        if (wanted.LastIndexOf(' ') is > 0 and var blank && int.TryParse(wanted.AsSpan(blank + 1), NumberStyles.None, CultureInfo.InvariantCulture, out var last) && last < int.MaxValue)
            (name, number) = (wanted[..blank], last);
        do
            number++;
        while (Exists($"{name} {number}_{version}"));
        return $"{name} {number}";
    }

    /// <summary>Sets a level aside before something else takes its place. What was set aside before stays, too. False when that fails.</summary>
    public static bool KeepEarlier(string stem)
    {
        try
        {
            var level = File.ReadAllBytes(SaveFiles.LevelPath(stem)!);
            var kept = stem + EarlierEnd;
            for (var number = 2; Exists(kept); number++)
            {
                if (File.ReadAllBytes(SaveFiles.LevelPath(kept)!).AsSpan().SequenceEqual(level))
                    return true;
                kept = $"{stem}{EarlierEnd} {number}";
            }
            AtomicFile.Write(SaveFiles.LevelPath(kept)!, level);
            return true;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            Log.Error($"The earlier level could not be kept: {error.Message}");
            return false;
        }
    }

    /// <summary>Puts a level that came from elsewhere into the file of its name. The one that was there is set aside.</summary>
    public static void Replace(string stem, byte[] level)
    {
        var path = SaveFiles.LevelPath(stem)!;
        if (File.Exists(path) && !File.ReadAllBytes(path).AsSpan().SequenceEqual(level) && !KeepEarlier(stem))
            throw new IOException("The level that has this name could not be kept");
        AtomicFile.Write(path, level);
    }

    /// <summary>Another one after each change of the file, and for each player. Nothing when there is no file.</summary>
    public static string MarkOf(string stem)
    {
        try
        {
            return Exists(stem)
                ? Convert.ToHexString(SHA256.HashData([.. Encoding.UTF8.GetBytes(VelornSave.SlotOfSave), .. File.ReadAllBytes(SaveFiles.LevelPath(stem)!)])[..12])
                : "";
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            return "";
        }
    }

    /// <summary>Whether the file is as the present player saved it.</summary>
    public static bool IsOwn(string stem) => World.Current.Preferences.GetString(OwnKey + stem) is { Length: > 0 } mark && mark == MarkOf(stem);

    public static void MarkAsOwn(string stem)
    {
        World.Current.Preferences.Set(OwnKey + stem, MarkOf(stem));
        World.Current.Preferences.Flush();
    }

    /// <summary>For an earlier version the level's name, and what numbers it.</summary>
    private static (string Name, string Number)? EarlierOf(string file, string version)
    {
        var (stem, end) = (Stem(file), $"_{version}{EarlierEnd}");
        return file.EndsWith(SaveFiles.LevelExtension) && stem.LastIndexOf(end, StringComparison.Ordinal) is > 0 and var at && stem[(at + end.Length)..] is var number
            && (number == "" || int.TryParse(number, NumberStyles.AllowLeadingWhite, CultureInfo.InvariantCulture, out _)) ? (stem[..at], number) : null;
    }

    public static bool Exists(string stem) => SaveFiles.LevelPath(stem) is { } path && File.Exists(path);

    private static string Stem(string file) => Path.GetFileNameWithoutExtension(file);
}
