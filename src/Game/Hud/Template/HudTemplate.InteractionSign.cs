namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    /// <summary>The prompt at a usable thing: a key, and below it what it does.</summary>
    private static void AddInteractionSign(InGameUIManager manager, HudPlaces places)
    {
        var sign = manager.prompt.panel = AddElement(manager, places.Panel, "Interaction sign");
        manager.prompt.key = sign.AddSprite("Key", "", new Vector2(64, 64), Colour.White, new Vector2(0, 34));
        manager.prompt.label = sign.AddWords("Text", 45, new Vector2(700, 60), new Vector2(0, -30));
        manager.prompt.label.Colour = Theme.Cyan;
        manager.prompt.label.Object.Add<Typewriter>(writer => writer.CharactersPerSecond = 60);
    }
}
