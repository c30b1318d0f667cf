namespace Velorn.Game.Gadgets;

/// <summary>A taser colour to pick up.</summary>
public sealed class ColorPack : Component
{
    /// <summary>Saved by name.</summary>
    public enum ColorPackType
    {
        RED, BLUE, GOLD, WHITE, BLACK, CYAN, GREEN, DARK_CYAN, DARK_GREEN, ORANGE, DARK_RED, DARK_BLUE, DARK_YELLOW,
        YELLOW, DARK_PURPLE, DARK_ORANGE, DARK_PINK, BROWN, PINK, GRAY, PURPLE, TOTAL_COLORS,
    }

    public ColorPackType colorType;
}
