/*
 * Furnishes roofs with small still lifes, each put together from simple shapes in a group of its
 * own under the given roof or wall. Parts that share a material are first gathered in a mesh
 * builder and then hung on the group as one mesh. Bench, table, flowers and broom finish with
 * IsSeenWithin, which has to stay last, because it reaches only the renderers that exist when it
 * runs. Varied sizes and places come from hashes of index and seed, so the same arguments give the
 * same row.
 */
namespace Velorn.Scenes.Level3;

/// <summary>What people have left on the first roofs, as if they were only gone for a moment. Decoration.</summary>
internal static class Belongings
{
    /// <summary>
    /// Made once and shared: the clay serves flowerpots and chimney pots alike, so a change here
    /// shows on both.
    /// </summary>
    private static readonly Material clay = Surfaces.Plaster.Dress(new Material("Clay") { Colour = Palette.Hex("B4694A"), Smoothness = 0.15f }, 1),
        glaze = new("Glaze") { Colour = Palette.Hex("4F8794"), Smoothness = 0.7f };

    /// <summary>Petals are so thin that the sun shines through them.</summary>
    private static readonly Material white = Petals("White petals", "F1E7D8"), violet = Petals("Violet petals", "9C7FC0"), yellow = Petals("Yellow petals", "F0C24C");

    /// <summary>A bench that looks along its z axis.</summary>
    public static void Bench(SceneObject roof, Vector3 at, float yaw, float length = 1.7f)
    {
        var bench = roof.Group("Bench", at, yaw);
        var (wood, iron) = (new MeshBuilder(), new MeshBuilder());
        for (var i = 0; i < 3; i++)
        {
            wood.Add(Shapes.BevelledBox(length, 0.035f, 0.12f, 0.008f), new(0, 0.45f, 0.14f * (i - 1)));
            // Each board sits 0.14 higher and 0.03 further back than the last, a slope of about 12
            // degrees, which is also its tilt. Change one and the boards no longer lie in one
            // plane.
            wood.Add(Shapes.BevelledBox(length, 0.1f, 0.03f, 0.008f), new(0, 0.6f + 0.14f * i, -0.25f - 0.03f * i), Angles.FromEuler(-12, 0, 0));
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * (length / 2 - 0.14f);
            iron.Box(new(x, 0.22f, 0.16f), new(0.05f, 0.43f, 0.05f)).Box(new(x, 0.215f, -0.2f), new(0.05f, 0.43f, 0.05f)).Box(new(x, 0.415f, -0.02f), new(0.05f, 0.03f, 0.4f));
            // Tilted like the boards, to run along behind them.
            iron.Add(Shapes.Box(0.05f, 0.55f, 0.03f), new(x, 0.68f, -0.29f), Angles.FromEuler(-12, 0, 0));
        }
        bench.Detail("Boards", wood.Build("Bench"), Natural.Planks);
        bench.Detail("Frame", iron.Build("Bench frame"), Palette.Casing);
        // Two boxes follow the bench's step, instead of one as high as its back. They overlap from
        // -0.25 to -0.22, so no gap opens between them.
        bench.Barrier("Seat", new(-length / 2, 0, -0.25f), new(length / 2, 0.46f, 0.2f));
        bench.Barrier("Back", new(-length / 2, 0, -0.36f), new(length / 2, 0.95f, -0.22f));
        bench.IsSeenWithin(60);
    }

    /// <summary>A small table with a pot of tea and two cups.</summary>
    public static void Tea(SceneObject roof, Vector3 at)
    {
        const float High = 0.62f;
        var table = roof.Group("Tea table", at, 20);
        table.Detail("Table", new MeshBuilder().Add(Forms.Turned("Top", 24, new(0.001f, High), new(0.32f, High), new(0.33f, High - 0.03f), new(0.001f, High - 0.04f)), default)
            .Add(Forms.Turned("Foot", 12, new(0.025f, High - 0.03f), new(0.025f, 0.1f), new(0.2f, 0)), default).Build("Table"), Natural.Planks);
        // Pot, spout and handle are modelled around the pot's own axis and share one offset; move
        // all three together.
        var china = new MeshBuilder()
            .Add(Forms.TurnedCurve("Teapot", 18, new(0.001f, 0.17f), new(0.05f, 0.15f), new(0.095f, 0.08f), new(0.07f, 0), new(0.001f, 0)), new(0.04f, High, -0.05f))
            .Add(Forms.Tube(0.012f, new(0.12f, 0.07f, 0), new(0.17f, 0.09f, 0), new(0.19f, 0.15f, 0)), new(0.04f, High, -0.05f))
            .Add(Forms.Tube(0.01f, new(-0.08f, 0.13f, 0), new(-0.14f, 0.12f, 0), new(-0.14f, 0.05f, 0), new(-0.08f, 0.04f, 0)), new(0.04f, High, -0.05f));
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-0.17f, 0.08f), (0.1f, 0.17f)])
            china.Add(Forms.Bowl(0.045f, 0.06f), new(x, High, z));
        table.Detail("China", china.Build("China"), glaze);
        table.Barrier("Stop", new(-0.25f, 0, -0.25f), new(0.25f, High, 0.25f));
        table.IsSeenWithin(35);
    }

    /// <summary>A row of clay pots with flowers, between two places on a roof.</summary>
    public static void Flowers(SceneObject roof, Vector3 from, Vector3 to, int count, int seed)
    {
        var row = roof.Group("Flowers", from);
        MeshBuilder pots = new(), leaves = new(), blossoms = new();
        // All of a kind in one part of one mesh.
        for (var kind = 0; kind < 3; kind++)
        {
            // Parts follow the order of the materials given to the blossoms below: white, violet,
            // yellow. A kind without pots still opens its part, so the numbers hold for short rows
            // too.
            if (kind > 0)
                blossoms.NextPart();
            // Steps by three, so that neighbours differ in colour: of seven pots, 0, 3 and 6 are
            // white, 1 and 4 violet, 2 and 5 yellow.
            for (var i = kind; i < count; i += 3)
            {
                var size = 0.75f + 0.5f * TileNoise.Hash(i, seed, 1);
                // Relative to the group, which already stands at the first place. Five pots lie at
                // 0, 0.25, 0.5, 0.75 and 1 of the way; a single one stays at the start, as the
                // divisor is at least 1.
                var at = (to - from) * (i / MathF.Max(1, count - 1f)) + new Vector3(TileNoise.Hash(i, seed, 2) - 0.5f, 0, TileNoise.Hash(i, seed, 3) - 0.5f) * 0.12f;
                float wide = 0.17f * size, high = 0.27f * size;
                // The outline starts at the earth, 0.04 below the rim, climbs the inside, crosses
                // the rim and goes down the outside. The leaves start at the same height.
                pots.Add(Forms.Turned("Pot", 14, new(0.001f, high - 0.04f), new(wide - 0.03f, high - 0.03f), new(wide - 0.02f, high), new(wide, high), new(wide, high - 0.06f), new(wide * 0.68f, 0)), at);
                Natural.AddFronds(leaves, at + new Vector3(0, high - 0.04f, 0), 11, 0.42f * size, 0.075f * size, seed + i);
                for (var flower = 0; flower < 8; flower++)
                {
                    // 2.4 radians are about the golden angle, 137.5 degrees, so the blossoms
                    // spiral outwards without lining up; the root keeps them from crowding in the
                    // middle.
                    var (sin, cos) = MathF.SinCos(flower * 2.4f);
                    var away = 0.05f + 0.15f * MathF.Sqrt(flower / 8f);
                    // Outer blossoms hang lower, which rounds the bunch. The pot's height is added
                    // after scaling, because it already contains the size.
                    Blossom(blossoms, at + new Vector3(sin * away, 0.2f - away * 0.4f + 0.05f * TileNoise.Hash(flower, i, seed), cos * away) * size + new Vector3(0, high, 0), 0.075f * size, flower);
                }
            }
        }
        row.Detail("Pots", pots.Build("Flowerpots"), clay);
        // Leaves and blossoms get the same sway; with different values they would drift apart.
        row.Fine("Leaves", leaves.Build("Flowers' leaves", isMeasured: false), [Palette.Leaf]).CastsShadow().Swaying(0.02f);
        row.Fine("Blossoms", blossoms.Build("Blossoms", isMeasured: false), [white, violet, yellow]).Swaying(0.02f);
        row.IsSeenWithin(40);
    }

    /// <summary>Five petals around a point, bent up a little.</summary>
    private static void Blossom(MeshBuilder build, Vector3 at, float size, float turn)
    {
        // One vertex serves as the inner corner of all five petals.
        var middle = build.Vertex(at, Vector3.UnitY, default);
        for (var i = 0; i < 5; i++)
        {
            // The angle counts in fifths of a turn from the petal's middle. From -0.42 to 0.42 a
            // petal covers about 60 of its 72 degrees, which leaves a gap to the next.
            int Corner(float angle, float away, float up)
            {
                var (sin, cos) = MathF.SinCos(turn + (i + angle) * MathF.Tau / 5);
                return build.Vertex(at + new Vector3(sin * away, up, cos * away) * size, Vector3.UnitY, default);
            }
            build.TwoSided(middle, Corner(-0.42f, 0.8f, 0.3f), Corner(0, 1.1f, 0.4f), Corner(0.42f, 0.8f, 0.3f));
        }
    }

    /// <summary>A broom against a wall that looks along the z axis.</summary>
    public static void Broom(SceneObject wall, Vector3 foot)
    {
        var broom = wall.Group("Broom", foot);
        broom.LocalAngles = new(-10, 0, 6);
        // Reaches from 0.225 to 1.575, so its lower end is hidden in the twigs, which go up to
        // 0.42.
        broom.Fine("Stick", Shapes.Cylinder(0.014f, 1.35f, 8), [Natural.Wood], new(0, 0.9f, 0)).CastsShadow();
        broom.Fine("Twigs", Forms.Turned("Twigs", 12, new(0.02f, 0.42f), new(0.05f, 0.3f), new(0.11f, 0)), [Natural.Velvet]);
        broom.IsSeenWithin(30);
    }

    /// <summary>A chimney with clay pots, of which one smokes.</summary>
    public static void Chimney(SceneObject roof, Vector3 at, float high, int pots = 3)
    {
        const float Deep = 0.62f, Apart = 0.46f, Pot = 0.5f;
        var wide = pots * Apart + 0.16f;
        var chimney = roof.Group("Chimney", at);
        chimney.Block("Stack", new(-wide / 2, 0, -Deep / 2), new(wide / 2, high, Deep / 2), Skyline.Chalk, 0.015f);
        // Copper where it comes out of the roof, and a course that stands out.
        chimney.Detail("Flashing", Shapes.BevelledBox(wide + 0.05f, 0.2f, Deep + 0.05f, 0.01f), Skyline.Copper, new(0, 0.1f, 0));
        chimney.Detail("Course", Shapes.BevelledBox(wide + 0.07f, 0.09f, Deep + 0.07f, 0.015f), Skyline.Chalk, new(0, high - 0.24f, 0));
        chimney.Block("Rim", new(-wide / 2 - 0.07f, high, -Deep / 2 - 0.07f), new(wide / 2 + 0.07f, high + 0.12f, Deep / 2 + 0.07f), Palette.Bone, 0.02f);
        var tops = new MeshBuilder();
        // Centred on the stack: three pots stand at -0.46, 0 and 0.46, two at -0.23 and 0.23. The
        // division must stay one of floats, or even numbers would sit off centre.
        for (var i = 0; i < pots; i++)
            tops.Add(Forms.Turned("Chimney pot", 14, new(0.001f, Pot - 0.06f), new(0.11f, Pot - 0.05f), new(0.12f, Pot), new(0.16f, Pot), new(0.16f, Pot - 0.08f), new(0.12f, Pot - 0.1f), new(0.16f, 0)), new(Apart * (i - (pots - 1) / 2f), high + 0.12f, 0));
        chimney.Detail("Pots", tops.Build("Chimney pots"), clay);
        // Above the last pot, whose place is worked out as in the loop. Rim and pot end at 0.62
        // over the stack, so the smoke begins 0.08 higher.
        Rooftops.Smoke(chimney, new(Apart * ((pots - 1) / 2f), high + 0.7f, 0), 0.35f);
    }

    /// <summary>Leaves out a small thing from afar, where it would only cost time.</summary>
    public static void IsSeenWithin(this SceneObject thing, float metres)
    {
        // Parts that are switched off are included, so that they keep to the limit once they
        // appear.
        foreach (var part in thing.GetAllInChildren<MeshRenderer>(includeInactive: true))
            part.SeenWithin = metres;
    }

    private static Material Petals(string name, string colour) => new(name) { Colour = Palette.Hex(colour), Smoothness = 0.1f, IsTwoSided = true, LetsThrough = 0.7f };
}
