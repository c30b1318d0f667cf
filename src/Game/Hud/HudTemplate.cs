namespace Velorn.Game.Hud;

/// <summary>The HUD's object: its page lies over the game, and the voices of the story come from it.</summary>
public static class HudTemplate
{
    public const string Path = "Templates/GUI/InGameUI";

    public static void Build(SceneObject hud)
    {
        var page = new SceneObject("Camera", hud);
        page.Add<InterfaceCamera>(camera => camera.Order = 10);
        new SceneObject("Panel", page).Add<Panel>();
        var voice = hud.Add<AudioSource>(source => source.Group = SoundGroup.Voices);
        hud.Add<InGameUIManager>(manager => manager.dialogController = voice);
    }
}
