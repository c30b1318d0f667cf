namespace Velorn.Game.Devices;

/// <summary>The collapsing floor of the last chapter. The tiles fall one by one, beginning behind the player.</summary>
public sealed class FallingTilesController : KineEventTarget
{
    private static FallingTilesController? instance;

    /// <summary>In the order in which they fall. Each plays its default clip.</summary>
    public ClipPlayer[] m_animationsToPlay = [];

    /// <summary>Played before the first tile falls.</summary>
    public ClipPlayer? startDoor;

    /// <summary>Seconds before the first tile, and between tiles.</summary>
    public float m_startDelay;
    public float m_delayBetween = 1;

    /// <summary>The music after the Pandora box has stopped fleeing.</summary>
    public AudioClip? level1Music;

    public static FallingTilesController? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate() => instance = this;

    public override void Activate()
    {
        World.Find("PupitrePandora")?.Destroy();
        StartRoutine(MakeTilesFallRoutine());
        ReportToKine();
    }

    private IEnumerator<Wait> MakeTilesFallRoutine()
    {
        // Keep the music at full volume during dialogs.
        InGameUIManager.m_reduceVolumeDuringDialogs = false;
        yield return Wait.Seconds(m_startDelay);
        startDoor?.Play();
        MusicManager.Instance.PlayDynamicMusic(1);
        foreach (var tile in m_animationsToPlay)
        {
            // Those that are gone already take no time: whoever stands still has it near him soon.
            if (!tile.Exists())
                continue;
            tile.Play();
            yield return Wait.Seconds(m_delayBetween);
        }
        InGameUIManager.m_reduceVolumeDuringDialogs = true;
    }
}
