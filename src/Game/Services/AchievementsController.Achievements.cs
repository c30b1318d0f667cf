namespace Velorn.Game.Services;

/// <summary>
/// Unlocking achievements. Each is also stored in the save under its id: after every
/// sign-in they are sent again, so none is lost while nobody is signed in.
/// </summary>
public sealed partial class AchievementsController
{
    /// <summary>Nothing is unlocked in developer mode, in the level editor, or where devices only stand to be tried out.</summary>
    private static bool IsTryingThingsOut => DeveloperMode.Instance is { IsOn: true }
        || World.Current.Scenes.Active() is { Kind: LevelKind.Editor } or { Scene: >= GameScene.DeviceYard };

    public void Unlock(string id)
    {
        if (IsTryingThingsOut)
            return;
        GameProgress.HasAchieved(id).Value = true;
        ReportProgress(id, 100);
    }

    /// <param name="percent">Below 100 only for achievements with steps.</param>
    public void ReportProgress(string id, double percent)
    {
        if (IsTryingThingsOut)
            return;
        if (percent < 100)
        {
            ReportSteps(id, percent);
            return;
        }
        GameProgress.HasAchieved(id).Value = true;
        service.ReportProgress(GetGPGNativeAchievementID(id), 100,
            isReported => Log.Info((isReported ? "Unlocked " : "Did not unlock ") + id));
    }

    /// <summary>Reports the difference to what the service has already.</summary>
    private static void ReportSteps(string id, double percent)
    {
        var counted = id == Achievements.AllColours ? id : Achievements.AllRecordings;
        var own = OwnSlot.Current;
        var known = own.Progress.GetValueOrDefault(counted);
        var steps = percent <= known ? 0 : (int)MathF.Round((float)(Achievements.StepsOf(counted) * (percent - known) / 100));
        if (steps <= 0)
            return;
        service.Increment(GetGPGNativeAchievementID(id), steps, isReported =>
        {
            if (isReported)
                own.Progress[id] = percent;
        });
    }

    /// <summary>The service's id; empty when the achievement is only stored in the save.</summary>
    public static string GetGPGNativeAchievementID(string id)
    {
        if (Achievements.IsKnown(id))
            return id;
        Log.Info($"The list of achievements has no {id}");
        return "";
    }

    /// <summary>Sends what the save holds, then loads the service's state.</summary>
    public void LoadAchievements(bool checkPerfect)
    {
        CheckRetroactiveAchievements();
        service.LoadAchievements(OnGPGNativeAchievementsLoaded);
    }

    public void CheckPerfectWorldAchievement() => LoadAchievements(false);

    /// <summary>Unlocks the achievement for all chapters without a death.</summary>
    public static void OnGPGNativeAchievementsLoaded(IReadOnlyList<AchievementState> states)
    {
        foreach (var state in states)
            OwnSlot.Current.Progress[state.Id] = state.Percent;
        if (Achievements.PerfectChapters.All(chapter => states.Any(state => state.Id == chapter && state.IsComplete)))
            Instance.Unlock("perfectWorld");
    }

    public void ShowAchievementsUI() => service.ShowAchievements();

    public void Reveal(string id) => Log.Info("No achievement is hidden here, so none is revealed: " + id);
}
