namespace Velorn.Game.Hud;

/// <summary>
/// The HUD's object: its page lies over the game, and the voices of the story come from it. What it shows is
/// put together in a file for each kind of thing.
/// </summary>
public static partial class HudTemplate
{
    public const string Path = "Templates/GUI/InGameUI";

    /// <summary>How dark the haze behind words is that stand on the picture itself.</summary>
    internal const float Haze = 0.9f;

    public static void Build(SceneObject hud)
    {
        hud.Add<InterfaceRoot>();
        var page = new SceneObject("Camera", hud);
        // Words are spoken over menus too, so the HUD lies over them. There is little else of it then.
        var view = page.Add<InterfaceCamera>(camera => camera.Order = 30);
        var panel = new SceneObject("Panel", page);
        panel.Add<Panel>();
        var places = new HudPlaces(panel);

        var voice = hud.Add<AudioSource>(source => source.Group = SoundGroup.Voices);
        hud.Add<InGameUIManager>(manager =>
        {
            manager.dialogController = voice;
            manager.m_uiAudioSource = AddSignals("Signals");
            manager.m_uiAudioSource2 = AddSignals("Warnings");
            manager.m_inGameUICamera = view;
            manager.safeAreaSprite = places.SafeArea.Get<Anchors>()!;
            manager.hookedToSafeArea = [.. panel.Children.Select(place => place.Get<Anchors>()).OfType<Anchors>()];
            AddBands(manager, places);
            AddCrosshair(manager, places);
            AddInteractionSign(manager, places);
            AddBars(manager, places);
            AddReadouts(manager, places);
            AddObjectives(manager, places);
            AddTutorials(manager, places);
            AddTouchButtons(manager, places);
            AddHintButton(manager, places);
            AddNotices(manager, places);
            AddChapterCard(manager, places);
            AddSubtitles(manager, places);
        });

        AudioSource AddSignals(string name) =>
            new SceneObject(name, hud).Add<AudioSource>(source => source.Group = SoundGroup.Interface);
    }

    /// <summary>An element, hidden at first. While the game is paused its panel is off.</summary>
    private static SceneObject AddElement(InGameUIManager manager, SceneObject place, string name, float x = 0, float y = 0)
    {
        var element = new SceneObject(name, place, active: false) { LocalPosition = new Vector3(x, y, 0) };
        manager.panelsInPlay.Add(element.Add<Panel>());
        return element;
    }

    /// <summary>An element that is nothing but words.</summary>
    private static Label AddReadout(
        InGameUIManager manager, SceneObject place, string name, float size, Vector2 room, float x, float y, TextAlignment alignment)
    {
        var element = AddElement(manager, place, name, x, y);
        return element.Add<Label>(label => (label.Size, label.FontSize, label.Alignment, label.Shadow) = (room, size, alignment, Haze));
    }

    /// <summary>Words that stand on the picture itself.</summary>
    private static Label AddWords(
        this SceneObject parent, string name, float size, Vector2 room, Vector2 at = default, TextAlignment alignment = TextAlignment.Centre)
    {
        var label = parent.AddLabel(name, "", room, at, alignment);
        (label.FontSize, label.Shadow) = (size, Haze);
        return label;
    }
}
