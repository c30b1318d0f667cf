/*
 * Builds the messages over the picture: the notice, the border warning with its seconds, the
 * achievement card, the respawn hint, two lines for lasting conditions and the turning star.
 * AddNotices makes them once during Build, inactive, and leaves them in the manager's fields. What
 * goes through AddElement joins panelsInPlay and is disabled while the game is paused; the card,
 * the hint, the star and the lasting lines are made without it. FitAchievementCard has to run
 * again after a change of the card's text, because it measures that text.
 */
namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    /// <summary>
    /// The card's width is fixed and its height follows the text; 500 is the room in which that
    /// text is measured.
    /// </summary>
    private const float AchievementWidth = 700, MostAchievementText = 500;

    /// <summary>Notices and warnings.</summary>
    private static void AddNotices(InGameUIManager manager, HudPlaces places)
    {
        var notice = AddElement(manager, places.Top, "Notice", 0, Notices.Place);
        manager.notices.panel = notice.Get<Panel>()!;
        manager.notices.background = notice.AddSprite("Background", "Notice", new Vector2(600, 90), Theme.Cyan);
        manager.notices.label = notice.AddLabel("Text", "", new Vector2(1200, 150));
        manager.notices.label.FontSize = 40;
        manager.notices.label.Object.Add<Typewriter>(writer => writer.CharactersPerSecond = 60);

        // The seconds are a child centred 120 below the text, so 346 below the top of the safe
        // area.
        var warning = manager.m_containmentObj = AddElement(manager, places.Top, "Border warning", 0, -226);
        manager.m_containmentLabel = warning.AddWords("Text", 45, new Vector2(1300, 120));
        manager.m_containmentTimerLabel = warning.AddWords("Seconds", 120, new Vector2(400, 140), new Vector2(0, -120));
        (manager.m_containmentTimerLabel.Font, manager.m_containmentTimerLabel.Colour) = (Theme.DisplayFont, Theme.Vermilion);

        AddAchievementCard(manager, places);
        AddRespawnHint(manager, places);
        // Rows 0 and 1 are fixed, so neither line moves when the other appears.
        manager.savingTrouble = AddLastingNotice(places, "SavingTrouble", 0, Theme.Vermilion);
        manager.debugElements = [AddLastingNotice(places, "DeveloperMode", 1, Theme.Amber)];
        manager.saveIconObject = places.TopRight.AddSprite("Saving", "Star", new Vector2(72, 72), Theme.Amber, new Vector2(-36, -36)).Object;
        manager.saveIconObject.SetActive(false);
        // Activating the object starts the clip, without a call to play it. The last key, -360, is
        // the same direction as the first, so the loop closes without a jump.
        manager.saveIconObject.Add<ClipPlayer>(player => player.PlaysOnEnable = true)
            .Add(new AnimationClip("Turn", loops: true).Turn("", (0, default), (1, new(0, 0, -120)), (2, new(0, 0, -240)), (3, new(0, 0, -360))));
    }

    private static void AddAchievementCard(InGameUIManager manager, HudPlaces places)
    {
        // Also visible over menus, where some achievements are unlocked.
        var card = places.Panel.AddCard("Achievement", new Vector2(AchievementWidth, 0)).Object;
        // The card hangs on the whole page and not on one of the places, so it keeps the margin
        // itself.
        card.Add<Anchors>(anchors => anchors.Right = new Anchor(1, -Theme.Margin));
        card.AddSprite("Star", "Star", new Vector2(64, 64), Theme.Amber, new Vector2(-AchievementWidth / 2 + 60, 0));
        var label = card.AddLabel("Text", "", default, new Vector2(45, 0), TextAlignment.Left);
        (label.FontSize, label.Overflow) = (Theme.SmallSize, TextOverflow.Shrink);
        // Comes after the anchors, font size and overflow, because it changes the first and
        // measures with the others.
        FitAchievementCard(card, label, isCornerFree: false);
        card.SetActive(false);
        (manager.achievementCard.card, manager.achievementCard.label) = (card, label);
    }

    /// <summary>
    /// In the upper corner, clear of the taser and of what one walks towards. Where buttons or an event's score are there, below them.
    /// </summary>
    internal static void FitAchievementCard(SceneObject card, Label label, bool isCornerFree)
    {
        card.Get<Anchors>()!.Top = new Anchor(1, -Theme.Margin - (isCornerFree ? 0 : 150));
        // The full room comes first, because an earlier call left the label just as high as its
        // former text. Then the label takes the measured height and the card adds a gap above and
        // below: 80 becomes 80 + 2 * Theme.Gap.
        label.Size = new Vector2(AchievementWidth - 140, MostAchievementText);
        label.Size = label.Size with { Y = label.TextSize.Y };
        card.Get<Sprite>()!.Size = new Vector2(AchievementWidth, label.Height + 2 * Theme.Gap);
    }

    /// <summary>Not one of the panels hidden after a death, because it is shown just then.</summary>
    private static void AddRespawnHint(InGameUIManager manager, HudPlaces places)
    {
        var hint = new SceneObject("Respawn hint", places.Bottom, active: false) { LocalPosition = new Vector3(0, 170, 0) };
        // Below the intro text at 1500 and the subtitles at 2000.
        manager.respawnHintPanel = hint.Add<Panel>(panel => panel.Order = 1100);
        manager.respawnKeyIcon = hint.AddSprite("Key", "", new Vector2(64, 64), Colour.White, new Vector2(0, 58));
        manager.respawnHintLabel = hint.AddWords("Text", 45, new Vector2(900, 70));
        manager.roundLabel = hint.AddWords("Round", RoundSize, new Vector2(1800, 320), new Vector2(0, 330));
    }

    /// <summary>A line at the top, also over menus, for a lasting condition.</summary>
    private static SceneObject AddLastingNotice(HudPlaces places, string key, int row, Colour colour)
    {
        var size = new Vector2(980, 52);
        var notice = places.Panel.AddSprite(key, "Notice", size, colour).Object;
        notice.SetActive(false);
        // Row 0 starts one gap below the top edge, row 1 another 52 + Theme.Gap / 2 lower.
        notice.Add<Anchors>(anchors => anchors.Top = new Anchor(1, -Theme.Gap - row * (size.Y + Theme.Gap / 2)));
        var label = notice.AddLabel("Text", "", size);
        label.FontSize = Theme.SmallSize;
        label.Reading(key);
        return notice;
    }
}
