namespace Velorn.Game.Levels;

/// <summary>What a finished level brings: its time in the tables, and its achievements.</summary>
internal static class Results
{
    /// <summary>Sends cheated times to the bottom of every table.</summary>
    private const float SuspiciousTime = 100_000_000;

    /// <summary>Nobody finishes the whole game faster.</summary>
    private const float FastestGame = 600;

    public static void ReportChapter(Level level, float time, bool wasDeveloperModeUsed)
    {
        var penalty = wasDeveloperModeUsed ? (long)SuspiciousTime : 0;
        AchievementsController.Instance.ReportLeaderboardScore("chapter" + level.Chapter, (long)(time * 1000d) + penalty);
    }

    /// <summary>The time that counts from now on.</summary>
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
        if (deaths > 0)
            return;
        if (level.Chapter > 0)
            services.Unlock($"chapter{level.Chapter}Perfect");
        services.CheckPerfectWorldAchievement();
    }

    public static void UnlockEnding(string ending, bool wasOtherSeen, bool wasAssisted)
    {
        var services = AchievementsController.Instance;
        services.Unlock(ending);
        if (!wasAssisted)
            services.Unlock("noAssist");
        if (wasOtherSeen)
            services.Unlock("BothEndings");
    }
}
