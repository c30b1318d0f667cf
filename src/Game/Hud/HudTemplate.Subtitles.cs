namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    private static void AddSubtitles(InGameUIManager manager, HudPlaces places)
    {
        var subtitles = new SceneObject("Subtitles", places.Bottom, active: false) { LocalPosition = new Vector3(0, 116, 0) };
        // Subtitles are read over the black of a fade too.
        subtitles.Add<Panel>(layer => layer.Order = 2000);
        manager.subtitlesObj = subtitles;
        manager.subtitlesLabel = subtitles.AddLabel("Text", "", new Vector2(1240, 150));
        manager.subtitlesLabel.Shadow = 0.9f;
    }
}
