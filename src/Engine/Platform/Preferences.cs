using System.Globalization;

namespace Velorn.Engine.Platform;

/// <summary>
/// Small settings of this machine, apart from the saved game. They are read when first asked for, and written
/// by <see cref="Flush"/>, which also happens when the program ends.
/// </summary>
public sealed class Preferences(Func<string> file)
{
    private OrderedDictionary<string, string>? values;
    private bool isChanged;

    private OrderedDictionary<string, string> Values => values ??= Read();

    public bool Has(string key) => Values.ContainsKey(key);

    public string GetString(string key, string defaultValue = "") => Values.GetValueOrDefault(key, defaultValue);

    /// <summary>The default also stands for a text that is no whole number.</summary>
    public int GetInt(string key, int defaultValue = 0) =>
        Values.TryGetValue(key, out var text)
        && int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value)
            ? value
            : defaultValue;

    public void Set(string key, string value)
    {
        if (Values.TryGetValue(key, out var present) && present == value)
            return;
        Values[key] = value;
        isChanged = true;
    }

    public void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>Writes what has changed. False when that failed; it is tried again with the next flush.</summary>
    public bool Flush()
    {
        if (!isChanged)
            return true;
        try
        {
            StringDocument.WriteFile(file(), Values);
            isChanged = false;
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences could not be written: {error.Message}");
            return false;
        }
    }

    private OrderedDictionary<string, string> Read()
    {
        try
        {
            var path = file();
            if (File.Exists(path))
                return StringDocument.ReadFile(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Warn($"The preferences could not be read, they start anew: {error.Message}");
        }
        return [];
    }
}
