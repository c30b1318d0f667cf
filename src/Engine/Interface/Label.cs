using Velorn.Engine.Text;

namespace Velorn.Engine.Interface;

public enum TextAlignment { Left, Centre, Right }

public enum VerticalAlignment { Top, Centre, Bottom }

public enum TextOverflow
{
    /// <summary>Lines break at the widget's width; a text that is still too high gets smaller.</summary>
    Shrink,
    /// <summary>Lines break at the widget's width; what is too much sticks out.</summary>
    Wrap,
    /// <summary>Only written line breaks count.</summary>
    Free,
}

/// <summary>
/// Text. "[RRGGBB]" colours what follows until "[-]"; "[b]", "[i]" and "[u]" until "[/b]", "[/i]" and "[/u]".
/// "/Name\" shows the glyph of that name. Anything else stands as it is written.
/// </summary>
public sealed class Label : Widget
{
    private string text = "";
    private Font font = Theme.TextFont;
    private float fontSize = Theme.TextSize;
    private TextAlignment alignment = TextAlignment.Centre;
    private VerticalAlignment verticalAlignment = VerticalAlignment.Centre;
    private TextOverflow overflow;
    private bool usesMarkup = true;
    private float spacing;
    private float lineHeight = 1.25f;
    private float shadow;
    private int shownCharacters = int.MaxValue;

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

    public VerticalAlignment VerticalAlignment
    {
        get => verticalAlignment;
        set => Set(ref verticalAlignment, value);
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

    /// <summary>How dark a soft shadow stands behind the letters, 0 to 1: for text over the running game.</summary>
    public float Shadow
    {
        get => shadow;
        set => Set(ref shadow, value);
    }

    /// <summary>How many characters show, from the first on; the text keeps its places.</summary>
    public int ShownCharacters
    {
        get => shownCharacters;
        set => Set(ref shownCharacters, value);
    }
}
