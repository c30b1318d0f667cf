namespace Velorn.Scenes.Christmas;

/// <summary>
/// The town, north (z) upwards. Walls and houses make one long lane of it that winds its way up; the great fir looks down
/// on all of it from a niche of its own.
/// <code>
///               | fir |
///   |  bells              bells   stair  bells |      6 m
///   |  bells |stair   |     | bells    |       |      3 m
///   |  stair    |     |     |                  |
///   |bells |    | bells     |           bells  |      0 m
///   |-------------- long wall --------------   |
///   |bells  |   bells  start  |   bells  |     |
/// </code>
/// </summary>
internal static class SnowedTown
{
    private const float Half = 18, Middle = 3, Top = 6;

    /// <summary>How far a house stands back behind the fir.</summary>
    private const float Setback = 6;

    private static readonly Material pane = Palette.Glowing("Warm pane", Palette.Hex("FF9640"), 1.5f);
    private static readonly Material stone = Surfaces.Make("Rubble", (u, v) =>
    {
        // Rows of stones, each shifted against the next.
        var row = (int)(v * 8);
        var along = u * 5 + (row % 2 == 0 ? 0 : 0.5f) + 0.12f * TileNoise.Cloud(u, v, 4, 2, 91);
        float x = along - MathF.Floor(along), y = v * 8 - row;
        var on = Smoothing.SmoothStep(0.02f, 0.13f, MathF.Min(MathF.Min(x, 1 - x) * 1.6f, MathF.Min(y, 1 - y)));
        var shade = 0.78f + 0.22f * TileNoise.Hash((int)MathF.Floor(along) % 5, row, 92) + 0.06f * TileNoise.Cloud(u, v, 12, 3, 93);
        return new SurfacePoint(shade * (0.5f + 0.5f * on), on * 0.02f, 0.6f * on);
    }).Dress(new Material("Rubble") { Colour = Palette.Hex("7C7480"), Smoothness = 0.3f }, 3.2f);

    private static readonly Material timber = Natural.DarkWood;

    /// <summary>Left, front, right and back on the plan, the ground they stand on, and how high they are.</summary>
    private static readonly (float X, float Z, float ToX, float ToZ, float Ground, float Height)[] houses =
    [
        (-10.5f, -15.8f, -7.5f, -9, 0, 3.4f), (2, -15.8f, 5, -9, 0, 3), (9.9f, -15.8f, 11.8f, -9, 0, 3.4f),
        (6.5f, -8, 9, 3, 0, 3.8f), (-6.5f, -5.5f, -4, 5.6f, 0, 3.2f), (0, 6.2f, 2, 14.2f, Middle, 3.4f),
    ];

    private static readonly (float X, float Z, float ToX, float ToZ, float Ground, float Height)[] walls =
    [
        (-18, -9.2f, 15, -8, 0, 2.2f), (-11.5f, -5.6f, -9.8f, 5.8f, 0, 3.6f),
        // Where a stair leads through, a wall's end stands a little way into it.
        (-18, 5.6f, -9.35f, 6.2f, 0, 5), (-6.65f, 5.6f, 18, 6.2f, 0, 5),
        // A little longer than the ground behind them, whose ends would flicker through theirs.
        (-14.04f, 14.2f, -7.15f, 14.8f, Middle, 5), (-4.85f, 14.2f, 8.04f, 14.8f, Middle, 5),
        (13.8f, 6.2f, 14.8f, 12.4f, Middle, 3.2f), (-10.8f, 6.2f, -9.6f, 12, Middle, 3.2f), (-4.4f, 9.3f, 0, 10.1f, Middle, 3),
    ];

    /// <summary>From the western end of the first street up to the last bells, into each yard and out again. One can go straight from corner to corner.</summary>
    public static readonly Lane Way = new(
        new(-14, 1, -12.5f), new(-12.5f, 1, -16.9f), new(-3, 1, -16.9f), new(-2.7f, 1, -12.5f), new(-3, 1, -16.9f), new(7.4f, 1, -16.9f), new(7.4f, 1, -12.5f),
        new(7.4f, 1, -16.9f), new(13.5f, 1, -16.9f), new(16.4f, 1, -12), new(16.4f, 1, -7), new(13, 1, -4.5f), new(12.3f, 1, 3), new(9, 1, 4.4f),
        new(5.5f, 1, 4), new(4.5f, 1, -4), new(1, 1, -6.8f), new(-8.2f, 1, -6.8f), new(-12.5f, 1, -6.8f), new(-14.5f, 1, 2.5f), new(-12.5f, 1, -6.8f),
        new(-8.2f, 1, -6.8f), new(-8, 1, 0), new(-8, 4, 7.2f), new(-5, 4, 7.4f), new(-8, 4, 7.2f), new(-8.3f, 4, 9.5f), new(-8.4f, 4, 13),
        new(-12.5f, 4, 13.1f), new(-14.8f, 4, 9), new(-12.5f, 4, 13.1f), new(-8.4f, 4, 13), new(-8.3f, 4, 9.5f), new(-6, 4, 10.3f), new(-6, 7, 15.6f),
        new(-11, 7, 16.4f), new(-6, 7, 16.4f), new(6, 7, 16.3f), new(15.8f, 4, 15.8f), new(15.8f, 4, 13.3f), new(16, 4, 9.3f), new(15.8f, 4, 13.3f),
        new(12, 4, 13.3f), new(12, 4, 11), new(4.5f, 4, 9));

    public static void Build(SceneObject town)
    {
        BuildGround(town);
        foreach (var (i, house) in houses.Index())
            House(town, house, i);
        foreach (var wall in walls)
            TownWall(town, wall);
        BuildRim(town);
        BuildFir(town);
        Winter.Fire(town, new(0.7f, 0, -10.2f), wall: new(0, 0, 1.4f));
        Winter.Fire(town, new(-8.8f, 0, 0.9f), wall: new(-1.9f, 0, 0));
        Winter.Fire(town, new(10.2f, 0, 1));
        Winter.Fire(town, new(-3.8f, Middle, 11), wall: new(0, 0, -1.2f));
        Winter.Fire(town, new(10, Middle, 13.4f));
        Winter.Snowfall(town, new(-Half, 0, -Half), new(Half, 14, Half));
        foreach (var (from, to) in (ReadOnlySpan<(Vector3, Vector3)>)[(new(-Half, 0, -Half), new(Half, 5, 5)), (new(-Half, Middle, 5), new(Half, 12, Half))])
            town.Reflect(from, to);
        town.Hum("Ambience/Wind", new(0, 8, 0), 60, 0.7f, 20);
        town.Barrier("Sky", new(-Half, 16, -Half), new(Half, 17, Half)).Layer = GameLayers.PlayerCollisionOnly;
        Volumes.Abyss(town.Group("KillZones"), new(-40, -9, -40), new(40, -7, 40));
    }

    /// <summary>Behind a low wall, where it stands in nobody's way.</summary>
    private static void BuildFir(SceneObject town)
    {
        var niche = town.Group("Niche", new(-3, Top, Half));
        niche.Block("Ground", new(-3, -0.5f, 0), new(3, 0, Setback + 0.1f), Winter.Snow, 0);
        niche.Block("Parapet", new(-3, 0, 0), new(3, 0.9f, 0.4f), stone, 0);
        Winter.Cap(niche, new(-3, 0.9f, 0), new(3, 0.9f, 0.4f), 0.24f);
        niche.Solid("Tub", Forms.Turned("Tub", 8, new(0.1f, 1.2f), new(1.3f, 1.1f), new(1.5f, 0)), [Palette.Teal], new(0, 0, 3.2f));
        Winter.Fir(niche, new(0, 0.8f, 3.2f), 11, lights: 110);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            niche.Shine(new(side * 2.4f, 1.6f, 0.9f), Palette.AmberLight, 2, 8, 0.4f);
    }

    private static void BuildGround(SceneObject town)
    {
        town.Block("Ground", new(-Half - 1, -0.6f, -Half - 1), new(Half + 1, 0, Half + 1), Winter.Snow, 0);
        town.Block("Middle level", new(-Half, -0.1f, 6), new(Half, Middle, Half), Winter.Snow, 0);
        town.Block("Upper level", new(-14, Middle - 0.1f, 14.5f), new(8, Top, Half), Winter.Snow, 0);
        Stairs(town, new(-8, 0, 2), 0, 2.8f);
        Stairs(town, new(-6, Middle, 10.5f), 0, 2.4f);
        Stairs(town, new(12, Middle, 16.4f), -90, 2.4f);
    }

    private static void Stairs(SceneObject town, Vector3 foot, float yaw, float width)
    {
        const float Run = 4;
        const int Steps = 16;
        var stairs = town.Group("Stairs", foot, yaw);
        stairs.Solid("Steps", Shapes.Stairs(width, Middle, Run, Steps), [Palette.PaleSteps]);
        // Trodden in the middle, snow at the sides.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            stairs.Detail("Snow", Shapes.Stairs(0.45f, Middle, Run, Steps), Winter.Snow, new(side * (width / 2 - 0.29f), 0.05f, -0.03f));
    }

    private static void TownWall(SceneObject town, (float X, float Z, float ToX, float ToZ, float Ground, float Height) plan)
    {
        Vector3 low = new(plan.X, plan.Ground, plan.Z), high = new(plan.ToX, plan.Ground + plan.Height, plan.ToZ);
        town.Block("Wall", low, high, stone, 0);
        Winter.Cap(town, low with { Y = high.Y }, high, 0.3f);
        // A lamp here and there, on the side that one walks along.
        var isAlongX = plan.ToX - plan.X > plan.ToZ - plan.Z;
        var length = isAlongX ? plan.ToX - plan.X : plan.ToZ - plan.Z;
        for (var along = 3f; along < length - 1; along += 7)
        {
            var (at, yaw) = isAlongX ? (new Vector3(plan.X + along, high.Y - 0.7f, plan.Z), 180) : (new Vector3(plan.ToX, high.Y - 0.9f, plan.Z + along), 90);
            Lamps.Sconce(town, at, yaw, 2.4f, 7);
        }
    }

    /// <summary>Timbered, with a steep roof full of snow along its longer side.</summary>
    private static void House(SceneObject town, (float X, float Z, float ToX, float ToZ, float Ground, float Height) plan, int number)
    {
        var size = new Vector3(plan.ToX - plan.X, plan.Height, plan.ToZ - plan.Z);
        var house = town.Group("House", new(plan.X + size.X / 2, plan.Ground, plan.Z + size.Z / 2));
        house.Block("Walls", new(-size.X / 2, 0, -size.Z / 2), new(size.X / 2, size.Y - 0.01f, size.Z / 2), Palette.Bone, 0);
        Roof(house, new(0, size.Y, 0), size.X, size.Z, size.X * 0.65f);
        Front(house, size.Z, size.Y, size.X / 2, 90, number);
        Front(house, size.Z, size.Y, size.X / 2, -90, number + 3);
        Front(house, size.X, size.Y, size.Z / 2, 180, number + 5);
        Front(house, size.X, size.Y, size.Z / 2, 0, number + 7);
        // Thick enough to hide the posts of the two fronts that meet in it, which leave a dark groove.
        var posts = new MeshBuilder();
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            posts.Box(new(x * size.X / 2, size.Y / 2, z * size.Z / 2), new(0.22f, size.Y, 0.22f));
        house.Detail("Corner posts", posts.Build("Corner posts"), timber);
    }

    /// <summary>Beams and windows on one side. The side looks along the yaw.</summary>
    private static void Front(SceneObject house, float width, float height, float away, float yaw, int seed)
    {
        const float Lean = 38, Beam = 0.18f;
        var side = house.Group("Front", default, yaw);
        var (beams, panes) = (new MeshBuilder(), new MeshBuilder());
        foreach (var y in (ReadOnlySpan<float>)[0.1f, height * 0.42f, height - 0.1f])
            beams.Box(new(0, y, away), new(width + 0.1f, 0.2f, 0.14f));
        var bays = Math.Max(1, (int)MathF.Round(width / 1.7f));
        for (var i = 0; i <= bays; i++)
            beams.Box(new((i / (float)bays - 0.5f) * width, height / 2, away), new(Beam, height, 0.14f));
        for (var i = 0; i < bays; i++)
        {
            var x = ((i + 0.5f) / bays - 0.5f) * width;
            if (TileNoise.Hash(i, seed) < 0.45f)
            {
                // On a high house it would stick out beside its bay.
                var brace = MathF.Min(height * 0.62f, width / bays / MathF.Sin(Lean * Angles.ToRadians));
                beams.Add(Shapes.Box(0.14f, brace, 0.1f), new(x, height * 0.7f, away), Angles.FromEuler(0, 0, seed % 2 == 0 ? Lean : -Lean));
                continue;
            }
            panes.Box(new(x, height * 0.7f, away), new(0.8f, height * 0.34f, 0.06f));
            beams.Box(new(x, height * 0.7f, away + 0.02f), new(0.05f, height * 0.34f, 0.06f));
            beams.Box(new(x, height * 0.7f, away + 0.02f), new(0.8f, 0.05f, 0.06f));
            if (i % 2 == 0)
                side.Shine(new(x, height * 0.7f, away + 0.7f), Palette.AmberLight, 1.5f, 5, 0.4f);
        }
        side.Detail("Beams", beams.Build("Beams"), timber);
        side.Fine("Panes", panes.Build("Panes", isMeasured: false), [pane]);
    }

    /// <summary>A ridge along z, with snow that reaches over the eaves.</summary>
    private static void Roof(SceneObject house, Vector3 at, float width, float length, float rise)
    {
        const float Over = 0.35f, Thick = 0.28f;
        var build = new MeshBuilder();
        float half = width / 2 + Over, end = length / 2 + Over, drop = rise * Over / (width / 2);
        Vector3 ridge = new(0, rise + Thick, 0), eaves = new(half, Thick - drop, 0), under = new(half, -drop, 0), along = new(0, 0, end);
        Vector3 Left(Vector3 place) => place with { X = -place.X };
        build.Polygon(eaves - along, ridge - along, ridge + along, eaves + along);
        build.Polygon(Left(eaves) + along, ridge + along, ridge - along, Left(eaves) - along);
        build.Polygon(under - along, eaves - along, eaves + along, under + along);
        build.Polygon(Left(under) + along, Left(eaves) + along, Left(eaves) - along, Left(under) - along);
        build.Polygon(Left(under) - along, Left(eaves) - along, ridge - along, eaves - along, under - along);
        build.Polygon(under + along, eaves + along, ridge + along, Left(eaves) + along, Left(under) + along);
        house.Solid("Roof", build.Build("Snowy roof"), [Winter.Snow], at);
    }

    /// <summary>The houses around the town. They can't be reached, so only their fronts are built.</summary>
    private static void BuildRim(SceneObject town)
    {
        const int Count = 6;
        const float Width = 2 * Half / Count, Depth = 4;
        for (var side = 0; side < 4; side++)
        {
            var row = town.Group("Row", default, side * 90);
            // Shots fly out over the roofs.
            row.Barrier("Edge", new(-Half, -1, Half), new(Half, 20, Half + 1)).Layer = GameLayers.PlayerCollisionOnly;
            for (var i = 0; i < Count; i++)
            {
                // Behind the upper levels they stand higher.
                var height = 5.5f + 2.5f * TileNoise.Hash(i, side, 7) + (side == 0 ? Top : side == 2 ? 0 : 2.5f);
                var isBehindFir = side == 0 && i == 2;
                // Its neighbours reach back to it.
                var depth = side == 0 && i is 1 or 3 ? Depth + Setback : Depth;
                var house = row.Group("House", new((i + 0.5f) * Width - Half, 0, Half + depth / 2 + (isBehindFir ? Setback : 0)));
                house.Block("Walls", new(-Width / 2, 0, -depth / 2), new(Width / 2, height - 0.01f, depth / 2), i % 2 == 0 ? Palette.Bone : Palette.TealPaint, 0);
                Roof(house, new(0, height, 0), Width, depth, Width * 0.55f);
                Front(house, Width, height, depth / 2, 180, i * 4 + side);
            }
        }
    }
}
