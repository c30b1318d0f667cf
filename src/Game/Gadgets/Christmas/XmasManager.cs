namespace Velorn.Game.Gadgets;

/// <summary>
/// Runs the Christmas level: ring ten bells of one colour in a row, against time and cold. Another colour starts over.
/// </summary>
public sealed partial class XmasManager : Component, IEventRound
{
    private const int Clip = 6;

    private static XmasManager? instance;

    /// <summary>The best time before this round in milliseconds, or 0.</summary>
    private long best;

    public AudioSource? m_audio1;
    public AudioSource? musicAudioSource;
    public AudioClip? m_looseSound;
    public AudioClip? m_winSound;
    public AudioClip? m_correctBellSound;
    public AudioClip? m_wrongBellSound;
    public string leaderboardID = Leaderboards.Christmas;
    public int score;

    /// <summary>Where he stood when the round was ready, until he begins it.</summary>
    private Vector3? start;

    public static XmasManager? Instance => instance.Exists() ? instance : null;

    /// <summary>Full seconds, as on the card and in the lists.</summary>
    internal static int Seconds => (int)PlayTimes.Current.Level;

    protected override void OnCreate() => instance = this;

    protected override void OnStart()
    {
        InGameUIManager.Instance.HideWinEvent();
        CallLater(nameof(InitLevel), 0.3f);
        AchievementsController.Instance.Unlock("xmas");
        PlayTimes.Current.Level = 0;
        World.Analytics.Send("Start VelornXMAS", ("Total Completions", GameProgress.Round.Value));
    }

    internal void InitLevel()
    {
        InitBells();
        ResetBells(BellType.NONE, null);
        if (Controls.Instance is { } player)
        {
            player.belongings.HasJetPack = false;
            player.gunController?.TakeOut();
            player.gunController?.SetAmmos(Clip, Clip);
            // Raised, without holding a button.
            player.gunController?.ForceAimTaser();
            start = player.Object.Position;
        }
        InGameUIManager.Instance.ShowEventScore(true);
        RefreshTimer();
        CallRepeatedly(nameof(RefreshTimer), 1, 1);
        StartColdDamage();
        AchievementsController.AskForBest(leaderboardID, own =>
        {
            best = own;
            InGameUIManager.Instance.roundDetailLabel.Text = $"[FFD9A0]/Star\\ {Leaderboards.Show(leaderboardID, own)}";
        });
    }

    /// <summary>While the title is shown, the clock stands still, unless he is already on his way: nobody gets a head start.</summary>
    private void HoldClock()
    {
        const float Step = 0.3f;
        if (start is not { } place || Controls.Instance is not { } player)
            return;
        if (Time.SinceLevelLoad > TitleTime || correctBellsCount > 0 || player.developerMode.IsOn || Vector3.Distance(place, player.Object.Position) > Step)
            start = null;
        else
            PlayTimes.Current.Level = 0;
    }

    public void RefreshTimer() => ShowScore(-1);

    private void ShowScore(int modifier) =>
        InGameUIManager.Instance.UpdateEventScore(correctBellsCount, bellWinGoal, activeBellType, Seconds, modifier);

    public void Win()
    {
        CancelCalls(nameof(RefreshTimer));
        InGameUIManager.Instance.WinEvent();
        var services = AchievementsController.Instance;
        services.Unlock("xmasWin");
        services.Unlock(activeBellType == BellType.GREEN ? "greenBells" : "redBells");
        services.ReportLeaderboardScore(leaderboardID, (long)(PlayTimes.Current.Level * 1000d));
        InGameUIManager.TellRound(InGameUIManager.Instance.wonRoundLabel, PlayTimes.Show(PlayTimes.Current.Level),
            InGameUIManager.ToBeat(leaderboardID, (long)(PlayTimes.Current.Level * 1000d), best));
        World.Analytics.Send("Win VelornXMAS",
            ("Time Elapsed", Seconds),
            ("Active Bell Type", activeBellType.ToString()),
            ("VelornXMAS Session Deaths", Rounds.Current.Deaths));
        Rounds.Current.Deaths = 0;
        if (Controls.Instance is { } player)
        {
            player.CallLater(nameof(player.ReloadLevelWithLastCheckPoint), 7);
            player.roundScores.CallLater(nameof(RoundScores.Show), 5);
            player.control.Take(HeldBy.Cinematic);
        }
        // After the last bell has burst, so that it hangs again too.
        CallLater(nameof(BeginFeast), 0.1f);
        musicAudioSource?.Stop();
        musicAudioSource?.Play(m_winSound);
    }

    public void OnPlayerDeath()
    {
        m_audio1?.Stop();
        m_audio1?.Play(m_looseSound);
        Rounds.Current.Deaths++;
        World.Analytics.Send("Death VelornXMAS",
            ("Score", score),
            ("VelornXMAS Session Deaths", Rounds.Current.Deaths),
            ("Correct Bells Count", correctBellsCount),
            ("Active Bell Type", activeBellType.ToString()),
            ("Time Elapsed", Seconds),
            ("Found Jetpack", PlayerBelongings.Instance?.HasJetPack ?? false),
            ("Position", EventPlace.Tell(Controls.Instance)));
        TellResult();
    }

    private void TellResult()
    {
        // Only a won round has a time for the best results.
        var toBeat = best > 0 ? InGameUIManager.BestIs(Leaderboards.Show(leaderboardID, best)) : "";
        InGameUIManager.TellRound(InGameUIManager.Instance.roundLabel,
            $"{Utils.GetLoc("EventWhy_Cold")}\n{Utils.GetLoc("EventResult_Bells", longestRow, bellWinGoal, PlayTimes.Show(Seconds))}", toBeat);
    }

    /// <summary>Back to the menu.</summary>
    public void ExitXmas()
    {
        if (PlayerBelongings.Instance is { HasTaser: true })
            GunController.Instance?.SetAmmos(Clip, Clip);
        InGameUIManager.Instance.ShowEventScore(false);
        InGameUIManager.Instance.HideWinEvent();
        PlayTimes.Current.Level = 0;
    }

    /// <summary>The player's rounds since he sat down to play.</summary>
    private sealed class Rounds
    {
        public static Rounds Current => Profile.Current.Get<Rounds>();

        /// <summary>Since the last win.</summary>
        public int Deaths { get; set; }

        /// <summary>He was told that the light goes ahead of him.</summary>
        public bool KnowsLight { get; set; }
    }
}
