namespace Velorn.Scenes.Level4;

/// <summary>Oversized furniture. Places are the middle of its foot; its front faces along the z axis.</summary>
internal static class Furniture
{
    private static readonly Material velvet = Surfaces.Make("Old velvet", (u, v) =>
    {
        var pile = TileNoise.Spots(u, v, 90, 4);
        var worn = TileNoise.Cloud(u, v, 3, 4, 9);
        return new SurfacePoint(0.84f + 0.14f * pile + 0.12f * worn, pile * 0.002f, 0.3f);
    }).Dress(new Material("Old velvet") { Colour = Palette.Hex("7A4560"), Smoothness = 0.12f }, 1);

    private static readonly Material shade = Palette.Glowing("Lamp shade", Palette.Hex("FF9440"), 1.5f);

    public static Material Velvet => velvet;

    public static Material Linen => cloth;

    /// <summary>Dark in its valleys (v = 0), for cloth that moves and so has no shadows of its own.</summary>
    public static Material FoldedLinen { get; } = Surfaces.Make("Folded linen", (u, v) =>
        new SurfacePoint((0.4f + 0.53f * Smoothing.SmoothStep(0.1f, 0.95f, v)) * (0.94f + 0.06f * TileNoise.Spots(u, v, 120, 5)), 0, 0.3f)).Dress(new Material("Folded linen") { Colour = Palette.Hex("A9A2B4"), Smoothness = 0.1f }, 1);

    /// <summary>A lamp with a wide cloth shade that hangs from the ceiling.</summary>
    public static SceneObject HangingLamp(SceneObject room, Vector3 at, float ceiling, float intensity = 3.2f, float range = 13, float size = 1)
    {
        var lamp = room.Group("Hanging lamp", at);
        lamp.Fine("Cord", Shapes.Cylinder(0.018f, ceiling - at.Y, 8), [Natural.DarkWood], new(0, (ceiling - at.Y) / 2, 0));
        lamp.Fine("Shade", Forms.Turned("Lamp shade", 36, new(0.2f * size, 0.2f * size), new(0.62f * size, -0.22f * size)), [shade]);
        lamp.Fine("Lining", Forms.Turned("Lamp lining", 36, new(0.6f * size, -0.215f * size), new(0.19f * size, 0.19f * size)), [shade]);
        lamp.Fine("Rim", Forms.Ring(0.61f * size, 0.635f * size, 0.03f, 36), [Palette.Brass], new(0, -0.22f * size, 0));
        lamp.Fine("Bulb", Shapes.Sphere(0.1f * size, 16), [Palette.Amber], new(0, -0.06f * size, 0));
        lamp.Shine(new(0, -0.4f * size, 0), Palette.AmberLight, intensity, range, 0.3f * size);
        return lamp.Swaying(0.012f, ceiling - at.Y);
    }

    /// <summary>The same, dark until it is switched on.</summary>
    public static RealtimeCeilingLight DarkHangingLamp(SceneObject room, Vector3 at, float ceiling, float intensity, float range, float size)
    {
        var lamp = HangingLamp(room, at, ceiling, intensity, range, size);
        SceneObject lit = lamp.Group("Lit"), dark = lamp.Group("Dark");
        foreach (var name in (ReadOnlySpan<string>)["Shade", "Lining", "Bulb"])
        {
            var part = lamp.FindChild(name)!;
            var shown = part.Get<MeshRenderer>()!;
            var twin = dark.Fine(name, shown.Mesh!, [cloth], part.LocalPosition).Get<MeshRenderer>()!;
            (twin.Sway, twin.SwayRoot) = (shown.Sway, shown.SwayRoot);
            part.SetParent(lit);
        }
        return Lamps.Switched(lamp, setup: made => (made.rendererNeonOn, made.rendererNeonOff) = (lit, dark));
    }

    /// <summary>The same on a foot.</summary>
    public static SceneObject StandingLamp(SceneObject room, Vector3 at, float intensity = 2.4f, float range = 9)
    {
        const float High = 2.25f;
        var lamp = room.Group("Standing lamp", at);
        lamp.Detail("Foot", Forms.Disc(0.26f, 0.06f, 28), Palette.WornBrass, new(0, 0.06f, 0));
        lamp.Fine("Post", Shapes.Cylinder(0.022f, High, 12), [Palette.WornBrass], new(0, High / 2, 0));
        lamp.Fine("Shade", Forms.Turned("Standing shade", 32, new(0.2f, High + 0.24f), new(0.4f, High - 0.2f)), [shade]);
        lamp.Fine("Lining", Forms.Turned("Standing lining", 32, new(0.39f, High - 0.195f), new(0.19f, High + 0.23f)), [shade]);
        lamp.Barrier("Stand", new(-0.12f, 0, -0.12f), new(0.12f, High, 0.12f));
        lamp.Shine(new(0, High - 0.1f, 0), Palette.AmberLight, intensity, range, 0.3f);
        return lamp;
    }

    /// <summary>A bench with a back and a seat of the given height.</summary>
    public static SceneObject Bench(SceneObject room, Vector3 at, float yaw, float width, float seat, float deep = 1)
    {
        var bench = room.Group("Bench", at, yaw);
        var (half, back) = (width / 2, -deep / 2);
        bench.Block("Seat", new(-half, seat - 0.12f, back), new(half, seat, deep / 2), Natural.Wood, 0.03f);
        for (var i = 0; i < 4; i++)
            bench.Block("Slat", new(-half, seat + 0.3f + i * 0.38f, back + 0.012f), new(half, seat + 0.56f + i * 0.38f, back + 0.09f), Natural.Wood, 0.02f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * (half - 0.12f);
            bench.Block("End", new(x - 0.09f, 0, back), new(x + 0.09f, seat + 1.85f, back + 0.16f), Palette.Casing, 0.02f);
            bench.Block("Leg", new(x - 0.09f, 0, deep / 2 - 0.18f), new(x + 0.09f, seat - 0.1f, deep / 2 - 0.02f), Palette.Casing, 0.02f);
            bench.Block("Arm", new(x - 0.11f, seat + 0.5f, back), new(x + 0.11f, seat + 0.6f, deep / 2), Palette.WornBrass, 0.03f);
        }
        return bench;
    }

    public static SceneObject Chair(SceneObject room, Vector3 at, float yaw, float scale = Memory.Scale)
    {
        var chair = room.Group("Chair", at, yaw);
        float half = 0.24f * scale, seat = 0.47f * scale, back = 1.02f * scale, leg = 0.045f * scale;
        chair.Block("Seat", new(-half, seat - 0.05f, -half), new(half, seat, half), Natural.Wood, 0.02f);
        chair.Detail("Cushion", Shapes.BevelledBox(2 * half - 0.06f, 0.07f, 2 * half - 0.06f, 0.03f), velvet, new(0, seat + 0.03f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            chair.Detail("Leg", Shapes.BevelledBox(leg, seat, leg, 0.01f), Natural.Wood, new(side * (half - leg / 2), seat / 2, half - leg / 2));
            chair.Detail("Post", Shapes.BevelledBox(leg, back, leg, 0.01f), Natural.Wood, new(side * (half - leg / 2), back / 2, -half + leg / 2));
        }
        foreach (var up in (ReadOnlySpan<float>)[0.72f, 0.94f])
            chair.Detail("Rail", Shapes.BevelledBox(2 * half, 0.09f * scale, 0.03f, 0.01f), Natural.Wood, new(0, up * scale, -half + leg / 2));
        chair.Barrier("Back", new(-half, seat, -half), new(half, back, -half + leg));
        return chair;
    }

    /// <param name="size">Width, height and depth.</param>
    public static SceneObject Table(SceneObject room, Vector3 at, float yaw, Vector3 size)
    {
        const float Leg = 0.1f;
        var table = room.Group("Table", at, yaw);
        var half = size / 2;
        table.Block("Top", new(-half.X, size.Y - 0.08f, -half.Z), new(half.X, size.Y, half.Z), Natural.Wood, 0.02f);
        table.Detail("Apron", Shapes.BevelledBox(size.X - 0.2f, 0.16f, size.Z - 0.2f, 0.01f), Natural.DarkWood, new(0, size.Y - 0.16f, 0));
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
                table.Block("Leg", new(x * (half.X - 0.06f), 0, z * (half.Z - 0.06f)), new(x * (half.X - 0.06f - Leg), size.Y - 0.08f, z * (half.Z - 0.06f - Leg)), Natural.Wood, 0.015f);
        return table;
    }

    /// <summary>A wardrobe with two doors.</summary>
    public static SceneObject Wardrobe(SceneObject room, Vector3 at, float yaw, float scale = Memory.Scale)
    {
        float half = 0.7f * scale, high = 2.1f * scale, deep = 0.32f * scale;
        var wardrobe = room.Group("Wardrobe", at, yaw);
        wardrobe.Block("Body", new(-half, 0.12f, -deep), new(half, high, deep), Natural.DarkWood, 0.02f);
        wardrobe.Detail("Crown", Shapes.BevelledBox(2 * half + 0.14f, 0.14f, 2 * deep + 0.12f, 0.03f), Natural.Wood, new(0, high, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            wardrobe.Detail("Door", Shapes.BevelledBox(half - 0.08f, high - 0.4f, 0.04f, 0.015f), Natural.Wood, new(side * half / 2, high / 2 + 0.06f, deep + 0.02f));
            wardrobe.Detail("Knob", Shapes.Sphere(0.04f, 14), Palette.Brass, new(side * 0.09f, high / 2, deep + 0.07f));
            wardrobe.Detail("Foot", Shapes.BevelledBox(0.14f, 0.12f, 0.14f, 0.02f), Natural.DarkWood, new(side * (half - 0.1f), 0.06f, deep - 0.1f));
        }
        return wardrobe;
    }

    /// <summary>Something large under a sheet that reaches the floor.</summary>
    /// <param name="size">Width, height and depth of what is under it.</param>
    public static SceneObject Sheeted(SceneObject room, Vector3 at, float yaw, Vector3 size, int seed = 1)
    {
        // Tied up, so that nobody tries to lift it.
        const float Lower = 0.35f, Upper = 0.72f;
        var sheeted = room.Detail("Sheet", Sheet(size, seed, Lower, Upper), cloth, at, new(0, yaw, 0));
        sheeted.Add<BoxCollider>(solid => (solid.Centre, solid.Size) = (new(0, size.Y / 2, 0), size));
        foreach (var up in (ReadOnlySpan<float>)[Lower, Upper])
            sheeted.Fine("Cord", Cord(size), [Natural.Velvet], new(0, up * size.Y + Lifted, 0));
        return sheeted;
    }

    /// <summary>The corners of a sheet and of its cord, and how far the cloth is above what it covers, and around it where it is tied.</summary>
    private const int Around = 48;

    private const float Lifted = 0.015f, Tied = 0.02f;

    /// <summary>Around such a sheet, on the cloth.</summary>
    private static Mesh Cord(Vector3 size)
    {
        const float Thick = 0.018f;
        Span<Vector3> way = stackalloc Vector3[Around + 1];
        for (var i = 0; i <= Around; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Around);
            way[i] = new Vector3(sin, 0, cos) * (Outline(size, sin, cos) + Tied + Thick / 2);
        }
        return Forms.Tube(Thick, way);
    }

    /// <summary>How far the box's outline with round corners is from its middle in that direction.</summary>
    private static float Outline(Vector3 size, float sin, float cos) =>
        1 / MathF.Pow(MathF.Pow(MathF.Abs(sin) / (size.X / 2), 6) + MathF.Pow(MathF.Abs(cos) / (size.Z / 2), 6), 1 / 6f);

    /// <summary>The cloth over a box, with waves at its hem.</summary>
    /// <param name="cords">The heights at which it is tied, as parts of its own.</param>
    internal static Mesh Sheet(Vector3 size, int seed, params float[] cords)
    {
        const float Narrows = 0.16f;
        float[] heights = [.. ((float[])[1, 0.985f, 0.93f, 0.6f, 0.25f, 0, .. cords, .. cords.Select(cord => cord - Narrows / 2), .. cords.Select(cord => cord + Narrows / 2)]).OrderDescending()];
        var build = new MeshBuilder();
        var rings = new Vector3[heights.Length + 1, Around + 1];
        for (var i = 0; i <= Around; i++)
        {
            var turn = MathF.Tau * (i % Around) / Around;
            var (sin, cos) = MathF.SinCos(turn);
            var reach = Outline(size, sin, cos);
            var way = new Vector3(sin, 0, cos);
            rings[0, i] = new(0, size.Y + 0.02f, 0);
            for (var ring = 0; ring < heights.Length; ring++)
            {
                var down = 1 - heights[ring];
                var loose = cords.Select(cord => Smoothing.SmoothStep(0, Narrows, MathF.Abs(heights[ring] - cord))).DefaultIfEmpty(1).Min();
                var fold = float.Lerp(Tied, 0.11f * down * MathF.Sin(turn * 11 + seed * 2 + MathF.Sin(turn * 3 + seed)) + 0.12f * down, loose);
                var shrink = ring == 0 ? 0.82f : ring == 1 ? 0.97f : 1;
                rings[ring + 1, i] = way * (reach * shrink + fold) + new Vector3(0, size.Y * heights[ring] + Lifted, 0);
            }
        }
        for (var ring = 0; ring < heights.Length; ring++)
        {
            var previous = -1;
            for (var i = 0; i <= Around; i++)
            {
                var upper = build.Vertex(rings[ring, i], Normal(ring, i), new(i * 0.15f, Along(ring)));
                build.Vertex(rings[ring + 1, i], Normal(ring + 1, i), new(i * 0.15f, Along(ring + 1)));
                if (previous >= 0)
                    build.Quad(upper, previous, previous + 1, upper + 1);
                previous = upper;
            }
        }
        return build.Build("Sheet");

        float Along(int ring) => ring == 0 ? 0 : 0.4f + size.Y * (1 - heights[ring - 1]);

        Vector3 Normal(int ring, int i)
        {
            if (ring <= 1)
                return Vector3.UnitY;
            var along = rings[ring, (i + 1) % Around] - rings[ring, (i + Around - 1) % Around];
            var down = rings[Math.Min(ring + 1, heights.Length), i] - rings[ring - 1, i];
            return Vector3.Normalize(Vector3.Cross(down, along));
        }
    }

    /// <summary>The cloth on the floor, in soft folds. For <see cref="FoldedLinen"/>.</summary>
    internal static Mesh Heap(float radius, float height)
    {
        const int Around = 72, Rings = 20;
        var build = new MeshBuilder();
        for (var ring = 0; ring <= Rings; ring++)
        {
            for (var i = 0; i <= Around; i++)
            {
                var (turn, part) = (MathF.Tau * i / Around, (float)ring / Rings);
                var at = Place(turn, part);
                // From its neighbours, so that all is round.
                var along = Place(turn + 0.05f, MathF.Max(part, 0.02f)) - Place(turn - 0.05f, MathF.Max(part, 0.02f));
                var down = Place(turn, part + 0.02f) - Place(turn, part - 0.02f);
                var vertex = build.Vertex(at, ring == 0 ? Vector3.UnitY : Vector3.Normalize(Vector3.Cross(down, along)), new(at.X, float.Lerp(0.03f, 0.97f, Folds(at.X, at.Z))));
                if (ring > 0 && i > 0)
                    build.Quad(vertex - Around - 1, vertex - Around - 2, vertex - 1, vertex);
            }
        }
        return build.Build("Heap of cloth");

        Vector3 Place(float turn, float part)
        {
            var reach = radius * (1 + 0.13f * MathF.Sin(2 * turn + 0.7f) + 0.07f * MathF.Sin(3 * turn + 2) + 0.025f * MathF.Sin(7 * turn));
            var (sin, cos) = MathF.SinCos(turn);
            var (x, z) = (sin * reach * part, cos * reach * part);
            var hem = MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(MathF.Abs(part), 10)));
            var dome = MathF.Max(0, 1 - part * part);
            return new(x, hem * (0.03f + height * (0.4f * dome * dome + Folds(x, z) * (0.2f + 0.4f * dome))), z);
        }

        // Long ones that bend, spread like a fan, and run out at different places.
        static float Folds(float x, float z)
        {
            var across = (z + 0.16f * MathF.Sin(x * 2.6f + 1)) * (19 - 7 * x) + 0.8f * MathF.Sin(z * 7);
            var depth = 0.55f + 0.45f * MathF.Sin(x * 4 + MathF.Floor(across / MathF.Tau - 0.25f) * 2.4f);
            return 1 - depth * (0.5f - 0.5f * MathF.Sin(across));
        }
    }

    private static readonly Material cloth = Surfaces.Make("Linen", (u, v) =>
    {
        var weave = TileNoise.Spots(u, v, 120, 5);
        return new SurfacePoint(0.88f + 0.06f * weave + 0.06f * TileNoise.Cloud(u, v, 3, 4, 3), weave * 0.0005f, 0.3f);
    }).Dress(new Material("Linen") { Colour = Palette.Hex("A9A2B4"), Smoothness = 0.1f }, 1);
}
