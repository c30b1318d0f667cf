namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    /// <summary>The lines hang below the top left corner; their markers move about on the whole page.</summary>
    private static void AddObjectives(InGameUIManager manager, HudPlaces places) { }
}
