namespace Velorn.Game.Hud;

/// <summary>The score in event levels, and the page after winning one.</summary>
public sealed partial class InGameUIManager
{
    public SceneObject scoreDisplay = null!;
    public Label scoreLabel = null!;
    public Sprite scoreBGSprite = null!;
    public SceneObject eventWinPage = null!;

    /// <summary>What the round brought.</summary>
    public Label wonRoundLabel = null!;

    /// <summary>Below the score: the wave, and the result to beat.</summary>
    public Label roundDetailLabel = null!;

    public void ShowEventScore(bool state)
    {
        scoreDisplay.SetActive(state);
        roundDetailLabel.Text = "";
    }

    public void UpdateEventScore(int newVal, int modifier)
    {
        scoreLabel.Text = $"[FFAD60]{newVal}";
        if (modifier == 0)
            return;
        StressScore();
        notices.MakeRoomForScore();
        var (colour, delay) = modifier > 0 ? (NotificationColor.Blue, 0.25f) : (NotificationColor.Red, 0.1f);
        notices.Show(NotificationType.HalloweenEventScoreChange, colour, delay, 1, inRealTime: true, NoticeTexts.OfScore(modifier));
    }

    public void UpdateEventScore(int bellsRang, int requierdBells, XmasManager.BellType bellColor, int seconds, int bellModifier)
    {
        (scoreBGSprite.Colour, var text) = bellColor switch
        {
            XmasManager.BellType.RED => (Theme.Vermilion, "[FF7E7A]"),
            XmasManager.BellType.GREEN => (Theme.Green, "[ADFFAF]"),
            _ => (Theme.Cyan, "[94E9FF]"),
        };
        scoreLabel.Text = $"{text}{bellsRang}/{requierdBells}\n{PlayTimes.Show(seconds)}";
        // Only the time has changed: no notice.
        if (bellModifier <= 0)
            return;
        StressScore();
        notices.MakeRoomForScore();
        if (bellsRang > 9)
            return;
        // A broken row adds a line to read.
        var duration = XmasManager.Instance is { hasBrokenRow: true } ? 3.5f : 1.5f;
        var (type, colour) = bellColor == XmasManager.BellType.RED
            ? (NotificationType.XmasBellRed, NotificationColor.Red) : (NotificationType.XmasBellGreen, NotificationColor.Green);
        notices.Show(type, colour, 0.1f, duration, inRealTime: true);
    }

    /// <summary>In metres. Below it stands the best run, if there was one.</summary>
    public void ShowDistance(int metres, int best)
    {
        var isBest = best > 0 && metres > best;
        scoreBGSprite.Colour = isBest ? Theme.Amber : Theme.Cyan;
        scoreLabel.Text = best == 0 ? $"{metres} m" : $"{(isBest ? "[FFC070]" : "")}{metres} m\n[FFD9A0]/Star\\ {Math.Max(best, metres)} m";
    }

    /// <summary>The number grows for a moment when it has changed.</summary>
    public void StressScore()
    {
        scoreDisplay.LocalScale = new Vector3(1.25f);
        scoreDisplay.TweenScale(Vector3.One, 0.35f);
    }

    /// <summary>Below it stands what the next round has to beat.</summary>
    public static void TellRound(Label label, string round, string best) =>
        label.Text = best.Length == 0 ? round : $"{round}\n[FFD9A0]{best}[-]";

    /// <param name="best">Before this round, or 0.</param>
    public static string ToBeat(string board, long score, long best) =>
        best > 0 && !Leaderboards.IsBetter(board, score, best) ? BestIs(Leaderboards.Show(board, best))
        : score > 0 ? Utils.GetLoc("EventNewBest") : "";

    public static string BestIs(string result) => Utils.GetLoc("EventBest", result);

    public void WinEvent() => eventWinPage.Appear(1);

    public void HideWinEvent() => eventWinPage.Disappear(0);
}
