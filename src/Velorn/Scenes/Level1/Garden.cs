namespace Velorn.Scenes.Level1;

/// <summary>The garden: a round pool below an opening in the ceiling, with a tree and the first healing bowl.</summary>
internal static class Garden
{
    private const float Height = 8.5f;
    private const float Pool = 5.2f;

    /// <summary>Warmer than the day in other rooms, which only comes through glass.</summary>
    private static readonly Colour sun = Palette.Hex("FFF0D8");
    private static readonly Vector3 middle = new(24.2f, 0, 33);

    /// <summary>Seen from both sides. Each has one light for all its leaves, and the sun finds its way to the first.</summary>
    private static readonly Material[] crowns = [.. ((ReadOnlySpan<Material>)[Natural.Grass, Palette.Leaf, Natural.Grass]).ToArray().Select(leaf =>
    {
        var crown = leaf.Copy();
        crown.IsTwoSided = true;
        return crown;
    })];

    public static void Build(SceneObject level)
    {
        var room = level.Group("Garden", middle);
        BuildShell(room);
        BuildPool(room);
        BuildEye(room);
        BuildWinter(room);
        // Its middle must lie below the tree's crown, or the pool mirrors nothing but leaves.
        room.Reflect(new(-9, -5.4f, -9), new(9, Height, 9));
        room.Hum("Ambience/Hall", new(0, 4, 0), 22, 0.8f, 9);
        room.Hum("Ambience/Water", new(0, 0.3f, 0), 12, 0.7f, 3);
    }

    private static void BuildShell(SceneObject room)
    {
        room.Block("Bed", new(-9.3f, -0.9f, -9.3f), new(9.3f, -0.6f, 9.3f), Palette.DarkTeal, 0);
        Wall.Build(room, "South wall", new(-9, -9.15f), new(9, -9.15f), 0, Height, Palette.TallBone, Wall.Thickness, Doorway.Opening(9));
        Wall.Build(room, "North wall", new(-9, 9.15f), new(9, 9.15f), 0, Height, Palette.TallBone, Wall.Thickness, Doorway.Opening(9));
        Wall.Build(room, "West wall", new(-9.15f, -9.3f), new(-9.15f, 9.3f), 0, Height, Palette.TallBone);
        Wall.Build(room, "East wall", new(9.15f, -9.3f), new(9.15f, 9.3f), 0, Height, Palette.TallBone);
        Doorway.Build(room, new(0, 0, -9.15f), isLit: false);
        Doorway.Build(room, new(0, 0, 9.15f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Lamps.Sconce(room, new(side * 3.75f, 2.1f, 9), 180, 1.6f, 7);
        BuildIvy(room);
        Signs.RoomMark(room, new(-1.6f, 1.7f, -8.99f), 0, 1);

        // Deep upright fins turn four plain walls into a colonnade and catch the daylight.
        foreach (var along in (ReadOnlySpan<float>)[-7.5f, -5f, -2.5f, 2.5f, 5f, 7.5f])
        {
            for (var side = 0; side < 4; side++)
            {
                var turn = Angles.FromEuler(0, side * 90, 0);
                var place = Vector3.Transform(new Vector3(along, 0, 9), turn);
                Wall.Rib(room, place, side * 90, new(0.28f, Height, 0.6f), 0.7f);
            }
        }
    }

    private static void BuildPool(SceneObject room)
    {
        // Ground with a round hole, a soft rim of moss, and a path straight across the water.
        room.Solid("Paving", Paving(Pool + 1.6f, 9, 0), [Palette.PaleFloor]);
        // Cast in one piece: the joints of square tiles would cut across it.
        var kerb = Forms.Turned("Kerb", 96, new(Pool, -0.7f), new(Pool, 0.05f), new(Pool + 0.03f, 0.08f), new(Pool + 0.27f, 0.08f), new(Pool + 0.3f, 0.05f), new(Pool + 0.3f, -0.2f));
        room.Solid("Kerb", kerb, [Palette.Kerb]);
        room.Solid("Lawn", Lawn(), [Palette.Moss]).SnowsIn();
        // Shallow enough to step out of everywhere.
        room.Solid("Pool floor", Forms.Disc(Pool + 0.1f, 0.4f), [Palette.DarkTeal], new(0, -0.15f, 0));
        Water.Round(room, new(0, -0.03f, 0), Pool + 0.05f, 0.12f);
        room.Block("Path south", new(-0.9f, -0.6f, -Pool - 1.7f), new(0.9f, 0.14f, -1.7f), Palette.PaleFloor, 0.03f);
        room.Block("Path north", new(-0.9f, -0.6f, 1.7f), new(0.9f, 0.14f, Pool + 1.7f), Palette.PaleFloor, 0.03f);
        room.Solid("Island", Forms.Disc(2, 0.78f), [Palette.PaleFloor], new(0, 0.16f, 0));
        room.Floor(FootStepController.FloorType.ROCKS, new(-9, -0.9f, -9), new(9, 2, 9));
        // Only reached by players standing in the pool.
        room.Floor(FootStepController.FloorType.WATER, new(-Pool, -0.7f, -Pool), new(Pool, -0.06f, Pool));
        Healing.Font(room, new(1.3f, 0.16f, 0.4f));
        // A dialog about the bowl.
        room.Trigger("HealthBar", "Tutorial", new(-2, 0, -2.4f), new(2, 2, 2));
        room.Trigger("Bowl left", "Trigger", new(-2, 0, -2.4f), new(2, 2, 2)).Add<TriggerScript>(island =>
        {
            island.keepActivated = true;
            island.onExit.ToPlayer(player => player.lessons.HideAfter(InGameUIManager.Tutorials.HEALTH, 2));
        });
        BuildTree(room);
        BuildPlants(room);
    }

    /// <summary>A tree that leans towards the daylight.</summary>
    private static void BuildTree(SceneObject room)
    {
        var growth = new TreeGrowth(new(0.16f, 1, -0.1f), 1.9f, 0.12f, Forks: 4, Leaves: 12, LeafSize: 0.1f, Crown: 0.42f, IsNear: true);
        var (wood, leaves) = growth.Grow();
        var tree = room.Group("Tree", new(-1.25f, 0.14f, 0.55f));
        tree.Detail("Wood", wood, Natural.Bark);
        foreach (var (i, crown) in leaves.Index())
            tree.Detail("Leaves", crown, crowns[i], new(0, TreeGrowth.CrownHeight, 0)).Swaying(0.01f, -TreeGrowth.CrownHeight);
        tree.Barrier("Stem", new(-0.12f, 0, -0.12f), new(0.16f, 2, 0.12f));
        // Whoever jumps beside it meets the thick branches with his head, not with his eyes.
        var branches = new SceneObject("Branches", tree) { Layer = GameLayers.PlayerCollisionOnly };
        branches.Add<MeshCollider>(made => made.Mesh = CollisionMesh.Of((growth with { Forks = 2, Leaves = 0 }).Grow().Wood));
        tree.Detail("Moss", Forms.Turned("Moss", 28, new(0.001f, 0.1f), new(0.3f, 0.07f), new(0.5f, -0.01f)), Palette.Moss);
    }

    /// <summary>A square floor around a round hole.</summary>
    private static Mesh Paving(float hole, float half, float height)
    {
        const int Sides = 48;
        var build = new MeshBuilder();
        int previous = -1;
        for (var i = 0; i <= Sides; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Sides);
            var reach = half / MathF.Max(MathF.Abs(sin), MathF.Abs(cos));
            var outer = new Vector3(sin * reach, height, cos * reach);
            var inner = new Vector3(sin * hole, height, cos * hole);
            var at = build.Vertex(outer, Vector3.UnitY, new Vector2(outer.X, -outer.Z));
            build.Vertex(inner, Vector3.UnitY, new Vector2(inner.X, -inner.Z));
            if (i > 0)
                build.Quad(previous, at, at + 1, previous + 1);
            previous = at;
        }
        return build.Build("Paving");
    }

    /// <summary>Low tufts all around, and a few high reeds where the ring is widest from the path.</summary>
    private static void BuildPlants(SceneObject room)
    {
        Mesh[] tufts = [Blades(1, 14, 0.22f), Blades(2, 14, 0.3f), Blades(3, 12, 0.4f)];
        Mesh[] reeds = [Blades(4, 9, 1.2f), Blades(5, 11, 1.6f)];
        const int Count = 90;
        var flowers = new MeshBuilder();
        for (var i = 0; i < Count; i++)
        {
            float turn = MathF.Tau * (i + TileNoise.Hash(i, 1)) / Count, out2 = Pool + 0.45f + 0.95f * TileNoise.Hash(i, 2);
            var at = new Vector3(MathF.Sin(turn) * out2, 0.1f, MathF.Cos(turn) * out2);
            if (MathF.Abs(at.X) < 1.2f)
                continue;
            var isReed = MathF.Abs(at.X) > 4.6f && i % 4 == 0;
            if (i % 3 == 1)
                AddFlower(flowers, at, i);
            room.Fine("Plant", isReed ? reeds[i / 4 % 2] : tufts[i % 3], [Palette.Leaf], at, new Vector3(0, i * 77, 0)).Swaying(0.05f);
        }
        room.Fine("Flowers", flowers.Build("Flowers", isMeasured: false), [Palette.Bone]);
    }

    /// <summary>Small white stars in the grass.</summary>
    private static void AddFlower(MeshBuilder build, Vector3 at, int seed)
    {
        for (var i = 0; i < 4; i++)
        {
            var place = at + new Vector3(TileNoise.Hash(seed, i, 1) - 0.5f, 0.1f + 0.08f * TileNoise.Hash(seed, i, 2), TileNoise.Hash(seed, i, 3) - 0.5f) * new Vector3(0.5f, 1, 0.5f);
            const int Petals = 5;
            for (var petal = 0; petal < Petals; petal++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * petal / Petals + seed);
                Vector3 away = new Vector3(sin, 0.25f, cos) * 0.032f, across = new Vector3(cos, 0, -sin) * 0.012f;
                build.Polygon(place, place + away * 0.6f - across, place + away, place + away * 0.6f + across);
            }
        }
    }

    /// <summary>A soft ring around the pool, low enough to pass below the path. Its texture lies on it as on a plan, so that it has no seams.</summary>
    private static Mesh Lawn()
    {
        const int Sides = 72;
        ReadOnlySpan<Vector2> outline = [new(Pool + 0.28f, 0.04f), new(Pool + 0.45f, 0.09f), new(Pool + 0.8f, 0.11f), new(Pool + 1.2f, 0.09f), new(Pool + 1.5f, 0.04f), new(Pool + 1.64f, -0.02f)];
        var build = new MeshBuilder();
        var previous = -1;
        for (var side = 0; side <= Sides; side++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * side / Sides);
            var first = -1;
            for (var i = 0; i < outline.Length; i++)
            {
                var slope = outline[Math.Min(i + 1, outline.Length - 1)] - outline[Math.Max(i - 1, 0)];
                var place = new Vector3(sin * outline[i].X, outline[i].Y, cos * outline[i].X);
                var at = build.Vertex(place, Vector3.Normalize(new(-slope.Y * sin, slope.X, -slope.Y * cos)), new(place.X, -place.Z));
                first = first < 0 ? at : first;
                if (side > 0 && i > 0)
                    build.Quad(previous + i - 1, previous + i, at, at - 1);
            }
            previous = first;
        }
        return build.Build("Lawn");
    }

    /// <summary>Ivy in the corners, with ferns at its foot.</summary>
    private static void BuildIvy(SceneObject room)
    {
        foreach (var (side, along, width, height, arms) in (ReadOnlySpan<(int, float, float, float, int)>)
            [(0, -6.25f, 2.2f, 5.6f, 7), (0, 8.25f, 1.3f, 3.2f, 4), (1, -3.75f, 2, 3.6f, 5), (1, 6.25f, 2.3f, 6.6f, 7), (2, 6.25f, 2, 4.4f, 5), (3, -6.2f, 1.8f, 2.8f, 4), (3, 3.75f, 2.1f, 5.2f, 6)])
        {
            var turn = Angles.FromEuler(0, side * 90, 0);
            var ivy = Natural.Ivy(width, height, arms, (int)(height * 10));
            room.Fine("Ivy", ivy, [Natural.Stem, Palette.Leaf, Natural.Grass], Vector3.Transform(new Vector3(along, 0, 8.99f), turn), new(0, side * 90 + 180, 0));
        }
        var ferns = new MeshBuilder();
        foreach (var (x, z, length) in (ReadOnlySpan<(float, float, float)>)[(-8.2f, -8.2f, 1.3f), (8.1f, -8.2f, 1.1f), (-8.1f, 8.1f, 1.2f), (8.2f, 8.2f, 1.4f), (-6.9f, 8.4f, 0.8f), (8.4f, 6.9f, 0.8f), (-8.45f, -6.8f, 0.7f), (6.7f, -8.4f, 0.8f)])
            Natural.AddFronds(ferns, new(x, 0, z), 15, length, 0.11f, (int)(x * 7 + z));
        room.Fine("Ferns", ferns.Build("Ferns", isMeasured: false), [Palette.Leaf]).Swaying(0.02f);
    }

    private static Mesh Blades(int seed, int count, float tallest)
    {
        var build = new MeshBuilder();
        for (var i = 0; i < count; i++)
        {
            float turn = TileNoise.Hash(seed, i) * MathF.Tau, height = tallest * (0.45f + 0.55f * TileNoise.Hash(i, seed));
            var foot = new Vector3(MathF.Sin(turn), 0, MathF.Cos(turn)) * 0.13f;
            var tip = foot * (1.4f + height) + new Vector3(0, height, 0);
            var side = Vector3.Normalize(Vector3.Cross(foot, Vector3.UnitY)) * 0.016f;
            var normal = Vector3.Normalize(foot + new Vector3(0, 0.13f, 0));
            build.TwoSided(build.Vertex(foot - side, normal, default), build.Vertex(tip, normal, default), build.Vertex(foot + side, normal, default));
        }
        return build.Build("Blades", isMeasured: false);
    }

    /// <summary>At Christmas it snows through the eye, and the snow has drifted together between the grass and on the stones.</summary>
    private static void BuildWinter(SceneObject room)
    {
        var winter = room.Group("Winter");
        winter.Add<EnableOnXmasOnly>();
        Winter.Snowfall(winter, new(-3, 0.3f, -3), new(3, Height, 3), 8);
        var drifts = new MeshBuilder();
        for (var i = 0; i < 26; i++)
        {
            var (turn, wide) = (MathF.Tau * (i + TileNoise.Hash(i, 61)) / 26, 0.45f + 0.35f * TileNoise.Hash(i, 62));
            var at = new Vector3(MathF.Sin(turn), 0, MathF.Cos(turn)) * (Pool + 0.95f) + new Vector3(0, 0.07f, 0);
            if (MathF.Abs(at.X) > 1.1f + wide)
                drifts.Add(Forms.Turned("Drift", 20, new(0.001f, 0.2f * wide), new(0.3f * wide, 0.18f * wide), new(0.65f * wide, 0.09f * wide), new(wide, -0.02f)), at);
        }
        // With light of its own for each spot: one light for all of them would make flat blue patches of those near the lamps.
        winter.Detail("Drifts", drifts.Build("Drifts"), Winter.Snow).Get<MeshRenderer>()!.CastsShadows = false;
    }

    private static void BuildEye(SceneObject room)
    {
        const float Eye = 3.4f;
        room.Detail("Ceiling", Paving(Eye, 9.3f, 0), Palette.Bone, new(0, Height, 0), new(180, 0, 0));
        room.Detail("Well of light", Forms.Turned("Eye", 48, new(Eye, 0), new(Eye, 1.6f)), Palette.Bone, new(0, Height, 0));
        room.Detail("Eye ring", Forms.Ring(Eye - 0.06f, Eye + 0.1f, 0.12f), Palette.Brass, new(0, Height, 0));
        room.Detail("Sky", Forms.Disc(Eye + 0.05f, 0.05f, 48), Palette.Daylight, new(0, Height + 1.65f, 0));
        for (var turn = 0; turn < 180; turn += 36)
            room.Detail("Shaft", Shaft(Eye * 2.3f, Height + 1.4f), Palette.LightShaft, new(0, (Height + 1.4f) / 2, 0), new(0, turn, 0));
        // Daylight on the island, whose reflection lights the walls.
        room.Beam(new(0, Height + 6, 0), new(0, 0, 0.01f), sun, 17, 26, 36, 0.8f);
        room.Shine(new(0, Height - 1, 0), Palette.SkyLight, 0.6f, 14, Eye);
        room.Dust(new(-3, 0.5f, -3), new(3, 7, 3), Palette.SkyLight);
        for (var i = 0; i < 22; i++)
            Vine(room, Eye, i);
    }

    /// <summary>A vine that hangs from the rim of the opening.</summary>
    private static void Vine(SceneObject room, float eye, int seed)
    {
        var turn = MathF.Tau * (seed + TileNoise.Hash(seed, 1)) / 22;
        var length = 0.8f + 3.4f * TileNoise.Hash(seed, 2) * TileNoise.Hash(seed, 3);
        var build = new MeshBuilder();
        Natural.AddVine(build, default, length, seed);
        room.Fine("Vine", build.Build("Vine", isMeasured: false), [Palette.Leaf], new Vector3(MathF.Sin(turn) * eye, Height, MathF.Cos(turn) * eye)).Swaying(0.03f);
    }

    /// <summary>Only where there is light to be seen: it fades to both sides and downwards, and air is as costly to draw as a wall.</summary>
    private static Mesh Shaft(float width, float height)
    {
        const float Least = 0.12f;
        var build = new MeshBuilder();
        float[] rows = [0, 0.3f, 0.5f, 0.65f, 0.77f, 0.87f];
        for (var i = 1; i < rows.Length; i++)
            build.Quad(Edge(rows[i - 1], -1), Edge(rows[i - 1], 1), Edge(rows[i], 1), Edge(rows[i], -1));
        return build.Build("Shaft", isMeasured: false);

        int Edge(float down, int side)
        {
            var aside = side * (0.5f - MathF.Asin(Least / (1 - down)) / MathF.PI);
            return build.Vertex(new(aside * width, (0.5f - down) * height, 0), -Vector3.UnitZ, new(0.5f + aside, down));
        }
    }
}
