namespace Velorn.Game.Devices;

/// <summary>The falling floor of the last chapter: one tile after the other, from behind the player.</summary>
public sealed class FallingTilesController : KineEventTarget
{
    private static FallingTilesController? instance;

    /// <summary>In the order in which they fall. Each plays its default clip.</summary>
    public ClipPlayer[] m_animationsToPlay = [];

    /// <summary>Plays before the first tile.</summary>
    public ClipPlayer? startDoor;

    /// <summary>Seconds until it begins, and from tile to tile.</summary>
    public float m_startDelay;
    public float m_delayBetween = 1;

    /// <summary>Plays once the Pandora box has stopped fleeing.</summary>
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
        // Nothing gets quieter for a word now.
        InGameUIManager.m_reduceVolumeDuringDialogs = false;
        yield return Wait.Seconds(m_startDelay);
        startDoor?.Play();
        MusicManager.Instance.PlayDynamicMusic(1);
        foreach (var tile in m_animationsToPlay)
        {
            if (tile.Exists())
                tile.Play();
            yield return Wait.Seconds(m_delayBetween);
        }
        InGameUIManager.m_reduceVolumeDuringDialogs = true;
    }
}
