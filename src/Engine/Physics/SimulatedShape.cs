using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Velorn.Engine.Physics;

/// <summary>
/// A collider or one of its faces in the simulation, in the axes of its body. It does not refer to the collider: the library
/// holds on to shapes that were removed, and a whole scene would stay in memory with them.
/// </summary>
/// <param name="layer">A collider that changes its layer gets new shapes.</param>
internal abstract class SimulatedShape(int layer) : RigidBodyShape
{
    public readonly int Layer = layer;
}

internal sealed class SimulatedBox(int layer, RoundedBox box) : SimulatedShape(layer)
{
    public override void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 way = direction;
        var local = box.ToLocal(way);
        var corner = new Vector3(
            MathF.CopySign(box.Half.X, local.X), MathF.CopySign(box.Half.Y, local.Y), MathF.CopySign(box.Half.Z, local.Z));
        var point = box.Centre + box.ToWorld(corner);
        if (box.Radius > 0)
            point += way * (box.Radius / MathF.Max(way.Length(), 1e-12f));
        result = point;
    }

    public override void GetCenter(out JVector point) => point = box.Centre;

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox bounds)
    {
        Quaternion turn = orientation;
        Vector3 place = position;
        var turned = box;
        turned.Centre = place + Vector3.Transform(box.Centre, turn);
        turned.X = Vector3.Transform(box.X, turn);
        turned.Y = Vector3.Transform(box.Y, turn);
        turned.Z = Vector3.Transform(box.Z, turn);
        var (min, max) = turned.Bounds;
        bounds = new JBoundingBox(min, max);
    }
}

/// <summary>The convex hull of points: a fixed mesh's face, or a whole moving mesh.</summary>
internal sealed class SimulatedHull : SimulatedShape
{
    private readonly Vector3[] points;
    private readonly Vector3 middle;

    public SimulatedHull(int layer, Vector3[] points) : base(layer)
    {
        this.points = points;
        foreach (var point in points)
            middle += point / points.Length;
    }

    public override void SupportMap(in JVector direction, out JVector result)
    {
        Vector3 way = direction;
        var best = points[0];
        var farthest = Vector3.Dot(best, way);
        foreach (var point in points)
        {
            var far = Vector3.Dot(point, way);
            if (far > farthest)
                (farthest, best) = (far, point);
        }
        result = best;
    }

    public override void GetCenter(out JVector point) => point = middle;
}
