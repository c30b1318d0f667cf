namespace Velorn.Game.FrontEnd;

/// <summary>Access to the <see cref="BestTimes"/> for pages.</summary>
public sealed partial class MenuController
{
    public void RefreshLeaderboardsDisplay() => BestTimes.Refresh();

    public void RefreshLeaderboardsDisplay(bool force) => BestTimes.Refresh(force);

    public void CancelLeaderboardsRequests() => BestTimes.CancelRequests();

    public void ResetLeaderboardsDisplay() => BestTimes.Forget();
}
