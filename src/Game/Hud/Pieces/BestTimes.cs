namespace Velorn.Game.Hud;

/// <summary>The best times on the menu's pages.</summary>
public static class BestTimes
{
    private const float BetweenRequests = 0.2f;

    /// <summary>Update them automatically.</summary>
    public static bool AreKeptFresh = true;

    /// <summary>Set by the page that shows them.</summary>
    public static List<GetLeaderboardBestTime> Displays = [];

    private static IEnumerable<GetLeaderboardBestTime> Present => Displays.Where(display => display.Exists());

    public static void Refresh(bool force = false)
    {
        foreach (var (index, display) in Present.Index())
        {
            display.CancelAllCalls();
            display.currentRetries = 0;
            display.CallLater(force ? nameof(GetLeaderboardBestTime.ForceRefresh) : nameof(GetLeaderboardBestTime.Refresh), index * BetweenRequests);
        }
    }

    public static void CancelRequests()
    {
        foreach (var display in Present)
        {
            display.CancelAllCalls();
            display.requestInProgress = false;
        }
    }

    public static void Forget()
    {
        CancelRequests();
        foreach (var display in Present)
            display.ClearScoreState();
    }

    public static GetLeaderboardBestTime? Of(string board) => Present.FirstOrDefault(display => display.leaderboardID == board);
}
