using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Copies of meshes for their outlines. At hard edges a mesh has several normals for one corner, and the
/// outline would have gaps; here all normals at one place are the same.
/// </summary>
internal static class Shells
{
    private static readonly ConditionalWeakTable<Mesh, Mesh> known = [];

    public static Mesh Of(Mesh mesh) => known.GetValue(mesh, Make);

    private static Mesh Make(Mesh mesh)
    {
        var outwards = new Dictionary<Vector3, Vector3>();
        foreach (var vertex in mesh.Vertices)
            outwards[vertex.Position] = outwards.GetValueOrDefault(vertex.Position) + vertex.Normal;
        var vertices = mesh.Vertices.Select(one =>
        {
            var way = outwards[one.Position];
            return one with { Normal = way.LengthSquared() < 1e-6f ? one.Normal : Vector3.Normalize(way) };
        });
        return new Mesh(mesh.Name + " outline", [.. vertices], [.. mesh.Parts]);
    }
}
