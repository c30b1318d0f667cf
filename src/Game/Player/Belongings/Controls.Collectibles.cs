namespace Velorn.Game.Player;

using Notice = InGameUIManager.NotificationType;
using NoticeColour = InGameUIManager.NotificationColor;
using Card = InGameUIManager.Tutorials;

/// <summary>Secrets, colour packs, event levels and the bonus room.</summary>
public sealed partial class Controls
{
    private const int ColoursForAchievement = 14;

    private static readonly string[] soundtrack = ["1_2_Discovery.ogg", "3_High_Flying.ogg", "4_Memories.ogg", "5_Freedom.ogg"];

    public static ColorPack.ColorPackType lastColorPackPickedUp
    {
        get => Experience.Current.LastColour;
        set => Experience.Current.LastColour = value;
    }

    public static bool endlessMode
    {
        get => Skills.Present.IsEndless;
        set => Skills.Present.IsEndless = value;
    }

    public void OnSecretPumpkingPickup(SecretPumpkin _pickedUp)
    {
        TellOfLevel(GameScene.Halloween, Notice.VelornoweenUnlocked, NoticeColour.Orange);
        AchievementsController.Instance.Unlock("unlockHalloween");
        GameProgress.HasHalloween.Value = true;
        lessons.Show(Card.VELORNOWEEN_UNLOCKED, 8);
        ReportSecret("VELORNOWEEN");
    }

    public void OnSecretSantaPickup(SecretSanta _pickedUp)
    {
        TellOfLevel(GameScene.Christmas, Notice.VelornXMASUnlocked, NoticeColour.Red);
        AchievementsController.Instance.Unlock("unlockXmas");
        GameProgress.HasChristmas.Value = true;
        lessons.Show(Card.VELORNXMAS_UNLOCKED, 8);
        ReportSecret("XMAS");
    }

    /// <summary>Only for levels that this edition has.</summary>
    private void TellOfLevel(GameScene level, Notice isOpen, NoticeColour colour)
    {
        if (World.Scenes.Has(level))
            Hud.ShowNotification(isOpen, colour, 0, 5);
    }

    private void ReportSecret(string type) => World.Analytics.Send("Secret Picked Up",
        ("Level", SceneName),
        ("Type", type),
        ("Current Level Deaths", GetChapterDeaths()),
        ("Level Seconds", GameProgress.SecondsIn(currentLevel - 1).Value),
        ("Total Seconds", GameProgress.Seconds.Value),
        ("Total Completions", GameProgress.Round.Value));

    public void OnColorPackPickup(ColorPack _collectedPack) =>
        UnlockColour(_collectedPack.colorType, currentLevel.ToString());

    /// <summary>Each colour counts once, for the achievements and for the place where it was found.</summary>
    private static void UnlockColour(ColorPack.ColorPackType colour, string place)
    {
        lastColorPackPickedUp = colour;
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

    public static bool IsInHalloweenEvent() => World.Current.Scenes.Active().Kind == LevelKind.Halloween;

    public static bool IsInXmasEvent() => World.Current.Scenes.Active().Kind == LevelKind.Christmas;

    /// <summary>The scores of an event's round are being shown.</summary>
    public bool IsRoundOver { get; private set; }

    internal void ShowHalloweenLB()
    {
        if (IsInHalloweenEvent())
            ShowScores(Leaderboards.Halloween);
    }

    internal void ShowXmasLB()
    {
        if (IsInXmasEvent())
            ShowScores(Leaderboards.Christmas);
    }

    /// <summary>The next round begins when the page is closed.</summary>
    private void ShowScores(string board)
    {
        IsRoundOver = true;
        Hud.HideWinEvent();
        Hud.EnterPauseMode(true);
        Hud.ResetBars();
        Hud.ForceHideObjective(true);
        AchievementsController.Instance.ShowLeaderboardFor(board, ScoreSpan.AllTime);
        CancelCalls(nameof(ReloadLevelWithLastCheckPoint));
        Hud.HideRespawnHint();
        StartRoutine(GoOnAfterScores());
    }

    private IEnumerator<Wait> GoOnAfterScores()
    {
        // The page opens with a delay.
        yield return Wait.RealSeconds(0.5f);
        Hud.SetWidgetFadesVisible(false);
        while (FrontEnd is { ShowsBestTimes: true })
            yield return Wait.NextFrame;
        if (Session.IsLeaving)
            yield break;
        // Closing the page must not leave the pause menu open.
        FrontEnd?.HardDisableAllPages();
        ReloadLevelWithLastCheckPoint();
    }

    public void SetEndlessMode(bool _newState)
    {
        endlessMode = _newState;
        Upgrades.Set(Upgrade.Speed, 3);
        // Only for this mode, so it isn't saved.
        m_hasSprintSkill = true;
    }

    /// <summary>Takes back what the mode gave.</summary>
    private static void LeaveEndlessMode()
    {
        if (!endlessMode)
            return;
        endlessMode = false;
        Upgrades.Set(Upgrade.Speed, 1);
    }

    public void BonusRecording1() => HearBonus(nameof(BonusRecording1));

    public void BonusRecording2() => HearBonus(nameof(BonusRecording2));

    /// <summary>
    /// Plays the recording, or stops it when it is playing. If an address is configured for it, that page is opened instead.
    /// </summary>
    private void HearBonus(string name)
    {
        if (Addresses.Has(name))
        {
            World.Browser.Open(Addresses.Of(name));
            return;
        }
        var lines = DialogHolder.LinesOf(name + "_");
        var isPlaying = Hud.dialogController is { IsPlaying: true, Clip: { } heard } && lines.Contains(heard.Name);
        if (isPlaying)
            Hud.CancelPlayRequestForDialogs(lines);
        else
            Hud.PlayDialog(lines, canRepeat: true, interrupt: true);
    }

    public void SaveWallpaperToGallery() => FrontEnd?.SaveWallpaper(1);

    public void SaveWallpaper2ToGallery() => FrontEnd?.SaveWallpaper(2);

    public void SaveWallpaper3ToGallery() => FrontEnd?.SaveWallpaper(3);

    public void SaveWallpaper4ToGallery() => FrontEnd?.SaveWallpaper(4);

    public void DownloadSoundtrack() => FrontEnd?.StartFileDownload([.. soundtrack.Select(Addresses.OfReward)]);
}
