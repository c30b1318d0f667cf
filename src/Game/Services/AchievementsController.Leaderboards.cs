namespace Velorn.Game.Services;

/// <summary>Leaderboards and counted events.</summary>
public sealed partial class AchievementsController
{
    /// <summary>The service uses the same ids.</summary>
    public static string GetNativeGPGLBIDFor(string id) => id;

    /// <param name="score">Milliseconds, or points.</param>
    public void ReportLeaderboardScore(string id, long score)
    {
        var seconds = score / 1000f;
        if (seconds < Leaderboards.FastestPossible(id))
        {
            var floor = TimeSpan.FromSeconds(Leaderboards.FastestPossible(id));
            Log.Info($"Chapter {id[^1]} LB score to report is BELOW limit of {floor:m\\:ss}! Not submitting: {seconds}s");
            return;
        }
        Log.Info($"Reporting score for {id} of {seconds}s");
        service.SubmitScore(GetNativeGPGLBIDFor(id), score, isReported =>
            Log.Info(isReported ? "Successfully reported score to leaderboard" : "Failed to report score to leaderboard"));
    }

    /// <summary>Answers with the player's best result ever, if he has one.</summary>
    public static void AskForBest(string id, Action<long> found) => service.LoadScores(GetNativeGPGLBIDFor(id), ScoreSpan.AllTime, 1, page =>
    {
        if (page is { IsValid: true, Own.Value: > 0 and var best })
            found(best);
    });

    public void ShowLeaderboardFor(string id, ScoreSpan span) => service.ShowLeaderboard(GetNativeGPGLBIDFor(id), span);

    /// <summary>Always by one; n is ignored.</summary>
    public static void IncrementEvent(string eventId, int n) => service.IncrementEvent(eventId);
}
