using Notice = Velorn.Game.Hud.InGameUIManager.NotificationType;

namespace Velorn.Game.Hud;

/// <summary>The texts of notices. Most are the text of their key; some contain a number, a colour or a device.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>The taser's colour that the player asked for in vain.</summary>
    public ColorPack.ColorPackType? lockedColour;

    /// <summary>The first line of the recording that was found last.</summary>
    public string foundRecording = "";

    /// <summary>What the last notice with a count had to tell.</summary>
    private (Notice Type, int Done, int All) count;

    /// <summary>Markup that highlights a name.</summary>
    private const string Named = "[DDFFDD]";

    private string GetNotificationText(Notice type)
    {
        var text = Utils.GetLoc("Notification_" + type);
        return type switch
        {
            Notice.ControllerConnected when DeviceInUse.Active is { } device => $"{text}\n{Named}{device.Name}[-]",
            Notice.RecordingCollected =>
                $"{Utils.GetLoc("Recording")}: {Named}{Utils.GetLoc(foundRecording + "_Title")}[-]\n{Math.Max(1, GameProgress.Recordings.Value)}/{TotalRecordings} {text}",
            Notice.PlayerDetectedAndLockdown =>
                $"{Utils.GetLoc("Notification_" + Notice.PlayerDetectedByCamera)}\n{Utils.GetLoc("RoomInLockdown")}",
            Notice.HalloweenEventScoreChange when lastEventScoreModifier > 0 && HalloweenManager.Instance is { wasShot: false } =>
                Utils.GetLoc("ScoreChange_Clock"),
            Notice.HalloweenEventScoreChange => Utils.GetLoc("ScoreChange_" + lastEventScoreModifier),
            Notice.NoAmmo when World.Scenes.Active().IsSeasonal => $"{text}\n{Utils.GetLoc("NoAmmo_Event")}",
            Notice.XmasBellRed or Notice.XmasBellGreen when XmasManager.Instance is { } bells =>
                (bells.hasBrokenRow ? Utils.GetLoc("XmasRowBroken") + "\n" : "") + Utils.GetLoc("Notification_" + type, bells.correctBellsCount, bells.bellWinGoal),
            // Before the player knows of the taser, colour packs have another text.
            Notice.ColorPackCollected => Utils.GetLoc(
                IMenu.Current?.GameFinishedOnce() == false && !GameProgress.HasHadTaser ? "Notification_ColorPackEarly" : "Notification_" + type,
                $"[FFFFFF]{Utils.GetLoc("ColorName_" + Experience.Current.LastColour)}[-]"),
            Notice.ColorIsLocked when lockedColour is { } colour =>
                $"{Utils.GetLoc("ColorName_" + colour)} {Utils.GetLoc("Locked_Word")}: "
                + Utils.GetLoc("LockedReason_Collectable", TaserCustomizationManager.GetLocatedChapterStringForColor(colour)),
            _ when type == count.Type => Utils.GetLoc("Notification_" + type, count.Done, count.All),
            _ when UpgradeOf(type) is { } upgrade => $"{text} {Named}{Upgrades.LevelOf(upgrade)}[-]",
            _ => text,
        };
    }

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
