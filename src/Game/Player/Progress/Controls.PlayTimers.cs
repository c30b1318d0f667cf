namespace Velorn.Game.Player;

/// <summary>Access to the <see cref="PlayTimes"/> for scenes and menus.</summary>
public sealed partial class Controls
{
    public static float timeElapsedEntireGame
    {
        get => PlayTimes.Game;
        set => PlayTimes.Game = value;
    }

    public static float timeElapsedDuringCurrentLevelOnly
    {
        get => PlayTimes.Level;
        set => PlayTimes.Level = value;
    }

    public static bool isFinishingChapter => PlayTimes.AreFinal;

    public void SaveTimeValues() => PlayTimes.Save(currentLevel, IsInStory);

    public void ResetCurrentLevelSecondsCounter(bool _isFinishingChapter)
    {
        PlayTimes.Restart(currentLevel, IsInStory);
        PlayTimes.AreFinal = _isFinishingChapter;
    }

    public void StopCountingSeconds() => PlayTimes.Stop();

    public void ResumeCountingSeconds() => PlayTimes.Resume();

    public void AllowResumeCountingSeconds(bool _newState) => PlayTimes.MayResume = _newState;

    public void ShowTimers()
    {
        Hud.ShowTimers();
        Hud.CallLater(nameof(InGameUIManager.HideTimers), 4);
    }

    public static string GetFormattedElapsedTime(bool _forEntireGame) =>
        Instance is { } player ? PlayTimes.Show(_forEntireGame ? PlayTimes.Game : PlayTimes.InChapter(player.Journey.Level)) : "Invalid Time";

    public static string GetFormattedElapsedTimeFromSeconds(float secondsAsInt) => PlayTimes.Show(secondsAsInt);

    public static int GetChapterDeaths() =>
        Instance is { } player ? GameProgress.DeathsIn(player.currentLevel).Value : 0;

    public void SaveAnalyticsValues()
    {
        if (IsInStory)
            Journey.Stay.Save();
    }
}
