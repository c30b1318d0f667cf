namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    /// <summary>The cards stand at the right edge.</summary>
    private static void AddTutorials(InGameUIManager manager, HudPlaces places) { }
}
