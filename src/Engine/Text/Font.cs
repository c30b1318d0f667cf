namespace Velorn.Engine.Text;

/// <summary>
/// A typeface as the interface names it. It may forward to another one, which is how a language with its own
/// letters gets its own font on every label at once.
/// </summary>
[Shared]
public sealed class Font(string family)
{
    public const string TextFamily = "Text";
    public const string DisplayFamily = "Display";
    public const string EastAsianFamily = "East Asian";
    public const string EastAsianDisplayFamily = "East Asian display";

    /// <summary>One of the families above. Letters it lacks come from the others.</summary>
    public string Family { get; } = family;

    /// <summary>Used in this font's place while it is set.</summary>
    public Font? Replacement
    {
        get;
        set
        {
            field = value;
            Version++;
        }
    }

    /// <summary>The font that really draws.</summary>
    public Font Final
    {
        get
        {
            var font = this;
            for (var steps = 0; font.Replacement != null && steps < 8; steps++)
                font = font.Replacement;
            return font;
        }
    }

    /// <summary>Counts the replacements of all fonts, so that labels know when to lay their text out anew.</summary>
    internal static int Version { get; private set; }
}
