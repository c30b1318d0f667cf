using System.Globalization;

namespace Velorn.Game.Foundation;

/// <summary>How values are written as text in the save and in level files.</summary>
internal static class ValueText
{
    /// <summary>None by name: not every system has the data for one.</summary>
    public static readonly CultureInfo Culture = CultureInfo.InvariantCulture;

    public static string Of(bool value) => value ? "1" : "0";

    public static string Of(int value) => value.ToString(Culture);

    public static string Of(float value) => value.ToString("G7", Culture);

    public static bool ToBool(string text) => text == "1";

    /// <summary>0 when it is no whole number.</summary>
    public static int ToInt(string text) =>
        int.TryParse(text, NumberStyles.Integer, Culture, out var value) ? value : 0;

    /// <summary>0 when it is no number, or an endless one.</summary>
    public static float ToFloat(string text) =>
        float.TryParse(text, NumberStyles.Any, Culture, out var value) && float.IsFinite(value) ? value : 0;
}
