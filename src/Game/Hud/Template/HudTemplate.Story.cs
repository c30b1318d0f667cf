namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    internal const float BandHeight = 120;

    /// <summary>The chapter's title card, and the intro text.</summary>
    private static void AddChapterCard(InGameUIManager manager, HudPlaces places)
    {
        // Above the middle: he can play already, and sees what he is told to look at.
        var card = manager.chapterDisplayObj = AddElement(manager, places.Middle, "Chapter", 0, 340);
        manager.chapterTitleLabel = card.AddWords("Number", 40, new Vector2(1500, 60), new Vector2(0, 90));
        manager.chapterTitleLabel.Spacing = 0.18f;
        manager.chapterNameLabel = card.AddWords("Name", 110, new Vector2(1700, 150), new Vector2(0, -10));
        manager.chapterNameLabel.Font = Theme.DisplayFont;
        manager.chapterTitleLabel.Object.Add<Typewriter>(writer => writer.CharactersPerSecond = 14);
        manager.chapterNameLabel.Object.Add<Typewriter>(writer => writer.CharactersPerSecond = 14);

        var intro = AddElement(manager, places.Middle, "First words");
        manager.introTextPanel = intro.Get<Panel>()!;
        // Above the player's own fade to black.
        manager.introTextPanel.Order = 1500;
        // They stay until the picture is there, which may be bright behind them.
        manager.introWords = AddSoftText(intro);
        (manager.introWords.label.Size, manager.introWords.FontSize) = (new Vector2(1500, 400), 70);
    }

    /// <summary>Cinematic bands, wide enough for every window, with the prompt for skipping.</summary>
    private static void AddBands(InGameUIManager manager, HudPlaces places)
    {
        var bands = manager.m_kineBandObj = AddElement(manager, places.Panel, "Bands");
        AddBand("Above", 1, -BandHeight / 2);
        var below = AddBand("Below", 0, BandHeight / 2);
        var skip = new SceneObject("Skip", below);
        manager.skipButtonLabel = skip.Add<Label>(label =>
            (label.Size, label.FontSize, label.Alignment) = (new Vector2(700, 60), Theme.TextSize, TextAlignment.Right));
        skip.Add<Anchors>(anchors => anchors.Right = new Anchor(1, 0, places.SafeArea));
        manager.hookedToSafeArea.Add(skip.Get<Anchors>()!);
        skip.Add<Button>(button => button.NormalColour = Theme.Bone)
            .Clicked.Add(manager, nameof(InGameUIManager.SkipCutsceneButtonPressed));

        manager.skipBar = skip.AddProgressBar("Held", new Vector2(260, 8), new Vector2(220, -34));
        manager.skipBar.Object.SetActive(false);

        SceneObject AddBand(string name, float edge, float offset)
        {
            var band = bands.AddSprite(name, "Square", new Vector2(8000, BandHeight), Colour.Black).Object;
            band.Add<Anchors>(anchors => anchors.Bottom = new Anchor(edge, offset - BandHeight / 2));
            return band;
        }
    }

    private static void AddCrosshair(InGameUIManager manager, HudPlaces places)
    {
        var point = manager.crosshairPointSprite = places.Panel.AddSprite("Crosshair", "Crosshair", new Vector2(14, 14), Theme.Bone);
        point.Object.SetActive(false);
    }
}
