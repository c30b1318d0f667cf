namespace Velorn.Game.Player;

/// <summary>Access to the <see cref="PlayTimes"/> for scenes and menus.</summary>
public sealed partial class Controls
{
    public static float timeElapsedEntireGame
    {
        get => PlayTimes.Current.Game;
        set => PlayTimes.Current.Game = value;
    }

    public static float timeElapsedDuringCurrentLevelOnly
    {
        get => PlayTimes.Current.Level;
        set => PlayTimes.Current.Level = value;
    }

    public void SaveTimeValues() => PlayTimes.Current.Save(currentLevel, IsInStory);

    public void ResetCurrentLevelSecondsCounter(bool _isFinishingChapter)
    {
        PlayTimes.Current.Restart(currentLevel, IsInStory);
        PlayTimes.Current.AreFinal = _isFinishingChapter;
    }

    public void StopCountingSeconds() => PlayTimes.Current.Stop();

    public void ResumeCountingSeconds() => PlayTimes.Current.Resume();

    public static int GetChapterDeaths() =>
        Instance is { } player ? GameProgress.DeathsIn(player.currentLevel).Value : 0;

    public void SaveAnalyticsValues()
    {
        if (IsInStory)
            Journey.Stay.Save();
    }
}
