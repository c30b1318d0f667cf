namespace Velorn.Game.Services;

/// <summary>The game's access to the games service: achievements, leaderboards and save slots.</summary>
public sealed partial class AchievementsController : Component
{
    private static AchievementsController? m_Instance;

    /// <summary>The service behind it.</summary>
    public static IGamesService service = new NoGamesService();

    public bool uploadEntireGameLBAfterSuccess;
    public float entireGameValueWhenLeaderboardUploadCalled;

    /// <summary>Created on first use.</summary>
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

    /// <summary>Copies the last state of the save to the slot.</summary>
    protected override void OnQuit() => VelornSave.SaveGPGDataToCloudSave();
}
