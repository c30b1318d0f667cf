namespace Velorn.Game.Player;

/// <summary>Access to <see cref="LevelEnd"/> and <see cref="StoryEnd"/> for scenes and menus.</summary>
public sealed partial class Controls
{
    public bool beta;
    public bool demo;

    public static bool isLoadingNextChapter => Session.IsChangingLevel;

    internal void NextLevel() => levelEnd.LoadNext();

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
            best.NotYetInLeaderboard();
        }
    }

    public void FinishedGameLoopEnding()
    {
        levelEnd.Report();
        levelEnd.Unlock();
        UnlockLoopEndGameAchievement();
        StoryEnd.Loop(World);
    }

    public void FinishedGameTreeEnding()
    {
        levelEnd.Report();
        levelEnd.Unlock();
        UnlockTreeEndGameAchievement();
        StoryEnd.Tree(World);
    }

    public void UnlockLoopEndGameAchievement() => Results.UnlockEnding("loopEnding", wasOtherSeen: GameProgress.HasSeenTreeEnding.Value);

    public void UnlockTreeEndGameAchievement() => Results.UnlockEnding("treeEnding", wasOtherSeen: GameProgress.HasSeenLoopEnding.Value);

    internal void FinishedBetaLoadMenu() => World.Scenes.Load(GameScene.Menu);

    public void FinishedGameLoadMenu()
    {
        if (FrontEnd is { } frontEnd)
            frontEnd.ReturnToMainMenu();
        else
            World.Scenes.Load(GameScene.Menu);
    }
}
