namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    /// <summary>The prompt at a usable thing: a key, and below it what it does.</summary>
    private static void AddInteractionSign(InGameUIManager manager, HudPlaces places)
    {
        var sign = manager.interactionPanel = AddElement(manager, places.Panel, "Interaction sign");
        manager.interactionSprite = sign.AddSprite("Key", "", new Vector2(64, 64), Colour.White, new Vector2(0, 34));
        manager.interactionLabel = sign.AddWords("Text", 45, new Vector2(700, 60), new Vector2(0, -30));
        manager.interactionLabel.Colour = Theme.Cyan;
        manager.interactionLabel.Object.Add<Typewriter>(writer => writer.CharactersPerSecond = 60);
    }
}
