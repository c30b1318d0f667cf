namespace Velorn.Game.Player;

/// <summary>Leaving a level; see <see cref="LevelEnd"/> and <see cref="PlayTimes"/>.</summary>
public sealed partial class Controls
{
    public bool beta;
    public bool demo;

    public static bool isLoadingNextChapter => Session.IsChangingLevel;

    internal void NextLevel() => levelEnd.LoadNext();

    /// <summary>Ends the outlook at a level's end before its time: he has seen enough.</summary>
    public void EndOutlook() => levelEnd.EndOutlook();

    internal void StopFlyingAndJumping()
    {
        jetpack.CutOff();
        jumpKey.Forget();
    }

    public void ClearCurrentLBStats()
    {
        foreach (var best in World.All<GetLeaderboardBestTime>(includeInactive: true))
        {
            BestTimes.Of(best.leaderboardID)?.ClearScoreState();
            best.ClearScoreState();
        }
    }

    internal void FinishedBetaLoadMenu() => World.Scenes.Load(GameScene.Menu);

    public void FinishedGameLoadMenu() => StoryEnd.ReturnToMenu(World);

    /// <summary>He is taken out of the level: nothing that was to come later comes any more, no card and no table of scores either.</summary>
    internal void CancelAllPlans()
    {
        CancelAllCalls();
        lessons.CancelAllCalls();
        roundScores.CancelAllCalls();
    }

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
