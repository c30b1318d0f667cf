namespace Velorn.Engine.Physics;

/// <summary>Triangles to collide with, prepared once and shared by every collider that uses them.</summary>
public sealed class CollisionMesh
{
    public CollisionMesh(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> indices) { }
}
