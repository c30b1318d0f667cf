namespace Velorn.Game.Foundation;

/// <summary>Localised texts, and the name of the player's character.</summary>
public sealed partial class Utils
{
    /// <summary>The text of a key, or the key itself when there is none.</summary>
    public static string GetLoc(string key) => World.Current.Texts.Get(key) is { Length: > 0 } text ? text : key;

    /// <summary>The text of a key, with the values in place of {0}, {1} and so on.</summary>
    public static string GetLoc(string key, params object[] values) => Fill(GetLoc(key), values);

    /// <summary>A text with more placeholders than values is shown unformatted.</summary>
    internal static string Fill(string text, params object[] values)
    {
        try
        {
            return string.Format(text, values);
        }
        catch (FormatException)
        {
            Log.Warn($"The text \"{text}\" cannot take {values.Length} values");
            return text;
        }
    }

    /// <summary>A date as it is written in the player's language.</summary>
    public static string GetDay(DateTime day) => GetLoc("DayForm", $"{day.Year:0000}", $"{day.Month:00}", $"{day.Day:00}");

    /// <summary>A label that shows the text of a key.</summary>
    public sealed class UIText
    {
        public SceneObject? obj;
        public Label? label;

        public void Set(string text)
        {
            if (label.Exists())
                label.Text = GetLoc(text);
        }
    }
}
