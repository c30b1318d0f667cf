namespace Velorn.Game.Devices;

/// <summary>
/// A node of a path. The nodes of one path are siblings; each names the next one, so that a path may end, go round or
/// run to and fro.
/// </summary>
public sealed class Waypoint : Component
{
    /// <summary>A wait that lasts until somebody sets the platform going again.</summary>
    public const float StopHere = -1;

    public SceneObject? nextWaypoint;

    /// <summary>Seconds, or <see cref="StopHere"/>.</summary>
    public float waitHere;

    /// <summary>For the way to this node.</summary>
    public float speedMultiplier = 1;

    /// <summary>There while a platform is on its way here.</summary>
    public SceneObject? enableWhileMoving;

    /// <summary>Gone from the moment a platform sets out for this node.</summary>
    public SceneObject? disableWhileMoving;

    /// <summary>There once a platform has come, or has come as near as the distance below.</summary>
    public SceneObject? enableOnReach;
    public float onReachObjectDistance;

    /// <summary>Gone when a platform that waited here sets out again.</summary>
    public SceneObject? disableOnLeave;

    /// <summary>The first platform that comes is taken away with all that is on it.</summary>
    public bool deactivateAfterFirstMove;

    protected override void OnStart() => Enabled = false;
}
