using System.Globalization;

namespace Velorn.Game.Services.Local;

/// <summary>One player's achievements with their dates.</summary>
internal sealed class AchievementFile(string path)
{
    private const string DayFormat = "yyyy-MM-dd";

    private OrderedDictionary<string, string>? table;

    public string Path => path;

    private OrderedDictionary<string, string> Table => table ??= Read();

    public AchievementState Find(string id)
    {
        if (!Table.TryGetValue(id, out var text))
            return new AchievementState(id, 0);
        var parts = text.Split(' ');
        DateTime.TryParseExact(parts[^1], DayFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var day);
        return new AchievementState(id, ValueText.ToFloat(parts[0])) { Day = day };
    }

    /// <summary>Raises the progress; it never falls. Returns true when this completed the achievement.</summary>
    /// <exception cref="IOException">It could not be written. Nothing has changed then.</exception>
    public bool Raise(string id, double percent)
    {
        var before = Find(id);
        if (before.IsComplete || percent <= before.Percent)
            return false;
        var changed = new OrderedDictionary<string, string>(Table)
        {
            [id] = $"{Math.Min(percent, 100).ToString("0.####", CultureInfo.InvariantCulture)} {DateTime.Now.ToString(DayFormat, CultureInfo.InvariantCulture)}",
        };
        StringDocument.WriteFile(path, changed);
        table = changed;
        return percent >= 100;
    }

    private OrderedDictionary<string, string> Read()
    {
        try
        {
            if (File.Exists(path))
                return StringDocument.ReadFile(path);
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            // They are restored from the save.
            Log.Warn($"{System.IO.Path.GetFileName(path)} cannot be read: {error.Message}");
        }
        return [];
    }
}
