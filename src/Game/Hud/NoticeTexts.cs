using Notice = Velorn.Game.Hud.InGameUIManager.NotificationType;

namespace Velorn.Game.Hud;

/// <summary>The texts of notices. Most are the text of their key; some contain a number, a colour or a device.</summary>
public static class NoticeTexts
{
    /// <summary>Markup that highlights a name.</summary>
    private const string Named = "[DDFFDD]";

    public static string Of(Notice type)
    {
        var text = Utils.GetLoc(KeyOf(type));
        return type switch
        {
            Notice.ControllerConnected when DeviceInUse.Active is { } device => $"{text}\n{Named}{device.Name}[-]",
            Notice.RecordingCollected => $"{Math.Max(1, GameProgress.Recordings.Value)}/{Recording.InWholeGame} {text}",
            Notice.PlayerDetectedAndLockdown => $"{Utils.GetLoc(KeyOf(Notice.PlayerDetectedByCamera))}\n{Utils.GetLoc("RoomInLockdown")}",
            Notice.NoAmmo when World.Current.Scenes.Active().IsSeasonal => $"{text}\n{Utils.GetLoc("NoAmmo_Event")}",
            Notice.XmasBellRed or Notice.XmasBellGreen when XmasManager.Instance is { } bells =>
                (bells.hasBrokenRow ? Utils.GetLoc("XmasRowBroken") + "\n" : "") + Utils.GetLoc(KeyOf(type), bells.correctBellsCount, bells.bellWinGoal),
            // Before the player knows of the taser, colour packs have another text.
            Notice.ColorPackCollected => Utils.GetLoc(
                IMenu.Current?.GameFinishedOnce() == false && !GameProgress.HasHadTaser ? "Notification_ColorPackEarly" : KeyOf(type),
                $"[FFFFFF]{Utils.GetLoc("ColorName_" + Experience.Current.LastColour)}[-]"),
            _ when UpgradeOf(type) is { } upgrade => $"{text} {Named}{Upgrades.LevelOf(upgrade)}[-]",
            _ => text,
        };
    }

    /// <param name="recording">Its first line.</param>
    public static string OfFound(string recording) =>
        $"{Utils.GetLoc("Recording")}: {Named}{Utils.GetLoc(recording + "_Title")}[-]\n{Of(Notice.RecordingCollected)}";

    /// <summary>For a colour of the taser that was asked for in vain.</summary>
    public static string OfLocked(ColorPack.ColorPackType colour) => $"{Utils.GetLoc("ColorName_" + colour)} {Utils.GetLoc("Locked_Word")}: "
        + Utils.GetLoc("LockedReason_Collectable", TaserCustomizationManager.GetLocatedChapterStringForColor(colour));

    public static string OfCount(Notice type, int done, int all) => Utils.GetLoc(KeyOf(type), done, all);

    /// <param name="change">In the event with pumpkins. What nobody shot was lured into the clock.</param>
    public static string OfScore(int change) =>
        Utils.GetLoc("ScoreChange_" + (change > 0 && HalloweenManager.Instance is { wasShot: false } ? "Clock" : change));

    private static string KeyOf(Notice type) => "Notification_" + type;

    private static Upgrade? UpgradeOf(Notice type) => type switch
    {
        Notice.UpgradedHealth => Upgrade.Health,
        Notice.UpgradedJetpack => Upgrade.JetPack,
        Notice.UpgradedSpeed => Upgrade.Speed,
        Notice.UpgradedTaser => Upgrade.TaserClip,
        Notice.UpgradedTaserPower => Upgrade.TaserPower,
        Notice.UpgradedHealthBackpack => Upgrade.HealthBackpack,
        Notice.UpgradedTaserBackpack => Upgrade.TaserBackpack,
        Notice.UpgradedStealth => Upgrade.Stealth,
        Notice.UpgradedAimStabilizer => Upgrade.AimStabilizer,
        Notice.UpgradedHover => Upgrade.Hover,
        Notice.UpgradedScope => Upgrade.Scope,
        Notice.UpgradedSafeLanding => Upgrade.SafeLanding,
        Notice.UpgradedInfraredFlashlight2 => Upgrade.Flashlight,
        Notice.UpgradedScanner => Upgrade.Scanner,
        _ => null,
    };
}
