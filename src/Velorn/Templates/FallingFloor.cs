namespace Velorn.Templates;

/// <summary>A path of tiles that fall one after the other when activated.</summary>
public static class FallingFloor
{
    /// <summary>A tile's length.</summary>
    public const float Size = 4;

    private const float Height = 0.4f, Fall = 45, Warned = 1.3f;

    private static readonly AudioClip crack = AudioClip.Load("Sounds/Devices/TileFalls.ogg");

    /// <summary>
    /// The first tile to fall starts here; the others follow along the heading, with the given gaps. As all of them fall, their cracks
    /// don't glow: red only tells where there is no floor, or none in a moment.
    /// </summary>
    /// <param name="gaps">The distance before each tile in metres; one for each tile.</param>
    public static FallingTilesController Build(SceneObject parent, Vector3 at, float yaw, float width, params ReadOnlySpan<float> gaps)
    {
        var floor = parent.Group("Falling floor", at, yaw);
        var tiles = Tiles(floor, width, crevice, gaps);
        return floor.Add<FallingTilesController>(made => made.m_animationsToPlay = tiles);
    }

    /// <summary>The tiles alone, in the order of their places. Each falls when it plays its clip.</summary>
    public static ClipPlayer[] Tiles(SceneObject floor, float width, params ReadOnlySpan<float> gaps) => Tiles(floor, width, ember, gaps);

    private static ClipPlayer[] Tiles(SceneObject floor, float width, Material depth, ReadOnlySpan<float> gaps)
    {
        var tiles = new ClipPlayer[gaps.Length];
        var along = 0f;
        for (var i = 0; i < tiles.Length; i++)
        {
            along += gaps[i];
            tiles[i] = Tile(floor, new Vector3(0, 0, along + Size / 2), width, depth);
            along += Size;
        }
        return tiles;
    }

    private static readonly Texture open = Cracks("Cracks", Colour.White, Colour.White);

    private static readonly Material crevice = Cracked("Crevice", open, Palette.Dark.Colour), alarm = Cracked("Alarm in a crack", open, Palette.Vermilion.Emission * 0.6f),
        ember = Cracked("Ember in a crack", Cracks("Glowing cracks", Palette.Dark.Colour, Palette.VermilionLight), Colour.White);

    private static Material Cracked(string name, Texture cracks, Colour colour) =>
        new(name) { Shading = Shading.Decal, Texture = cracks, Colour = colour, IsTwoSided = true };

    /// <summary>
    /// Three from side to side, each with a fork. As a texture they fade with the distance; as shapes they would fall apart into dashes,
    /// and look like cables.
    /// </summary>
    private static Texture Cracks(string name, Colour edge, Colour depth)
    {
        const int Count = 3, Steps = 16;
        return Surfaces.Make(name, (u, v) =>
        {
            // A little frayed.
            var at = new Vector2(u + 0.012f * TileNoise.Cloud(u, v, 14, 2, 71), v + 0.012f * TileNoise.Cloud(u, v, 14, 2, 73)) * Size;
            var (deep, here) = (0f, (int)(u * Steps));
            for (var crack = 0; crack < Count; crack++)
            {
                for (var step = here - 1; step <= here + 1; step++)
                    deep = MathF.Max(deep, Depth(at, Corner(crack, step), Corner(crack, step + 1), Wide(crack, step), Wide(crack, step + 1)));
                var fork = Corner(crack, 3 + crack * 4);
                deep = MathF.Max(deep, Depth(at, fork, fork + new Vector2(0.3f, crack == 2 ? -0.6f : 0.6f), 0.03f, 0.004f));
            }
            return new SurfacePoint(Colour.Lerp(edge, depth, Smoothing.SmoothStep(0.35f, 0.65f, deep)), 0, Smoothing.SmoothStep(0, 0.4f, deep));
        }, 512).Colour;

        static Vector2 Corner(int crack, int step) => new(step * Size / Steps,
            (crack + 0.5f) * Size / Count + 0.5f * (TileNoise.Hash(step / 4, crack, 5) - 0.5f) + 0.3f * (TileNoise.Hash(step, crack, 7) - 0.5f));

        static float Wide(int crack, int step) => 0.016f + 0.03f * TileNoise.Hash(step, crack, 3);

        // 1 in the middle of a crack from one place to the other, 0 beside it.
        static float Depth(Vector2 at, Vector2 from, Vector2 to, float wideFrom, float wideTo)
        {
            var way = to - from;
            var along = Math.Clamp(Vector2.Dot(at - from, way) / way.LengthSquared(), 0, 1);
            return MathF.Max(0, 1 - Vector2.Distance(at, from + way * along) / float.Lerp(wideFrom, wideTo, along));
        }
    }

    /// <summary>Lies on a tile. The same cracks, turned over in four ways.</summary>
    private static Mesh Sheet(float width, int seed)
    {
        var (build, up) = (new MeshBuilder(), Vector3.UnitY);
        Span<int> corners = stackalloc int[4];
        for (var i = 0; i < 4; i++)
        {
            var (x, z) = (i is 1 or 2 ? 1 : 0, i / 2);
            corners[i] = build.Vertex(new((x - 0.5f) * width, 0, (0.5f - z) * (Size - 0.08f)), up, new(seed % 2 == 0 ? x : 1 - x, seed / 2 % 2 == 0 ? z : 1 - z));
        }
        build.Quad(corners[0], corners[1], corners[2], corners[3]);
        return build.Build("Cracks", isMeasured: false);
    }

    /// <summary>Cracked, so that one sees that it will not hold. Before it falls, it trembles and lights up as a warning.</summary>
    private static ClipPlayer Tile(SceneObject floor, Vector3 at, float width, Material depth)
    {
        var tile = floor.Group("Tile", at);
        tile.Block("Slab", new Vector3(-width / 2, -Height, -Size / 2 + 0.02f), new Vector3(width / 2, 0, Size / 2 - 0.02f), Palette.PaleFloor, 0.03f);
        var cracks = Sheet(width, (int)(at.Z / Size));
        tile.Fine("Cracks", cracks, [depth], new Vector3(0, 0.004f, 0));
        tile.Loosen();
        var warning = tile.Group("Warning");
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            warning.Fine("Line", Shapes.Box(0.05f, 0.014f, Size - 0.2f), [Palette.Vermilion], new Vector3(side * (width / 2 - 0.12f), 0, 0));
        // Seen by whoever stands on it and looks ahead, too.
        warning.Fine("Cracks", cracks, [alarm], new Vector3(0, 0.008f, 0));
        warning.Add<AudioSource>(source => (source.Clip, source.PlaysOnEnable, source.Is3D, source.MaxDistance) = (crack, true, true, 40));
        warning.SetActive(false);
        return tile.Add<ClipPlayer>().Add(new AnimationClip("Fall")
            .Show("Warning", (0, true))
            .Turn("", (0, default), (0.15f, new(0, 0, 0.7f)), (0.35f, new(0, 0, -0.7f)), (0.55f, new(0, 0, 0.8f)), (0.75f, new(0, 0, -0.8f)), (0.95f, new(0, 0, 0.9f)), (1.15f, new(0, 0, -0.9f)), (Warned, default), (3.3f, new(14, 0, 9)))
            .Move("", (0, at), (0.4f, at - new Vector3(0, 0.05f, 0)), (Warned, at - new Vector3(0, 0.12f, 0)), (1.8f, at - new Vector3(0, 3, 0)), (3.3f, at - new Vector3(0, Fall, 0)))
            .Show("", (0, true), (3.3f, false)));
    }
}
