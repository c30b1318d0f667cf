namespace Velorn.Scenes.Level5;

/// <summary>Wooden tiles that flip over when stepped on, with grass on the other side.</summary>
internal static class GrassTiles
{
    public const int Rows = 12, Columns = 7;
    public const float Size = 1.5f;

    /// <summary>The number of tiles with carpet, straight ahead, which trigger the log's appearance.</summary>
    private const int Carpet = 8;

    private const float Thick = 0.05f, Deep = 0.9f;

    private static readonly Mesh[] plain = [Tile(1, false), Tile(2, false), Tile(3, false)];
    private static readonly Mesh carpeted = Tile(4, true);

    /// <summary>Visible for a moment below a flipping tile, and as a hair between two. Not black, which would look like a hole.</summary>
    private static readonly Material earth = new("Earth") { Shading = Shading.Unlit, Colour = Palette.Hex("4E4A2A"), Texture = Palette.Moss.Texture };

    private static readonly Material[] stuff = [Natural.Planks, earth, Palette.Moss, Natural.Grass, Natural.Velvet];

    private static readonly AudioClip turning = AudioClip.Load("Sounds/Steps/GrassLanding2.ogg");

    private static readonly Vector3 flat = new(0, -Thick / 2, 0);

    // Down, over, and up again, so that nothing stands out of the floor meanwhile.
    private static readonly AnimationClip turn = new AnimationClip("Turn")
        .Move("Slab", (0, flat), (0.28f, new(0, -Deep * 0.88f, 0)), (0.62f, flat))
        .Turn("Slab", (0, default), (0.08f, default), (0.5f, new(180, 0, 0)), (0.62f, new(180, 0, 0)));

    /// <param name="at">The middle of the first row's edge.</param>
    public static void Build(SceneObject room, Vector3 at)
    {
        var floor = room.Group("Grass floor", at);
        var (half, length) = (Columns * Size / 2, Rows * Size);
        floor.Detail("Bed", Shapes.Plane(2 * half, length), earth, new(0, -Deep - 0.8f, length / 2));
        // As far below the floor as the tiles are thick: closer to it, they would show through from afar as rows of dots.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            floor.Detail("Edge", Shapes.Box(0.04f, Deep + 0.8f, length), earth, new(side * (half + 0.02f), -(Deep + 0.8f) / 2 - Thick, length / 2));
        for (var row = 0; row < Rows; row++)
        {
            for (var column = 0; column < Columns; column++)
                BuildTile(floor, row, column);
        }
    }

    /// <summary>Those that lie before the desks, except for one: an achievement needs all others to be turned by the player.</summary>
    public static void TurnLastRow(SceneObject room)
    {
        foreach (var tile in TilesIn(room).TakeLast(Columns - 1))
            TurnAtOnce(tile);
    }

    /// <summary>A 1 for each tile that has turned to grass, and a 0 for each other.</summary>
    public static string LawnOf(SceneObject room) => string.Concat(TilesIn(room).Select(tile => tile.Get<BoxCollider>()!.Enabled ? '0' : '1'));

    /// <summary>Restores such a lawn. They were all turned by the player.</summary>
    public static void Restore(SceneObject room, string lawn)
    {
        foreach (var (tile, state) in TilesIn(room).Zip(lawn))
        {
            if (state != '1')
                continue;
            TurnAtOnce(tile);
            Controls.Instance?.RestoreGrassTile(tile);
        }
    }

    private static IEnumerable<SceneObject> TilesIn(SceneObject room) => room.FindChild("Grass floor")!.Children.Where(part => part.Tag == "GrassTile");

    private static void TurnAtOnce(SceneObject tile)
    {
        tile.Get<BoxCollider>()!.Enabled = false;
        var moves = tile.Get<ClipPlayer>()!;
        moves.Play();
        moves.Finish();
    }

    private static void BuildTile(SceneObject floor, int row, int column)
    {
        var hasCarpet = column == Columns / 2 && row < Carpet;
        var place = new Vector3((column - (Columns - 1) / 2f) * Size, 0, (row + 0.5f) * Size);
        var tile = new SceneObject(hasCarpet ? "GrassTileWithCarpet" : "GrassTile", floor) { LocalPosition = place, Tag = "GrassTile", Layer = Layers.IgnoreRaycast };
        tile.Add<BoxCollider>(area => (area.Centre, area.Size, area.IsTrigger) = (new(0, 0.5f, 0), new(Size - 0.1f, 1, Size - 0.1f), true));
        tile.Detail("Slab", hasCarpet ? carpeted : plain[(row * 5 + column * 3) % plain.Length], stuff, flat);
        tile.Add<ClipPlayer>().Add(turn);
        tile.Add<AudioSource>(source => (source.Clip, source.Is3D, source.MaxDistance, source.Volume) = (turning, true, 12, 0.5f));
    }

    /// <summary>Boards above, earth with grass below.</summary>
    private static Mesh Tile(int seed, bool hasCarpet)
    {
        // Tile beside tile. The faces overlap by a hair: without that, the dark core shows as single dots from afar, and with more
        // they would flicker. The dark sides begin below the faces for the same reason.
        const float Half = Size / 2, Face = Thick / 2, Side = Face - 0.006f, Wider = 0.002f, Lap = 0.001f;
        Vector3 right = new(2 * Half, 0, 0), down = new(0, 0, -2 * Half), deep = new(0, -2 * Side, 0);
        var build = new MeshBuilder().Rectangle(new(-Half - Lap, Face, Half + Lap), right + new Vector3(2 * Lap, 0, 0), down - new Vector3(0, 0, 2 * Lap));
        build.NextPart().Box(default, new(2 * (Half + Wider), Thick * 0.4f, 2 * (Half + Wider)));
        build.Rectangle(new(-Half, Side, -Half), right, deep).Rectangle(new(Half, Side, Half), -right, deep)
            .Rectangle(new(Half, Side, -Half), -down, deep).Rectangle(new(-Half, Side, Half), down, deep);
        build.NextPart().Rectangle(new(-Half - Lap, -Face, -Half - Lap), right + new Vector3(2 * Lap, 0, 0), new Vector3(0, 0, 2 * Lap) - down);
        var blades = new MeshBuilder();
        Natural.AddBlades(blades, seed, 90, Half - 0.03f, 0.13f);
        build.NextPart().Add(blades.Build("Blades"), new(0, -Face, 0), Angles.FromEuler(180, 0, 0));
        // Without sides: they would be dark, and from afar a row of dots.
        if (hasCarpet)
            build.NextPart().Rectangle(new(-0.45f, Face + 0.006f, Half), new(0.9f, 0, 0), down);
        return build.Build("Tile");
    }
}
