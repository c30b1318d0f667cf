namespace Velorn.Game.Settings;

/// <summary>Chooses the fonts that a language needs.</summary>
public sealed class FontManager : Component
{
    public enum FontsSet { EUR, KOREAN, CHINESE_SIMPLIFIED }

    public static FontsSet CurrentSet { get; private set; }

    public static void SwitchFonts(FontsSet newFontSet, bool force) => CurrentSet = newFontSet;
}
