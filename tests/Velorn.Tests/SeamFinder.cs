namespace Velorn.Tests;

/// <summary>
/// Finds surfaces of different materials that lie in one plane and look the same way. Which of them is drawn changes from
/// pixel to pixel, so they flicker: seams, dashes, patches.
/// </summary>
internal static class SeamFinder
{
    /// <summary>Nearer to each other, in metres, they flicker.</summary>
    private const float Near = 0.0008f;

    /// <summary>The smallest overlap that counts, in square metres: of two triangles, and of two whole things.</summary>
    private const float Smallest = 0.004f, Seen = 0.08f;

    private readonly record struct Face(MeshRenderer Of, Material Material, Vector3 A, Vector3 B, Vector3 C, Vector3 Normal, float Distance);

    /// <summary>The largest first.</summary>
    public static List<string> Find(World world)
    {
        var planes = new Dictionary<(int, int, int, int), List<Face>>();
        var seams = new Dictionary<(string, string), (Vector3 Place, float Area)>();
        foreach (var renderer in world.All<MeshRenderer>())
        {
            if (renderer.Mesh is not { } mesh || !renderer.Enabled)
                continue;
            var matrix = renderer.Object.WorldMatrix;
            for (var part = 0; part < mesh.Parts.Count && part < renderer.Materials.Count; part++)
            {
                var material = renderer.Materials[part];
                var corners = mesh.Parts[part];
                for (var i = 0; i < corners.Length; i += 3)
                {
                    Vector3 At(int corner) => Vector3.Transform(mesh.Vertices[corners[i + corner]].Position, matrix);
                    var (a, b, c) = (At(0), At(1), At(2));
                    var across = Vector3.Cross(b - a, c - a);
                    if (across.Length() / 2 < Smallest)
                        continue;
                    var normal = Vector3.Normalize(across);
                    // Nobody looks at what is above him so closely.
                    if (normal.Y < -0.5f)
                        continue;
                    Add(new Face(renderer, material, a, b, c, normal, Vector3.Dot(normal, a)));
                }
            }
        }
        return [.. seams.Where(seam => seam.Value.Area > Seen).OrderByDescending(seam => seam.Value.Area)
            .Select(seam => $"{seam.Value.Area:0.00} m² at {seam.Value.Place}: {seam.Key.Item1} and {seam.Key.Item2}")];

        void Add(Face face)
        {
            (int, int, int) facing = ((int)MathF.Round(face.Normal.X * 100), (int)MathF.Round(face.Normal.Y * 100), (int)MathF.Round(face.Normal.Z * 100));
            var layer = (int)MathF.Floor(face.Distance * 500);
            for (var near = -1; near <= 1; near++)
            {
                if (!planes.TryGetValue((facing.Item1, facing.Item2, facing.Item3, layer + near), out var others))
                    continue;
                foreach (var other in others)
                {
                    if (other.Material == face.Material || MathF.Abs(other.Distance - face.Distance) > Near)
                        continue;
                    var (area, middle) = Overlap(face, other);
                    if (area < Smallest || IsHidden(world, middle + face.Normal * 0.03f) || IsBeyond(world, middle, face.Normal))
                        continue;
                    var pair = (other.Of.Path, face.Of.Path);
                    seams[pair] = (middle, seams.GetValueOrDefault(pair).Area + area);
                }
            }
            var key = (facing.Item1, facing.Item2, facing.Item3, layer);
            if (!planes.TryGetValue(key, out var own))
                planes[key] = own = [];
            own.Add(face);
        }
    }

    /// <summary>Inside a wall, a floor or a block nobody sees them.</summary>
    private static bool IsHidden(World world, Vector3 before) =>
        world.Physics.BoxOverlaps(before, new Vector3(0.004f), Quaternion.Identity, GameLayers.Ground & ~(1 << GameLayers.Glass), hitTriggers: false);

    /// <summary>The outsides of rooms are never seen: there is no ground to stand on before them.</summary>
    private static bool IsBeyond(World world, Vector3 place, Vector3 normal)
    {
        const float Deepest = 40;
        foreach (var away in (ReadOnlySpan<float>)[0.4f, 1.5f, 4])
        {
            if (world.Physics.RayCast(place + normal * away, -Vector3.UnitY, Deepest, out _, GameLayers.Ground, hitTriggers: false))
                return false;
        }
        return true;
    }

    /// <summary>The area that two triangles in one plane share, and its middle.</summary>
    private static (float Area, Vector3 Middle) Overlap(Face one, Face other)
    {
        var shape = new List<Vector3> { one.A, one.B, one.C };
        Vector3[] edges = [other.A, other.B, other.C];
        for (var i = 0; i < 3 && shape.Count > 2; i++)
        {
            var (from, inwards) = (edges[i], Vector3.Cross(other.Normal, edges[(i + 1) % 3] - edges[i]));
            var kept = new List<Vector3>();
            for (var j = 0; j < shape.Count; j++)
            {
                var (a, b) = (shape[j], shape[(j + 1) % shape.Count]);
                float da = Vector3.Dot(a - from, inwards), db = Vector3.Dot(b - from, inwards);
                if (da >= 0)
                    kept.Add(a);
                if (da >= 0 != db >= 0)
                    kept.Add(Vector3.Lerp(a, b, da / (da - db)));
            }
            shape = kept;
        }
        if (shape.Count < 3)
            return default;
        var area = Vector3.Zero;
        for (var i = 1; i + 1 < shape.Count; i++)
            area += Vector3.Cross(shape[i] - shape[0], shape[i + 1] - shape[0]);
        return (area.Length() / 2, shape.Aggregate((a, b) => a + b) / shape.Count);
    }
}
