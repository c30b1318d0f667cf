namespace Velorn.Game.Devices;

/// <summary>Floats from node to node with soft acceleration.</summary>
public sealed class RoamingObjectController : Component
{
    private Vector3 _currentVelocity;
    private Waypoint? currentWaypoint;

    public Waypoint? firstWaypoint;
    public float speedMultiplier = 1;

    /// <summary>Within this distance from a node, it heads for the next one.</summary>
    public float tolerance = 2;

    protected override void OnEnable() => currentWaypoint = firstWaypoint;

    protected override void OnFrame()
    {
        if (!currentWaypoint.Exists())
            return;
        var goal = currentWaypoint.Object.Position;
        if (Vector3.Distance(Object.Position, goal) > tolerance)
            Object.Position = Smoothing.Damp(Object.Position, goal, ref _currentVelocity, 1 / speedMultiplier / currentWaypoint.speedMultiplier, Time.Delta);
        else
            currentWaypoint = currentWaypoint.nextWaypoint?.Get<Waypoint>();
    }
}
