namespace Velorn.Game.Devices;

/// <summary>Lasers that move along a path.</summary>
public sealed partial class Laser_H_Controller
{
    public bool movingLaser;

    /// <summary>Metres a second.</summary>
    public float movingSpeed;

    /// <summary>The next node.</summary>
    public SceneObject? currentWaypoint;

    /// <summary>Seconds of waiting left.</summary>
    public float timerBeforeNextWaypoint;

    /// <summary>In the last frame.</summary>
    private Vector3 velocity;

    private void FollowPath()
    {
        var before = Object.Position;
        PathWalk.Go(Object, Time.Delta, movingSpeed, ref currentWaypoint, ref timerBeforeNextWaypoint);
        velocity = Time.Delta > 0 ? (Object.Position - before) / Time.Delta : default;
    }
}
