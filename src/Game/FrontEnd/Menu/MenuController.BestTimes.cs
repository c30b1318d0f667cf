namespace Velorn.Game.FrontEnd;

/// <summary>The best times on the menu's pages.</summary>
public sealed partial class MenuController
{
    private const float BetweenRequests = 0.2f;

    /// <summary>Update them automatically.</summary>
    public static bool autoLBRefresh = true;

    /// <summary>Set by the page that shows them.</summary>
    public List<GetLeaderboardBestTime> allLeaderboardDisplays = [];

    public void RefreshLeaderboardsDisplay() => RefreshLeaderboardsDisplay(false);

    public void RefreshLeaderboardsDisplay(bool force)
    {
        foreach (var (index, display) in Displays().Index())
        {
            display.CancelAllCalls();
            display.currentRetries = 0;
            display.CallLater(force ? nameof(GetLeaderboardBestTime.ForceRefresh) : nameof(GetLeaderboardBestTime.Refresh), index * BetweenRequests);
        }
    }

    public void CancelLeaderboardsRequests()
    {
        foreach (var display in Displays())
        {
            display.CancelAllCalls();
            display.requestInProgress = false;
        }
    }

    public void ResetLeaderboardsDisplay()
    {
        CancelLeaderboardsRequests();
        foreach (var display in Displays())
            display.ClearScoreState();
    }

    public void ResetLeaderboardsDisplay(string id) => GetLeaderBoardDisplay(id)?.ClearScoreState();

    public GetLeaderboardBestTime? GetLeaderBoardDisplay(string id) => Displays().FirstOrDefault(display => display.leaderboardID == id);

    public void SetAutoRefreshLBsFromToogle(bool state)
    {
        autoLBRefresh = state;
        if (state)
            RefreshLeaderboardsDisplay(false);
    }

    private IEnumerable<GetLeaderboardBestTime> Displays() => allLeaderboardDisplays.Where(display => display.Exists());
}
