namespace Velorn.Game.Services;

/// <summary>A label with the best time of a leaderboard.</summary>
public sealed class GetLeaderboardBestTime : Component
{
    public string leaderboardID = "";

    public void ClearScoreState() { }

    public void NotYetInLeaderboard() { }
}
