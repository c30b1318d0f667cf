namespace Velorn.Game.Player;

/// <summary>Progress within a chapter: passing checkpoints, reloading, restarting and coming back.</summary>
public sealed partial class Controls
{
    /// <summary>Which set of the level's respawn dialogs comes next.</summary>
    public static int currentRespawnDialogNumber = 1;
    public static float musicTimeAtDeath;

    public SceneObject? lastCheckPoint;

    /// <summary>What was saved before an "End" was reached, for when that change of chapter is called off.</summary>
    public string lastCheckpointBeforeReachEndTrigger = "";
    public int currentLevelBeforeReachEndTrigger = 1;
    public int currentLevelLocalSaveBeforeReachEndTrigger = 1;

    /// <summary>The respawn input is accepted.</summary>
    public bool canRequestToRespawn;
    internal bool m_requestedToRespawn;

    public void OnCheckpointPassed(string _checkpointName, SceneObject? _objectCollided) { }

    public void ReloadLevelWithLastCheckPoint() { }

    public void ReloadLevel() { }

    internal IEnumerator<Wait> RespawnRoutine()
    {
        yield break;
    }

    public bool CanPlayRespawnAnimation() => false;
}
