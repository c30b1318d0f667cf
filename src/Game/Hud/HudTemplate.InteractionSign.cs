namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    /// <summary>The key to press, and below it what it does.</summary>
    private static void AddInteractionSign(InGameUIManager manager, HudPlaces places)
    {
        var sign = new SceneObject("Interaction sign", places.Panel, active: false);
        sign.Add<Panel>();
        manager.m_uiAudioSource = manager.Object.Add<AudioSource>(source => source.Group = SoundGroup.Interface);
        manager.interactionPanel = sign;
        manager.interactionSprite = sign.AddSprite("Key", "", new Vector2(64, 64), Colour.White, new Vector2(0, 34));
        manager.interactionLabel = sign.AddLabel("Text", "", new Vector2(600, 50), new Vector2(0, -24));
        (manager.interactionLabel.Colour, manager.interactionLabel.Shadow) = (Theme.Cyan, 0.9f);
    }
}
