using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>A point of a mesh at which baked light is kept, in the mesh's own space.</summary>
internal readonly record struct LightPoint(Vector3 Position, Vector3 Normal, int Part);

/// <summary>A rectangle of light points that belong to one smooth piece of the surface.</summary>
internal readonly record struct LightPatch(int Left, int Top, int Width, int Height);

/// <summary>
/// Unfolds a mesh so that its baked light can be stored in a texture. The outermost points lie exactly on
/// the edge of each piece, so neighbouring walls match and no margin is needed.
/// </summary>
internal sealed class LightLayout
{
    /// <summary>Light points per metre, up to the size of a small wall; larger objects have fewer.</summary>
    private const float FinestDensity = 5f;
    private const float FineArea = 12f;

    /// <summary>Points on an edge are computed slightly inside it, or they would be inside the neighbouring wall.</summary>
    private const float Inset = 0.04f;

    /// <summary>The greatest width of a piece, and of the whole light map.</summary>
    private const int Widest = MapSpace.Width;

    private static readonly ConditionalWeakTable<Mesh, LightLayout> known = [];

    private readonly record struct Triangle(int A, int B, int C, int Part);

    private readonly List<Triangle[]> pieces;

    private LightLayout(Mesh mesh)
    {
        pieces = FindPieces(mesh);
        Uvs = new Vector2[mesh.Vertices.Count];
        Pack(mesh);
    }

    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>Each vertex's position in the layout, in points from the top left corner.</summary>
    public Vector2[] Uvs { get; }

    public LightPatch[] Patches { get; private set; } = [];

    public static LightLayout Of(Mesh mesh) => known.GetValue(mesh, one => new LightLayout(one));

    /// <summary>The corners of a patch's triangles.</summary>
    public IEnumerable<(int A, int B, int C)> TrianglesOf(int patch)
    {
        foreach (var (a, b, c, _) in pieces[patch])
            yield return (a, b, c);
    }

    private static List<Triangle[]> FindPieces(Mesh mesh)
    {
        // Triangles that share vertices belong to the same smooth piece.
        var leader = new int[mesh.Vertices.Count];
        for (var i = 0; i < leader.Length; i++)
            leader[i] = i;
        int Leader(int vertex)
        {
            while (leader[vertex] != vertex)
                vertex = leader[vertex] = leader[leader[vertex]];
            return vertex;
        }
        foreach (var part in mesh.Parts)
        {
            for (var i = 0; i < part.Length; i += 3)
            {
                leader[Leader(part[i + 1])] = Leader(part[i]);
                leader[Leader(part[i + 2])] = Leader(part[i]);
            }
        }
        var pieces = new Dictionary<int, List<Triangle>>();
        for (var part = 0; part < mesh.Parts.Count; part++)
        {
            var corners = mesh.Parts[part];
            for (var i = 0; i < corners.Length; i += 3)
            {
                var at = Leader(corners[i]);
                if (!pieces.TryGetValue(at, out var piece))
                    pieces[at] = piece = [];
                piece.Add(new Triangle(corners[i], corners[i + 1], corners[i + 2], part));
            }
        }
        return [.. pieces.Values.Select(piece => piece.ToArray())];
    }

    private void Pack(Mesh mesh)
    {
        // Tall pieces are turned on their side, because low rows leave the fewest gaps.
        var sizes = new (Vector2 Low, Vector2 Size, int Width, int Height, bool IsTurned)[pieces.Count];
        var area = 0;
        var widest = 0;
        for (var i = 0; i < sizes.Length; i++)
        {
            Vector2 low = new(float.MaxValue), high = new(float.MinValue);
            foreach (var (a, b, c, _) in pieces[i])
            {
                Vector2 atA = mesh.Vertices[a].Uv, atB = mesh.Vertices[b].Uv, atC = mesh.Vertices[c].Uv;
                low = Vector2.Min(low, Vector2.Min(atA, Vector2.Min(atB, atC)));
                high = Vector2.Max(high, Vector2.Max(atA, Vector2.Max(atB, atC)));
            }
            var size = Vector2.Max(high - low, new Vector2(1e-4f));
            var density = mesh.LightDetail * FinestDensity * MathF.Min(1, MathF.Pow(FineArea / (size.X * size.Y), 0.2f));
            int width = Points(size.X * density), height = Points(size.Y * density);
            sizes[i] = (low, size, Math.Max(width, height), Math.Min(width, height), height > width);
            area += sizes[i].Width * sizes[i].Height;
            widest = Math.Max(widest, sizes[i].Width);
        }
        var order = Enumerable.Range(0, sizes.Length).ToArray();
        Array.Sort(order, (a, b) => sizes[b].Height.CompareTo(sizes[a].Height));
        Width = Math.Max(widest, Math.Min(Widest, (int)MathF.Ceiling(MathF.Sqrt(area))));
        var placed = new LightPatch[sizes.Length];
        int left = 0, top = 0, row = 0;
        foreach (var i in order)
        {
            var (low, size, width, height, isTurned) = sizes[i];
            if (left + width > Width)
                (left, top, row) = (0, top + row, 0);
            row = Math.Max(row, height);
            placed[i] = new LightPatch(left, top, width, height);
            foreach (var (a, b, c, _) in pieces[i])
                (Uvs[a], Uvs[b], Uvs[c]) = (Spread(a), Spread(b), Spread(c));
            Vector2 Spread(int vertex)
            {
                var part = (mesh.Vertices[vertex].Uv - low) / size;
                if (isTurned)
                    part = new Vector2(part.Y, part.X);
                return new Vector2(placed[i].Left + 0.5f, placed[i].Top + 0.5f) + part * new Vector2(width - 1, height - 1);
            }
            left += width;
        }
        Height = top + row;
        Patches = placed;

        static int Points(float length) => Math.Clamp((int)MathF.Round(length), 1, Widest - 1) + 1;
    }

    /// <summary>All points, row by row. Those between the patches are unused. The list is large and only needed once, so it isn't stored.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public LightPoint[] FindPoints(Mesh mesh)
    {
        var found = new LightPoint[Width * Height];
        for (var i = 0; i < pieces.Count; i++)
        {
            var patch = Patches[i];
            Vector2 low = new(patch.Left + 0.5f, patch.Top + 0.5f), high = low + new Vector2(patch.Width - 1, patch.Height - 1);
            var inset = Vector2.Min(new Vector2(Inset * FinestDensity), (high - low) / 4);
            for (var y = 0; y < patch.Height; y++)
            {
                for (var x = 0; x < patch.Width; x++)
                {
                    var at = Vector2.Clamp(low + new Vector2(x, y), low + inset, high - inset);
                    found[(patch.Top + y) * Width + patch.Left + x] = PointAt(mesh, pieces[i], at);
                }
            }
        }
        return found;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private LightPoint PointAt(Mesh mesh, Triangle[] piece, Vector2 at)
    {
        var best = float.MinValue;
        var bestParts = Vector3.UnitX;
        var found = piece[0];
        foreach (var triangle in piece)
        {
            Vector2 a = Uvs[triangle.A], ab = Uvs[triangle.B] - a, ac = Uvs[triangle.C] - a, ap = at - a;
            var area = ab.X * ac.Y - ab.Y * ac.X;
            if (MathF.Abs(area) < 1e-9f)
                continue;
            var b = (ap.X * ac.Y - ap.Y * ac.X) / area;
            var c = (ab.X * ap.Y - ab.Y * ap.X) / area;
            var inside = MathF.Min(1 - b - c, MathF.Min(b, c));
            if (inside <= best)
                continue;
            (best, bestParts, found) = (inside, new Vector3(1 - b - c, b, c), triangle);
            if (inside >= 0)
                break;
        }
        // Outside a slanted edge, use the nearest point on it.
        bestParts = Vector3.Max(bestParts, Vector3.Zero);
        bestParts /= bestParts.X + bestParts.Y + bestParts.Z;
        MeshVertex u = mesh.Vertices[found.A], v = mesh.Vertices[found.B], w = mesh.Vertices[found.C];
        return new LightPoint(u.Position * bestParts.X + v.Position * bestParts.Y + w.Position * bestParts.Z,
            Vector3.Normalize(u.Normal * bestParts.X + v.Normal * bestParts.Y + w.Normal * bestParts.Z), found.Part);
    }
}
