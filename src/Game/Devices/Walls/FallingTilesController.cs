namespace Velorn.Game.Devices;

/// <summary>The collapsing floor of the last chapter. The tiles fall one by one, beginning behind the player.</summary>
public sealed class FallingTilesController : KineEventTarget
{
    /// <summary>So many tiles before its turn a tile cracks, for whoever stands on it and listens.</summary>
    private const int Ahead = 2;

    /// <summary>How deep the view drops when a tile falls one metre away, and at most, in metres.</summary>
    private const float Felt = 0.8f, HardestJolt = 0.1f;

    private static FallingTilesController? instance;

    /// <summary>In the order in which they fall. Each plays its default clip.</summary>
    public ClipPlayer[] m_animationsToPlay = [];

    /// <summary>Played before the first tile falls.</summary>
    public ClipPlayer? startDoor;

    /// <summary>Goes with the edge, to where the last tile broke.</summary>
    public SceneObject? m_edge;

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
        var ahead = MathF.Min(m_startDelay, Ahead * m_delayBetween);
        yield return Wait.Seconds(m_startDelay - ahead);
        // Those that have fallen already take no time: whoever stands still has it near him soon.
        var tiles = m_animationsToPlay.Where(Holds).ToArray();
        for (var i = 0; i < Ahead; i++)
        {
            Crack(tiles, i);
            yield return Wait.Seconds(ahead / Ahead);
        }
        startDoor?.Play();
        MusicManager.Instance.PlayDynamicMusic(1);
        foreach (var (i, tile) in tiles.Index())
        {
            Drop(tile);
            Crack(tiles, i + Ahead);
            yield return Wait.Seconds(m_delayBetween);
        }
        InGameUIManager.m_reduceVolumeDuringDialogs = true;
    }

    /// <summary>Whether it has not begun to fall.</summary>
    public static bool Holds(ClipPlayer tile) => tile.Exists() && tile.Object.Active && !tile.IsPlaying;

    /// <summary>Lets a tile fall. The nearer it is, the more the player feels it.</summary>
    public void Drop(ClipPlayer tile)
    {
        tile.Play();
        if (m_edge is { } edge)
            edge.Position = tile.Object.Position with { Y = edge.Position.Y };
        if (Controls.Instance is not { } player)
            return;
        CameraBumps.Instance?.Dip(Math.Clamp(Felt / Vector3.Distance(tile.Object.Position, player.Object.Position), 0, HardestJolt));
        Utils.instance?.RumbleSequence(0.3f, 50, 100, 0.3f, 0, 0.3f, 0);
    }

    private static void Crack(ClipPlayer[] tiles, int number)
    {
        if (number < tiles.Length)
            tiles[number].Object.FindChild("Warning")?.SetActive(true);
    }
}
