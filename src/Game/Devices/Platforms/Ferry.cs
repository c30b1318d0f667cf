namespace Velorn.Game.Devices;

/// <summary>
/// Makes a platform wait at landings: it leaves soon after the player has stepped on it, and returns
/// when he stands at the other end. The nodes of its path must be stops.
/// </summary>
public sealed class Ferry : Component
{
    /// <summary>Seconds before it leaves with a player who has just boarded, and with one who stayed on board.</summary>
    private const float Boarding = 0.8f, Turning = 5.5f;

    /// <summary>Seconds for which he must have stood still before it takes him back: whoever walks may be on his way ashore.</summary>
    private const float Rest = 1.5f;

    /// <summary>Seconds from the bell until it takes back whoever stayed on board.</summary>
    private const float Notice = 1.3f;

    /// <summary>Beyond this distance, the player is at the other end.</summary>
    public float apart;

    /// <summary>Seconds that it stops between the ends.</summary>
    public float halt;
    public SceneObject? halfway;

    /// <summary>The landing from which nobody needs to go back once the way on is open.</summary>
    public SceneObject? goal;

    /// <summary>Rings before it takes somebody back.</summary>
    public AudioSource? bell;

    private MovingPlatformController platform = null!;
    private float stood;
    private bool hasCome, hasRung, isWayOpen;

    /// <summary>The way on is open: it no longer stops between the ends, and stays where it leads to.</summary>
    public void OpenWay() => (halt, isWayOpen) = (0, true);

    protected override void OnStart() => platform = Get<MovingPlatformController>()!;

    protected override void OnFrame()
    {
        if (platform.activated || Controls.Instance is not { } player || !player.health.IsAlive)
        {
            (stood, hasCome, hasRung) = (0, true, false);
            return;
        }
        stood += Time.Delta;
        if (IsAt(halfway))
        {
            if (stood >= halt)
                platform.Activate();
        }
        else if (platform.playerOnThisPlatform)
        {
            if (hasCome && player.walk.ReachedSpeed() > Walk.SlowestStep)
                stood = MathF.Min(stood, Turning - Rest);
            if (hasCome && isWayOpen && IsAt(goal))
                return;
            if (hasCome && !hasRung && stood >= Turning - Notice)
            {
                hasRung = true;
                bell?.Play();
            }
            if (stood >= (hasCome ? Turning : Boarding))
                platform.Activate();
        }
        else
        {
            (stood, hasCome) = (0, false);
            if (player.character.Grounded && Vector3.Distance(player.Object.Position, Object.Position) > apart)
                platform.Activate();
        }
    }

    private bool IsAt(SceneObject? stop) => stop.Exists() && Vector3.Distance(Object.Position, stop.Position) < 0.1f;
}
