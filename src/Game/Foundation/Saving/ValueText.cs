using System.Globalization;

namespace Velorn.Game.Foundation;

/// <summary>How values are formatted in saves and level files.</summary>
internal static class ValueText
{
    /// <summary>Not a named culture: not every system has its data.</summary>
    public static readonly CultureInfo Culture = CultureInfo.InvariantCulture;

    public static string Of(bool value) => value ? "1" : "0";

    public static string Of(int value) => value.ToString(Culture);

    public static string Of(float value) => value.ToString("G7", Culture);

    public static bool ToBool(string text) => text == "1";

    /// <summary>0 when it is not a whole number.</summary>
    public static int ToInt(string text) =>
        int.TryParse(text, NumberStyles.Integer, Culture, out var value) ? value : 0;

    /// <summary>0 when it is not a finite number.</summary>
    public static float ToFloat(string text) =>
        float.TryParse(text, NumberStyles.Any, Culture, out var value) && float.IsFinite(value) ? value : 0;
}
