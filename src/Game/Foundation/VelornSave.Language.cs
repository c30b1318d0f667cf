namespace Velorn.Game.Foundation;

/// <summary>The language, from the save or from the system.</summary>
public sealed partial class VelornSave
{
    private const string LanguageKey = "Language";

    public static void RestoreLanguage()
    {
        var language = LanguageFromSave();
        if (language == null)
        {
            language = Spoken(Localisation.SystemLanguage);
            SaveKey(LanguageKey, language, true);
        }
        FontManager.SwitchFonts(FontsFor(language), true);
        World.Current.Texts.Choose(language);
    }

    /// <summary>A save with a single entry is taken for an empty one.</summary>
    private static string? LanguageFromSave()
    {
        if (m_localPersistentData.Count <= 1 || !m_localPersistentData.TryGetValue(LanguageKey, out var saved))
            return null;
        if (saved.Contains("Portuguese") || saved.Contains("Brazilian"))
            return "Brazilian Portuguese";
        return saved.Contains("Chinese") ? "Chinese" : saved;
    }

    /// <summary>The game's own voice for languages it has texts for, but is not offered in by itself.</summary>
    private static string Spoken(string systemLanguage) =>
        systemLanguage == "Swedish" ? Localisation.English : systemLanguage;

    private static FontManager.FontsSet FontsFor(string language) => language switch
    {
        "Korean" => FontManager.FontsSet.KOREAN,
        "Chinese" => FontManager.FontsSet.CHINESE_SIMPLIFIED,
        _ => FontManager.FontsSet.EUR,
    };
}
