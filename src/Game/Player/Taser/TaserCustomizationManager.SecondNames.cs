namespace Velorn.Game.Player;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public static partial class TaserCustomizationManager
{
    public static void UnlockAllColors() => SetAllFound(true);
    public static void LockAllColors() => SetAllFound(false);

    private static void SetAllFound(bool state)
    {
        for (var colour = default(ColorPack.ColorPackType); colour < ColorPack.ColorPackType.TOTAL_COLORS; colour++)
            GameProgress.HasColour(colour.ToString()).Value = state;
    }
}
