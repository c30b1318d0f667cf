using System.Globalization;

namespace Velorn.Game.Services.Local;

/// <summary>The pages and notices that a platform's service would show itself.</summary>
public interface IServiceScreens
{
    void ShowAchievements();

    void ShowLeaderboard(string leaderboard, ScoreSpan span);

    void PickSlot(string title, int most, Action<ServiceStatus, SavedGameSlot?> answer);

    /// <summary>An achievement was just unlocked.</summary>
    void Announce(string achievement);
}

/// <summary>
/// The games service on this computer: each player has a save slot, with his achievements beside it. There
/// are no accounts, and nothing is sent anywhere.
/// </summary>
public sealed class LocalGamesService : IGamesService
{
    private readonly string folder = Path.Combine(DataFolder.Path, "Players");
    private readonly SlotFiles slots;
    private readonly ScoreFile scores;

    /// <summary>The current player's slot. Null before one was opened.</summary>
    private SavedGameSlot? current;
    private AchievementFile? achievements;

    public LocalGamesService()
    {
        slots = new SlotFiles(folder);
        scores = new ScoreFile(Path.Combine(folder, "Scores"));
    }

    public bool IsSignedIn { get; private set; }

    public string PlayerName => current?.PlayerName ?? Environment.UserName;

    /// <summary>Null when no page can be shown.</summary>
    public IServiceScreens? Screens { get; set; }

    /// <summary>The name for the next new slot.</summary>
    public string NameOfNextPlayer { get; set; } = "";

    /// <summary>The file name of the current slot, or empty.</summary>
    public string CurrentSlot => current?.FileName ?? "";

    public void SignIn(bool mayAlwaysAsk, Action<ServiceStatus> answer) => Answers.Later(() =>
    {
        IsSignedIn = true;
        answer(ServiceStatus.Success);
    });

    public void SignOut()
    {
        IsSignedIn = false;
        (current, achievements) = (null, null);
    }

    public void ReportProgress(string achievement, double percent, Action<bool> answer)
    {
        var isKept = Try(() =>
        {
            if (Achievements.IsKnown(achievement) && achievements!.Raise(achievement, percent))
                Screens?.Announce(achievement);
        });
        Answers.Later(() => answer(isKept));
    }

    public void Increment(string achievement, int steps, Action<bool> answer) =>
        ReportProgress(achievement, Find(achievement).Percent + 100d * steps / Math.Max(1, Achievements.StepsOf(achievement)), answer);

    public void LoadAchievements(Action<IReadOnlyList<AchievementState>> answer)
    {
        var states = Achievements.All.Select(one => Find(one.Id)).ToArray();
        Answers.Later(() => answer(states));
    }

    public void ShowAchievements() => Screens?.ShowAchievements();

    public void SubmitScore(string leaderboard, long score, Action<bool> answer)
    {
        var isKept = Try(() => scores.Add(leaderboard, score, CurrentSlot, PlayerName));
        Answers.Later(() => answer(isKept));
    }

    public void LoadScores(string leaderboard, ScoreSpan span, int rows, Action<ScorePage> answer)
    {
        var page = scores.Page(leaderboard, span, rows, CurrentSlot);
        Answers.Later(() => answer(page));
    }

    public void ShowLeaderboard(string leaderboard, ScoreSpan span) => Screens?.ShowLeaderboard(leaderboard, span);

    public void IncrementEvent(string id) => Try(() =>
    {
        var path = Path.Combine(folder, "Events");
        var table = File.Exists(path) ? StringDocument.ReadFile(path) : [];
        table[id] = (ValueText.ToInt(table.GetValueOrDefault(id, "0")) + 1).ToString(CultureInfo.InvariantCulture);
        StringDocument.WriteFile(path, table);
    });

    public void LoadEvent(string id, Action<int?> answer)
    {
        int? count = null;
        Try(() =>
        {
            var path = Path.Combine(folder, "Events");
            count = File.Exists(path) ? ValueText.ToInt(StringDocument.ReadFile(path).GetValueOrDefault(id, "0")) : 0;
        });
        Answers.Later(() => answer(count));
    }

    public void ListSlots(Action<ServiceStatus, IReadOnlyList<SavedGameSlot>> answer)
    {
        IReadOnlyList<SavedGameSlot> found = [];
        var status = Status(() => found = slots.List());
        Answers.Later(() => answer(status, found));
    }

    public void PickSlot(string title, int most, Action<ServiceStatus, SavedGameSlot?> answer)
    {
        if (Screens != null)
            Screens.PickSlot(title, most, answer);
        else
            Answers.Later(() => answer(ServiceStatus.Failed, null));
    }

    public void OpenSlot(string fileName, Action<ServiceStatus, SavedGameSlot?> answer)
    {
        var status = Status(() =>
        {
            current = slots.Open(fileName, NameForNewPlayer());
            NameOfNextPlayer = "";
            achievements = new AchievementFile(Path.Combine(folder, fileName + ".achievements"));
        });
        var opened = status == ServiceStatus.Success ? current : null;
        Answers.Later(() => answer(status, opened));
    }

    public void ReadSlot(SavedGameSlot slot, Action<ServiceStatus, byte[]> answer)
    {
        byte[] data = [];
        var status = Status(() => data = slots.Read(slot.FileName));
        Answers.Later(() => answer(status, data));
    }

    public void CommitSlot(SavedGameSlot slot, byte[] data, string description, TimeSpan playTime, Action<ServiceStatus, SavedGameSlot> answer)
    {
        var written = slot;
        var status = Status(() => written = slots.Write(slot with { Description = description, TotalPlayTime = playTime }, data));
        Answers.Later(() => answer(status, written));
    }

    /// <summary>Deletes the slot with its achievements. The current one can't be deleted.</summary>
    public bool DeleteSlot(SavedGameSlot slot) => slot.FileName != CurrentSlot && Try(() =>
    {
        slots.Delete(slot.FileName);
        File.Delete(Path.Combine(folder, slot.FileName + ".achievements"));
    });

    /// <summary>The chosen name, or else the name of the computer's user. Made unique with a number.</summary>
    private string NameForNewPlayer()
    {
        var names = slots.List().Select(slot => slot.PlayerName).ToHashSet();
        var wanted = NameOfNextPlayer is { Length: > 0 } given ? given : Environment.UserName;
        var name = wanted;
        for (var number = 2; names.Contains(name); number++)
            name = $"{wanted} {number}";
        return name;
    }

    private AchievementState Find(string id) => achievements?.Find(id) ?? new AchievementState(id, 0);

    private static ServiceStatus Status(Action action) => TryFiles(action) ? ServiceStatus.Success : ServiceStatus.Failed;

    private bool Try(Action action) => IsSignedIn && current != null && TryFiles(action);

    private static bool TryFiles(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            Log.Warn($"The players' files: {error.Message}");
            return false;
        }
    }
}
