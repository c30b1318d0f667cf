namespace Velorn.Game.Levels;

/// <summary>Reports a finished level: its time and achievements.</summary>
internal static class Results
{
    /// <summary>Added to times reached with developer tools, which puts them last on every leaderboard.</summary>
    private const float SuspiciousTime = 100_000_000;

    /// <summary>A shorter time, in seconds, can't be honest.</summary>
    private const float FastestGame = 600;

    public static void ReportChapter(Level level, float time, bool wasDeveloperModeUsed)
    {
        var penalty = wasDeveloperModeUsed ? (long)SuspiciousTime : 0;
        AchievementsController.Instance.ReportLeaderboardScore("chapter" + level.Chapter, (long)(time * 1000d) + penalty);
    }

    /// <summary>Returns the time, with the penalty if there is one.</summary>
    public static float ReportGame(float time, bool wasDeveloperModeUsed)
    {
        if (time < FastestGame || wasDeveloperModeUsed)
            time += SuspiciousTime;
        AchievementsController.Instance.ReportLeaderboardScore("entireGame", (long)(time * 1000d));
        return time;
    }

    public static void Unlock(Level level, int deaths)
    {
        var services = AchievementsController.Instance;
        if (level.Chapter > 0)
            services.Unlock($"chapter{level.Chapter}Complete");
        // Whoever begins near its end has not been through it without dying.
        if (deaths > 0 || GameProgress.IsShortWay.Value)
            return;
        if (level.Chapter > 0)
            services.Unlock($"chapter{level.Chapter}Perfect");
        services.CheckPerfectWorldAchievement();
    }

    public static void UnlockEnding(string ending, bool wasOtherSeen)
    {
        var services = AchievementsController.Instance;
        services.Unlock(ending);
        // In the last chapter alone there is nothing to aim at.
        if (!GameProgress.WasAssisted.Value && !Session.IsSingleChapter)
            services.Unlock("noAssist");
        if (wasOtherSeen)
            services.Unlock("BothEndings");
    }
}
