namespace Velorn.Templates;

/// <summary>Round shapes that the engine's list lacks.</summary>
public static class Forms
{
    /// <summary>A flat square that shows the whole of a texture once.</summary>
    /// <param name="wall">The way from its middle to a wall, behind which nothing of it is to be seen.</param>
    public static Mesh Picture(float size, Vector3 wall = default)
    {
        var sheet = Shapes.Plane(size, size);
        return new("Picture", [.. sheet.Vertices.Select(corner =>
        {
            var place = new Vector3(Cut(corner.Position.X, wall.X), 0, Cut(corner.Position.Z, wall.Z));
            return corner with { Position = place, Uv = new Vector2(place.X, -place.Z) / size + new Vector2(0.5f) };
        })], [.. sheet.Parts]);

        static float Cut(float at, float wall) => wall < 0 ? MathF.Max(at, wall) : wall > 0 ? MathF.Min(at, wall) : at;
    }

    /// <summary>
    /// A bevelled rail along a wall. Its lower and upper sides are left out from afar, where they are narrower than a pixel and
    /// would be a dotted line.
    /// </summary>
    public static Mesh Rail(float length, float height, float depth, float bevel)
    {
        var whole = Shapes.BevelledBox(length, height, depth, bevel);
        var inside = height / 2 - 0.001f;
        return new MeshBuilder().From(Seen.Near).Add(whole, default)
            .From(Seen.Afar).Add(whole, default, null, new Plane(Vector3.UnitY, inside), new Plane(-Vector3.UnitY, inside)).Build("Rail");
    }

    /// <summary>
    /// A solid of revolution: an outline (distance from the axis, height) from top to bottom, rotated
    /// around the y axis. Each section of the outline is shaded separately.
    /// </summary>
    public static Mesh Turned(string name, int sides, params ReadOnlySpan<Vector2> outline)
    {
        var build = new MeshBuilder();
        Turn(build, sides, outline);
        return build.Build(name);
    }

    /// <summary>The same for an outline that is a curve: its sections are shaded as one, without an edge between them.</summary>
    public static Mesh TurnedCurve(string name, int sides, params ReadOnlySpan<Vector2> outline)
    {
        var build = new MeshBuilder();
        Turn(build, sides, outline, isCurve: true);
        return build.Build(name);
    }

    private static void Turn(MeshBuilder build, int sides, ReadOnlySpan<Vector2> outline, bool isCurve = false)
    {
        // From afar every second corner is enough.
        var isHalved = sides % 2 == 0 && sides >= 12;
        var aside = 1 - MathF.Cos(MathF.Tau / sides);
        var down = 0f;
        for (var i = 0; i + 1 < outline.Length; i++)
        {
            Vector2 upper = outline[i], lower = outline[i + 1];
            var length = Vector2.Distance(upper, lower);
            var (outAbove, outBelow) = isCurve ? (Out(outline, i - 1, i + 1), Out(outline, i, i + 2)) : (Out(outline, i, i + 1), Out(outline, i, i + 1));
            var widest = MathF.Max(upper.X, lower.X);
            var previous = -1;
            for (var side = 0; side <= sides; side++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * side / sides);
                Vector3 Around(Vector2 point) => new(sin * point.X, point.Y, -cos * point.X);
                var u = MathF.Tau * widest * side / sides;
                var at = build.Vertex(Around(upper), Around(outAbove), new Vector2(u, down));
                build.Vertex(Around(lower), Around(outBelow), new Vector2(u, down + length));
                if (side > 0)
                    build.From(isHalved ? Seen.Near : Seen.Always).Quad(previous, at, at + 1, previous + 1);
                if (isHalved && side > 0 && side % 2 == 0)
                    build.From(Seen.Afar, widest * aside).Quad(at - 4, at, at + 1, at - 3);
                previous = at;
            }
            build.From(Seen.Always);
            // A gap at each edge, or a pattern would run on over it.
            down += length + (isCurve ? 0 : 0.1f);
        }

        static Vector2 Out(ReadOnlySpan<Vector2> outline, int from, int to)
        {
            var along = outline[Math.Min(to, outline.Length - 1)] - outline[Math.Max(from, 0)];
            return Vector2.Normalize(new(-along.Y, along.X));
        }
    }

    /// <summary>
    /// An upright rib that stands out from a wall: its front and sides only. The origin is the middle of its foot at the
    /// wall, and it points backwards (against the z axis).
    /// </summary>
    /// <param name="cut">How much of its edges is cut off.</param>
    public static Mesh Rib(float width, float height, float depth, float lightDetail = 1, float cut = 0)
    {
        var build = new MeshBuilder();
        Vector3 down = new(0, -height, 0), at = new(-width / 2, height, 0);
        foreach (var way in (ReadOnlySpan<Vector3>)[new(0, 0, cut - depth), new(cut, 0, -cut), new(width - 2 * cut, 0, 0), new(cut, 0, cut), new(0, 0, depth - cut)])
        {
            if (way != default)
                build.Rectangle(at, way, down);
            at += way;
        }
        return build.Build("Rib", lightDetail: lightDetail);
    }

    /// <summary>A flat ring with thickness, around the y axis.</summary>
    public static Mesh Ring(float inner, float outer, float height, int sides = 48) =>
        Turned("Ring", sides, new(inner, height / 2), new(outer, height / 2), new(outer, -height / 2), new(inner, -height / 2), new(inner, height / 2));

    /// <summary>An open bowl that stands at its origin.</summary>
    public static Mesh Bowl(float radius, float height)
    {
        const float Thick = 0.012f;
        return Turned("Bowl", 24, new(0.001f, Thick), new(0.5f * radius, 1.4f * Thick), new(radius - Thick, height - 0.004f), new(radius, height), new(0.6f * radius, 0.1f * height), new(0.001f, 0));
    }

    /// <summary>A round plate, its top at zero.</summary>
    public static Mesh Disc(float radius, float height, int sides = 40)
    {
        // A thin one would otherwise cut through what it lies on.
        var bevel = MathF.Min(0.03f, height * 0.6f);
        var build = new MeshBuilder();
        Span<Vector3> top = stackalloc Vector3[sides];
        for (var i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / sides);
            top[i] = new Vector3(sin, 0, cos) * (radius - bevel);
        }
        build.Polygon(top);
        Turn(build, sides, [new(radius - bevel, 0), new(radius, -bevel), new(radius, -height), new(0.001f, -height)]);
        return build.Build("Disc");
    }

    /// <summary>A painted one: flat, and seen from the front only, like <see cref="Shapes.Panel"/>.</summary>
    public static Mesh Spot(float radius, int sides = 48) => new MeshBuilder().Polygon([.. Enumerable.Range(0, sides).Select(i =>
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * i / sides);
        return new Vector3(sin * radius, cos * radius, 0);
    })]).Build("Spot");

    /// <summary>A dented stone around its middle, flat on top, so that one can stand there.</summary>
    public static Mesh Boulder(Vector3 size, int seed, int around = 14, int up = 8)
    {
        var build = new MeshBuilder();
        for (var row = 0; row <= up; row++)
        {
            for (var column = 0; column <= around; column++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * column / around);
                var (high, out2) = MathF.SinCos(MathF.PI * (row / (float)up - 0.5f));
                // All meet in one point above and below.
                var dent = 0.9f + 0.3f * out2 * TileNoise.Spots(column % around / (float)around, row / (float)up, 4, seed + 20);
                var place = new Vector3(sin * out2, MathF.Min(high, 0.62f), cos * out2) * dent * size;
                var vertex = build.Vertex(place, Vector3.Normalize(new Vector3(sin * out2, high, cos * out2) / size), new(column * 0.4f, -row * 0.3f));
                if (row > 0 && column > 0)
                    build.Quad(vertex, vertex - 1, vertex - around - 2, vertex - around - 1);
            }
        }
        return build.Build("Rock");
    }

    /// <summary>A round tube through the points, with a bend at each.</summary>
    public static Mesh Tube(float radius, params ReadOnlySpan<Vector3> points)
    {
        // Ropes and cables are round enough with half as many, from near too.
        var isThin = radius < 0.03f;
        var sides = isThin ? 6 : 12;
        var build = new MeshBuilder();
        var length = 0f;
        var path = Rounded(points, radius * 2.2f);
        var up = MathF.Abs(Vector3.Normalize(path[1] - path[0]).Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY;
        var previous = -1;
        for (var i = 0; i < path.Count; i++)
        {
            var ahead = Vector3.Normalize(path[Math.Min(i + 1, path.Count - 1)] - path[Math.Max(i - 1, 0)]);
            var right = Vector3.Normalize(Vector3.Cross(up, ahead));
            up = Vector3.Cross(ahead, right);
            if (i > 0)
                length += Vector3.Distance(path[i], path[i - 1]);
            var first = -1;
            for (var side = 0; side <= sides; side++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * side / sides);
                var normal = right * cos + up * sin;
                var at = build.Vertex(path[i] + normal * radius, normal, new Vector2(length, MathF.Tau * radius * side / sides));
                first = first < 0 ? at : first;
            }
            for (var side = 0; previous >= 0 && side < sides; side++)
                build.From(isThin ? Seen.Always : Seen.Near).Quad(previous + side, previous + side + 1, first + side + 1, first + side);
            // Six sides are round enough from afar.
            for (var side = 0; previous >= 0 && !isThin && side < sides; side += 2)
                build.From(Seen.Afar, radius * 0.134f).Quad(previous + side, previous + side + 2, first + side + 2, first + side);
            previous = first;
        }
        return build.Build("Tube");
    }

    private static List<Vector3> Rounded(ReadOnlySpan<Vector3> points, float bend)
    {
        const int Steps = 5;
        var path = new List<Vector3> { points[0] };
        for (var i = 1; i < points.Length - 1; i++)
        {
            var before = points[i] + Vector3.Normalize(points[i - 1] - points[i]) * bend;
            var after = points[i] + Vector3.Normalize(points[i + 1] - points[i]) * bend;
            for (var step = 0; step <= Steps; step++)
            {
                var t = step / (float)Steps;
                path.Add(Vector3.Lerp(Vector3.Lerp(before, points[i], t), Vector3.Lerp(points[i], after, t), t));
            }
        }
        path.Add(points[^1]);
        return path;
    }
}
