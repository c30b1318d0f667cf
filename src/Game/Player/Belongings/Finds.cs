namespace Velorn.Game.Player;

using Notice = InGameUIManager.NotificationType;
using NoticeColour = InGameUIManager.NotificationColor;
using Card = InGameUIManager.Tutorials;

/// <summary>Hidden things that stay found: the two that open event levels, and the taser's colours.</summary>
internal static class Finds
{
    private const int ColoursForAchievement = 14;

    private static InGameUIManager Hud => InGameUIManager.Instance;

    public static void TakePumpkin()
    {
        Open(GameScene.Halloween, Notice.VelornoweenUnlocked, NoticeColour.Orange, Card.VELORNOWEEN_UNLOCKED);
        AchievementsController.Instance.Unlock("unlockHalloween");
        GameProgress.HasHalloween.Value = true;
        Report("VELORNOWEEN");
    }

    public static void TakeSanta()
    {
        Open(GameScene.Christmas, Notice.VelornXMASUnlocked, NoticeColour.Green, Card.VELORNXMAS_UNLOCKED);
        AchievementsController.Instance.Unlock("unlockXmas");
        GameProgress.HasChristmas.Value = true;
        Report("XMAS");
    }

    /// <summary>The notice only tells of levels that this edition has.</summary>
    private static void Open(GameScene level, Notice isOpen, NoticeColour colour, Card card)
    {
        if (World.Current.Scenes.Has(level))
            Hud.ShowNotification(isOpen, colour, 0, 5);
        Lessons.Instance?.Show(card, 8);
    }

    private static void Report(string type)
    {
        var level = World.Current.Scenes.Active();
        World.Current.Analytics.Send("Secret Picked Up",
            ("Level", World.Current.Scenes.Active.Name),
            ("Type", type),
            ("Current Level Deaths", GameProgress.DeathsIn(level.Number).Value),
            ("Level Seconds", GameProgress.SecondsIn(level.Number - 1).Value),
            ("Total Seconds", GameProgress.Seconds.Value),
            ("Total Completions", GameProgress.Round.Value));
    }

    /// <summary>Each colour counts once, for the achievements and for the place where it was found.</summary>
    public static void Take(ColorPack.ColorPackType colour, string place)
    {
        Experience.Current.LastColour = colour;
        Hud.ShowNotification(Notice.ColorPackCollected, NoticeColour.Blue, 0, 4);
        GameProgress.HasColour(colour.ToString()).Value = true;
        if (!GameProgress.IsColourCounted(colour.ToString()).TurnOn())
            return;
        GameProgress.ColoursFrom(place).CountUp();
        var found = GameProgress.Colours.CountUp();
        var services = AchievementsController.Instance;
        services.ReportProgress("fullColors", found * 100d / ColoursForAchievement);
        services.Unlock("firstColorPack");
        if (found >= 3)
            services.Unlock("colorTrio");
        if (found >= 10)
            services.Unlock("collector");
    }
}
