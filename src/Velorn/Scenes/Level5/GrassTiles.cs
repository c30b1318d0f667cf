namespace Velorn.Scenes.Level5;

/// <summary>Squares of a wooden floor on which grass grows when they are stepped on.</summary>
internal static class GrassTiles
{
    public const int Rows = 12, Columns = 7;
    public const float Size = 1.5f;

    /// <summary>The number of tiles with carpet, straight ahead, which trigger the log's appearance.</summary>
    private const int Carpet = 8;

    /// <summary>Blades and moss begin so far below the boards.</summary>
    private const float Root = 0.05f, MossRoot = 0.014f;

    /// <summary>The moss lies so high on the boards: above the carpet, and below the shadows of what stands there.</summary>
    private const float Least = 0.005f, Most = 0.011f;

    private static readonly (Mesh Moss, Mesh Blades)[] turfs = [Turf(1), Turf(2), Turf(3)];

    private static readonly AudioClip turning = AudioClip.Load("Sounds/Steps/GrassLanding2.ogg");

    // First the tips of the blades come through the boards, then the moss, which spreads from the middle.
    private static readonly AnimationClip growth = new AnimationClip("Grow")
        .Show("Turf", (0, true))
        .Set<MeshRenderer>("Turf/Moss", nameof(MeshRenderer.Grown), (0, 0.3f), (1, 1))
        .Set<MeshRenderer>("Turf/Blades", nameof(MeshRenderer.Grown), (0, 0.3f), (1, 1));

    /// <param name="at">The middle of the first row's edge.</param>
    public static void Build(SceneObject room, Vector3 at)
    {
        var floor = room.Group("Grass floor", at);
        floor.Detail("Carpet", Shapes.Plane(0.9f, Carpet * Size), Natural.Velvet, new(0, 0.002f, Carpet * Size / 2)).Get<MeshRenderer>()!.CastsShadows = false;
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
        var (moss, blades) = turfs[(row * 5 + column * 3) % turfs.Length];
        var turf = tile.Group("Turf");
        turf.Detail("Moss", moss, Palette.Moss, new(0, -MossRoot, 0)).Get<MeshRenderer>()!.CastsShadows = false;
        turf.Fine("Blades", blades, [Natural.Grass], new(0, -Root, 0));
        turf.SetActive(false);
        tile.Add<ClipPlayer>().Add(growth);
        tile.Add<AudioSource>(source => (source.Clip, source.Is3D, source.MaxDistance, source.Volume) = (turning, true, 12, 0.5f));
    }

    /// <summary>Uneven, so that it comes through the boards little by little. At the edges all are equally high.</summary>
    private static (Mesh Moss, Mesh Blades) Turf(int seed)
    {
        const int Steps = 12;
        const float Half = Size / 2;
        var moss = new MeshBuilder();
        for (var z = 0; z <= Steps; z++)
        {
            for (var x = 0; x <= Steps; x++)
            {
                var (u, v) = (x / (float)Steps, z / (float)Steps);
                var inwards = 16 * u * (1 - u) * v * (1 - v);
                var high = Least + (Most - Least) * inwards * (0.3f + 0.7f * TileNoise.Hash(x, z, seed));
                var corner = moss.Vertex(new((u - 0.5f) * Size, MossRoot + high, (v - 0.5f) * Size), Vector3.UnitY, new Vector2(u, -v) * Size);
                if (x > 0 && z > 0)
                    moss.Quad(corner - 1, corner, corner - Steps - 1, corner - Steps - 2);
            }
        }
        var (blades, grass) = (new MeshBuilder(), new MeshBuilder());
        Natural.AddBlades(blades, seed, 90, Half - 0.03f, 0.13f);
        grass.Add(blades.Build("Blades"), new(0, Root + Least, 0), Quaternion.Identity);
        return (moss.Build("Moss"), grass.Build("Blades", isMeasured: false));
    }
}
