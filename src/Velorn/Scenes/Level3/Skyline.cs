namespace Velorn.Scenes.Level3;

/// <summary>
/// Common parts of the chapter: the sea of clouds, and houses that stand in it. Places are the middle of the
/// roof.
/// </summary>
internal static class Skyline
{
    /// <summary>The height of the clouds, and the lower end of the houses.</summary>
    public const float Cloud = -9, Foot = -22;

    private static readonly Vector3 middle = new(0, 0, 320);

    /// <summary>Where the second half of the way begins, heading north.</summary>
    public static readonly Vector3 Harbour = new(0, 0, 340);

    /// <summary>The lighthouse's foot, visible from every roof.</summary>
    public static readonly Vector3 Lighthouse = new(0, 0, 640);

    /// <summary>In the red gallery, from which nobody can look north.</summary>
    private static readonly Vector3 halfWay = new(44, 0, 150);

    public static readonly Colour SunLight = Palette.Hex("FFF1D6");

    /// <summary>Walls.</summary>
    public static readonly Material Chalk = Wall("Chalk", "D8CFBC");

    /// <summary>Those of single houses, so that one knows them from afar.</summary>
    public static readonly Material RoseWall = Even(Wall("Rose wall", "D2A38C")), SageWall = Even(Wall("Sage wall", "A9BC9E"));

    /// <summary>Roofs to walk on.</summary>
    public static readonly Material Slabs = Paving.Dress("Slabs", "D8CEBA");

    /// <summary>Sheets of weathered copper on sloping roofs.</summary>
    public static readonly Material Copper = Surfaces.Paint.Dress(new Material("Copper") { Colour = Palette.Hex("6E9A94"), Smoothness = 0.3f }, 2);

    /// <summary>Of houses that one only sees from outside.</summary>
    private static readonly Material outerChalk = Even(Chalk), farCopper = Even(Copper),
        clayTiles = Surfaces.Paint.Dress(new Material("Clay tiles") { Colour = Palette.Hex("A8654A"), Smoothness = 0.15f, IsEven = true }, 2);

    /// <summary>Of a roof's thin edges. Polished, they would glare in the sun as white dashes.</summary>
    private static readonly Material dullBrass = Dull("Dull brass", "A87438"), lip = Dull("Lip", "3C6068");

    private const float DepthOfNight = 78;

    /// <summary>The neighbours, in so many pieces from the chapter's start to its end. From each roof one sees most of them, so several are drawn as one.</summary>
    private const int Pieces = 8, NeighboursInPiece = 8, DrawnTogether = 4;

    /// <summary>From one window to the next, up and to the side.</summary>
    private const float Storey = 4.2f, Between = 1.9f;

    /// <summary>So far before their walls are the neighbours' windows. Any closer, they would have the same depth from afar, and break into dashes.</summary>
    private const float Before = 0.2f;

    private static readonly Texture fading = Surfaces.Make("Fading", (_, v) => new SurfacePoint(MathF.Pow(Smoothing.SmoothStep(0.94f, 0.03f, v), 1.5f), 0, 1), 128).Colour;

    /// <summary>
    /// What is left of the haze without a sky: it lies along the horizon, and whatever is far away gets lost in it. The depth below is black,
    /// and takes on just as much of the haze as whatever stands in it.
    /// </summary>
    public static readonly Material NightSky = new("Night sky") { Shading = Shading.Sky, Colour = Colour.Black, Emission = Palette.Hex("0B202A") };

    private static readonly Material depth = new("Depth") { Colour = Colour.Black, Smoothness = 0, IsEven = true, HasReflections = false, HasHighlights = false };

    private static readonly Material litWindow = new("Lit window") { Shading = Shading.Unlit, Colour = Palette.Hex("E09A48") };

    /// <summary>Somebody is at home. Paler than what shows the way.</summary>
    private static readonly Material litSlit = new("Lit slit") { Shading = Shading.Unlit, Colour = Palette.Hex("F2BE78") };

    private static readonly Material slit = new("Slit") { Colour = Palette.Hex("2C454E"), Smoothness = 0.7f };

    public static void SetAir(World world) => Sky.Build(world, Daytime.LateSun, middle).Skyline(middle, from: 420, to: 800, count: 90);

    /// <summary>
    /// Leaves out what lies inside a house of the second half until the player has come as far as the gallery: from the first
    /// roofs it is hidden.
    /// </summary>
    public static void ShowsInsideLater(this SceneObject house, Vector3 from, Vector3 to) =>
        house.ShowsInsideWithin(Vector3.Distance(house.ToWorld((from + to) / 2), halfWay), from, to);

    /// <summary>Falling into the clouds leads back to the last safe place.</summary>
    public static void BuildSea(SceneObject level)
    {
        Volumes.Abyss(level.Group("KillZones"), new(-200, Cloud - 6, -100), new(200, Cloud - 2.5f, 760));
        BuildNeighbours(level);
    }

    private static float Random(int piece, int house, int which) => TileNoise.Hash(piece * 100 + house, which, 12);

    /// <summary>The middle of a neighbour's roof, its size, and on which side of the way it stands.</summary>
    private static (Vector3 At, Vector3 Size, int Side) Neighbour(int piece, int house)
    {
        float Random(int which) => Skyline.Random(piece, house, which);
        var side = house % 2 == 0 ? -1 : 1;
        var away = 62 + 150 * Random(1) + (side > 0 ? 42 : 0);
        var top = -5 + 13 * Random(2) * Random(2) + away * 0.03f;
        return (new(side * away, top, -60 + 720f * (piece + Random(3)) / Pieces), new(8 + 10 * Random(4), top - Foot, 8 + 12 * Random(5)), side);
    }

    /// <summary>In the night some of the neighbours' windows are lit, on the sides that one sees from the lighthouse and from the train.</summary>
    public static void LightWindows(SceneObject night)
    {
        var lit = new MeshBuilder();
        for (var piece = 0; piece < Pieces; piece++)
        {
            for (var house = 0; house < NeighboursInPiece; house++)
            {
                var (at, size, side) = Neighbour(piece, house);
                foreach (var (wide, deep, yaw) in (ReadOnlySpan<(float, float, float)>)[(size.Z, size.X, side * 90), (size.X, size.Z, 180)])
                {
                    var turn = Angles.FromEuler(0, yaw, 0);
                    for (var (x, column) = (1 - wide / 2, 0); x < wide / 2 - 0.6f; x += Between, column++)
                    {
                        for (var row = 0; row * Storey < size.Y - 4; row++)
                        {
                            if (TileNoise.Hash(piece * 100 + house, column * 20 + row, (int)yaw) < 0.2f)
                                lit.Add(Shapes.Panel(0.5f, 1.7f), at + Vector3.Transform(new Vector3(x, -2.4f - row * Storey, -deep / 2 - 1.5f * Before), turn), turn);
                        }
                    }
                }
            }
        }
        night.Fine("Lit windows", lit.Build("Lit windows", isMeasured: false), [litWindow]);
    }

    /// <summary>Houses on both sides of the way, too far away to fly to.</summary>
    private static void BuildNeighbours(SceneObject level)
    {
        for (var first = 0; first < Pieces; first += DrawnTogether)
        {
            MeshBuilder houses = new(), feet = new(), roofs = new(), tiled = new(), dark = new(), lit = new();
            for (var house = 0; house < DrawnTogether * NeighboursInPiece; house++)
            {
                var (piece, i) = (first + house / NeighboursInPiece, house % NeighboursInPiece);
                var (at, size, side) = Neighbour(piece, i);
                // In two, like the houses on the way.
                const float Dry = Cloud + 0.01f;
                houses.Box(at with { Y = (at.Y + Dry) / 2 }, size with { Y = at.Y - Dry });
                feet.Box(at with { Y = (Dry + Foot) / 2 }, size with { Y = Dry - Foot });
                AddTop(houses, i % 3 == 0 ? roofs : tiled, at, size, Random(piece, i, 6), Random(piece, i, 7));
                for (var row = 0; row < 2; row++)
                {
                    for (var x = 1 - size.Z / 2; x < size.Z / 2 - 0.6f; x += Between)
                        (TileNoise.Hash(piece * 100 + i, row, (int)(x * 10)) < 0.25f ? lit : dark).Add(Shapes.Panel(0.5f, 2.2f), at + new Vector3(-side * (size.X / 2 + Before), -2.4f - row * Storey, x), Angles.FromEuler(0, side * 90, 0));
                }
            }
            level.Fine("Neighbours", houses.Build("Neighbours", isMeasured: false), [outerChalk]);
            level.Fine("Neighbours' feet", feet.Build("Neighbours' feet", isMeasured: false), [outerChalk]);
            roofs.NextPart().Add(tiled.Build("Tiled roofs"), default);
            level.Fine("Neighbours' roofs", roofs.Build("Neighbours' roofs", isMeasured: false), [farCopper, clayTiles]);
            level.Fine("Neighbours' slits", dark.Build("Neighbours' slits", isMeasured: false), [slit]);
            level.Fine("Neighbours' lamps", lit.Build("Neighbours' lamps", isMeasured: false), [litSlit]).IsDaylight();
        }
    }

    /// <summary>A gable, a flat roof with a chimney, or a turret.</summary>
    private static void AddTop(MeshBuilder walls, MeshBuilder roofs, Vector3 at, Vector3 size, float kind, float place)
    {
        var (x, z) = (size.X / 2 + 0.4f, size.Z / 2 + 0.4f);
        if (kind < 0.45f)
        {
            Vector3 left = new(-x, 0, 0), right = new(x, 0, 0), front = new(0, 0, -z), back = new(0, 0, z), ridge = new(0, x * 1.1f, 0);
            roofs.Polygon(at + left + back, at + ridge + back, at + ridge + front, at + left + front);
            roofs.Polygon(at + right + front, at + ridge + front, at + ridge + back, at + right + back);
            roofs.Polygon(at + left + front, at + ridge + front, at + right + front);
            roofs.Polygon(at + right + back, at + ridge + back, at + left + back);
            return;
        }
        walls.Box(at + new Vector3(0, 0.2f, 0), new(2 * x, 0.4f, 2 * z));
        var high = 3 + 9 * kind * place;
        var stack = at + new Vector3(x * (place - 0.5f), 0, z * 0.5f);
        walls.Box(stack + new Vector3(0, high / 2, 0), kind < 0.8f ? new(1.5f, high, 1.5f) : new(3.6f, high, 3.6f));
        if (kind >= 0.8f)
            roofs.Add(Forms.Turned("Spire", 8, new(0.001f, 5), new(2.9f, 0)), stack + new Vector3(0, high, 0), Angles.FromEuler(0, 22.5f, 0));
    }

    /// <summary>
    /// A house to land on: a flat roof with a thin brass edge, and walls with slits that reach down into
    /// the clouds.
    /// </summary>
    /// <param name="at">The middle of the roof.</param>
    /// <param name="size">Its width and length.</param>
    public static SceneObject House(SceneObject parent, string name, Vector3 at, Vector2 size, float yaw = 0, Material? walls = null, Paving.Field? field = null)
    {
        const float Over = 0.3f;
        var house = parent.Group(name, at, yaw);
        var (x, z) = (size.X / 2, size.Y / 2);
        Slab(house, default, size, field);
        // In two, as what reaches into the clouds costs more to draw: down to the last joint above them, and from there.
        var dry = -SlabHeight - MathF.Floor((at.Y - SlabHeight - Cloud) / Board) * Board;
        house.Block("Walls", new(Over - x, dry, Over - z), new(x - Over, -SlabHeight, z - Over), walls ?? outerChalk, 0).Finely(0.3f);
        house.Block("Foot", new(Over - x, Foot - at.Y, Over - z), new(x - Over, dry, z - Over), walls ?? outerChalk, 0).Finely(0.3f);
        AddSlits(house, size - new Vector2(2 * Over), Cloud - at.Y, -SlabHeight, litPart: 0.2f);
        return house;
    }

    private const float SlabHeight = 0.4f;

    /// <summary>The height of a board in the walls' concrete.</summary>
    private const float Board = 1.8f;

    /// <summary>Only a roof.</summary>
    public static void Slab(SceneObject house, Vector3 at, Vector2 size, Paving.Field? field = null)
    {
        var (x, z) = (size.X / 2, size.Y / 2);
        var roof = house.Block("Roof", at + new Vector3(-x, -SlabHeight, -z), at + new Vector3(x, 0, z), Slabs, 0.04f).SnowsIn();
        if (field is { } tiles)
            Paving.Lay(roof, tiles);
        // The whole way around in one piece each: from the first roof one sees those of a dozen others.
        MeshBuilder edge = new(), gutters = new(), lips = new();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            edge.Box(new(0, -0.1f, side * z), new(2 * x, 0.06f, 0.03f)).Box(new(side * x, -0.1f, 0), new(0.03f, 0.06f, 2 * z));
            AddGutter(gutters, lips, new(0, 0, side * z), 2 * x, side > 0 ? 0 : 180);
            AddGutter(gutters, lips, new(side * x, 0, 0), 2 * z, side * 90);
        }
        house.Fine("Edge", edge.Build("Edge", isMeasured: false), [dullBrass], at);
        Gutters(house, gutters, lips, at);
    }

    /// <summary>
    /// Without the clouds one sees that the houses end below them. In the night all their walls go on, down into the dark.
    /// </summary>
    public static void BuildDepths(SceneObject level, SceneObject night)
    {
        // What is lower is the foot of a mast.
        const float Near = 0.05f, Lowest = 1;
        // Above their ends, as far as one sees.
        night.Fine("Depth", Shapes.Plane(2 * Sky.FarPlane, 2 * Sky.FarPlane), [depth], middle with { Y = 12 - DepthOfNight + Foot });
        var faded = new Dictionary<Material, Material>();
        foreach (var house in level.GetAllInChildren<MeshRenderer>(includeInactive: true))
        {
            if (house.Mesh is not { } mesh || house.Material is not { IsTransparent: false } material || MathF.Abs(house.Bounds.Min.Y - Foot) > Near || house.Bounds.Size.Y < Lowest)
                continue;
            var (walls, place) = (new MeshBuilder(), house.Object.WorldMatrix);
            var corners = mesh.Vertices.Select(corner => Vector3.Transform(corner.Position, place)).ToArray();
            var goesOn = false;
            foreach (var triangle in mesh.Parts.SelectMany(part => part).Chunk(3))
            {
                // Of those that stand on the lower edge, each goes on below its side.
                for (var i = 0; i < 3; i++)
                {
                    Vector3 a = corners[triangle[i]], b = corners[triangle[(i + 1) % 3]], top = corners[triangle[(i + 2) % 3]];
                    if (MathF.Max(a.Y, b.Y) > Foot + Near || top.Y < Foot + Near)
                        continue;
                    walls.Rectangle(b, a - b, new(0, -DepthOfNight, 0));
                    goesOn = true;
                }
            }
            if (!goesOn)
                continue;
            if (!faded.TryGetValue(material, out var dark))
                faded[material] = dark = Fading(material);
            night.Fine("Depths", walls.Build("Depths", isMeasured: false), [dark]);
        }
    }

    /// <summary>The same wall, which gets lost in the dark. The texture's ends meet, so it begins and stops a little beside them.</summary>
    private static Material Fading(Material wall) => new("Fading wall")
    {
        // Concrete has a little less than its full colour.
        Colour = wall.Texture == null ? wall.Colour : wall.Colour * 0.94f, Metal = wall.Metal, Smoothness = 0, HasReflections = false, HasHighlights = false,
        // The same all along, so that it stays fine from afar.
        Texture = fading, TextureScale = new(0, 0.96f / DepthOfNight), TextureOffset = new(0, 0.02f),
    };

    /// <summary>A dark line that shows from above where a roof ends: pale slabs don't stand out from the clouds.</summary>
    /// <param name="lips">Its upright edge, which is never thinner than a pixel: from far and low, the rest of it would break into dashes.</param>
    /// <param name="at">The middle of the edge.</param>
    /// <param name="yaw">Where it looks out.</param>
    public static void AddGutter(MeshBuilder gutters, MeshBuilder lips, Vector3 at, float length, float yaw)
    {
        const float Wide = 0.28f, High = 0.07f, Top = 0.012f, Out = 0.01f, Lip = 0.03f;
        var turn = Angles.FromEuler(0, yaw, 0);
        Vector3 Turned(float x, float y, float z) => Vector3.Transform(new Vector3(x, y, z), turn);
        // Only its top and its outer side: the inner one is so low that it would be dashed from afar.
        gutters.Rectangle(at + Turned(-length / 2, Top, Out), Turned(length, 0, 0), Turned(0, 0, -Wide))
            .Rectangle(at + Turned(length / 2, Top, Out), Turned(-length, 0, 0), Turned(0, -High, 0));
        lips.Add(Shapes.Box(length, Lip, Lip), at + Turned(0, Top + Lip / 2, Out - Lip / 2), turn);
    }

    public static void Gutters(SceneObject roof, MeshBuilder gutters, MeshBuilder lips, Vector3 at = default)
    {
        roof.Fine("Gutters", gutters.Build("Gutters", isMeasured: false), [slit], at);
        roof.Fine("Lips", lips.Build("Lips", isMeasured: false), [lip], at);
    }

    private static Material Wall(string name, string colour) =>
        Surfaces.BoardedConcrete.Dress(new Material(name) { Colour = Palette.Hex(colour), Smoothness = 0.25f }, 3.6f);

    private static Material Even(Material near)
    {
        var far = near.Copy();
        far.IsEven = true;
        return far;
    }

    private static Material Dull(string name, string colour) =>
        new(name) { Colour = Palette.Hex(colour), Smoothness = 0.2f, HasHighlights = false, HasReflections = false };

    /// <summary>Rows of slits all around, from the top down to the clouds.</summary>
    /// <param name="isBlank">Where in the house there are none.</param>
    /// <param name="litPart">So many of them have a lamp behind them, as long as it is day.</param>
    public static void AddSlits(SceneObject house, Vector2 size, float bottom, float top, Predicate<Vector3>? isBlank = null, float litPart = 0)
    {
        const float High = 2.2f;
        MeshBuilder slits = new(), lit = new();
        var seed = (int)(house.Position.X * 3 + house.Position.Z * 7);
        for (var side = 0; side < 4; side++)
        {
            var turn = Angles.FromEuler(0, side * 90, 0);
            var (wide, deep) = side % 2 == 0 ? (size.X, size.Y) : (size.Y, size.X);
            var count = (int)((wide - 1.6f) / Between);
            for (var y = top - 1 - High / 2; y > bottom; y -= Storey)
            {
                for (var i = 0; i <= count; i++)
                {
                    var at = Vector3.Transform(new Vector3((i - count / 2f) * Between, y, -deep / 2 - 0.01f), turn);
                    if (isBlank?.Invoke(at) != true)
                        (TileNoise.Hash(side * 50 + i, (int)y, seed) < litPart ? lit : slits).Add(Shapes.Panel(0.42f, High), at, turn);
                }
            }
        }
        house.Fine("Slits", slits.Build("Slits", isMeasured: false), [slit]);
        if (litPart > 0)
            house.Fine("Lit slits", lit.Build("Lit slits", isMeasured: false), [litSlit]).IsDaylight();
    }
}
