using System.Runtime.CompilerServices;

namespace Velorn.Engine.Physics;

/// <summary>
/// A triangle mesh for collisions, prepared once and shared by all colliders that use it. A triangle's front is the
/// side from which its corners run clockwise.
/// </summary>
[Shared]
public sealed class CollisionMesh
{
    private static readonly ConditionalWeakTable<Mesh, CollisionMesh> ofMeshes = [];

    private readonly Vector3[] vertices;
    private readonly int[] indices;

    internal readonly BoundsTree Tree = new();

    /// <param name="vertices">In the object's own axes.</param>
    /// <param name="indices">Three for each triangle.</param>
    public CollisionMesh(ReadOnlySpan<Vector3> vertices, ReadOnlySpan<int> indices)
    {
        this.vertices = vertices.ToArray();
        this.indices = indices.ToArray();
        var bounds = Bounds.Empty;
        foreach (var vertex in vertices)
            bounds = bounds.With(vertex);
        Bounds = vertices.IsEmpty ? default : bounds;
        for (var i = 0; i < TriangleCount; i++)
        {
            var (a, b, c) = Corners(i);
            Tree.Add(i, new Triangle(a, b, c).Bounds);
        }
        Tree.Tidy();
    }

    /// <summary>The collision mesh of a visible mesh. Cached.</summary>
    public static CollisionMesh Of(Mesh mesh) => ofMeshes.GetValue(mesh, static made => new CollisionMesh(
        [.. made.Vertices.Select(vertex => vertex.Position)], [.. made.Parts.SelectMany(part => part)]));

    public Bounds Bounds { get; }

    public int TriangleCount => indices.Length / 3;

    internal ReadOnlySpan<Vector3> Vertices => vertices;

    internal (Vector3 A, Vector3 B, Vector3 C) Corners(int triangle) =>
        (vertices[indices[triangle * 3]], vertices[indices[triangle * 3 + 1]], vertices[indices[triangle * 3 + 2]]);
}
