namespace Velorn.Engine.Interface;

/// <summary>
/// The colours and sizes of the interface. Pages are teal and bone. Amber is only for the highlighted
/// element, cyan for interactive things, green for success, vermilion for damage.
/// </summary>
public static class Theme
{
    /// <summary>The size of a page in units.</summary>
    public const float PageWidth = 1920;
    public const float PageHeight = 1080;

    public static readonly Font TextFont = new(Font.TextFamily);
    public static readonly Font DisplayFont = new(Font.DisplayFamily);

    public const float SmallSize = 26;
    public const float TextSize = 34;
    public const float HeadingSize = 44;
    public const float TitleSize = 72;

    /// <summary>The basic distance, used in multiples.</summary>
    public const float Gap = 16;
    public const float Margin = 64;

    public const float RowHeight = 76;

    /// <summary>Seconds for a change of state to show.</summary>
    public const float Moment = 0.12f;

    /// <summary>Seconds for a thing to come or go.</summary>
    public const float Fade = 0.2f;

    /// <summary>The darkest teal: backgrounds, and text on amber.</summary>
    public static readonly Colour Ink = Hex("06171B");
    public static readonly Colour Deep = Hex("0E2B31");
    public static readonly Colour Raised = Hex("1A434A");

    /// <summary>What opens over a page.</summary>
    public static readonly Colour List = Hex("15393F");

    public static readonly Colour Line = Hex("3A6E74");

    /// <summary>Text, and whatever must be read.</summary>
    public static readonly Colour Bone = Hex("F4ECDD");

    /// <summary>Less important text.</summary>
    public static readonly Colour Dust = Hex("9FB6B3");

    public static readonly Colour Amber = Hex("FFB648");
    public static readonly Colour Cyan = Hex("67DDE2");
    public static readonly Colour Green = Hex("86E08F");
    public static readonly Colour Vermilion = Hex("FF6242");

    /// <summary>Green on a white ground.</summary>
    public static readonly Colour DarkGreen = Hex("14602C");

    public static readonly Colour Button = Raised.WithAlpha(0.92f);
    public static readonly Colour ButtonHovered = Amber;
    public static readonly Colour ButtonPressed = Hex("E0922A");
    public static readonly Colour ButtonDisabled = Deep.WithAlpha(0.55f);

    /// <summary>The fonts are shared by all worlds of a process, and each world begins with the first ones.</summary>
    internal static void ResetFonts() => TextFont.Replacement = DisplayFont.Replacement = null;

    private static Colour Hex(string digits) => Colour.FromHex(digits)!.Value;
}
