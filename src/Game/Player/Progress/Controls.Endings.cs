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

    internal void FinishedBetaLoadMenu() => World.Scenes.Load(GameScene.Menu);

    public void FinishedGameLoadMenu() => StoryEnd.ReturnToMenu(World);
}
