namespace Velorn.Game.Services;

/// <summary>The services hub: achievements, leaderboards and the cloud's save slots.</summary>
public sealed partial class AchievementsController : Component
{
    /// <summary>As a leaderboard's span: since the game exists.</summary>
    public static readonly TimeSpan AllTime = TimeSpan.MaxValue;

    private static AchievementsController? instance;

    public bool uploadEntireGameLBAfterSuccess;
    public float entireGameValueWhenLeaderboardUploadCalled;

    /// <summary>Made on first use.</summary>
    public static AchievementsController Instance
    {
        get
        {
            if (instance.Exists())
                return instance;
            var holder = new SceneObject("Achievements_DUMMY");
            holder.KeepAcrossLoads();
            return instance = holder.Add<AchievementsController>();
        }
    }

    protected override void OnCreate() => instance = this;

    /// <summary>Unlocks an achievement by its short name, which is also its save key.</summary>
    public void Unlock(string id) => VelornSave.SaveKey(id, true, true);

    public void ReportProgress(string id, double percent)
    {
        if (percent >= 100)
            Unlock(id);
    }

    public void Reveal(string id) => Log.Info("Reveal achievement " + id);

    public void SetStat(string id, int value) { }

    /// <summary>Whole milliseconds.</summary>
    public void ReportLeaderboardScore(string id, long score) { }

    public void ShowLeaderboardFor(string id, TimeSpan span) { }

    public void CheckPerfectWorldAchievement() { }
}
