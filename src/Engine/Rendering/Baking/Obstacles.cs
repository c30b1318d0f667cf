namespace Velorn.Engine.Rendering.Baking;

/// <summary>A triangle in the light's way, and where its corners lie on the surface that it shows; none for what keeps no light.</summary>
internal readonly record struct Obstacle(BakedSurface? Surface, Vector2 A, Vector2 B, Vector2 C);

/// <summary>Everything solid that stands in the light's way. It never changes: when something moves, there is a new one.</summary>
internal sealed class Obstacles
{
    private readonly Obstacle[] triangles;

    private Obstacles(Vector3[] corners, Obstacle[] triangles) => (Rays, this.triangles) = (new RayScene(corners), triangles);

    public RayScene Rays { get; }

    /// <summary>The point of a surface at which a ray ends, among the points of all; -1 on what keeps no light.</summary>
    public int PointOf(in RayHit hit)
    {
        var triangle = triangles[hit.Triangle];
        if (triangle.Surface is not { } surface)
            return -1;
        var uv = triangle.A + (triangle.B - triangle.A) * hit.B + (triangle.C - triangle.A) * hit.C;
        return surface.First + Math.Min((int)uv.Y, surface.Layout.Height - 1) * surface.Layout.Width
            + Math.Min((int)uv.X, surface.Layout.Width - 1);
    }

    internal sealed class Builder
    {
        private readonly List<Vector3> corners = [];
        private readonly List<Obstacle> triangles = [];

        public void Add(MeshRenderer renderer, Mesh mesh, in Matrix4x4 place, BakedSurface? surface)
        {
            var isMirrored = place.GetDeterminant() < 0;
            var uvs = surface?.Layout.Uvs;
            for (var part = 0; part < mesh.Parts.Count; part++)
            {
                // Lamps shine through their own glass.
                if (renderer.MaterialOf(part) is not { IsTransparent: false } material || IsLamp(material))
                    continue;
                var ends = mesh.Parts[part];
                for (var i = 0; i < ends.Length; i += 3)
                {
                    int a = ends[i], b = ends[i + 1], c = ends[i + 2];
                    if (isMirrored)
                        (b, c) = (c, b);
                    corners.Add(Vector3.Transform(mesh.Vertices[a].Position, place));
                    corners.Add(Vector3.Transform(mesh.Vertices[b].Position, place));
                    corners.Add(Vector3.Transform(mesh.Vertices[c].Position, place));
                    triangles.Add(uvs == null ? default : new Obstacle(surface, uvs[a], uvs[b], uvs[c]));
                }
            }
        }

        public Obstacles Build() => new([.. corners], [.. triangles]);

        private static bool IsLamp(Material material) =>
            LightMaths.Luminance(LightMaths.ToLight(material.Emission)) > 1.5f;
    }
}
