using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>A corner of a mesh. Texture coordinates start at the top left of the picture.</summary>
public readonly record struct MeshVertex(Vector3 Position, Vector3 Normal, Vector2 Uv);

/// <summary>
/// A shape made of triangles, their corners clockwise as seen from outside. Renderers that share a mesh and
/// materials are drawn together, so make each shape once; <see cref="Shapes"/> does that by itself.
/// </summary>
[Shared]
public sealed class Mesh
{
    /// <param name="parts">The triangles of each material: three vertex numbers a triangle.</param>
    public Mesh(string name, MeshVertex[] vertices, params int[][] parts)
    {
        (Name, VertexArray, Parts) = (name, vertices, parts);
        foreach (var part in parts)
            TriangleCount += part.Length / 3;
        var bounds = Bounds.Empty;
        foreach (var vertex in vertices)
            bounds = bounds.With(vertex.Position);
        Bounds = vertices.Length == 0 ? default : bounds;
    }

    /// <summary>The same shape, which carries its light more or less finely.</summary>
    public Mesh With(float lightDetail) =>
        new(Name, VertexArray, [.. Parts]) { IsMeasured = IsMeasured, Gap = Gap, Room = Room, HasBlades = HasBlades, Spare = Spare, LightDetail = lightDetail, Coarse = Coarse, Core = Core };

    public string Name { get; }

    public IReadOnlyList<MeshVertex> Vertices => VertexArray;

    /// <summary>The same for those who go through all of them often. To be read only.</summary>
    internal MeshVertex[] VertexArray { get; }

    internal int TriangleCount { get; }

    /// <summary>One list of triangles for each material of the renderer.</summary>
    public IReadOnlyList<int[]> Parts { get; }

    /// <summary>Fewer triangles for the same shape, drawn where nobody sees the difference.</summary>
    internal CoarseParts? Coarse { get; init; }

    /// <summary>A simple shape that lies within this one, if this one has too many triangles to hide others by itself.</summary>
    public Mesh? Core { get; init; }

    public Bounds Bounds { get; }

    /// <summary>What the graphics context keeps for this mesh.</summary>
    internal GpuMesh? Gpu { get; set; }

    /// <summary>
    /// Texture coordinates are metres on the surface and overlap nowhere on a smooth piece. Such a mesh can
    /// carry baked light.
    /// </summary>
    public bool IsMeasured { get; init; }

    /// <summary>
    /// The gap between one bar and the next, in metres, when it is a row of thin bars to walk on. Seen at a slant they
    /// grow together, instead of flickering in rings: their texture has to show the gaps too, beyond the bars' edges.
    /// </summary>
    public float Gap { get; init; }

    /// <summary>
    /// How much wider its thin parts may be drawn from afar, in metres on each side: lines side by side would grow into one. 0 is as
    /// much as they need to stay whole.
    /// </summary>
    public float Room { get; init; }

    /// <summary>It has <see cref="Blades"/>, which care for themselves when they get thinner than a pixel.</summary>
    internal bool HasBlades { get; init; }

    /// <summary>
    /// The last of its triangles that a picture with few pixels can do without, as a part of all: for blades, which are drawn
    /// wider there.
    /// </summary>
    internal float Spare { get; init; }

    /// <summary>How finely it carries baked light. Less than 1 is enough where nobody comes close.</summary>
    public float LightDetail { get; init; } = 1;
}
