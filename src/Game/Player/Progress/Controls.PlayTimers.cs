namespace Velorn.Game.Player;

/// <summary>How long the run, the chapter and the player's life with the game have taken.</summary>
public sealed partial class Controls
{
    private const string EntireGameKey = "TimeElapsedEntireGame";
    private const string CurrentLevelKey = "TimeElapsedCurrentLevelOnly";
    private const string PlayingKey = "TimeElapsedPlaying";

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
            timeElapsedEntireGame = SavedTime(EntireGameKey);
        if (timeElapsedDuringCurrentLevelOnly == 0 && IsInStory)
            timeElapsedDuringCurrentLevelOnly = SavedTime(CurrentLevelKey);
        if (timeElapsedPlaying == 0)
            timeElapsedPlaying = SavedTime(PlayingKey);
    }

    public void SaveTimeValues()
    {
        if (IsInStory)
        {
            VelornSave.SaveKey(EntireGameKey, timeElapsedEntireGame, true);
            VelornSave.SaveKey("TimeElapsedInLevelOnly_" + currentLevel, timeElapsedDuringCurrentLevelOnly, true);
            VelornSave.SaveKey(CurrentLevelKey, timeElapsedDuringCurrentLevelOnly, true);
        }
        VelornSave.SaveKey(PlayingKey, timeElapsedPlaying, true);
    }

    public void ResetTimeValuesForNewLevel()
    {
        if (Journey.Level.IsContinuation)
        {
            timeElapsedEntireGame = SavedTime(EntireGameKey);
            previousChapterTime = SavedTime("TimeElapsedInLevelOnly_" + Journey.Level.Chapter);
            SaveTimeValues();
        }
        ResetCurrentLevelSecondsCounter(false);
        if (Journey.Level.BeginsStory)
            VelornSave.SaveKey(EntireGameKey, 0f, true);
        timeElapsedEntireGame = SavedTime(EntireGameKey);
    }

    public void ResetCurrentLevelSecondsCounter(bool _isFinishingChapter)
    {
        timeElapsedDuringCurrentLevelOnly = 0;
        if (IsInStory)
        {
            timeElapsedEntireGame = MathF.Floor(SavedTime(EntireGameKey));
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
        VelornSave.SaveKey("ElapsedLCP", elapsedSecondsSinceLastCheckpoint, true);
        VelornSave.SaveKey("DeathsLCP", deathsSinceLastCheckpoint, true);
    }

    public void DeleteAnalyticsValues()
    {
        elapsedSecondsSinceLastCheckpoint = deathsSinceLastCheckpoint = 0;
        VelornSave.DeleteKey("ElapsedLCP");
        VelornSave.DeleteKey("DeathsLCP");
    }

    private static float SavedTime(string key) => VelornSave.GetFloat(key, 0, true);
}
