using Velorn.Engine.Text;

namespace Velorn.Engine.Interface;

/// <summary>The one look of the whole game: colours, type and measures that every page uses.</summary>
public static class Theme
{
    /// <summary>The size of a page in units.</summary>
    public const float PageWidth = 1920;
    public const float PageHeight = 1080;

    public static readonly Font TextFont = new("Text");
    public static readonly Font DisplayFont = new("Display");

    public const float SmallSize = 26;
    public const float TextSize = 34;
    public const float TitleSize = 70;

    public static readonly Colour Button = Colour.White;
    public static readonly Colour ButtonHovered = Colour.White;
    public static readonly Colour ButtonPressed = Colour.White;
    public static readonly Colour ButtonDisabled = Colour.White;
}
