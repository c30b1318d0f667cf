using System.Runtime.InteropServices;

namespace Velorn.Engine.Physics;

// Queries. None of them allocates. Rays and moved shapes ignore colliders that contain their start.
public sealed partial class PhysicsWorld
{
    private readonly List<Obstacle> obstacles = [];

    /// <summary>The first collider on a ray. The direction may have any length.</summary>
    public bool RayCast(Vector3 origin, Vector3 direction, float distance, out CastHit hit,
        int mask = Layers.Hittable, bool hitTriggers = true)
    {
        CatchUp();
        var search = new FirstHit(this, origin, Vector3.Normalize(direction), mask, hitTriggers);
        if (IsWay(direction, distance))
            tree.RayCast(origin, search.Direction, distance, ref search);
        hit = search.Hit;
        return hit.Collider != null;
    }

    public bool RayCast(Ray ray, float distance, out CastHit hit, int mask = Layers.Hittable, bool hitTriggers = true) =>
        RayCast(ray.Origin, ray.Direction, distance, out hit, mask, hitTriggers);

    public bool RayCast(Vector3 origin, Vector3 direction, float distance,
        int mask = Layers.Hittable, bool hitTriggers = true) =>
        RayCast(origin, direction, distance, out _, mask, hitTriggers);

    /// <summary>The first solid thing on the way that is not moved by physics.</summary>
    internal bool FindBarrier(Vector3 from, Vector3 way, int mask, out CastHit hit)
    {
        CatchUp();
        var search = new FirstHit(this, from, Vector3.Normalize(way), mask, hitTriggers: false, onlyFixed: true);
        if (IsWay(way, way.Length()))
            tree.RayCast(from, search.Direction, way.Length(), ref search);
        hit = search.Hit;
        return hit.Collider != null;
    }

    /// <summary>The first collider between two points.</summary>
    public bool LineCast(Vector3 from, Vector3 to, out CastHit hit, int mask = Layers.Hittable, bool hitTriggers = true) =>
        RayCast(from, to - from, Vector3.Distance(from, to), out hit, mask, hitTriggers);

    public bool LineCast(Vector3 from, Vector3 to, int mask = Layers.Hittable, bool hitTriggers = true) =>
        LineCast(from, to, out _, mask, hitTriggers);

    /// <summary>The first collider that a box meets on its way.</summary>
    public bool BoxCast(Vector3 centre, Vector3 halfExtents, Quaternion rotation, Vector3 direction, float distance,
        out CastHit hit, int mask = Layers.Hittable, bool hitTriggers = true)
    {
        hit = default;
        if (!IsWay(direction, distance))
            return false;
        direction = Vector3.Normalize(direction);
        var box = new RoundedBox(centre, rotation, halfExtents);
        var reach = distance;
        foreach (ref var obstacle in Gather(Swept(box.Bounds, direction * distance), mask, hitTriggers))
        {
            if (!Sweep(box, obstacle, direction, reach, out var way, out var gap))
                continue;
            reach = way;
            hit = new CastHit(obstacle.Collider, gap.Point, gap.Normal, way);
        }
        return hit.Collider != null;
    }

    /// <summary>The first collider that a capsule meets on its way; two equal ends make a sphere.</summary>
    /// <param name="end1">The centre of the ball at one end.</param>
    /// <param name="end2">The centre of the ball at the other end.</param>
    public bool CapsuleCast(Vector3 end1, Vector3 end2, float radius, Vector3 direction, float distance,
        out CastHit hit, int mask = Layers.Hittable, bool hitTriggers = true)
    {
        hit = default;
        if (!IsWay(direction, distance))
            return false;
        direction = Vector3.Normalize(direction);
        var capsule = new Capsule((end1 + end2) * 0.5f, (end2 - end1) * 0.5f, radius);
        var reach = distance;
        foreach (ref var obstacle in Gather(Swept(capsule.Bounds, direction * distance), mask, hitTriggers))
        {
            if (!capsule.Sweep(obstacle, direction, reach, 0, out var way, out var gap)
                || (way == 0 && gap.Distance < 0))
                continue;
            reach = way;
            hit = new CastHit(obstacle.Collider, gap.Point, gap.Normal, way);
        }
        return hit.Collider != null;
    }

    /// <summary>Whether anything reaches into a box.</summary>
    public bool BoxOverlaps(Vector3 centre, Vector3 halfExtents, Quaternion rotation,
        int mask = Layers.All, bool hitTriggers = true)
    {
        var box = new RoundedBox(centre, rotation, halfExtents);
        foreach (ref var obstacle in Gather(box.Bounds, mask, hitTriggers))
        {
            if (GapBetween(box, obstacle).Distance < 0)
                return true;
        }
        return false;
    }

    /// <summary>Everything that reaches into a box, as many as there is room for. Answers how many.</summary>
    public int BoxOverlaps(Vector3 centre, Vector3 halfExtents, Quaternion rotation, Span<Collider> found,
        int mask = Layers.All, bool hitTriggers = true)
    {
        var box = new RoundedBox(centre, rotation, halfExtents);
        var count = 0;
        foreach (ref var obstacle in Gather(box.Bounds, mask, hitTriggers))
        {
            if (count == found.Length)
                break;
            // The faces of a mesh come one after the other.
            if (count > 0 && found[count - 1] == obstacle.Collider || GapBetween(box, obstacle).Distance >= 0)
                continue;
            found[count++] = obstacle.Collider;
        }
        return count;
    }

    /// <summary>The solid parts near a place. Valid until the next query.</summary>
    internal Span<Obstacle> Gather(in Bounds region, int mask, bool hitTriggers)
    {
        CatchUp();
        obstacles.Clear();
        var collection = new Collection(this, region, mask, hitTriggers);
        tree.Query(region, ref collection);
        return CollectionsMarshal.AsSpan(obstacles);
    }

    internal static Bounds Swept(in Bounds bounds, Vector3 way) =>
        bounds.With(new Bounds(bounds.Min + way, bounds.Max + way));

    /// <summary>The space between a shape of any kind and an obstacle.</summary>
    internal static Gap GapBetween(in RoundedBox shape, in Obstacle obstacle)
    {
        if (Capsule.TryFrom(shape, out var capsule))
            return capsule.GapTo(obstacle);
        if (obstacle.IsTriangle || !Capsule.TryFrom(obstacle.Box, out var other))
            return BoxTest.Gap(shape, obstacle);
        var gap = other.GapTo(shape);
        return new Gap(gap.Distance, -gap.Normal, gap.Point);
    }

    private static bool Sweep(in RoundedBox box, in Obstacle obstacle, Vector3 direction, float limit,
        out float distance, out Gap gap)
    {
        if (obstacle.IsTriangle || !Capsule.TryFrom(obstacle.Box, out var capsule))
            return BoxTest.Sweep(box, obstacle, direction, limit, out distance, out gap);
        // Moving a box towards a capsule is the same as moving the capsule towards the box.
        var isHit = capsule.Sweep(new Obstacle { Box = box }, -direction, limit, 0, out distance, out gap)
            && (distance > 0 || gap.Distance >= 0);
        gap = new Gap(gap.Distance, -gap.Normal, gap.Point + direction * distance);
        return isHit;
    }

    private static bool IsWay(Vector3 direction, float distance) => distance > 0 && direction.LengthSquared() > 1e-20f;

    private bool IsWanted(Collider collider, int mask, bool hitTriggers) =>
        Layers.Contains(mask, collider.Object.Layer) && (hitTriggers || !collider.IsTrigger);

    private struct FirstHit(PhysicsWorld physics, Vector3 origin, Vector3 direction, int mask, bool hitTriggers,
        bool onlyFixed = false) : IRayVisitor
    {
        public readonly Vector3 Direction = direction;
        public CastHit Hit;

        public float Visit(int item, float limit)
        {
            var collider = physics.colliders[item]!;
            if (!physics.IsWanted(collider, mask, hitTriggers) || (onlyFixed && collider.Owner is { IsKinematic: false })
                || !collider.RayCast(origin, Direction, limit, out var distance, out var normal))
                return limit;
            Hit = new CastHit(collider, origin + Direction * distance, normal, distance);
            return distance;
        }
    }

    private readonly struct Collection(PhysicsWorld physics, Bounds region, int mask, bool hitTriggers) : IRegionVisitor
    {
        public void Visit(int item)
        {
            var collider = physics.colliders[item]!;
            if (physics.IsWanted(collider, mask, hitTriggers))
                collider.Collect(region, physics.obstacles);
        }
    }
}
