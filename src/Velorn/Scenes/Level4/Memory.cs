namespace Velorn.Scenes.Level4;

/// <summary>
/// Common parts of the chapter's rooms: dark violet and teal materials, oversized doors, and one warm
/// lamp in each room.
/// </summary>
internal static class Memory
{
    /// <summary>The scale of doors and furniture.</summary>
    public const float Scale = 1.3f;

    public const float DoorWidth = 2.2f, DoorHeight = 3.3f;

    /// <summary>Light at dusk, behind windows and in cracks.</summary>
    public static readonly Colour DuskLight = Palette.Hex("8E86C8");

    /// <summary>Faded wallpaper with narrow stripes and small flowers.</summary>
    public static readonly Material Paper = Surfaces.Make("Wallpaper", (u, v) =>
    {
        var stripe = Smoothing.SmoothStep(0.3f, 0.5f, MathF.Abs(MathF.Sin(u * MathF.PI * 8)));
        // Every second row is shifted.
        float column = u * 4, x = column - MathF.Floor(column) - 0.5f, row = v * 4 + (int)column % 2 * 0.5f, y = row - MathF.Floor(row) - 0.5f;
        var petals = 0.12f + 0.05f * MathF.Cos(5 * MathF.Atan2(y, x));
        var flower = Smoothing.SmoothStep(0.02f, -0.02f, MathF.Sqrt(x * x + y * y) - petals);
        var stain = TileNoise.Cloud(u, v, 3, 4, 71);
        return new SurfacePoint(0.84f + 0.07f * stripe + 0.16f * flower + 0.07f * stain, flower * 0.0004f, 0.8f + 0.2f * stain);
    }, 512).Dress(Paint("Wallpaper", "514878", 0.22f), 1.6f);

    /// <summary>Wallpaper that hasn't faded.</summary>
    public static readonly Material DarkPaper = Surfaces.Plaster.Dress(Paint("Dark paper", "3A3348", 0.2f), 3);

    /// <summary>Painted boards on the lower part of walls and around doors.</summary>
    public static readonly Material Panelling = Surfaces.Paint.Dress(Paint("Panelling", "2F4B60", 0.4f), 1.2f);

    public static readonly Material Boards = Natural.DarkWood;

    public static readonly Material Shade = Palette.Glowing("Lamp shade", Palette.Hex("FF9A48"), 1.1f);

    public static RoomLook Look => new() { Walls = Paper, Floor = Boards, Ceiling = DarkPaper, Lining = Lining.None };

    public static Way WayIn(float at = 0) => Way.Hole(Side.South, at, 0, DoorWidth, DoorHeight);

    public static Way WayOut(Side side, float at, float bottom = 0) => Way.Hole(side, at, bottom, DoorWidth, DoorHeight);

    /// <summary>
    /// A wooden frame around the passage between two rooms, seen from the one that is entered. Its amber line shows that it
    /// leads on.
    /// </summary>
    public static void Frame(SceneObject room, Vector3 at = default, float yaw = 0, bool isLit = true)
    {
        const float Post = 0.2f, Depth = Wall.Thickness + 0.05f, Half = DoorWidth / 2;
        var frame = room.Group("Tall frame", at - Vector3.Transform(new(0, 0, Wall.Thickness), Angles.FromEuler(0, yaw, 0)), yaw);
        // A lining in the hole, and a casing on each wall.
        const float Inner = Half - 0.06f, Head = DoorHeight - 0.06f, Outer = Half + Post, Top = DoorHeight + Post, Thick = Wall.Thickness, Within = 0.02f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            frame.Detail("Lining", Shapes.Box(Half + Within - Inner, DoorHeight + Within, 2 * Thick), Panelling, new(side * (Inner + Half + Within) / 2, (DoorHeight + Within) / 2, 0));
            frame.Barrier("Post", new(side * Inner, 0, -Depth), new(side * Outer, Top, Depth));
            // Its shadow would be a black edge on the wall.
            frame.Detail("Casing", Casing(new(Inner, Head), new(Outer, Top), Depth - Thick), Panelling, new(0, 0, side * Thick), new(0, side > 0 ? 180 : 0, 0)).Get<MeshRenderer>()!.CastsShadows = false;
        }
        frame.Detail("Lining", Shapes.Box(2 * Inner, DoorHeight + Within - Head, 2 * Thick), Panelling, new(0, (Head + DoorHeight + Within) / 2, 0));
        frame.Barrier("Lintel", new(-Inner, Head, -Depth), new(Inner, Top, Depth));
        if (!isLit)
            return;
        const float Line = 0.045f;
        var middle = new Vector2(Inner + Outer, Head + Top) / 2;
        foreach (var face in (ReadOnlySpan<int>)[-1, 1])
        {
            var (front, turn) = (face * (Depth + 0.006f), new Vector3(0, face > 0 ? 180 : 0, 0));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                frame.Detail("Line", Shapes.Panel(Line, middle.Y), Palette.Amber, new(side * middle.X, middle.Y / 2, front), turn);
            frame.Detail("Line", Shapes.Panel(2 * middle.X + Line, Line), Palette.Amber, new(0, middle.Y, front), turn);
        }
        frame.Shine(new(0, DoorHeight - 0.7f, 0), Palette.AmberLight, 0.6f, 5, 0.6f);
    }

    /// <summary>
    /// Around a door, on the wall that someone who looks along z sees: its front and the sides in the opening. Its outer sides would be too
    /// narrow for their light, and black lines that break into dashes from afar.
    /// </summary>
    /// <param name="inner">Half the opening's width, and its height.</param>
    /// <param name="outer">The same for the casing.</param>
    private static Mesh Casing(Vector2 inner, Vector2 outer, float deep)
    {
        Vector3 up = new(0, inner.Y, 0), forwards = new(0, 0, -deep), across = new(2 * inner.X, 0, 0);
        Vector3 left = new(-inner.X, inner.Y, 0), right = left + across, post = new(outer.X - inner.X, 0, 0), head = new(0, outer.Y - inner.Y, 0);
        return new MeshBuilder().Rectangle(left + head - post + forwards, post, -up - head).Rectangle(right + head + forwards, post, -up - head)
            .Rectangle(left + head + forwards, across, -head)
            .Rectangle(left + forwards, -forwards, -up).Rectangle(right, forwards, -up).Rectangle(left + forwards, across, -forwards).Build("Casing");
    }

    /// <summary>A door with two wings in such a frame. The way leads along its z axis.</summary>
    public static PorteScript Door(SceneObject room, Vector3 at, float yaw = 0) =>
        WoodenDoors.Build(room, at, yaw, DoorWidth - 0.12f, DoorHeight - 0.06f, Panelling, Palette.SoftAmber);

    /// <summary>Boards along a wall, with a rail. Seen from the room, they run from left to right.</summary>
    public static void Wainscot(SceneObject room, Vector2 from, Vector2 to)
    {
        const float Height = 1.3f;
        // They end at the rail's lower edge: between two surfaces inside it, the wall's light would fail in places.
        const float High = Height - 0.038f;
        var way = to - from;
        var boards = room.Group("Panelling", new(from.X, 0, from.Y), -MathF.Atan2(way.Y, way.X) * Angles.ToDegrees);
        boards.Detail("Board", Shapes.Box(way.Length(), High, 0.05f), Panelling, new(way.Length() / 2, High / 2, -0.025f));
        boards.Detail("Foot", Foot(way.Length()), Panelling);
        boards.Detail("Rail", Forms.Rail(way.Length(), 0.08f, 0.1f, 0.02f), Natural.DarkWood, new(way.Length() / 2, Height, -0.05f));
    }

    /// <summary>Along the floor, from its left end. It slopes to the boards: an upper side and ends would be too narrow for their light, and black.</summary>
    private static Mesh Foot(float length)
    {
        const float High = 0.27f, Boards = -0.049f, Front = -0.08f, Slope = 0.03f;
        Vector3 left = new(0, High, Boards), right = new(length, High, Boards), innerLeft = new(Slope, High - Slope, Front), innerRight = new(length - Slope, High - Slope, Front);
        Vector3 Down(Vector3 at) => at with { Y = 0 };
        return new MeshBuilder().Polygon(innerLeft, innerRight, Down(innerRight), Down(innerLeft)).Polygon(left, right, innerRight, innerLeft)
            .Polygon(left, innerLeft, Down(innerLeft), Down(left)).Polygon(innerRight, right, Down(right), Down(innerRight)).Build("Foot");
    }

    /// <summary>Four blocks around a hole. All corners are on the plan (x, z).</summary>
    public static void Around(Vector2 low, Vector2 high, Vector2 holeLow, Vector2 holeHigh, Action<Vector2, Vector2> lay)
    {
        lay(low, new(high.X, holeLow.Y));
        lay(new(low.X, holeHigh.Y), high);
        lay(new(low.X, holeLow.Y), new(holeLow.X, holeHigh.Y));
        lay(new(holeHigh.X, holeLow.Y), new(high.X, holeHigh.Y));
    }

    private static Material Paint(string name, string colour, float smoothness) => new(name) { Colour = Palette.Hex(colour), Smoothness = smoothness };
}
