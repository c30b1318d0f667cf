namespace Velorn.Game.Foundation;

/// <summary>Switches the interface's two fonts to those that have the letters of a language.</summary>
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
        // One font file holds both Korean and Chinese.
        var isEuropean = newFontSet == FontsSet.EUR;
        Theme.TextFont.Replacement = isEuropean ? null : eastAsianText;
        Theme.DisplayFont.Replacement = isEuropean ? null : eastAsianDisplay;
    }
}
