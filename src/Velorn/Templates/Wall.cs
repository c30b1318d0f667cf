namespace Velorn.Templates;

/// <summary>A hole in a wall: its middle along the wall, its lower edge above the wall's foot, and its size.</summary>
public readonly record struct Opening(float Along, float Bottom, float Width, float Height);

/// <summary>A straight wall with openings, seen from both sides and solid where it is.</summary>
public static class Wall
{
    public const float Thickness = 0.3f;

    /// <summary>Of brass, on a lining.</summary>
    private const float LongestLine = 6;

    /// <summary>Stands between two points of a plan (x, z), its middle on the line between them.</summary>
    public static SceneObject Build(SceneObject parent, string name, Vector2 from, Vector2 to, float bottom, float top,
        Material material, float thickness = Thickness, params Opening[] openings)
    {
        var way = to - from;
        var size = new Vector2(way.Length(), top - bottom);
        var across = Cuts(size.X, openings, hole => (hole.Along - hole.Width / 2, hole.Along + hole.Width / 2));
        var up = Cuts(size.Y, openings, hole => (hole.Bottom, hole.Bottom + hole.Height));
        var solid = new bool[across.Length - 1, up.Length - 1];
        for (var x = 0; x < across.Length - 1; x++)
            for (var y = 0; y < up.Length - 1; y++)
                solid[x, y] = !openings.Any(hole => IsInside(hole, (across[x] + across[x + 1]) / 2, (up[y] + up[y + 1]) / 2));

        var wall = parent.Detail(name, Shape(across, up, solid, thickness), material, new Vector3(from.X, bottom, from.Y),
            new Vector3(0, -MathF.Atan2(way.Y, way.X) * Angles.ToDegrees, 0));
        AddColliders(wall, across, up, solid, thickness);
        return wall;
    }

    /// <summary>Stands out from a wall into the room. Its foot's middle is at the wall, and it points against its z axis.</summary>
    public static SceneObject Rib(SceneObject parent, Vector3 at, float yaw, Vector3 size, float lightDetail = 1)
    {
        // Without a cut edge, a lit side that is seen aslant would be a row of dashes beside the dark front.
        var rib = parent.Detail("Rib", Forms.Rib(size.X, size.Y, size.Z, lightDetail, MathF.Min(0.1f, size.X * 0.2f)), Palette.Bone, at, new(0, yaw, 0));
        rib.Add<BoxCollider>(solid => (solid.Centre, solid.Size) = (new(0, size.Y / 2, -size.Z / 2), size));
        return rib;
    }

    /// <summary>
    /// A dark foot with a thin brass line, along one side of a wall. Seen from the room, it runs from left to right.
    /// </summary>
    public static void Skirt(SceneObject parent, Vector2 from, Vector2 to, float floor = 0) =>
        Lining(parent, from, to, floor, 0.42f, Palette.DarkTeal);

    /// <summary>The same up to the hip, of screwed-on plates: for corridors, where the eye comes close.</summary>
    public static void Wainscot(SceneObject parent, Vector2 from, Vector2 to, float floor = 0) =>
        Lining(parent, from, to, floor, 1, Palette.Plates);

    private static void Lining(SceneObject parent, Vector2 from, Vector2 to, float floor, float height, Material material)
    {
        // A lower or a polished line would be dashed from afar.
        const float Depth = 0.05f, High = 0.04f;
        var way = to - from;
        var lining = parent.Group("Lining", new Vector3(from.X, floor, from.Y), -MathF.Atan2(way.Y, way.X) * Angles.ToDegrees);
        var middle = way.Length() / 2;
        lining.Detail("Foot", Shapes.Box(way.Length(), height, Depth), material, new Vector3(middle, height / 2, -Depth / 2));
        // Each piece mirrors what is around its middle: that must not colour a whole corridor's line. Their light runs on from one to the
        // next. With one light each they would meet in the middle of a wall, one dark above and one bright.
        var pieces = Math.Max(1, (int)(way.Length() / LongestLine));
        var length = way.Length() / pieces;
        for (var i = 0; i < pieces; i++)
        {
            var line = lining.Detail("Line", Shapes.Box(length, High, Depth + 0.015f), Palette.WornBrass, new Vector3((i + 0.5f) * length, height + High / 2, -Depth / 2));
            line.Get<MeshRenderer>()!.CastsShadows = false;
        }
    }

    private static bool IsInside(Opening hole, float along, float height) =>
        MathF.Abs(along - hole.Along) < hole.Width / 2 && height > hole.Bottom && height < hole.Bottom + hole.Height;

    private static float[] Cuts(float length, Opening[] openings, Func<Opening, (float, float)> edges)
    {
        var cuts = new SortedSet<float> { 0, length };
        foreach (var hole in openings)
        {
            var (start, end) = edges(hole);
            cuts.Add(Math.Clamp(start, 0, length));
            cuts.Add(Math.Clamp(end, 0, length));
        }
        return [.. cuts];
    }

    /// <summary>How far its upper edges lie below its faces: what is laid flush with them, a floor or a roof, would flicker.</summary>
    private const float Settled = 0.006f;

    /// <summary>Both faces as one grid each, so that light and texture run on around the openings.</summary>
    private static Mesh Shape(float[] across, float[] up, bool[,] solid, float thickness)
    {
        var build = new MeshBuilder();
        int columns = across.Length, rows = up.Length;
        float length = across[^1], height = up[^1], half = thickness / 2;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var first = -1;
            for (var y = 0; y < rows; y++)
            {
                for (var x = 0; x < columns; x++)
                {
                    var uv = new Vector2(side < 0 ? across[x] : length - across[x], height - up[y]);
                    var at = build.Vertex(new Vector3(across[x], up[y], half * side), new Vector3(0, 0, side), uv);
                    first = first < 0 ? at : first;
                }
            }
            for (var y = 0; y < rows - 1; y++)
            {
                for (var x = 0; x < columns - 1; x++)
                {
                    if (!solid[x, y])
                        continue;
                    int low = first + y * columns + x, high = low + columns;
                    if (side < 0)
                        build.Quad(high, high + 1, low + 1, low);
                    else
                        build.Quad(high + 1, high, low, low + 1);
                }
            }
        }

        // Where a solid piece ends, its edge shows.
        bool At(int x, int y) => x >= 0 && y >= 0 && x < columns - 1 && y < rows - 1 && solid[x, y];
        var through = new Vector3(0, 0, thickness);
        for (var x = 0; x < columns; x++)
        {
            for (var y = 0; y < rows; y++)
            {
                var corner = new Vector3(across[x], up[y], -half);
                if (y < rows - 1 && At(x - 1, y) != At(x, y))
                {
                    var top = new Vector3(across[x], up[y + 1], -half);
                    // Down to the sill, which is settled: through a gap one would see the dark as a row of dots.
                    var down = corner - top - new Vector3(0, At(x - 1, y - 1) && At(x, y - 1) ? Settled : 0, 0);
                    if (At(x - 1, y))
                        build.Rectangle(top, through, down);
                    else
                        build.Rectangle(top + through, -through, down);
                }
                if (x < columns - 1 && At(x, y - 1) != At(x, y))
                {
                    var right = new Vector3(across[x + 1] - across[x], 0, 0);
                    if (At(x, y - 1))
                        build.Rectangle(corner + through - new Vector3(0, Settled, 0), right, -through);
                    else
                        build.Rectangle(corner, right, through);
                }
            }
        }
        return build.Build("Wall");
    }

    private static void AddColliders(SceneObject wall, float[] across, float[] up, bool[,] solid, float thickness)
    {
        for (var x = 0; x < across.Length - 1; x++)
        {
            for (var y = 0; y < up.Length - 1; y++)
            {
                if (!solid[x, y])
                    continue;
                var bottom = up[y];
                while (y + 1 < up.Length - 1 && solid[x, y + 1])
                    y++;
                var low = new Vector3(across[x], bottom, -thickness / 2);
                var high = new Vector3(across[x + 1], up[y + 1], thickness / 2);
                wall.Add<BoxCollider>(collider => (collider.Centre, collider.Size) = ((low + high) / 2, high - low));
            }
        }
    }
}
