namespace Velorn.Engine.Physics;

/// <summary>
/// A collider's pose relative to its body. The simulation's shape is only rebuilt when this changes, not when
/// the whole body moves.
/// </summary>
internal readonly record struct Mount(Vector3 Centre, Vector3 X, Vector3 Y, Vector3 Size, float Radius, CollisionMesh? Mesh)
{
    private const float Tolerance = 1e-3f;

    public static Mount Of(Collider collider, Vector3 position, Quaternion rotation)
    {
        var shape = collider.Bulk.From(position, rotation);
        return new Mount(shape.Centre, shape.X, shape.Y, shape.Half, shape.Radius, (collider as MeshCollider)?.Mesh);
    }

    public bool IsLike(in Mount other) =>
        Mesh == other.Mesh && MathF.Abs(Radius - other.Radius) < Tolerance && IsNear(Size, other.Size)
        && IsNear(Centre, other.Centre) && IsNear(X, other.X) && IsNear(Y, other.Y);

    private static bool IsNear(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < Tolerance * Tolerance;
}
