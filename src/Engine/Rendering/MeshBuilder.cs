namespace Velorn.Engine.Rendering;

/// <summary>From where triangles are drawn.</summary>
public enum Seen
{
    Always,
    Near,
    Afar,
}

/// <summary>Builds a mesh from flat and rounded parts, with texture coordinates in metres.</summary>
public sealed class MeshBuilder
{
    private readonly List<MeshVertex> vertices = [];
    private readonly List<List<int>> parts = [[]];
    private readonly List<List<int>> coarse = [[]];
    private float error;
    private Seen seen;

    /// <summary>See <see cref="Mesh.HasBlades"/>.</summary>
    internal bool HasBlades { get; set; }

    /// <summary>What follows uses the renderer's next material.</summary>
    public MeshBuilder NextPart()
    {
        parts.Add([]);
        coarse.Add([]);
        return this;
    }

    /// <summary>
    /// What follows is drawn from near or from afar only. Give dense shapes fewer triangles for afar: the engine takes them
    /// as soon as the difference is smaller than a pixel.
    /// </summary>
    /// <param name="off">For those from afar: how far they are off the others at most, in metres.</param>
    public MeshBuilder From(Seen where, float off = 0)
    {
        (seen, error) = (where, MathF.Max(error, off));
        return this;
    }

    public int Vertex(Vector3 position, Vector3 normal, Vector2 uv)
    {
        vertices.Add(new MeshVertex(position, normal, uv));
        return vertices.Count - 1;
    }

    /// <summary>Three corners, clockwise as seen from outside.</summary>
    public void Triangle(int a, int b, int c)
    {
        if (seen != Seen.Afar)
            parts[^1].AddRange([a, b, c]);
        if (seen != Seen.Near)
            coarse[^1].AddRange([a, b, c]);
    }

    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    /// <summary>An outline of vertices, seen from both sides and lit alike from either, as leaves are.</summary>
    public void TwoSided(params ReadOnlySpan<int> corners)
    {
        for (var i = 2; i < corners.Length; i++)
        {
            Triangle(corners[0], corners[i - 1], corners[i]);
            Triangle(corners[i], corners[i - 1], corners[0]);
        }
    }

    /// <summary>
    /// A flat rectangle: its top left corner as seen from outside, the way to the right and the way down. The
    /// texture starts at that corner.
    /// </summary>
    /// <param name="uv">Where on the texture that is, for pieces that go on from others.</param>
    public MeshBuilder Rectangle(Vector3 corner, Vector3 right, Vector3 down, Vector2 uv = default)
    {
        var normal = Vector3.Normalize(Vector3.Cross(right, down));
        float width = right.Length(), height = down.Length();
        Quad(Vertex(corner, normal, uv),
            Vertex(corner + right, normal, uv + new Vector2(width, 0)),
            Vertex(corner + right + down, normal, uv + new Vector2(width, height)),
            Vertex(corner + down, normal, uv + new Vector2(0, height)));
        return this;
    }

    /// <summary>A flat outline without dents, its corners clockwise as seen from outside.</summary>
    public MeshBuilder Polygon(params ReadOnlySpan<Vector3> corners)
    {
        var normal = Vector3.Normalize(Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]));
        var right = Vector3.Normalize(corners[1] - corners[0]);
        var down = Vector3.Cross(normal, right);
        var first = vertices.Count;
        foreach (var corner in corners)
        {
            var across = corner - corners[0];
            Vertex(corner, normal, new Vector2(Vector3.Dot(across, right), Vector3.Dot(across, down)));
        }
        Fill(first, first + corners.Length - 1);
        return this;

        // The largest triangle, and then what is left on either side of it. All from one corner they would be long and thin, and such ones
        // are drawn a little before or behind their plane: what lies close behind a disc would show through it as rays.
        void Fill(int from, int to)
        {
            if (to - from < 2)
                return;
            var middle = (from + to + 1) / 2;
            Triangle(from, middle, to);
            Fill(from, middle);
            Fill(middle, to);
        }
    }

    /// <summary>A box along the axes, all six faces.</summary>
    public MeshBuilder Box(Vector3 centre, Vector3 size)
    {
        Vector3 x = new(size.X, 0, 0), y = new(0, size.Y, 0), z = new(0, 0, size.Z);
        var low = centre - size / 2;
        var high = centre + size / 2;
        Rectangle(low + y, x, -y);
        Rectangle(high, -x, -y);
        Rectangle(low + y + z, -z, -y);
        Rectangle(high - z, z, -y);
        Rectangle(low + y + z, x, -z);
        Rectangle(low, x, z);
        return this;
    }

    /// <summary>A whole other mesh, put somewhere. All of it goes into the present part.</summary>
    /// <param name="covers">Triangles behind one of these planes are left out, because other things cover them.</param>
    public MeshBuilder Add(Mesh mesh, Vector3 at, Quaternion? turn = null, params Plane[] covers)
    {
        var (first, rotation) = (vertices.Count, turn ?? Quaternion.Identity);
        foreach (var vertex in mesh.Vertices)
            Vertex(at + Vector3.Transform(vertex.Position, rotation), Vector3.Transform(vertex.Normal, rotation), vertex.Uv);
        foreach (var part in seen == Seen.Afar ? [] : mesh.Parts)
            parts[^1].AddRange(Uncovered(part));
        foreach (var part in seen == Seen.Near ? [] : mesh.Coarse?.Parts ?? mesh.Parts)
            coarse[^1].AddRange(Uncovered(part));
        error = MathF.Max(error, mesh.Coarse?.Error ?? 0);
        HasBlades |= mesh.HasBlades;
        return this;

        IEnumerable<int> Uncovered(int[] part) => part.Select(corner => first + corner).Chunk(3)
            .Where(triangle => !Array.Exists(covers, plane => Array.TrueForAll(triangle, corner => Plane.DotCoordinate(plane, vertices[corner].Position) < 0)))
            .SelectMany(triangle => triangle);
    }

    /// <param name="isMeasured">See <see cref="Mesh.IsMeasured"/>.</param>
    /// <param name="lightDetail">See <see cref="Mesh.LightDetail"/>.</param>
    /// <param name="gap">See <see cref="Mesh.Gap"/>.</param>
    /// <param name="room">See <see cref="Mesh.Room"/>.</param>
    /// <param name="core">See <see cref="Mesh.Core"/>.</param>
    /// <param name="spare">See <see cref="Mesh.Spare"/>.</param>
    public Mesh Build(string name, bool isMeasured = true, float lightDetail = 1, float gap = 0, float room = 0, Mesh? core = null, float spare = 0) =>
        new(name, [.. vertices], [.. parts.Select(part => part.ToArray())])
        {
            IsMeasured = isMeasured, LightDetail = lightDetail, Gap = gap, Room = room, HasBlades = HasBlades, Core = core, Spare = spare,
            Coarse = error > 0 ? new CoarseParts([.. coarse.Select(part => part.ToArray())], error) : null,
        };
}
