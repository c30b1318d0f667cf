namespace Velorn.Game.Foundation;

/// <summary>The language, from the save or from the operating system.</summary>
public sealed partial class VelornSave
{
    private const string LanguageKey = "Language";

    public static void RestoreLanguage()
    {
        var language = LanguageFromSave();
        if (language == null)
        {
            language = Localisation.SystemLanguage;
            SaveKey(LanguageKey, language, true);
        }
        FontManager.SwitchFonts(FontManager.FontsFor(language), true);
        World.Current.Texts.Choose(language);
    }

    /// <summary>A save with a single key counts as empty.</summary>
    private static string? LanguageFromSave()
    {
        if (m_localPersistentData.Count <= 1 || !m_localPersistentData.TryGetValue(LanguageKey, out var saved))
            return null;
        return NameOfLanguage(saved);
    }

    /// <summary>Earlier versions named two languages differently.</summary>
    internal static string NameOfLanguage(string name) =>
        name.Contains("Portuguese") || name.Contains("Brazilian") ? "Brazilian Portuguese"
        : name.Contains("Chinese") ? "Chinese"
        : name;
}
