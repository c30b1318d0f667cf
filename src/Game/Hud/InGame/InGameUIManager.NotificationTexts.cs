using Notice = Velorn.Game.Hud.InGameUIManager.NotificationType;

namespace Velorn.Game.Hud;

/// <summary>The texts of notices. Most are the text of their key; some contain a number, a colour or a device.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>The taser's colour that the player asked for in vain.</summary>
    public static ColorPack.ColorPackType? lockedColour;

    /// <summary>Markup that highlights a name.</summary>
    private const string Named = "[DDFFDD]";

    private string GetNotificationText(Notice type)
    {
        var text = Utils.GetLoc("Notification_" + type);
        return type switch
        {
            Notice.ControllerConnected when DeviceInUse.Active is { } device => $"{text}\n{Named}{device.Name}[-]",
            Notice.RecordingCollected =>
                $"{Math.Max(1, GameProgress.Recordings.Value)}/{TotalRecordings} {text}",
            Notice.PlayerDetectedAndLockdown =>
                $"{Utils.GetLoc("Notification_" + Notice.PlayerDetectedByCamera)}\n{Utils.GetLoc("RoomInLockdown")}",
            Notice.HalloweenEventScoreChange when lastEventScoreModifier > 0 && HalloweenManager.Instance is { wasShot: false } =>
                Utils.GetLoc("ScoreChange_Clock"),
            Notice.HalloweenEventScoreChange => Utils.GetLoc("ScoreChange_" + lastEventScoreModifier),
            Notice.NoAmmo when Controls.IsInHalloweenEvent() || Controls.IsInXmasEvent() => $"{text}\n{Utils.GetLoc("NoAmmo_Event")}",
            Notice.XmasBellRed or Notice.XmasBellGreen when XmasManager.Instance is { } bells =>
                (bells.hasBrokenRow ? Utils.GetLoc("XmasRowBroken") + "\n" : "") + Fill(text, bells.correctBellsCount, bells.bellWinGoal),
            // Before the player knows of the taser, colour packs have another text.
            Notice.ColorPackCollected => Fill(IMenu.Current?.GameFinishedOnce() == false && !GameProgress.HasTaser.Value ? Utils.GetLoc("Notification_ColorPackEarly") : text, $"[FFFFFF]{Utils.GetLoc("ColorName_" + Controls.lastColorPackPickedUp)}[-]"),
            Notice.ColorIsLocked when lockedColour is { } colour =>
                $"'{Utils.GetLoc("ColorName_" + colour)}' {Utils.GetLoc("Locked_Word")} - "
                + Fill(Utils.GetLoc("LockedReason_Collectable"), TaserCustomizationManager.GetLocatedChapterStringForColor(colour)),
            _ when UpgradeLevelOf(type) is { } level => $"{text} {Named}{level}[-]",
            _ => text,
        };
    }

    private static int? UpgradeLevelOf(Notice type) => type switch
    {
        Notice.UpgradedHealth => Controls.m_currentHealthUpgradeLevel,
        Notice.UpgradedJetpack => Controls.m_currentJetpackUpgradeLevel,
        Notice.UpgradedSpeed => Controls.m_currentSpeedUpgradeLevel,
        Notice.UpgradedTaser => Controls.m_currentTaserCapacityUpgradeLevel,
        Notice.UpgradedTaserPower => Controls.m_currentTaserPowerUpgradeLevel,
        Notice.UpgradedHealthBackpack => Controls.m_currentHealthBackpackLevel,
        Notice.UpgradedTaserBackpack => Controls.m_currentTaserBackpackLevel,
        Notice.UpgradedStealth => Controls.m_currentStealthUpgradeLevel,
        Notice.UpgradedAimStabilizer => Controls.m_currentAimStabilizerLevel,
        Notice.UpgradedHover => Controls.m_currentHoverUpgradeLevel,
        Notice.UpgradedScope => Controls.m_currentScopeLevel,
        Notice.UpgradedSafeLanding => Controls.m_currentSafeLandingLevel,
        Notice.UpgradedInfraredFlashlight2 => Controls.m_currentUVFlashlightLevel,
        Notice.UpgradedScanner => Controls.m_currentScannerLevel,
        _ => null,
    };

    /// <summary>A text with wrong placeholders is shown unformatted.</summary>
    internal static string Fill(string text, params object[] values)
    {
        try
        {
            return string.Format(text, values);
        }
        catch (FormatException)
        {
            return text;
        }
    }
}
