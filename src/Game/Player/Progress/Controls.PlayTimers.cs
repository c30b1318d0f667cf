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
        if (!countSeconds || IsLeveEditor() || !gameInFocus && !Utils.isConsolePlatform && !Utils.isMobilePlatform)
            return;
        if (IsInStory)
            timeElapsedEntireGame += Time.Delta;
        timeElapsedDuringCurrentLevelOnly += Time.Delta;
        timeElapsedPlaying += Time.Delta;
        elapsedSecondsSinceLastCheckpoint += Time.Delta;
    }

    /// <summary>Only what has not run yet is loaded: the times go on from level to level.</summary>
    public void LoadTimeValuesFromSave()
    {
        if (timeElapsedEntireGame == 0)
            timeElapsedEntireGame = GameProgress.GameTime.Value;
        if (timeElapsedDuringCurrentLevelOnly == 0 && IsInStory)
            timeElapsedDuringCurrentLevelOnly = GameProgress.LevelTime.Value;
        if (timeElapsedPlaying == 0)
            timeElapsedPlaying = GameProgress.PlayTime.Value;
    }

    public void SaveTimeValues()
    {
        if (IsInStory)
        {
            GameProgress.GameTime.Value = timeElapsedEntireGame;
            GameProgress.TimeIn(currentLevel).Value = timeElapsedDuringCurrentLevelOnly;
            GameProgress.LevelTime.Value = timeElapsedDuringCurrentLevelOnly;
        }
        GameProgress.PlayTime.Value = timeElapsedPlaying;
    }

    public void ResetTimeValuesForNewLevel()
    {
        if (Journey.Level.IsContinuation)
        {
            timeElapsedEntireGame = GameProgress.GameTime.Value;
            previousChapterTime = GameProgress.TimeIn(Journey.Level.Chapter).Value;
            SaveTimeValues();
        }
        ResetCurrentLevelSecondsCounter(false);
        if (Journey.Level.BeginsStory)
            GameProgress.GameTime.Value = 0;
        timeElapsedEntireGame = GameProgress.GameTime.Value;
    }

    public void ResetCurrentLevelSecondsCounter(bool _isFinishingChapter)
    {
        timeElapsedDuringCurrentLevelOnly = 0;
        if (IsInStory)
        {
            timeElapsedEntireGame = MathF.Floor(GameProgress.GameTime.Value);
            SaveTimeValues();
        }
        isFinishingChapter = _isFinishingChapter;
    }

    public void StopCountingSeconds() => countSeconds = false;

    public void ResumeCountingSeconds()
    {
        if (!allowTimerCountingSecondsToResume)
            return;
        countSeconds = true;
        Log.Info("Resume Counting Seconds");
    }

    public void AllowResumeCountingSeconds(bool _newState) => allowTimerCountingSecondsToResume = _newState;

    public void ShowTimers()
    {
        Hud.ShowTimers();
        Hud.CallLater(nameof(InGameUIManager.HideTimers), 4);
    }

    public static string GetFormattedElapsedTime(bool _forEntireGame)
    {
        if (Instance is not { } player)
            return "Invalid Time";
        if (_forEntireGame)
            return GetFormattedElapsedTimeFromSeconds(timeElapsedEntireGame);
        var before = player.Journey.Level.IsContinuation ? previousChapterTime : 0;
        return GetFormattedElapsedTimeFromSeconds(timeElapsedDuringCurrentLevelOnly + before);
    }

    public static string GetFormattedElapsedTimeFromSeconds(float secondsAsInt)
    {
        var time = TimeSpan.FromSeconds(secondsAsInt);
        if (time.Days > 0)
            return $"{time.Days}d {time.Hours}h {time.Minutes:D2}m {time.Seconds:D2}s";
        if (time.Hours > 0)
            return $"{time.Hours}h {time.Minutes:D2}m {time.Seconds:D2}s";
        return time.Minutes > 0 ? $"{time.Minutes}m {time.Seconds:D2}s" : $"{time.Seconds:D2}s";
    }

    public static int GetChapterDeaths() =>
        Instance is { } player ? GameProgress.DeathsIn(player.currentLevel).Value : 0;

    public void SaveAnalyticsValues()
    {
        if (!IsInStory)
            return;
        GameProgress.TimeSinceCheckpoint.Value = elapsedSecondsSinceLastCheckpoint;
        GameProgress.DeathsSinceCheckpoint.Value = deathsSinceLastCheckpoint;
    }

    public void DeleteAnalyticsValues()
    {
        elapsedSecondsSinceLastCheckpoint = deathsSinceLastCheckpoint = 0;
        GameProgress.TimeSinceCheckpoint.Forget();
        GameProgress.DeathsSinceCheckpoint.Forget();
    }
}
