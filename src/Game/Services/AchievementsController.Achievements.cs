namespace Velorn.Game.Services;

/// <summary>
/// Achievements. Each also stands in the save under its own name, so that nothing is lost while nobody is signed in: every
/// sign-in sends again what the save tells.
/// </summary>
public sealed partial class AchievementsController
{
    /// <summary>Percent, as the service knows them.</summary>
    public static double masterExplorerAchievementCurrentOnlineProgress, fullColorsAchievementCurrentOnlineProgress;

    /// <summary>Whoever flies through walls, or builds his own tasks, achieves nothing.</summary>
    private static bool IsTryingThingsOut => Controls.Instance is { debug: true } || LevelEditorController.Instance != null;

    public void Unlock(string id)
    {
        if (IsTryingThingsOut)
            return;
        GameProgress.HasAchieved(id).Value = true;
        ReportProgress(id, 100);
    }

    /// <param name="percent">Below 100 only for those that count steps.</param>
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

    /// <summary>Only tells it when the service is behind.</summary>
    private static void ReportSteps(string id, double percent)
    {
        var isColours = id == Achievements.AllColours;
        var known = isColours ? fullColorsAchievementCurrentOnlineProgress : masterExplorerAchievementCurrentOnlineProgress;
        var total = Achievements.StepsOf(isColours ? id : Achievements.AllRecordings);
        var steps = percent <= known ? 0 : (int)MathF.Round((float)(total * (percent - known) / 100));
        if (steps <= 0)
            return;
        service.Increment(GetGPGNativeAchievementID(id), steps, isReported =>
        {
            if (isReported)
                NoteProgress(id, percent);
        });
    }

    /// <summary>What the service calls it; nothing for one that only leaves a key in the save.</summary>
    public static string GetGPGNativeAchievementID(string id)
    {
        if (Achievements.IsKnown(id))
            return id;
        Log.Info($"Trying to unlock Achievement {id} - but undefined in native GPG");
        return "";
    }

    /// <summary>Unlocks what the save tells, then asks the service for what it knows.</summary>
    public void LoadAchievements(bool checkPerfect)
    {
        CheckRetroactiveAchievements();
        service.LoadAchievements(OnGPGNativeAchievementsLoaded);
    }

    public void CheckPerfectWorldAchievement() => LoadAchievements(false);

    /// <summary>All chapters without a death are an achievement of their own.</summary>
    public static void OnGPGNativeAchievementsLoaded(IReadOnlyList<AchievementState> states)
    {
        foreach (var state in states)
            NoteProgress(state.Id, state.Percent);
        if (Achievements.PerfectChapters.All(chapter => states.Any(state => state.Id == chapter && state.IsComplete)))
            Instance.Unlock("perfectWorld");
    }

    public void ShowAchievementsUI() => service.ShowAchievements();

    public void Reveal(string id) => Log.Info("Not implemented: Reveal Achievement " + id);

    private static void NoteProgress(string id, double percent)
    {
        if (id == Achievements.AllColours)
            fullColorsAchievementCurrentOnlineProgress = percent;
        else if (id == Achievements.AllRecordings)
            masterExplorerAchievementCurrentOnlineProgress = percent;
    }
}
