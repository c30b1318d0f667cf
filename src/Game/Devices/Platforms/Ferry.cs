namespace Velorn.Game.Devices;

/// <summary>
/// Makes a platform wait at landings: it leaves soon after the player has stepped on it, and comes straight to him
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

    /// <summary>Farther from its middle, in metres, nobody is on board.</summary>
    private const float Aboard = 4;

    /// <summary>The landings. Once the way on is open, nobody needs to go back from the far one.</summary>
    public SceneObject near = null!, far = null!;

    /// <summary>Seconds that it stops between the ends.</summary>
    public float halt;
    public SceneObject? halfway;

    /// <summary>Rings before it takes somebody back.</summary>
    public AudioSource? bell;

    private MovingPlatformController platform = null!;
    private float stood;
    private bool hasCome, hasRung, isWayOpen;

    /// <summary>The way on is open: it no longer stops between the ends, and takes its rider there even if he was on his way back.</summary>
    public void OpenWay() => isWayOpen = true;

    protected override void OnStart() => platform = Get<MovingPlatformController>()!;

    protected override void OnFrame()
    {
        var player = Controls.Instance is { health.IsAlive: true } living ? living : null;
        if (player != null && Wanted(player) is { } landing && !IsAt(landing) && !IsBoundFor(landing))
            GoTo(landing);
        if (platform.activated || player == null)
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
            if (hasCome && isWayOpen && IsAt(far))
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
        }
    }

    /// <summary>The landing before which the player stands, or where its rider can go on.</summary>
    private SceneObject? Wanted(Controls player)
    {
        if (platform.playerOnThisPlatform)
            return isWayOpen && !IsAt(near) ? far : null;
        var place = player.Object.Position;
        if (!player.character.Grounded || Vector3.Distance(place, Object.Position) < Aboard)
            return null;
        return Vector3.Distance(place, near.Position) < Vector3.Distance(place, far.Position) ? near : far;
    }

    private bool IsBoundFor(SceneObject landing) => platform.activated && platform.currentWaypoint is { } next
        && Vector3.Dot(next.Position - Object.Position, landing.Position - Object.Position) > 0;

    private void GoTo(SceneObject landing)
    {
        if (platform.activated)
            platform.Deactivate();
        platform.SetWaypointIndex(landing.SiblingIndex);
        platform.SetCurrentWaypointFromIndex();
        platform.Activate();
    }

    private bool IsAt(SceneObject? stop) => stop.Exists() && Vector3.Distance(Object.Position, stop.Position) < 0.1f;
}
