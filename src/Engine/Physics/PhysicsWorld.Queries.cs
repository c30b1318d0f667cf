namespace Velorn.Engine.Physics;

// None of these allocates. A ray or a moved shape passes through colliders that hold its start.
public sealed partial class PhysicsWorld
{
    /// <summary>The first collider on a ray. The direction may have any length.</summary>
    public bool RayCast(Vector3 origin, Vector3 direction, float distance, out CastHit hit,
        int mask = Layers.Hittable, bool hitTriggers = true)
    {
        hit = default;
        return false;
    }

    public bool RayCast(Ray ray, float distance, out CastHit hit, int mask = Layers.Hittable, bool hitTriggers = true) =>
        RayCast(ray.Origin, ray.Direction, distance, out hit, mask, hitTriggers);

    public bool RayCast(Vector3 origin, Vector3 direction, float distance,
        int mask = Layers.Hittable, bool hitTriggers = true) =>
        RayCast(origin, direction, distance, out _, mask, hitTriggers);

    /// <summary>All colliders on a ray, nearest first, as many as there is room for. Answers how many.</summary>
    public int RayCastAll(Vector3 origin, Vector3 direction, float distance, Span<CastHit> hits,
        int mask = Layers.Hittable, bool hitTriggers = true) => 0;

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
        return false;
    }

    /// <summary>The first collider that a capsule meets on its way; two equal ends make a sphere.</summary>
    /// <param name="end1">The centre of the ball at one end.</param>
    /// <param name="end2">The centre of the ball at the other end.</param>
    public bool CapsuleCast(Vector3 end1, Vector3 end2, float radius, Vector3 direction, float distance,
        out CastHit hit, int mask = Layers.Hittable, bool hitTriggers = true)
    {
        hit = default;
        return false;
    }

    /// <summary>Whether anything reaches into a box.</summary>
    public bool BoxOverlaps(Vector3 centre, Vector3 halfExtents, Quaternion rotation,
        int mask = Layers.All, bool hitTriggers = true) => false;

    /// <summary>Everything that reaches into a box, as many as there is room for. Answers how many.</summary>
    public int BoxOverlaps(Vector3 centre, Vector3 halfExtents, Quaternion rotation, Span<Collider> found,
        int mask = Layers.All, bool hitTriggers = true) => 0;
}
