namespace Velorn.Game.Devices;

/// <summary>Lasers that wander from node to node.</summary>
public sealed partial class Laser_H_Controller
{
    public bool movingLaser;

    /// <summary>Metres a second.</summary>
    public float movingSpeed;

    /// <summary>The node it moves to.</summary>
    public SceneObject? currentWaypoint;

    /// <summary>The place of that node among its siblings.</summary>
    public int currentWaypointIndex => currentWaypoint.Exists() ? currentWaypoint.SiblingIndex : 0;

    /// <summary>Seconds that it still rests.</summary>
    public float timerBeforeNextWaypoint;

    private void FollowPath() =>
        PathWalk.Go(Object, Time.Delta, movingSpeed, ref currentWaypoint, ref timerBeforeNextWaypoint);
}
