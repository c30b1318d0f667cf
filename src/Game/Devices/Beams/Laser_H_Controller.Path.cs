namespace Velorn.Game.Devices;

/// <summary>Lasers that wander from node to node.</summary>
public sealed partial class Laser_H_Controller
{
    private Waypoint? node;

    public bool movingLaser;

    /// <summary>Metres a second.</summary>
    public float movingSpeed;

    /// <summary>The node it moves to.</summary>
    public SceneObject? currentWaypoint;

    /// <summary>The place of that node among its siblings.</summary>
    public int currentWaypointIndex;

    /// <summary>Seconds that it still rests.</summary>
    public float timerBeforeNextWaypoint;

    private void TakeNode(SceneObject? next)
    {
        currentWaypoint = next;
        node = next?.Get<Waypoint>();
        if (next.Exists())
            currentWaypointIndex = next.SiblingIndex;
    }

    private void FollowPath()
    {
        // What is left of a frame after a rest or at a node is used for the way on, so that its pace is the same at any frame rate.
        var left = Time.Delta;
        for (var step = 0; left > 0 && step < 4; step++)
        {
            var rest = MathF.Min(timerBeforeNextWaypoint, left);
            if (rest > 0)
            {
                timerBeforeNextWaypoint -= rest;
                left -= rest;
                continue;
            }
            if (!currentWaypoint.Exists() || movingSpeed <= 0)
                return;
            var goal = currentWaypoint.Position;
            var far = Vector3.Distance(Object.Position, goal);
            Object.Position = Smoothing.MoveTowards(Object.Position, goal, left * movingSpeed);
            left -= far / movingSpeed;
            if (left < 0)
                return;
            if (node?.nextWaypoint is not { } next || !next.Exists())
                return;
            timerBeforeNextWaypoint = MathF.Max(0, node.waitHere);
            TakeNode(next);
        }
    }
}
