namespace Velorn.Engine.Physics;

/// <summary>
/// A surface of triangles. Part of a body that moves by physics, it collides there as the hull of its points.
/// </summary>
public sealed class MeshCollider : Collider
{
    private CollisionMesh? mesh;

    public CollisionMesh? Mesh
    {
        get => mesh;
        set => Set(ref mesh, value);
    }
}
