namespace Velorn.Game.FrontEnd;

/// <summary>Access to the <see cref="BestTimes"/> for pages.</summary>
public sealed partial class MenuController
{
    public void RefreshLeaderboardsDisplay() => BestTimes.Refresh();

    public void RefreshLeaderboardsDisplay(bool force) => BestTimes.Refresh(force);

    public void CancelLeaderboardsRequests() => BestTimes.CancelRequests();

    public void ResetLeaderboardsDisplay() => BestTimes.Forget();

    public void ResetLeaderboardsDisplay(string id) => BestTimes.Of(id)?.ClearScoreState();

    public GetLeaderboardBestTime? GetLeaderBoardDisplay(string id) => BestTimes.Of(id);

    public void SetAutoRefreshLBsFromToogle(bool state)
    {
        BestTimes.AreKeptFresh = state;
        if (state)
            BestTimes.Refresh();
    }
}
