namespace Velorn.Game.Hud;

/// <summary>
/// Builds the HUD: a page over the game, and the audio source for dialogs. Each kind of element has
/// its own file.
/// </summary>
public static partial class HudTemplate
{
    public const string Path = "Templates/GUI/InGameUI";

    /// <summary>The alpha of the dark haze behind text that stands on the picture.</summary>
    internal const float Haze = 0.9f;

    public static void Build(SceneObject hud)
    {
        hud.Add<InterfaceRoot>();
        var page = new SceneObject("Camera", hud);
        // Above the menus, so that subtitles stay visible. Most of the HUD is hidden then.
        var view = page.Add<InterfaceCamera>(camera => camera.Order = 30);
        var panel = new SceneObject("Panel", page);
        panel.Add<Panel>();
        var places = new HudPlaces(panel);

        var voice = hud.Add<AudioSource>(source => source.Group = SoundGroup.Voices);
        hud.Add<InGameUIManager>(manager =>
        {
            manager.speech.voice = voice;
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

    /// <summary>Adds an element, hidden at first. Its panel is disabled while the game is paused.</summary>
    private static SceneObject AddElement(InGameUIManager manager, SceneObject place, string name, float x = 0, float y = 0)
    {
        var element = new SceneObject(name, place, active: false) { LocalPosition = new Vector3(x, y, 0) };
        manager.panelsInPlay.Add(element.Add<Panel>());
        return element;
    }

    /// <summary>Adds an element that is only a text.</summary>
    private static Label AddReadout(
        InGameUIManager manager, SceneObject place, string name, float size, Vector2 room, float x, float y, TextAlignment alignment)
    {
        var element = AddElement(manager, place, name, x, y);
        return element.Add<Label>(label => (label.Size, label.FontSize, label.Alignment, label.Shadow) = (room, size, alignment, Haze));
    }

    /// <summary>Adds text that stands directly on the picture.</summary>
    private static Label AddWords(
        this SceneObject parent, string name, float size, Vector2 room, Vector2 at = default, TextAlignment alignment = TextAlignment.Centre)
    {
        var label = parent.AddLabel(name, "", room, at, alignment);
        (label.FontSize, label.Shadow) = (size, Haze);
        return label;
    }
}
