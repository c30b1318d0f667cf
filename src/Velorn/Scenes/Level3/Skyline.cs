namespace Velorn.Scenes.Level3;

/// <summary>
/// What the chapter is made of: a sea of cloud, and the tops of houses that stand out of it. Places are the middle of the
/// roof one stands on.
/// </summary>
internal static class Skyline
{
    /// <summary>The height of the sea of cloud, and where houses end below it.</summary>
    public const float Cloud = -9, Foot = -15;

    /// <summary>Where the second half of the way begins, heading north.</summary>
    public static readonly Vector3 Harbour = new(0, 0, 340);

    /// <summary>The lighthouse's foot. Every roof looks towards it.</summary>
    public static readonly Vector3 Lighthouse = new(0, 0, 640);

    public static readonly Colour SunLight = Palette.Hex("FFF1D6");

    /// <summary>Walls under the sun.</summary>
    public static readonly Material Chalk = Surfaces.BoardedConcrete.Dress(new Material("Chalk") { Colour = Palette.Hex("D8CFBC"), Smoothness = 0.25f }, 3.6f);

    /// <summary>Roofs to walk on: large pale slabs.</summary>
    public static readonly Material Slabs = Surfaces.Tiles.Dress(new Material("Slabs") { Colour = Palette.Hex("C9C2B2"), Smoothness = 0.35f, RunsOn = true }, 2.4f);

    /// <summary>Sheets of weathered copper on sloping roofs.</summary>
    public static readonly Material Copper = Surfaces.Paint.Dress(new Material("Copper") { Colour = Palette.Hex("6E9A94"), Smoothness = 0.3f }, 2);


    private static readonly Material slit = new("Slit") { Colour = Palette.Hex("2C454E"), Smoothness = 0.7f };

    private static readonly Material mist = new("Sea of cloud") { Colour = Palette.Hex("B4BEC4"), Smoothness = 0, HasReflections = false };

    public static void SetAir(World world)
    {
        var air = world.Stage.Surroundings;
        var horizon = Palette.Hex("B9CBD2");
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("2F4A5A"), horizon, 0.0022f);
        air.Sky = new Material("Day") { Shading = Shading.Sky, Colour = Palette.Hex("5E9CC4") * 1.2f, Emission = horizon };
        air.Exposure = 0.62f;
        new SceneObject(world, "Sun") { LocalRotation = Angles.FromEuler(30, 62, 0) }.Add<Light>(sun =>
        {
            (sun.Kind, sun.IsFixed) = (LightKind.Directional, true);
            (sun.Colour, sun.Intensity) = (SunLight, 2.6f);
        });
    }

    /// <summary>Whoever sinks into it comes back to where he last stood safely.</summary>
    public static void BuildSea(SceneObject level)
    {
        const float Width = 1600, Middle = 320;
        level.Fine("Sea of cloud", Shapes.Plane(Width, Width), [mist], new(0, Cloud, Middle));
        Volumes.Abyss(level.Group("KillZones"), new(-200, Cloud - 5, -100), new(200, Cloud - 2, 760));
    }

    /// <summary>
    /// A house that one can land on: a flat roof with a thin brass edge, its walls down into the cloud, and the slits of
    /// those who live there.
    /// </summary>
    /// <param name="at">The middle of the roof.</param>
    /// <param name="size">Its width and length.</param>
    public static SceneObject House(SceneObject parent, string name, Vector3 at, Vector2 size, float yaw = 0)
    {
        const float Over = 0.3f;
        var house = parent.Group(name, at, yaw);
        var (x, z) = (size.X / 2, size.Y / 2);
        Slab(house, default, size);
        house.Block("Walls", new(Over - x, Foot - at.Y, Over - z), new(x - Over, -SlabHeight, z - Over), Chalk, 0).Finely(0.3f);
        AddSlits(house, size - new Vector2(2 * Over), Cloud - at.Y, -SlabHeight);
        return house;
    }

    private const float SlabHeight = 0.4f;

    /// <summary>A roof alone.</summary>
    public static void Slab(SceneObject house, Vector3 at, Vector2 size)
    {
        var (x, z) = (size.X / 2, size.Y / 2);
        house.Block("Roof", at + new Vector3(-x, -SlabHeight, -z), at + new Vector3(x, 0, z), Slabs, 0.04f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            house.Fine("Edge", Shapes.Box(2 * x, 0.06f, 0.03f), [Palette.Brass], at + new Vector3(0, -0.1f, side * z));
            house.Fine("Edge", Shapes.Box(0.03f, 0.06f, 2 * z), [Palette.Brass], at + new Vector3(side * x, -0.1f, 0));
        }
    }

    /// <summary>Rows of slits all around, from the top down to where the cloud hides them.</summary>
    private static void AddSlits(SceneObject house, Vector2 size, float bottom, float top)
    {
        const float Storey = 4.2f, High = 2.2f, Between = 1.9f;
        var slits = new MeshBuilder();
        for (var side = 0; side < 4; side++)
        {
            var turn = Angles.FromEuler(0, side * 90, 0);
            var (wide, deep) = side % 2 == 0 ? (size.X, size.Y) : (size.Y, size.X);
            var count = (int)((wide - 1.6f) / Between);
            for (var y = top - 1 - High / 2; y > bottom; y -= Storey)
            {
                for (var i = 0; i <= count; i++)
                    slits.Add(Shapes.Panel(0.42f, High), Vector3.Transform(new Vector3((i - count / 2f) * Between, y, -deep / 2 - 0.01f), turn), turn);
            }
        }
        house.Fine("Slits", slits.Build("Slits", isMeasured: false), [slit]);
    }
}
