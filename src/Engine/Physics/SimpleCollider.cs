/*
 * Answers queries and feeds the simulation from one rounded box in world space, which derived
 * classes build in MakeShape. Reshape stores the box and its bounds, and the other overrides read
 * them as they were last stored.
 */
namespace Velorn.Engine.Physics;

/// <summary>A collider that is a single box, ball or capsule.</summary>
public abstract class SimpleCollider : Collider
{
    private Vector3 centre;

    [NotCopied] internal RoundedBox Shape;

    private protected SimpleCollider() { }

    /// <summary>The middle of the shape, in the object's own axes.</summary>
    public Vector3 Centre
    {
        get => centre;
        set => Set(ref centre, value);
    }

    internal sealed override RoundedBox Bulk => Shape;

    public override Vector3 ClosestPoint(Vector3 point)
    {
        // May be called while a change is still queued, so the shape is made afresh; the tree's
        // leaf waits for CatchUp.
        Reshape();
        return Shape.ClosestPoint(point);
    }

    private protected abstract RoundedBox MakeShape();

    internal sealed override void Reshape()
    {
        Shape = MakeShape();
        Extent = Shape.Bounds;
    }

    internal sealed override bool RayCast(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal) =>
        Shape.RayCast(origin, direction, limit, out distance, out normal);

    /// <summary>
    /// One convex shape serves loose and fixed bodies alike. From turns it into the body's axes:
    /// unrotated, a centre at (3, 1, 0) seen from (3, 0, 0) becomes (0, 1, 0).
    /// </summary>
    internal sealed override void Simulate(Vector3 position, Quaternion rotation, bool isLoose,
        List<Jitter2.Collision.Shapes.RigidBodyShape> into) => into.Add(new SimulatedBox(Object.Layer, Shape.From(position, rotation)));

    internal sealed override void Collect(in Bounds region, List<Obstacle> into)
    {
        if (Extent.Overlaps(region))
            into.Add(new Obstacle { Collider = this, Bounds = Extent, Box = Shape });
    }
}
