namespace Velorn.Game.Foundation;

/// <summary>Gives every label the letters that a language needs, by what stands behind the theme's two fonts.</summary>
public static class FontManager
{
    private static readonly Font eastAsianText = new(Font.EastAsianFamily);
    private static readonly Font eastAsianDisplay = new(Font.EastAsianDisplayFamily);

    public enum FontsSet { EUR, KOREAN, CHINESE_SIMPLIFIED }

    public static FontsSet CurrentSet { get; private set; }

    public static FontsSet FontsFor(string language) => language switch
    {
        "Korean" => FontsSet.KOREAN,
        "Chinese" => FontsSet.CHINESE_SIMPLIFIED,
        _ => FontsSet.EUR,
    };

    public static void SwitchFonts(FontsSet newFontSet, bool force)
    {
        if (newFontSet == CurrentSet && !force)
            return;
        Log.Info($"Switching font from {CurrentSet} to {newFontSet}");
        CurrentSet = newFontSet;
        // One file holds the letters of both other sets.
        var isEuropean = newFontSet == FontsSet.EUR;
        Theme.TextFont.Replacement = isEuropean ? null : eastAsianText;
        Theme.DisplayFont.Replacement = isEuropean ? null : eastAsianDisplay;
    }
}
