namespace Velorn.Game.Gadgets;

/// <summary>Its way from node to node, and how it turns while it rests.</summary>
public sealed partial class ScieScript
{
    private const float HorseTurn = 3, BladeTurn = 6;

    /// <summary>A horse that does not rest turns as it rides, as if it rested so long.</summary>
    private const float TurnOnTheWay = 0.6f;

    public bool movingSaw;

    /// <summary>Metres a second.</summary>
    public float movingSpeed;

    /// <summary>The node it moves to.</summary>
    public SceneObject? currentWaypoint;

    /// <summary>Seconds that it still rests.</summary>
    public float timerBeforeNextWaypoint;

    public bool deactivateOnNextWaypoint;

    public void DeactivateOnNextWaypoint() => deactivateOnNextWaypoint = true;

    public void CancelDeactivateOnNextWaypoint() => deactivateOnNextWaypoint = false;

    private void Travel()
    {
        if (timerBeforeNextWaypoint > 0 || isHorse)
            TurnToNode();
        if (PathWalk.Go(Object, Time.Delta, movingSpeed, ref currentWaypoint, ref timerBeforeNextWaypoint, deactivateOnNextWaypoint))
            Deactivate();
    }

    /// <summary>The longer the rest at the next node, the slower. A blade is as good backwards as forwards.</summary>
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
