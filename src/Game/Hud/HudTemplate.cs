namespace Velorn.Game.Hud;

/// <summary>
/// The HUD's object: its page lies over the game, and the voices of the story come from it. What it shows is
/// put together in a file for each kind of thing.
/// </summary>
public static partial class HudTemplate
{
    public const string Path = "Templates/GUI/InGameUI";

    public static void Build(SceneObject hud)
    {
        hud.Add<InterfaceRoot>();
        var page = new SceneObject("Camera", hud);
        page.Add<InterfaceCamera>(camera => camera.Order = 10);
        var panel = new SceneObject("Panel", page);
        panel.Add<Panel>();
        var places = new HudPlaces(panel);

        var voice = hud.Add<AudioSource>(source => source.Group = SoundGroup.Voices);
        hud.Add<InGameUIManager>(manager =>
        {
            manager.dialogController = voice;
            AddObjectives(manager, places);
            AddTutorials(manager, places);
            AddSubtitles(manager, places);
            AddInteractionSign(manager, places);
        });
    }
}
