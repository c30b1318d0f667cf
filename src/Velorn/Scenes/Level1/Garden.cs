namespace Velorn.Scenes.Level1;

/// <summary>A round pool under an eye of daylight. The water heals: the first place that is kind.</summary>
internal static class Garden
{
    private const float Height = 8.5f;
    private const float Pool = 5.2f;
    private static readonly Vector3 middle = new(24.2f, 0, 33);

    public static void Build(SceneObject level)
    {
        var room = level.Group("Garden", middle);
        BuildShell(room);
        BuildPool(room);
        BuildEye(room);
        room.Reflect(new(-9, 0, -9), new(9, Height, 9));
        room.Hum("Ambience/Hall", new(0, 4, 0), 22, 0.8f, 9);
        room.Hum("Ambience/Water", new(0, 0.3f, 0), 12, 0.7f, 3);
    }

    private static void BuildShell(SceneObject room)
    {
        room.Block("Bed", new(-9.3f, -0.9f, -9.3f), new(9.3f, -0.6f, 9.3f), Palette.DarkTeal, 0);
        Wall.Build(room, "South wall", new(-9, -9.15f), new(9, -9.15f), 0, Height, Palette.Bone, Wall.Thickness, Doorway.Opening(9));
        Wall.Build(room, "North wall", new(-9, 9.15f), new(9, 9.15f), 0, Height, Palette.Bone, Wall.Thickness, Doorway.Opening(9));
        Wall.Build(room, "West wall", new(-9.15f, -9.3f), new(-9.15f, 9.3f), 0, Height, Palette.Bone);
        Wall.Build(room, "East wall", new(9.15f, -9.3f), new(9.15f, 9.3f), 0, Height, Palette.Bone);
        Doorway.Build(room, new(0, 0, -9.15f), isLit: false);
        Doorway.Build(room, new(0, 0, 9.15f));
        Signs.RoomMark(room, new(-1.6f, 1.7f, -8.99f), 0, 1);

        // Deep upright fins turn four plain walls into a colonnade and catch the daylight.
        foreach (var x in (ReadOnlySpan<float>)[-7.5f, -5f, -2.5f, 2.5f, 5f, 7.5f])
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                room.Block("Fin", new(x - 0.14f, 0, side * 9), new(x + 0.14f, Height, side * 8.4f), Palette.Bone, 0.03f);
                room.Block("Fin", new(side * 9, 0, x - 0.14f), new(side * 8.4f, Height, x + 0.14f), Palette.Bone, 0.03f);
            }
    }

    private static void BuildPool(SceneObject room)
    {
        // Ground with a round hole, a soft rim of moss, and a path straight across the water.
        room.Solid("Paving", Paving(Pool + 1.6f, 9, 0), [Palette.PaleFloor]);
        room.Solid("Moss", Forms.Turned("Moss", 48, new(Pool, -0.02f), new(Pool + 0.5f, 0.12f), new(Pool + 1.2f, 0.1f), new(Pool + 1.62f, -0.02f)), [Palette.Moss]);
        room.Detail("Rim", Forms.Turned("Rim", 48, new(Pool + 0.02f, 0), new(Pool + 0.02f, -0.6f)), Palette.Brass);
        room.Detail("Water", Forms.Disc(Pool, 0.01f, 48), Palette.Water, new(0, -0.22f, 0));
        room.Block("Path south", new(-0.9f, -0.6f, -Pool - 1.7f), new(0.9f, 0.13f, -1.7f), Palette.PaleFloor, 0.03f);
        room.Block("Path north", new(-0.9f, -0.6f, 1.7f), new(0.9f, 0.13f, Pool + 1.7f), Palette.PaleFloor, 0.03f);
        room.Solid("Island", Forms.Disc(2, 0.75f), [Palette.PaleFloor], new(0, 0.15f, 0));
        room.Floor(FootStepController.FloorType.ROCKS, new(-9, -0.9f, -9), new(9, 2, 9));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            room.Floor(FootStepController.FloorType.WATER, new(side * 1.3f, -0.7f, -3.8f), new(side * 4.6f, 0.05f, 3.8f));
            for (var i = 0; i < 5; i++)
                Reeds(room, new(side * (5.4f + i % 2 * 0.5f), 0.1f, -2.8f + i * 1.3f), i + side * 7);
        }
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

    private static void Reeds(SceneObject room, Vector3 at, int seed)
    {
        var build = new MeshBuilder();
        for (var i = 0; i < 9; i++)
        {
            float turn = TileNoise.Hash(seed, i) * MathF.Tau, height = 0.5f + TileNoise.Hash(i, seed) * 0.9f;
            var foot = new Vector3(MathF.Sin(turn), 0, MathF.Cos(turn)) * 0.16f;
            var lean = foot * (1.5f + height) + new Vector3(0, height, 0);
            var side = Vector3.Normalize(Vector3.Cross(foot, Vector3.UnitY)) * 0.018f;
            build.Polygon(foot - side, lean, foot + side);
            build.Polygon(foot + side, lean, foot - side);
        }
        room.Detail("Reeds", build.Build("Reeds", isMeasured: false), Palette.Moss, at);
    }

    private static void BuildEye(SceneObject room)
    {
        const float Eye = 3.4f;
        room.Detail("Ceiling", Paving(Eye, 9.3f, 0), Palette.Bone, new(0, Height, 0), new(180, 0, 0));
        room.Detail("Well of light", Forms.Turned("Eye", 48, new(Eye, 0), new(Eye, 1.6f)), Palette.Bone, new(0, Height, 0));
        room.Detail("Eye ring", Forms.Ring(Eye - 0.06f, Eye + 0.1f, 0.12f), Palette.Brass, new(0, Height, 0));
        room.Detail("Sky", Forms.Disc(Eye + 0.05f, 0.05f, 48), Palette.Daylight, new(0, Height + 1.65f, 0));
        room.Detail("Shaft", Forms.Turned("Shaft", 40, new(Eye * 0.96f, Height + 1), new(Eye * 1.25f, 0.1f)), Palette.LightShaft);
        room.Shine(new(0, Height + 0.6f, 0), Palette.SkyLight, 2.4f, 16, Eye);
    }
}
