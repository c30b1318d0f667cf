namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    /// <summary>Dark in the middle, and gone before its edge.</summary>
    private static readonly Drawing softGround = new(0, (painter, look) =>
        painter.Glow(look.Area.Grown(-InGameUIManager.SubtitleMargin / 2), 16, InGameUIManager.SubtitleMargin * 0.8f, look.Colour));

    private static void AddSubtitles(InGameUIManager manager, HudPlaces places)
    {
        var subtitles = new SceneObject("Subtitles", places.Bottom, active: false) { LocalPosition = new Vector3(0, 116, 0) };
        Drawings.Add("SoftGround", softGround);
        // Subtitles are read over the black of a fade too.
        subtitles.Add<Panel>(layer => layer.Order = 2000);
        manager.subtitlesObj = subtitles;
        manager.subtitleGround = subtitles.AddSprite("Ground", "SoftGround", default, Theme.Ink.WithAlpha(0.8f));
        manager.subtitlesLabel = subtitles.AddLabel("Text", "", new Vector2(1240, 150));
        manager.subtitlesLabel.Shadow = 0.9f;
    }
}
