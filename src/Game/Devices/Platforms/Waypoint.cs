namespace Velorn.Game.Devices;

/// <summary>
/// A node of a path. Nodes of a path are siblings, and each refers to the next one, so a path can end, form a circle or
/// lead back and forth.
/// </summary>
public sealed class Waypoint : Component
{
    /// <summary>Wait until the platform is activated again.</summary>
    public const float StopHere = -1;

    public SceneObject? nextWaypoint;

    /// <summary>Seconds, or <see cref="StopHere"/>.</summary>
    public float waitHere;

    /// <summary>For the section that leads to this node.</summary>
    public float speedMultiplier = 1;

    /// <summary>Active while a platform is on its way to this node.</summary>
    public SceneObject? enableWhileMoving;

    /// <summary>Deactivated when a platform starts towards this node.</summary>
    public SceneObject? disableWhileMoving;

    /// <summary>Activated when a platform has arrived, or is within the distance below.</summary>
    public SceneObject? enableOnReach;
    public float onReachObjectDistance;

    /// <summary>Deactivated when a waiting platform leaves.</summary>
    public SceneObject? disableOnLeave;

    /// <summary>Deactivates the first platform that arrives, with everything on it.</summary>
    public bool deactivateAfterFirstMove;

    protected override void OnStart() => Enabled = false;
}
