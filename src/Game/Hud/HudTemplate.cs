namespace Velorn.Game.Hud;

/// <summary>The HUD's object: its page lies over the game, and the voices of the story come from it.</summary>
public static class HudTemplate
{
    public const string Path = "Templates/GUI/InGameUI";

    public static void Build(SceneObject hud)
    {
        hud.Add<InterfaceRoot>();
        var page = new SceneObject("Camera", hud);
        page.Add<InterfaceCamera>(camera => camera.Order = 10);
        var panel = new SceneObject("Panel", page);
        panel.Add<Panel>();

        var voice = hud.Add<AudioSource>(source => source.Group = SoundGroup.Voices);
        hud.Add<InGameUIManager>(manager =>
        {
            manager.dialogController = voice;
            AddSubtitles(manager, panel);
        });
    }

    private static void AddSubtitles(InGameUIManager manager, SceneObject panel)
    {
        var subtitles = new SceneObject("Subtitles", panel, active: false) { LocalPosition = new Vector3(0, -400, 0) };
        // Subtitles are read over the black of a fade too.
        subtitles.Add<Panel>(layer => layer.Order = 2000);
        manager.subtitlesObj = subtitles;
        manager.subtitlesLabel = subtitles.AddLabel("Text", "", new Vector2(1240, 150));
        manager.subtitlesLabel.Shadow = 0.9f;
    }
}
