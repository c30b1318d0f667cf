namespace Velorn.Game.Player;

/// <summary>Access to the <see cref="PlayTimes"/> for scenes and menus.</summary>
public sealed partial class Controls
{
    public void SaveTimeValues() => PlayTimes.Current.Save(currentLevel, IsInStory);

    public void ResetCurrentLevelSecondsCounter(bool _isFinishingChapter)
    {
        PlayTimes.Current.Restart(currentLevel, IsInStory);
        PlayTimes.Current.AreFinal = _isFinishingChapter;
    }

    public static int GetChapterDeaths() =>
        Instance is { } player ? GameProgress.DeathsIn(player.currentLevel).Value : 0;

    public void SaveAnalyticsValues()
    {
        if (IsInStory)
            Journey.Stay.Save();
    }
}
