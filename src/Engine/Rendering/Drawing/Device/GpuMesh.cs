using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Baking;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// The graphics device's copy of a mesh. What goes through all of its corners is compiled fully at once: a scene's first
/// hundreds of meshes come before the runtime would do so by itself.
/// </summary>
internal sealed class GpuMesh : IGpuResource
{
    /// <summary>Flat shapes of more triangles are no strips.</summary>
    private const int MostFlat = 32;

    private readonly GraphicsContext context;
    private readonly MeshPage page;
    private readonly (int First, int Count) corners, indices;

    // The mesh's own parts, then the coarse ones. Their first index counts from the page's.
    private readonly (int First, int Count, Vector3 Fineness)[] parts;
    private readonly int wholeCount, coarseCount;
    private readonly float spare;

    /// <summary>Those that were asked for, and from what they can be made: the mesh's corners of each part, and the device's.</summary>
    private readonly PartTriangles?[] triangles;
    private readonly (int[] Corners, int[] Indices)[]? drawnParts;

    public GpuMesh(GraphicsContext context, Mesh mesh)
    {
        this.context = context;
        int[][] drawn = [.. mesh.Parts, .. mesh.Coarse?.Parts ?? []];
        var allIndices = drawn.SelectMany(part => part).ToArray();
        var allCorners = InOrder(CornersOf(mesh), allIndices, mesh.TriangleCount * 3);
        (page, var firstCorner, var firstIndex) = mesh.HasBlades ? context.Meshes.Add(BladeCorner.Format, Array.ConvertAll(allCorners, static whole => new BladeCorner(whole)), allIndices)
            : context.Meshes.Add(MeshCorner.Format, allCorners, allIndices);
        (corners, indices) = ((firstCorner, allCorners.Length), (firstIndex, allIndices.Length));
        parts = new (int, int, Vector3)[drawn.Length];
        var first = firstIndex;
        for (var i = 0; i < parts.Length; i++)
        {
            // How fine a thing is does not change with the distance.
            var fineness = i < mesh.Parts.Count ? Fineness(mesh, drawn[i]) : parts[i - mesh.Parts.Count].Fineness;
            parts[i] = (first, drawn[i].Length, fineness);
            first += drawn[i].Length;
        }
        spare = mesh.Spare;
        wholeCount = mesh.TriangleCount * 3;
        coarseCount = allIndices.Length - wholeCount;
        triangles = new PartTriangles?[drawn.Length];
        if (context.IsSoftware && !mesh.HasBlades)
            drawnParts = [.. drawn.Zip(parts, (part, place) => (part, mesh.Coarse == null ? part : allIndices.AsSpan(place.First - firstIndex, place.Count).ToArray()))];
    }

    ~GpuMesh() => context.Abandon(this);

    /// <summary>The last <see cref="SentThings.Round"/> in which it was used.</summary>
    public int Round { get; set; }

    /// <summary>
    /// How far wires and bars reach from their middle, the gap between bars that lie side by side or less than 0 for the
    /// <see cref="Mesh.Room"/> of others, and 1 for a straight rod: what the shader needs to draw them in one piece from afar. 0 for solid
    /// things.
    /// </summary>
    public Vector3 FinenessOf(int part) => parts[part].Fineness;

    public bool Fits(GraphicsContext wanted) => context == wanted;

    public void Delete(GL gl) => context.Meshes.Remove(page, corners, indices);

    /// <summary>Draws copies whose instance data starts at a place of the buffer.</summary>
    /// <param name="isSmall">On a picture with few pixels: see <see cref="Mesh.Spare"/>.</param>
    public void Draw(int part, InstanceBuffer instances, int firstInstance, int count, bool isSmall = false)
    {
        var (first, drawn, _) = parts[part];
        // Those for afar are few already.
        if (isSmall && spare > 0 && first < indices.First + wholeCount)
            drawn = (int)(drawn * (1 - spare) / 3) * 3;
        page.Draw(corners.First, (first, drawn), instances, firstInstance, count);
    }

    /// <summary>For software drawing only.</summary>
    /// <param name="mesh">The one that this was made of.</param>
    public PartTriangles TrianglesOf(int part, Mesh mesh) => triangles[part] ??= new PartTriangles(mesh, drawnParts![part].Corners, drawnParts[part].Indices, isFine: FinenessOf(part).X > 0);

    /// <summary>Draws only the triangles that were chosen.</summary>
    public void Draw(ChosenTriangles chosen, (int First, int Count) indices, InstanceBuffer instances, int firstInstance, int count) =>
        page.Draw(corners.First, chosen, indices, instances, firstInstance, count);

    /// <summary>All parts at once, for shadows.</summary>
    public void DrawWhole(bool isCoarse, InstanceBuffer instances, int firstInstance, int count) =>
        page.Draw(corners.First, isCoarse ? (indices.First + wholeCount, coarseCount) : (indices.First, wholeCount), instances, firstInstance, count);

    /// <summary>
    /// A long rod has half its thickness in volume for each two of surface, whatever its length; a flat strip half its width in
    /// surface for each one of its outline.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Vector3 Fineness(Mesh mesh, int[] part)
    {
        if (mesh.HasBlades)
            return Vector3.Zero;
        const float thickest = 0.04f;
        var vertices = mesh.VertexArray;
        var (volume, area, middle) = (0f, 0f, mesh.Bounds.Centre);
        for (var i = 0; i < part.Length; i += 3)
        {
            Vector3 a = vertices[part[i]].Position - middle, b = vertices[part[i + 1]].Position - middle,
                c = vertices[part[i + 2]].Position - middle;
            volume += Vector3.Dot(a, Vector3.Cross(b, c)) / 6;
            area += Vector3.Cross(b - a, c - a).Length() / 2;
        }
        if (area == 0)
            return Vector3.Zero;
        volume = MathF.Abs(volume);
        var isFlat = IsFlat(mesh, part);
        var half = isFlat ? area / Outline(mesh, part).Sum(static edge => Vector3.Distance(edge.From, edge.To)) : 2 * volume / area;
        if (half >= thickest)
            return Vector3.Zero;
        // The square of a square rod's surface is 16 times its length and volume. A board's is more.
        var size = mesh.Bounds.Size;
        var length = Math.Max(size.X, Math.Max(size.Y, size.Z)) * (IsHoop(size, volume) ? MathF.PI : 1);
        return new Vector3(half, mesh.Gap > 0 ? mesh.Gap : -mesh.Room, !isFlat && area * area < 24 * length * volume ? 1 : 0);
    }

    /// <summary>Whether it lies around something, as a ring or a frame does: about three times as long as it is wide.</summary>
    private static bool IsHoop(Vector3 size, float volume) =>
        volume < 0.3f * size.X * size.Y * size.Z && size.Y < 0.2f * size.X && Math.Min(size.X, size.Z) > 0.5f * Math.Max(size.X, size.Z);

    /// <summary>Also with a back.</summary>
    private static bool IsFlat(Mesh mesh, int[] part)
    {
        // From afar there may be nothing left of it.
        if (part.Length is 0 or > MostFlat * 3)
            return false;
        var vertices = mesh.VertexArray;
        var normal = vertices[part[0]].Normal;
        return Array.TrueForAll(part, i => MathF.Abs(Vector3.Dot(vertices[i].Normal, normal)) > 0.999f);
    }

    /// <summary>The edges of a flat shape that only one triangle has, and the way out there.</summary>
    private static IEnumerable<(Vector3 From, Vector3 To, Vector3 Out)> Outline(Mesh mesh, int[] part)
    {
        var vertices = mesh.VertexArray;
        var edges = new Dictionary<(Vector3, Vector3), (Vector3, Vector3, Vector3)>();
        for (var i = 0; i < part.Length; i++)
        {
            var (from, to) = (vertices[part[i]].Position, vertices[part[i % 3 == 2 ? i - 2 : i + 1]].Position);
            if (from != to && !edges.Remove((to, from)))
                edges[(from, to)] = (from, to, Vector3.Normalize(Vector3.Cross(to - from, vertices[part[i]].Normal)));
        }
        return edges.Values;
    }

    /// <summary>
    /// Puts the corners in the order in which they are drawn from afar, then from near. What is drawn together then lies together,
    /// which the processor's caches like.
    /// </summary>
    /// <param name="indices">Changed to match.</param>
    /// <param name="firstCoarse">Where those of the coarse parts begin.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static MeshCorner[] InOrder(MeshCorner[] corners, int[] indices, int firstCoarse)
    {
        if (firstCoarse == indices.Length)
            return corners;
        var places = new int[corners.Length];
        var ordered = new MeshCorner[corners.Length];
        var count = 0;
        for (var i = 0; i < indices.Length; i++)
        {
            ref var index = ref indices[(i + firstCoarse) % indices.Length];
            if (places[index] == 0)
            {
                ordered[count] = corners[index];
                places[index] = ++count;
            }
            index = places[index] - 1;
        }
        return ordered.Length == count ? ordered : ordered[..count];
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static MeshCorner[] CornersOf(Mesh mesh)
    {
        var vertices = mesh.VertexArray;
        var corners = new MeshCorner[vertices.Length];
        var lightUvs = mesh.IsMeasured ? LightLayout.Of(mesh).Uvs : null;
        for (var i = 0; i < corners.Length; i++)
        {
            ref readonly var vertex = ref vertices[i];
            corners[i] = new MeshCorner
            {
                Position = vertex.Position,
                Normal = vertex.Normal,
                Uv = vertex.Uv,
                LightUv = lightUvs?[i] ?? default,
            };
        }
        if (lightUvs != null && mesh.Coarse != null)
            ShareLight(mesh, corners);
        // The way in which the texture runs to the right, which bumps need.
        var right = new Vector3[corners.Length];
        var down = new Vector3[corners.Length];
        foreach (var part in (IEnumerable<int[]>)[.. mesh.Parts, .. mesh.Coarse?.Parts ?? []])
        {
            for (var i = 0; i < part.Length; i += 3)
            {
                MeshCorner a = corners[part[i]], b = corners[part[i + 1]], c = corners[part[i + 2]];
                Vector2 ab = b.Uv - a.Uv, ac = c.Uv - a.Uv;
                var area = ab.X * ac.Y - ab.Y * ac.X;
                if (MathF.Abs(area) < 1e-12f)
                    continue;
                Vector3 edgeB = b.Position - a.Position, edgeC = c.Position - a.Position;
                var toRight = (edgeB * ac.Y - edgeC * ab.Y) / area;
                var downwards = (edgeC * ab.X - edgeB * ac.X) / area;
                for (var k = 0; k < 3; k++)
                {
                    right[part[i + k]] += toRight;
                    down[part[i + k]] += downwards;
                }
            }
        }
        for (var i = 0; i < corners.Length; i++)
        {
            var normal = corners[i].Normal;
            var along = right[i] - normal * Vector3.Dot(normal, right[i]);
            if (along.LengthSquared() < 1e-12f)
                along = Vector3.Cross(normal, MathF.Abs(normal.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX);
            along = Vector3.Normalize(along);
            var isMirrored = Vector3.Dot(Vector3.Cross(along, normal), down[i]) > 0;
            corners[i].Tangent = new Vector4(along, isMirrored ? -1 : 1);
        }
        for (var part = 0; part < mesh.Parts.Count; part++)
        {
            if (Fineness(mesh, mesh.Parts[part]).X == 0)
                continue;
            PointOutwards(mesh, corners, mesh.Parts[part]);
            if (mesh.Coarse != null)
                PointOutwards(mesh, corners, mesh.Coarse.Parts[part]);
        }
        return corners;
    }

    /// <summary>Corners that are only drawn from afar have no light of their own. They take that of the nearest one on the same side.</summary>
    private static void ShareLight(Mesh mesh, MeshCorner[] corners)
    {
        var lit = mesh.Parts.SelectMany(part => part).ToHashSet();
        foreach (var i in mesh.Coarse!.Parts.SelectMany(part => part).Distinct().Where(i => !lit.Contains(i)))
        {
            var (place, normal) = (corners[i].Position, corners[i].Normal);
            corners[i].LightUv = corners[lit.MinBy(one => Vector3.DistanceSquared(corners[one].Position, place) + Vector3.DistanceSquared(corners[one].Normal, normal) * 100)].LightUv;
        }
    }

    /// <summary>Where faces meet at an edge, it has to move with all of them.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void PointOutwards(Mesh mesh, MeshCorner[] corners, int[] part)
    {
        var ways = new Dictionary<Vector3, List<Vector3>>();
        if (IsFlat(mesh, part))
        {
            foreach (var (from, to, outwards) in Outline(mesh, part))
            {
                Add(from, outwards);
                Add(to, outwards);
            }
        }
        else
        {
            foreach (var i in part)
                Add(corners[i].Position, corners[i].Normal);
        }
        foreach (var i in part)
        {
            var sum = Vector3.Zero;
            foreach (var way in ways.GetValueOrDefault(Rounded(corners[i].Position)) ?? [])
                sum += way;
            corners[i].Outwards = sum;
        }

        void Add(Vector3 corner, Vector3 way)
        {
            if (!ways.TryGetValue(Rounded(corner), out var known))
                ways[Rounded(corner)] = known = [];
            // Faces without any width have no normal.
            if (way.LengthSquared() > 0.5f && !known.Exists(one => Vector3.Dot(one, way) > 0.99f))
                known.Add(way);
        }

        // Corners that meet may have been reached by different sums.
        static Vector3 Rounded(Vector3 place) => Vector3.Round(place * 4096);
    }
}
