namespace Velorn.Game.Services;

/// <summary>
/// The services hub: the game's one way to the games service that keeps achievements, leaderboards and everybody's save slot.
/// </summary>
public sealed partial class AchievementsController : Component
{
    public static AchievementsController? m_Instance;

    /// <summary>What keeps it all.</summary>
    public static IGamesService service = new NoGamesService();

    public bool uploadEntireGameLBAfterSuccess;
    public float entireGameValueWhenLeaderboardUploadCalled;

    /// <summary>Made on first use.</summary>
    public static AchievementsController Instance
    {
        get
        {
            if (m_Instance.Exists())
                return m_Instance;
            var holder = new SceneObject("Achievements_DUMMY");
            holder.KeepAcrossLoads();
            return m_Instance = holder.Add<AchievementsController>();
        }
    }

    protected override void OnCreate()
    {
        m_Instance = this;
        VelornSave.Written += OnSaveWritten;
    }

    protected override void OnDestroy() => VelornSave.Written -= OnSaveWritten;

    private static void OnSaveWritten() => VelornSave.OpenCurrentCloudSave();

    /// <summary>The slot gets what the save file got last.</summary>
    protected override void OnQuit() => VelornSave.SaveGPGDataToCloudSave();
}
