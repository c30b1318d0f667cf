namespace Velorn.Engine.Text;

/// <summary>
/// The game's texts by key, in the current language. A key that a language lacks shows its English text, and
/// one that English lacks too shows the key itself.
/// </summary>
public sealed class Localisation(Func<string, TextReader?> open)
{
    public const string English = "English";

    /// <summary>By their exact English names.</summary>
    public static readonly IReadOnlyList<string> Languages =
    [
        English, "French", "German", "Spanish", "Italian", "Russian", "Polish", "Ukrainian", "Danish", "Hungarian",
        "Czech", "Swedish", "Brazilian Portuguese", "Turkish", "Korean", "Chinese",
    ];

    private static readonly string[] codes =
        ["en", "fr", "de", "es", "it", "ru", "pl", "uk", "da", "hu", "cs", "sv", "pt", "tr", "ko", "zh"];

    private readonly Dictionary<string, Dictionary<string, string>> tables = [];

    /// <summary>Raised after another language was chosen: texts on screen are to be fetched again.</summary>
    public event Action? Changed;

    public string Language { get; private set; } = English;

    /// <summary>As web pages and systems name it: "en".</summary>
    public string Code => codes[Languages.Index().First(one => one.Item == Language).Index];

    /// <summary>The language of the player's system, or English when we don't speak it.</summary>
    public static string SystemLanguage => LanguageOf(SystemLocale.Language);

    /// <summary>False, and nothing changes, when there is no such language.</summary>
    public bool Choose(string language)
    {
        if (!Languages.Contains(language))
            return false;
        if (language == Language)
            return true;
        Language = language;
        Listeners.Tell<Action>(Changed?.GetInvocationList(), static listener => listener());
        return true;
    }

    public string Get(string key) => Find(key) ?? key;

    /// <summary>True for a text that is there but empty, too.</summary>
    public bool Has(string key) => Find(key) != null;

    /// <param name="locale">As systems write it: "pt", "pt-BR", "pt_BR.UTF-8".</param>
    internal static string LanguageOf(string locale) =>
        Languages[Math.Max(0, Array.IndexOf(codes, locale.Split('-', '_', '.')[0]))];

    private string? Find(string key) => Table(Language).GetValueOrDefault(key) ?? Table(English).GetValueOrDefault(key);

    private Dictionary<string, string> Table(string language)
    {
        if (tables.TryGetValue(language, out var known))
            return known;
        using var reader = open(language);
        if (reader == null)
            Log.Warn($"There is no file of texts in {language}");
        return tables[language] = reader == null ? [] : TextFile.Read(reader);
    }
}
