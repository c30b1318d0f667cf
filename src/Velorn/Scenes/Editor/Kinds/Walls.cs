namespace Velorn.Scenes.Editor.Kinds;

/// <summary>Walls of one tile's length, thick, thin and shining.</summary>
internal static class Walls
{
    public const float Height = 4, Length = 4, Thin = 0.5f;

    /// <summary>Slightly shorter than a tile, so that corners can be closed.</summary>
    public const float FreeLength = 3.6f;

    /// <summary>The foot stands a little into the floor.</summary>
    public const float Middle = Height / 2 - 0.49f * GroundTile.Thickness;

    private const float Thick = 2;
    private const float FootHeight = 0.96f, FootOut = 0.04f, LineHeight = 0.025f, LineOut = 0.055f;
    private const Family MayTouch = Family.Ground | Family.Switch | Family.Laser | Family.Mine;

    public static readonly Placeable ThinWall = Plain("Wall_0.5x4x4", Thin, Palette.Bone) with
    {
        Room = new(Thin, Height, FreeLength),
        Offset = new(0, Length / 2),
    };

    public static readonly Placeable ThickWall = Plain("Wall_2x4x4", Thick, Palette.Teal) with
    {
        Cell = new(2, 4, 2),
        Offset = new(Thick / 2, Length / 2),
    };

    public static readonly Placeable CyanWall = new("Wall_Lighted_0.5x4x4", Family.Wall, BuildToolsController.ObjectCategory.Structures, new(Thin, Height, Length), BuildCyan)
    {
        Tolerates = MayTouch,
        Room = new(Thin, Height, FreeLength),
        Offset = new(0, Length / 2),
        Height = Middle,
        Angles = new(0, 90, 0),
        TurnAxis = Vector3.UnitY,
        IsPainted = true,
    };

    private static Placeable Plain(string name, float thickness, Material material) =>
        new(name, Family.Wall, BuildToolsController.ObjectCategory.Structures, new(thickness, Height, Length), wall => Mass(wall, thickness, material))
        {
            Tolerates = MayTouch,
            Height = Middle,
            Angles = new(0, 90, 90),
            TurnAxis = Vector3.UnitX,
            IsPainted = true,
        };

    private static readonly Dictionary<float, Mesh> shapes = [];

    /// <summary>A single mesh, because levels have hundreds of them.</summary>
    private static void Mass(SceneObject wall, float thickness, Material material)
    {
        if (!shapes.TryGetValue(thickness, out var shape))
        {
            var build = new MeshBuilder().Add(Shapes.Box(thickness, Height, Length + 2 * GroundTile.Overlap), default);
            build.NextPart().Add(Shapes.Box(thickness + FootOut, FootHeight, Length + FootOut), new(0, (FootHeight - Height) / 2, 0));
            // Four strips, because the light on a piece that reaches through the wall would be black.
            const float Depth = LineOut / 2, Line = FootHeight - Height / 2;
            build.NextPart();
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                build.Add(Shapes.Box(Depth, LineHeight, Length), new(side * (thickness + Depth) / 2, Line, 0));
                build.Add(Shapes.Box(thickness, LineHeight, Depth), new(0, Line, side * (Length + Depth) / 2));
            }
            shapes[thickness] = shape = build.Build("Editor wall");
        }
        wall.Detail("Wall", shape, [material, Palette.Plates, Palette.Brass]).Add<BoxCollider>(solid => solid.Size = new(thickness, Height, Length));
    }

    /// <summary>A wall with a hole in it. As one piece, because light leaves dark cracks between several.</summary>
    public static void Around(SceneObject wall, Opening hole) =>
        Wall.Build(wall, "Wall", new(0, -Length / 2 - GroundTile.Overlap), new(0, Length / 2 + GroundTile.Overlap), -Height / 2, Height / 2, Palette.Bone, Thin,
            hole with { Along = hole.Along + GroundTile.Overlap });

    /// <summary>Dark plates up to the hip with a line of brass, as in all corridors of this place. It stands out at the ends too, where one may see them.</summary>
    public static void Foot(SceneObject wall, float thickness, float from, float to)
    {
        var (middle, length) = ((from + to) / 2, to - from);
        wall.Detail("Foot", Shapes.Box(thickness + FootOut, FootHeight, length + FootOut), Palette.Plates, new(0, (FootHeight - Height) / 2, middle));
        wall.Fine("Line", Shapes.Box(thickness + LineOut, LineHeight, length + LineOut), [Palette.Brass], new(0, FootHeight - Height / 2, middle));
    }

    private static void BuildCyan(SceneObject wall)
    {
        Mass(wall, Thin, Palette.Casing);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            foreach (var z in (ReadOnlySpan<float>)[-1.2f, 0, 1.2f])
                wall.Detail("Light", Shapes.Box(0.02f, 2.9f, 0.09f), Palette.Cyan, new(side * (Thin / 2 + 0.005f), 0.15f, z));
            wall.Shine(new(side * (Thin / 2 + 0.5f), 0.2f, 0), Palette.CyanLight, 0.8f, 6, 0.8f);
        }
    }
}
