namespace Velorn.Engine.Interface;

public enum TextAlignment { Left, Centre, Right }

public enum TextOverflow
{
    /// <summary>Wraps at the widget's width, and gets smaller if it is still too high.</summary>
    Shrink,
    /// <summary>Wraps at the widget's width, and may exceed its height.</summary>
    Wrap,
    /// <summary>Only written line breaks count.</summary>
    Free,
}

/// <summary>
/// Text. "[RRGGBB]" colours what follows until "[-]"; "[b]" and "[i]" until "[/b]" and "[/i]".
/// "/Name\" shows the glyph of that name. Anything else stands as it is written.
/// </summary>
public sealed class Label : Widget
{
    private string text = "";
    private Font font = Theme.TextFont;
    private float fontSize = Theme.TextSize;
    private TextAlignment alignment = TextAlignment.Centre;
    private TextOverflow overflow;
    private bool usesMarkup = true;
    private float spacing;
    private float lineHeight = 1.25f;
    private float shadow;
    private int shownCharacters = int.MaxValue;

    [NotCopied] private readonly TextLayout layout = new();
    [NotCopied] private TextSetting lastSetting;
    [NotCopied] private string? lastText;
    [NotCopied] private int lastShown;
    [NotCopied] private int laidOut;
    [NotCopied] private int laidOutFonts;

    public Label() => Colour = Theme.Bone;

    public string Text
    {
        get => text;
        set => Set(ref text, value ?? "");
    }

    public Font Font
    {
        get => font;
        set => Set(ref font, value);
    }

    public float FontSize
    {
        get => fontSize;
        set => Set(ref fontSize, value);
    }

    public TextAlignment Alignment
    {
        get => alignment;
        set => Set(ref alignment, value);
    }

    public TextOverflow Overflow
    {
        get => overflow;
        set => Set(ref overflow, value);
    }

    /// <summary>Off for text that the player typed.</summary>
    public bool UsesMarkup
    {
        get => usesMarkup;
        set => Set(ref usesMarkup, value);
    }

    /// <summary>Extra room between letters, as a part of the font size.</summary>
    public float Spacing
    {
        get => spacing;
        set => Set(ref spacing, value);
    }

    /// <summary>From line to line, as a part of the font size.</summary>
    public float LineHeight
    {
        get => lineHeight;
        set => Set(ref lineHeight, value);
    }

    /// <summary>The strength of a soft shadow behind the letters, 0 to 1, for text over the running game.</summary>
    public float Shadow
    {
        get => shadow;
        set => Set(ref shadow, value);
    }

    /// <summary>The number of visible characters. The layout is that of the whole text.</summary>
    public int ShownCharacters
    {
        get => shownCharacters;
        set => Set(ref shownCharacters, value);
    }

    /// <summary>The number of characters that show when all do, without codes.</summary>
    public int CharacterCount => Layout.Count;

    /// <summary>The room that the text takes.</summary>
    public Vector2 TextSize => Layout.Size;

    /// <summary>The font size, reduced if the text was too long.</summary>
    public float ShrunkSize => Layout.FontSize;

    protected internal override Rect Extent
    {
        get
        {
            var taken = Layout.Size;
            var text = new Rect((Width - taken.X) * Horizontal, (Height - taken.Y) / 2, taken.X, taken.Y);
            // Accents and slanted letters stand out a little.
            return text.Grown(fontSize * (shadow > 0 ? 0.9f : 0.25f)).Union(new Rect(Width / 2, Height / 2, 0, 0));
        }
    }

    internal TextLayout Layout
    {
        get
        {
            if (laidOut != Drawn.Version || laidOutFonts != Font.Version)
                LayOut();
            return layout;
        }
    }

    private float Horizontal => (int)alignment / 2f;

    protected internal override void Prepare()
    {
        if (laidOutFonts != Font.Version)
            Changed();
    }

    protected internal override void Draw(Painter painter)
    {
        var colour = DrawnColour;
        if (shadow > 0)
            painter.Haze(Layout, default, fontSize, shadow * colour.A);
        // On a highlighted button, colours made for a dark one could not be read.
        painter.Text(Layout, Vector2.Zero, colour, isOneColour: Shade != null);
    }

    private void LayOut()
    {
        var setting = new TextSetting(font.Final.Family, fontSize, Width, Height, Horizontal, 0.5f, spacing, lineHeight,
            BreaksLines: overflow != TextOverflow.Free, Shrinks: overflow == TextOverflow.Shrink, usesMarkup);
        if (setting != lastSetting || text != lastText)
            layout.Set(text, setting, shownCharacters);
        else if (shownCharacters != lastShown)
            layout.Place(shownCharacters);
        (lastSetting, lastText, lastShown) = (setting, text, shownCharacters);
        (laidOut, laidOutFonts) = (Drawn.Version, Font.Version);
    }
}
