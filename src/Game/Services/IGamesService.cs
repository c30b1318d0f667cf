namespace Velorn.Game.Services;

public enum ServiceStatus { Success, Cancelled, Failed }

/// <summary>From when on a leaderboard's scores count.</summary>
public enum ScoreSpan { Today, ThisWeek, AllTime }

/// <param name="Percent">Of the steps, or 0 and 100.</param>
public readonly record struct AchievementState(string Id, double Percent)
{
    public bool IsComplete => Percent >= 100;

    /// <summary>When it was completed, if it was.</summary>
    public DateTime Day { get; init; }
}

/// <param name="Rank">1 for the best.</param>
/// <param name="IsOwn">Of whoever plays now.</param>
public sealed record Score(long Value, int Rank, string PlayerName, DateTime Day, bool IsOwn);

/// <param name="Own">The best one of whoever plays now, or none.</param>
public sealed record ScorePage(string Leaderboard, bool IsValid, Score? Own, IReadOnlyList<Score> Scores);

/// <summary>What is known of a save slot without opening it.</summary>
public sealed record SavedGameSlot(string FileName, string Description = "", TimeSpan TotalPlayTime = default)
{
    /// <summary>Whose it is.</summary>
    public string PlayerName { get; init; } = "";

    /// <summary>In the world's time.</summary>
    public DateTime LastModified { get; init; }
}

/// <summary>
/// Achievements, leaderboards and save slots of whoever plays. Whatever keeps them, every request is answered on the main
/// thread, one or more frames later, and once.
/// </summary>
public interface IGamesService
{
    bool IsSignedIn { get; }

    string PlayerName { get; }

    /// <param name="mayAlwaysAsk">Otherwise the player is asked for his account once at most.</param>
    void SignIn(bool mayAlwaysAsk, Action<ServiceStatus> answer);

    void SignOut();

    /// <summary>100 percent unlock it.</summary>
    void ReportProgress(string achievement, double percent, Action<bool> answer);

    void Increment(string achievement, int steps, Action<bool> answer);

    void LoadAchievements(Action<IReadOnlyList<AchievementState>> answer);

    void ShowAchievements();

    void SubmitScore(string leaderboard, long score, Action<bool> answer);

    /// <summary>The best ones, and the player's own.</summary>
    void LoadScores(string leaderboard, ScoreSpan span, int rows, Action<ScorePage> answer);

    void ShowLeaderboard(string leaderboard, ScoreSpan span);

    void IncrementEvent(string id);

    /// <summary>How often it has happened, or none when that is not known.</summary>
    void LoadEvent(string id, Action<int?> answer);

    void ListSlots(Action<ServiceStatus, IReadOnlyList<SavedGameSlot>> answer);

    /// <summary>Lets the player choose. Success without a slot stands for a new one.</summary>
    void PickSlot(string title, int most, Action<ServiceStatus, SavedGameSlot?> answer);

    /// <summary>Opens a slot by its file name, and makes it when it is missing.</summary>
    void OpenSlot(string fileName, Action<ServiceStatus, SavedGameSlot?> answer);

    void ReadSlot(SavedGameSlot slot, Action<ServiceStatus, byte[]> answer);

    /// <summary>Writes the slot before it returns; only the answer comes later.</summary>
    void CommitSlot(SavedGameSlot slot, byte[] data, string description, TimeSpan playTime, Action<ServiceStatus, SavedGameSlot> answer);
}
