namespace Velorn.Scenes.TreeEnding;

/// <summary>Where the lake meets the hill: a strip of sand, pebbles, and the edge of the water, which comes and goes.</summary>
internal static class Shore
{
    private const int Around = 160;

    private static readonly Material sand = Surfaces.Make("Sand", (u, v) =>
    {
        var grain = TileNoise.Spots(u, v, 120, 3) * 0.5f + TileNoise.Spots(u, v, 60, 5) * 0.5f;
        return new SurfacePoint(0.86f + 0.08f * grain + 0.1f * TileNoise.Cloud(u, v, 4, 3, 7), grain * 0.001f, 0.3f);
    }).Dress(new Material("Sand") { Colour = Palette.Hex("CDB184"), Smoothness = 0.1f, HasReflections = false }, 2);

    private static readonly Material foam = new("Foam")
    {
        Shading = Shading.Decal,
        Colour = Palette.Hex("F3E9E0"),
        TextureScale = new(1 / 3f, 1),
        // Thickest where it runs out on the sand, and torn.
        Texture = Surfaces.Make("Foam", (u, v) =>
        {
            var torn = 0.5f + 0.9f * TileNoise.Cloud(u, v, 5, 4, 3);
            return new SurfacePoint(1, 0, 0.5f * Smoothing.SmoothStep(0, 0.25f, v) * (1 - Smoothing.SmoothStep(0.3f, 0.95f, v)) * Smoothing.SmoothStep(0.2f, 0.7f, torn));
        }).Colour,
    };

    public static void Build(SceneObject level)
    {
        var shore = level.Group("Beach", new(Hill.Top.X, 0, Hill.Top.Y));
        // Its edges lie below the ground, which ends it in a line of its own.
        shore.Detail("Sand", Ring("Sand", (-0.75f, -0.1f), (-0.4f, 0.03f), (-0.05f, 0.05f), (0.2f, 0.045f), (0.34f, -0.03f)), sand);
        shore.Fine("Foam", Ring("Foam", (0.07f, -0.05f), (-0.02f, 0.035f), (-0.22f, 0.235f)), [foam]);
        shore.Add<ClipPlayer>(player => player.PlaysOnEnable = true)
            .Add(new AnimationClip("Comes and goes", 7, loops: true).Scale("Foam", (0, Vector3.One), (3.2f, new(0.991f, 1, 0.991f)), (7, Vector3.One)));
        LayPebbles(shore);
    }

    /// <summary>Along the places of the same heights, all around the hill.</summary>
    /// <param name="rows">The ground's height, and how far above it the strip lies there.</param>
    private static Mesh Ring(string name, params (float Ground, float Above)[] rows)
    {
        var build = new MeshBuilder();
        var along = 0f;
        var last = Vector2.Zero;
        for (var column = 0; column <= Around; column++)
        {
            var turn = MathF.Tau * column / Around;
            for (var row = 0; row < rows.Length; row++)
            {
                // Wide here and narrow there.
                var ground = rows[row].Ground;
                if (ground > 0.1f)
                    ground += 0.2f * TileNoise.Cloud(column % Around / (float)Around, 0.5f, 11, 3, 4);
                var place = At(turn, ground);
                if (row == 0)
                {
                    along += column == 0 ? 0 : Vector2.Distance(place, last);
                    last = place;
                }
                var (foot, up) = Hill.Root(Hill.Top + place);
                var vertex = build.Vertex(new(place.X, foot.Y + rows[row].Above, place.Y), up, new(along, row / (rows.Length - 1f)));
                if (column > 0 && row > 0)
                    build.Quad(vertex, vertex - rows.Length, vertex - rows.Length - 1, vertex - 1);
            }
        }
        return build.Build(name, isMeasured: false);
    }

    /// <summary>Where the ground reaches a height, seen from the top, on the plan.</summary>
    private static Vector2 At(float turn, float height)
    {
        var (sin, cos) = MathF.SinCos(turn);
        float near = 8, far = 23;
        for (var i = 0; i < 16; i++)
        {
            var away = (near + far) / 2;
            if (Hill.HeightAt(Hill.Top.X + sin * away, Hill.Top.Y + cos * away) > height)
                near = away;
            else
                far = away;
        }
        return new Vector2(sin, cos) * near;
    }

    private static void LayPebbles(SceneObject shore)
    {
        const int Heaps = 19;
        var pebbles = new Pebbles(Heaps);
        for (var i = 0; i < 190; i++)
        {
            var turn = MathF.Tau * (i % Heaps + 0.5f * TileNoise.Hash(i, 41) * TileNoise.Hash(i, 42)) / Heaps;
            var height = 0.5f * TileNoise.Hash(i, 43) - 0.22f;
            var place = At(turn, height);
            var size = 0.05f + 0.17f * MathF.Pow(TileNoise.Hash(i, 44), 3);
            pebbles.Add(new(place.X, height + 0.04f, place.Y), turn, size, i);
        }
        pebbles.Lay(shore, default);
    }
}
