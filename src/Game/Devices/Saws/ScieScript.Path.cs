namespace Velorn.Game.Devices;

/// <summary>Movement along a path, and rotation at the nodes.</summary>
public sealed partial class ScieScript
{
    private const float HorseTurn = 3, BladeTurn = 6;

    /// <summary>Seconds for a horse's turn at a node without a stop.</summary>
    private const float TurnOnTheWay = 0.6f;

    public bool movingSaw;

    /// <summary>Metres a second.</summary>
    public float movingSpeed;

    /// <summary>The next node.</summary>
    public SceneObject? currentWaypoint;

    /// <summary>Seconds of waiting left.</summary>
    public float timerBeforeNextWaypoint;

    public bool deactivateOnNextWaypoint;

    private void Travel()
    {
        if (timerBeforeNextWaypoint > 0 || isHorse)
            TurnToNode();
        if (PathWalk.Go(Object, Time.Delta, movingSpeed, ref currentWaypoint, ref timerBeforeNextWaypoint, deactivateOnNextWaypoint))
            Deactivate();
    }

    /// <summary>Over the time of the stop. A blade is symmetrical, so it does not turn round when it goes back.</summary>
    private void TurnToNode()
    {
        if (!currentWaypoint.Exists())
            return;
        var way = currentWaypoint.Position - Object.Position;
        var angle = Angles.Between(Object.Forward, way);
        if (angle < 1 || !isHorse && angle > 179)
            return;
        var rest = currentWaypoint.Get<Waypoint>()?.waitHere ?? 0;
        if (rest <= 0)
            rest = isHorse ? TurnOnTheWay : 1e-3f;
        var pace = (isHorse ? HorseTurn : BladeTurn) / rest;
        Object.Rotation = Smoothing.Slerp(Object.Rotation, Angles.Look(way), 1 - MathF.Exp(-pace * Time.Delta));
    }
}
