/*
 * Adds the frame's time to the run, level, playing and checkpoint counters in CountSeconds, as
 * long as countSeconds allows it. The static counters are shared by the whole program, while the
 * two checkpoint counters belong to one player object. Event levels leave the whole run's total
 * alone.
 */
namespace Velorn.Game.Player;

/// <summary>How long the run, the chapter and the player's life with the game have taken.</summary>
public sealed partial class Controls
{
    public static bool countSeconds;
    public static bool allowTimerCountingSecondsToResume = true;
    public static float timeElapsedEntireGame;
    public static float timeElapsedPlaying;
    public static float timeElapsedDuringCurrentLevelOnly;

    /// <summary>Chapter 5's time, which the ending's scene adds to its own.</summary>
    public static float previousChapterTime;

    internal float elapsedSecondsSinceLastCheckpoint;
    internal int deathsSinceLastCheckpoint;

    private void CountSeconds()
    {
        // && binds tighter than ||: an unfocused window stops the count on a desktop, while
        // consoles and mobiles go on counting.
        if (!countSeconds || !gameInFocus && !Utils.isConsolePlatform && !Utils.isMobilePlatform)
            return;
        if (!IsInHalloweenEvent() && !IsInXmasEvent())
            timeElapsedEntireGame += Time.Delta;
        // Unlike the run's total above, these three grow in the Halloween and Christmas levels
        // too.
        timeElapsedDuringCurrentLevelOnly += Time.Delta;
        timeElapsedPlaying += Time.Delta;
        elapsedSecondsSinceLastCheckpoint += Time.Delta;
    }

    public void LoadTimeValuesFromSave() { }

    public void SaveTimeValues() { }

    public void ResetTimeValuesForNewLevel() { }

    public void ResetCurrentLevelSecondsCounter(bool _isFinishingChapter) { }

    public void StopCountingSeconds() { }

    public void ResumeCountingSeconds() { }

    public void AllowResumeCountingSeconds(bool _newState) { }

    public void ShowTimers() { }

    public static string GetFormattedElapsedTime(bool _forEntireGame) => "";

    public static string GetFormattedElapsedTimeFromSeconds(float secondsAsInt) => "";

    public static int GetChapterDeaths() => 0;

    public void SaveAnalyticsValues() { }

    public void DeleteAnalyticsValues() { }
}
