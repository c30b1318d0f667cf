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
    /// are pale: red only tells where there is no floor, or none in a moment.
    /// </summary>
    /// <param name="gaps">The distance before each tile in metres; one for each tile.</param>
    public static FallingTilesController Build(SceneObject parent, Vector3 at, float yaw, float width, params ReadOnlySpan<float> gaps)
    {
        var floor = parent.Group("Falling floor", at, yaw);
        var tiles = Tiles(floor, width, glimmer, gaps);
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

    private static readonly Material ember = Palette.Glowing("Ember in a crack", Palette.VermilionLight, 0.5f),
        glimmer = Palette.Glowing("Glimmer in a crack", Palette.SkyLight, 0.5f);

    /// <summary>Three from side to side, and in each of them what one sees of the depth.</summary>
    private static Mesh Cracks(float width, int seed)
    {
        const int Steps = 15;
        var build = new MeshBuilder();
        Open(0.045f, 0.004f);
        build.NextPart();
        Open(0.012f, 0.006f);
        return build.Build("Cracks", isMeasured: false);

        void Open(float wide, float high)
        {
            for (var crack = 0; crack < 3; crack++)
            {
                Vector3 At(int step) => new(width * (step / (float)Steps - 0.5f), high,
                    (crack - 1) * Size / 3.2f + 0.55f * (TileNoise.Hash(step / 4, crack, seed) - 0.5f) + 0.22f * (TileNoise.Hash(step, crack, seed + 7) - 0.5f));
                for (var step = 0; step < Steps; step++)
                    Gap(At(step), At(step + 1), wide * (0.5f + TileNoise.Hash(step, crack, seed + 3)));
                var fork = At(3 + crack * 4);
                Gap(fork, fork + new Vector3(0.2f, 0, crack == 2 ? -0.45f : 0.45f), wide * 0.6f);
            }
        }

        void Gap(Vector3 from, Vector3 to, float wide) =>
            build.Add(Shapes.Box(wide, 0.004f, (to - from).Length() + wide / 2), (from + to) / 2, Angles.Look(to - from));
    }

    /// <summary>Cracked, so that one sees that it will not hold. Before it falls, it trembles and lights up as a warning.</summary>
    private static ClipPlayer Tile(SceneObject floor, Vector3 at, float width, Material depth)
    {
        var tile = floor.Group("Tile", at);
        tile.Block("Slab", new Vector3(-width / 2, -Height, -Size / 2 + 0.02f), new Vector3(width / 2, 0, Size / 2 - 0.02f), Palette.PaleFloor, 0.03f);
        tile.Fine("Cracks", Cracks(width, (int)at.Z), [Palette.Dark, depth]);
        tile.Loosen();
        var warning = tile.Group("Warning");
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            warning.Fine("Line", Shapes.Box(0.05f, 0.014f, Size - 0.2f), [Palette.Vermilion], new Vector3(side * (width / 2 - 0.12f), 0, 0));
        // Seen by whoever stands on it and looks ahead, too.
        warning.Fine("Cracks", Cracks(width, (int)at.Z), [Palette.Vermilion, Palette.Vermilion], new Vector3(0, 0.004f, 0));
        warning.Add<AudioSource>(source => (source.Clip, source.PlaysOnEnable, source.Is3D, source.MaxDistance) = (crack, true, true, 40));
        warning.SetActive(false);
        return tile.Add<ClipPlayer>().Add(new AnimationClip("Fall")
            .Show("Warning", (0, true))
            .Turn("", (0, default), (0.15f, new(0, 0, 0.7f)), (0.35f, new(0, 0, -0.7f)), (0.55f, new(0, 0, 0.8f)), (0.75f, new(0, 0, -0.8f)), (0.95f, new(0, 0, 0.9f)), (1.15f, new(0, 0, -0.9f)), (Warned, default), (3.3f, new(14, 0, 9)))
            .Move("", (0, at), (0.4f, at - new Vector3(0, 0.05f, 0)), (Warned, at - new Vector3(0, 0.12f, 0)), (1.8f, at - new Vector3(0, 3, 0)), (3.3f, at - new Vector3(0, Fall, 0)))
            .Show("", (0, true), (3.3f, false)));
    }
}
