/*
 * Shows the chapter's and the whole game's time, their best times and the player's speed.
 * ShowTimers fills the titles and opens the panel, StepTimers, run from OnFrame, keeps the two
 * times current, and HideTimers closes the panel. Delayed calls are queued by method name, so a
 * new request first cancels the older ones. The speed has its own label and switch, apart from the
 * panel.
 */
namespace Velorn.Game.Hud;

/// <summary>The speed run's readouts: play times, best times and speed.</summary>
public sealed partial class InGameUIManager
{
    public SceneObject timerObj = null!;
    public Label currentLevelTitleLabel = null!;
    public Label currentLevelValueLabel = null!;
    public Label entireGameTitleLabel = null!;
    public Label entireGameValueLabel = null!;
    public GetLeaderboardBestTime currentLevelBestTimeLabel = null!;
    public GetLeaderboardBestTime entireGameBestTimeLabel = null!;
    public Label speedDisplayLabel = null!;

    private string localizedSpeedUnit2 = "u/s";
    /// <summary>
    /// Whole seconds last written to the labels, compared by StepTimers to skip needless text
    /// building.
    /// </summary>
    private (int Level, int Game) shownTimes;
    /// <summary>
    /// Tenths of a unit, the precision that is displayed.
    /// </summary>
    private (int Along, int Upright) shownSpeed;

    /// <summary>Only in speed-run mode. Never in the Halloween level; in the bonus level only the speed.</summary>
    public void ShowTimers()
    {
        if (!OptionsController.speedRunMode || World.Scenes.Active().Kind == LevelKind.Halloween)
            return;
        CancelCalls(nameof(ShowTimers));
        CancelCalls(nameof(HideTimers));
        // The speed stays off while m_kineBandObj is active. This comes before the next test
        // because the bonus level shows the speed alone.
        if (!m_kineBandObj.Active)
            ShowSpeed(true);
        if (Controls.Instance == null || World.Scenes.Active() is not { Kind: not LevelKind.Bonus } level)
            return;
        currentLevelTitleLabel.Text = Utils.GetLoc(level.Kind == LevelKind.Christmas ? level.Title : level.Heading);
        entireGameTitleLabel.Text = Utils.GetLoc("EntireGameTitle");
        if (IsPlayingOneChapter)
            entireGameTitleLabel.Text += $": [FFD3D3]{Utils.GetLoc("PlayingIndividualChapter")}[-]";
        // No elapsed time yields -1, so the next StepTimers that gets past its first test writes
        // both values, even within the same second as before.
        shownTimes = (-1, -1);
        StepTimers();
        timerObj.Appear(0.5f);
        currentLevelBestTimeLabel.Refresh();
        entireGameBestTimeLabel.Refresh();
    }

    public void ShowTimersOnly(float delay, float duration)
    {
        CancelCalls(nameof(HideTimers));
        CancelCalls(nameof(ShowTimers));
        if (delay > 0)
            CallLater(nameof(ShowTimers), delay);
        else
            ShowTimers();
        // Without a delay, ShowTimers has just run and cancelled pending HideTimers calls, so this
        // one must be queued after it.
        CallLater(nameof(HideTimers), delay + duration);
    }

    public void HideTimers() => HideTimers(false);

    public void HideTimers(bool instant)
    {
        CancelCalls(nameof(HideTimers));
        timerObj.Disappear(instant ? 0 : 0.5f);
        // In speed-run mode the speed outlasts the panel, which is why HideElements switches it
        // off with a call of its own.
        if (!OptionsController.speedRunMode)
            ShowSpeed(false);
    }

    public void ShowSpeed(bool state) => speedDisplayLabel.Object.SetActive(state);

    /// <summary>Horizontal and vertical speed.</summary>
    public void SetSpeed(Vector3 velocity)
    {
        var along = MathF.Sqrt(velocity.X * velocity.X + velocity.Z * velocity.Z);
        // A velocity of (3, -1.26, 4) gives 50 and 13, shown as 5.0 and 1.3; falling counts like
        // rising.
        var tenths = ((int)MathF.Round(along * 10), (int)MathF.Round(MathF.Abs(velocity.Y) * 10));
        if (tenths == shownSpeed && speedDisplayLabel.Text != "")
            return;
        shownSpeed = tenths;
        speedDisplayLabel.Text = $"{shownSpeed.Along / 10f:F1} | {shownSpeed.Upright / 10f:F1} {localizedSpeedUnit2}";
    }

    /// <summary>Takes over best times that the menu has loaded.</summary>
    public void UpdateLBDisplayFromMenu()
    {
        currentLevelBestTimeLabel.GetHighestValueFromMenuVersion();
        entireGameBestTimeLabel.GetHighestValueFromMenuVersion();
    }

    public void RefreshLocalizedStrings()
    {
        localizedSpeedUnit2 = Utils.GetLoc("SpeedUnit2");
        // The empty text makes the next SetSpeed write even at an unchanged speed, so that the new
        // unit appears.
        speedDisplayLabel.Text = "";
    }

    private static bool IsPlayingOneChapter => Session.IsSingleChapter;

    private void StepTimers()
    {
        if (!timerObj.Active || PlayTimes.Current.AreFinal)
            return;
        // Texts are only rebuilt when a second has passed.
        var times = ((int)PlayTimes.Current.Level, (int)PlayTimes.Current.Game);
        // Either time may reach its next second first: from (12, 100) to (13, 100) is enough to
        // rewrite both.
        if (times == shownTimes)
            return;
        shownTimes = times;
        currentLevelValueLabel.Text = PlayTimes.Show(PlayTimes.Current.InChapter(World.Scenes.Active()));
        entireGameValueLabel.Text = IsPlayingOneChapter ? "-- : -- : --" : PlayTimes.Show(PlayTimes.Current.Game);
    }
}
