namespace Velorn.Engine.Text;

/// <summary>
/// A typeface of the interface. It can be replaced by another one, which gives all labels the letters
/// of another language.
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

    /// <summary>Increased with each replacement, so that labels update their layout.</summary>
    internal static int Version { get; private set; }
}
