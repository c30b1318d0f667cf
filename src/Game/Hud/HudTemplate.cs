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
        // Over every page, for as long as it is so. The manager's own page lies below a pause.
        var notices = new SceneObject("Notices", hud);
        notices.Add<InterfaceRoot>();
        notices.Add<InterfaceCamera>(camera => (camera.Order, camera.TakesMouse, camera.TakesTouch) = (40, false, false));
        var manager = hud.Get<InGameUIManager>()!;
        manager.savingTrouble = AddNotice(notices, "SavingTrouble", 0, Theme.Vermilion);
        manager.debugElements = [AddNotice(notices, "DeveloperMode", 1, Theme.Amber)];
    }

    /// <summary>A line at the top of the screen, hidden at first.</summary>
    private static SceneObject AddNotice(SceneObject page, string key, int row, Colour colour)
    {
        var size = new Vector2(980, 52);
        var notice = new SceneObject(key, page, active: false);
        notice.Add<Sprite>(plate => (plate.Name, plate.Size, plate.Colour) = ("Card", size, Theme.Ink.WithAlpha(0.86f)));
        notice.Add<Anchors>(anchors => anchors.Top = new Anchor(1, -Theme.Gap - row * (size.Y + Theme.Gap / 2)));
        var label = notice.AddLabel("Text", "", size);
        (label.FontSize, label.Colour) = (Theme.SmallSize, colour);
        label.Object.Add<LocalisedLabel>(text => text.Key = key);
        return notice;
    }
}
