namespace Velorn.Scenes.TreeEnding;

/// <summary>The ending's landscape: a green island with a pond.</summary>
internal static class Hill
{
    /// <summary>On a plan: the middle of the top, and that of the pond.</summary>
    public static readonly Vector2 Top = new(-1, 20), Pond = new(6, 12.2f);

    public const float PondLevel = 1.35f, PondRadius = 3.6f;

    /// <summary>So far from the top only the lake's ground is left. Its surface is at height 0.</summary>
    private const float Deep = 18.9f;

    /// <summary>Its other side is lost in the haze.</summary>
    private const float Lake = 900;

    /// <summary>Where the ground ends, far below.</summary>
    private const float Edge = 24;

    private const float High = 5, Cell = 0.8f;
    private const int Cells = 60;

    /// <summary>How high the ground is at a place.</summary>
    public static float HeightAt(float x, float z)
    {
        var place = new Vector2(x, z);
        var away = Vector2.Distance(place, Top);
        var unrest = TileNoise.Cloud(x / 48 + 0.5f, z / 48 + 0.5f, 6, 3, 4);
        var height = (High + 1.2f) * (1 - Smoothing.SmoothStep(4, 21, away)) - 1.1f + unrest * 0.7f * Smoothing.SmoothStep(4, 9, away);
        // Under water it goes down to where one stands in it to his chest, gently enough to walk back, and then falls away into the dark.
        height -= 0.45f * Smoothing.SmoothStep(16.4f, 19.2f, away) + 9 * Smoothing.SmoothStep(Deep, Edge, away);
        // A level rim around a shallow bowl, and a bank that one can walk up. It does not reach into the lake.
        var toPond = Vector2.Distance(place, Pond);
        height = float.Lerp(PondLevel + 0.18f, height, MathF.Max(Smoothing.SmoothStep(PondRadius + 0.3f, PondRadius + 7, toPond), Smoothing.SmoothStep(14.2f, 18.4f, away)));
        return height - 0.85f * (1 - Smoothing.SmoothStep(PondRadius - 1.6f, PondRadius + 0.4f, toPond));
    }

    public static Vector3 On(float x, float z) => new(x, HeightAt(x, z), z);

    private const float Half = Cells * Cell / 2;

    /// <summary>The corners of the squares that the ground is made of, row by row.</summary>
    private static readonly Lazy<(Vector3 Place, Vector3 Up)[]> corners = new(() => [.. Enumerable.Range(0, (Cells + 1) * (Cells + 1)).Select(i =>
    {
        float x = Top.X - Half + i % (Cells + 1) * Cell, z = Top.Y - Half + i / (Cells + 1) * Cell;
        const float Step = 0.4f;
        return (On(x, z), Vector3.Normalize(new Vector3(HeightAt(x - Step, z) - HeightAt(x + Step, z), 2 * Step, HeightAt(x, z - Step) - HeightAt(x, z + Step))));
    })]);

    /// <summary>
    /// Where a plant stands, and which way is up from the ground there. Its squares are flat, and lie a little above hollows.
    /// </summary>
    public static (Vector3 Foot, Vector3 Up) Root(Vector2 at)
    {
        var cell = (at - Top + new Vector2(Half)) / Cell;
        int column = Math.Clamp((int)cell.X, 0, Cells - 1), row = Math.Clamp((int)cell.Y, 0, Cells - 1);
        float x = cell.X - column, z = cell.Y - row;
        var first = corners.Value.AsSpan(row * (Cells + 1) + column);
        ref readonly var here = ref first[0];
        ref readonly var right = ref first[1];
        ref readonly var behind = ref first[Cells + 1];
        ref readonly var across = ref first[Cells + 2];
        var height = x + z < 1 ? here.Place.Y + x * (right.Place.Y - here.Place.Y) + z * (behind.Place.Y - here.Place.Y)
            : across.Place.Y + (1 - x) * (behind.Place.Y - across.Place.Y) + (1 - z) * (right.Place.Y - across.Place.Y);
        return (new(at.X, height, at.Y), Vector3.Normalize(Vector3.Lerp(Vector3.Lerp(here.Up, right.Up, x), Vector3.Lerp(behind.Up, across.Up, x), z)));
    }

    public static void Build(SceneObject level, SceneObject water)
    {
        // Its light is that of the sky and the sun alone, which needs no working out.
        level.Solid("Hill", Ground(), [Meadow.Ground]).Loosen();
        Shore.Build(level);
        level.Group("Lake").Add<DeepWater>();
        level.Group("Footprints").Add<Footprints>();
        // For whoever jumps where the water carries back all others.
        var edge = level.Group("Shore", new(Top.X, 0, Top.Y));
        const int Sides = 24;
        for (var i = 0; i < Sides; i++)
        {
            var side = edge.Group("Side", default, i * 360f / Sides);
            side.Barrier("No further", new(-2.6f, -4, Deep), new(2.6f, 5, Deep + 0.3f)).Layer = GameLayers.PlayerCollisionOnly;
        }
        Water.Round(water, new(Top.X, 0, Top.Y), Lake, 1.6f, Palette.Lake);
        Water.Round(water, new(Pond.X, PondLevel, Pond.Y), PondRadius + 0.5f, 0.8f);
        water.Reflect(new(Top.X - Lake, -1, Top.Y - Lake), new(Top.X + Lake, 80, Top.Y + Lake));
        // Pollen in the early light.
        foreach (var at in (ReadOnlySpan<Vector2>)[new(0.5f, 8), new(-1, 17)])
            level.Dust(On(at.X, at.Y) + new Vector3(-6, 0.2f, -5), On(at.X, at.Y) + new Vector3(6, 2.6f, 5), Palette.Hex("FFE2A8"));
        // The lake all around, which is never quite still.
        water.Hum("Ambience/Water", new(Top.X, 0, Top.Y), 80, 0.35f, 40);
        water.Hum("Ambience/Water", On(Pond.X, Pond.Y), 14, 0.6f, 3);
    }

    /// <summary>A small one for a view from afar, with its tree. The middle of its shore is at that place.</summary>
    public static void Model(SceneObject parent, Vector3 at, float scale)
    {
        // Turned so that the stones stand side by side.
        var model = parent.Group("Hill", at, 90);
        model.LocalScale = new(scale);
        model.Fine("Ground", Ground(), [Meadow.Ground], new(-Top.X, 0, -Top.Y));
        Tree.Distant(model, new(0, HeightAt(Top.X, Top.Y), 0), 1);
        Tune.Distant(model, new(-Top.X, 0, -Top.Y));
        Meadow.Distant(model, new(-Top.X, 0, -Top.Y));
    }

    /// <summary>One smooth skin of squares.</summary>
    private static Mesh Ground()
    {
        var build = new MeshBuilder();
        foreach (var (i, (place, up)) in corners.Value.Index())
        {
            var at = build.Vertex(place, up, new Vector2(place.X, -place.Z));
            if (i > Cells && i % (Cells + 1) > 0 && Vector2.Distance(new(place.X, place.Z), Top) < Edge)
                build.Quad(at - 1, at, at - Cells - 1, at - Cells - 2);
        }
        return build.Build("Hill", isMeasured: false, core: Core());
    }

    /// <summary>
    /// Large squares that are nowhere above the ground. They hide the meadow behind the hill, which the foot of its slope never does.
    /// </summary>
    private static Mesh Core()
    {
        const int Size = 3, Count = Cells / Size;
        const float Reach = 13;
        var lowered = new float[(Count + 1) * (Count + 1)];
        for (var square = 0; square < Count * Count; square++)
        {
            var excess = 0f;
            for (var i = 0; i < (Size + 1) * (Size + 1); i++)
            {
                int column = square % Count * Size, row = square / Count * Size;
                float x = i % (Size + 1) / (float)Size, z = i / (Size + 1) / (float)Size;
                float Ground(int across, int along) => corners.Value[(row + along) * (Cells + 1) + column + across].Place.Y;
                var (right, behind) = (Ground(Size, 0), Ground(0, Size));
                var flat = x + z < 1 ? Ground(0, 0) * (1 - x - z) + x * right + z * behind : Ground(Size, Size) * (x + z - 1) + (1 - x) * behind + (1 - z) * right;
                excess = MathF.Max(excess, flat - Ground(i % (Size + 1), i / (Size + 1)));
            }
            var first = square / Count * (Count + 1) + square % Count;
            foreach (var corner in (ReadOnlySpan<int>)[first, first + 1, first + Count + 1, first + Count + 2])
                lowered[corner] = MathF.Max(lowered[corner], excess);
        }
        var build = new MeshBuilder();
        for (var i = 0; i < lowered.Length; i++)
        {
            var (place, up) = corners.Value[i / (Count + 1) * Size * (Cells + 1) + i % (Count + 1) * Size];
            var at = build.Vertex(place - new Vector3(0, lowered[i], 0), up, default);
            if (i > Count && i % (Count + 1) > 0 && Vector2.Distance(new(place.X, place.Z), Top) < Reach)
                build.Quad(at - 1, at, at - Count - 1, at - Count - 2);
        }
        return build.Build("Hill's core", isMeasured: false);
    }
}
