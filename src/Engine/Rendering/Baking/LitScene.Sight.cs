namespace Velorn.Engine.Rendering.Baking;

/// <summary>What stands between two places, for whoever works on light that is not in the map.</summary>
internal sealed partial class LitScene
{
    /// <summary>Whether no fixed obstacle is between two points, except for the housing of a lamp at the second.</summary>
    public bool Sees(Vector3 from, Vector3 to)
    {
        var way = to - from;
        var distance = way.Length();
        return distance < 0.2f || !Obstacles.Rays.IsBlocked(from, way / distance, distance - 0.15f);
    }

    /// <summary>Whether a lamp's light reaches a point of a thing; its own housing is ignored.</summary>
    public bool Shines(Vector3 lamp, Vector3 point, MeshRenderer thing)
    {
        var way = point - lamp;
        var distance = way.Length();
        var free = distance - FixedLamp.Housing - 0.02f;
        way /= distance;
        return free <= 0 || !ObstaclesFor(thing).Rays.IsBlocked(lamp + way * FixedLamp.Housing, way, free, leavesThing: true);
    }

    /// <summary>The distance to the ground below a point, and the ground's normal.</summary>
    public bool FindGround(Vector3 point, float reach, out float distance, out Vector3 normal)
    {
        var found = Obstacles.Rays.Trace(point, -Vector3.UnitY, reach, out var hit, leavesThing: true);
        distance = hit.Distance;
        normal = found ? Obstacles.Rays.NormalOf(hit) : Vector3.UnitY;
        return found;
    }

    /// <summary>
    /// What is in the way of a moving thing's light. Large ones are obstacles themselves where they rest: a lift that sets out would
    /// lie in its own shadow until that is gone from there.
    /// </summary>
    public Obstacles ObstaclesFor(MeshRenderer thing) =>
        thing is { IsFixed: false, CastsShadows: true } && thing.LastBounds.Size.Length() > LeastObstacle ? FirstObstacles : Obstacles;
}
