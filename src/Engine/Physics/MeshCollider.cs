/*
 * Lets a shared triangle mesh be queried and simulated at the pose of its object. Reshape stores
 * the matrices that the other methods read, so it has to run after a change of pose and before
 * them. Rays and regions are taken into the mesh's own axes to search its tree, and the triangles
 * found there are tested again in world space through Face.
 */
namespace Velorn.Engine.Physics;

/// <summary>
/// A surface of triangles. Part of a body that moves by physics, it collides there as the hull of its points.
/// </summary>
public sealed class MeshCollider : Collider
{
    private CollisionMesh? mesh;

    [NotCopied] private Matrix4x4 toWorld;
    [NotCopied] private Matrix4x4 toLocal;
    [NotCopied] private bool isMirrored;

    public CollisionMesh? Mesh
    {
        get => mesh;
        set => Set(ref mesh, value);
    }

    internal override RoundedBox Bulk
    {
        get
        {
            // Without a mesh this is a box of no size. Abs keeps the half extents positive under a
            // negative scale.
            var bounds = mesh?.Bounds ?? default;
            return new RoundedBox(Vector3.Transform(bounds.Centre, toWorld), Object.Rotation,
                Vector3.Abs(bounds.Extents * Object.WorldScale));
        }
    }

    public override Vector3 ClosestPoint(Vector3 point)
    {
        Reshape();
        // Tries each triangle in turn, so the cost grows with the mesh; without triangles the
        // point itself comes back.
        var nearest = point;
        var distance = float.MaxValue;
        for (var i = 0; i < (mesh?.TriangleCount ?? 0); i++)
        {
            var candidate = Face(i).ClosestPoint(point);
            var squared = Vector3.DistanceSquared(candidate, point);
            if (squared < distance)
                (distance, nearest) = (squared, candidate);
        }
        return nearest;
    }

    internal Triangle Face(int index)
    {
        var (a, b, c) = mesh!.Corners(index);
        a = Vector3.Transform(a, toWorld);
        b = Vector3.Transform(b, toWorld);
        c = Vector3.Transform(c, toWorld);
        // Mirroring reverses the order in which corners run, so two are swapped to keep the front
        // side in front.
        return isMirrored ? new Triangle(a, c, b) : new Triangle(a, b, c);
    }

    internal override void Reshape()
    {
        toWorld = Object.WorldMatrix;
        isMirrored = toWorld.GetDeterminant() < 0;
        // A scale of 0 on an axis leaves no inverse, and a failed Invert fills its result with
        // NaN.
        if (!Matrix4x4.Invert(toWorld, out toLocal))
            toLocal = Matrix4x4.Identity;
        Extent = (mesh?.Bounds ?? default).Transformed(toWorld);
    }

    internal override bool RayCast(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        // At scale 2 the direction (1, 0, 0) becomes (0.5, 0, 0) in the mesh's axes: a face 4 away
        // in the world is 2 away there, again reached at 4. So one limit serves both the tree and
        // the world-space test. Without a mesh the search stays empty and reports no hit.
        var search = new FaceSearch(this, origin, direction);
        // The direction is not brought back to length 1, so distances along it stay the same.
        mesh?.Tree.RayCast(Vector3.Transform(origin, toLocal), Vector3.TransformNormal(direction, toLocal), limit, ref search);
        distance = search.Distance;
        normal = search.Normal;
        return search.IsHit;
    }

    internal override void Collect(in Bounds region, List<Obstacle> into)
    {
        if (mesh == null || !Extent.Overlaps(region))
            return;
        // A turned region grows when it is boxed in the mesh's axes, so the tree may offer too
        // many faces; the collection checks each against the world region.
        var collection = new FaceCollection(this, region, into);
        mesh.Tree.Query(region.Transformed(toLocal), ref collection);
    }

    internal override void Simulate(Vector3 position, Quaternion rotation, bool isLoose,
        List<Jitter2.Collision.Shapes.RigidBodyShape> into)
    {
        if (mesh == null || mesh.TriangleCount == 0)
            return;
        var back = Quaternion.Conjugate(rotation);
        if (isLoose)
        {
            // The set drops corners shared by several faces: a cube of 12 triangles gives 36
            // corners but 8 points.
            var points = new HashSet<Vector3>();
            // A mesh may have corners that are only drawn from afar.
            for (var i = 0; i < mesh.TriangleCount; i++)
            {
                var face = Face(i);
                foreach (var corner in (ReadOnlySpan<Vector3>)[face.A, face.B, face.C])
                    points.Add(Vector3.Transform(corner - position, back));
            }
            into.Add(new SimulatedHull(Object.Layer, [.. points]));
            return;
        }
        // One hull for each triangle keeps hollows and openings, which a single hull would close.
        for (var i = 0; i < mesh.TriangleCount; i++)
        {
            var face = Face(i);
            into.Add(new SimulatedHull(Object.Layer,
            [
                Vector3.Transform(face.A - position, back),
                Vector3.Transform(face.B - position, back),
                Vector3.Transform(face.C - position, back),
            ]));
        }
    }

    private struct FaceSearch(MeshCollider collider, Vector3 origin, Vector3 direction) : IRayVisitor
    {
        public bool IsHit;
        public float Distance;
        public Vector3 Normal;

        /// <summary>
        /// Returning the hit distance shortens the ray for the faces still to come, so a later hit
        /// replaces an earlier one only by being nearer.
        /// </summary>
        public float Visit(int item, float limit)
        {
            var face = collider.Face(item);
            if (!face.RayCast(origin, direction, limit, out var distance))
                return limit;
            IsHit = true;
            Distance = distance;
            Normal = face.Normal;
            return distance;
        }
    }

    private readonly struct FaceCollection(MeshCollider collider, Bounds region, List<Obstacle> into) : IRegionVisitor
    {
        public void Visit(int item)
        {
            var face = collider.Face(item);
            if (face.Bounds.Overlaps(region))
                into.Add(new Obstacle { Collider = collider, Bounds = face.Bounds, IsTriangle = true, Triangle = face });
        }
    }
}
