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

    public static readonly Material Sailcloth = new("Sailcloth") { Colour = Palette.Hex("E8B25C"), Smoothness = 0.1f, IsTwoSided = true };
    public static readonly Material PaleCloth = new("Pale cloth") { Colour = Palette.Hex("E6E0D2"), Smoothness = 0.1f, IsTwoSided = true };

    private static readonly Material mist = new("Sea of cloud") { Colour = Palette.Hex("B4BEC4"), Smoothness = 0, HasReflections = false };

    public static void SetAir(World world)
    {
        var air = world.Stage.Surroundings;
        var horizon = Palette.Hex("B9CBD2");
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("4A6070"), horizon, 0.0022f);
        air.Sky = new Material("Day") { Shading = Shading.Sky, Colour = Palette.Hex("5E9CC4") * 1.2f, Emission = horizon };
        air.Exposure = 0.6f;
        new SceneObject(world, "Sun") { LocalRotation = Angles.FromEuler(34, 58, 0) }.Add<Light>(sun =>
        {
            (sun.Kind, sun.IsFixed) = (LightKind.Directional, true);
            (sun.Colour, sun.Intensity) = (SunLight, 2);
        });
    }

    /// <summary>Whoever sinks into it comes back to where he last stood safely.</summary>
    public static void BuildSea(SceneObject level)
    {
        const float Width = 1600, Middle = 320;
        level.Fine("Sea of cloud", Shapes.Plane(Width, Width), [mist], new(0, Cloud, Middle));
        Volumes.Abyss(level.Group("KillZones"), new(-200, Cloud - 5, -100), new(200, Cloud - 2, 760));
    }

    /// <summary>A house that one can land on: a flat roof, its walls down into the cloud, and a thin brass edge.</summary>
    /// <param name="at">The middle of the roof.</param>
    /// <param name="size">Its width and length.</param>
    public static SceneObject House(SceneObject parent, string name, Vector3 at, Vector2 size, float yaw = 0)
    {
        const float Slab = 0.35f, Over = 0.25f;
        var house = parent.Group(name, at, yaw);
        var (x, z) = (size.X / 2, size.Y / 2);
        house.Block("Roof", new(-x, -Slab, -z), new(x, 0, z), Slabs, 0.04f);
        house.Block("Walls", new(Over - x, Foot - at.Y, Over - z), new(x - Over, -Slab, z - Over), Chalk, 0);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            house.Detail("Edge", Shapes.Box(2 * x, 0.05f, 0.03f), Palette.Brass, new(0, -0.08f, side * z));
            house.Detail("Edge", Shapes.Box(0.03f, 0.05f, 2 * z), Palette.Brass, new(side * x, -0.08f, 0));
        }
        return house;
    }

    /// <summary>A mast with a pennant, which tells from afar where one can land.</summary>
    public static SceneObject Flag(SceneObject parent, Vector3 at, float height, Material? cloth = null)
    {
        var mast = parent.Group("Mast", at);
        mast.Fine("Pole", Shapes.Cylinder(0.05f, height, 10), [Palette.WornBrass], new(0, height / 2, 0));
        mast.Detail("Foot", Forms.Disc(0.2f, 0.12f, 20), Palette.Brass, new(0, 0.12f, 0));
        mast.Barrier("Stop", new(-0.08f, 0, -0.08f), new(0.08f, MathF.Min(height, 3), 0.08f));
        var flag = new MeshBuilder();
        flag.Triangle(flag.Vertex(new(0, 0, 0), new(0, 0, -1), default), flag.Vertex(new(1.9f, -0.4f, 0), new(0, 0, -1), default), flag.Vertex(new(0, -0.9f, 0), new(0, 0, -1), default));
        mast.Fine("Flag", flag.Build("Flag", isMeasured: false), [cloth ?? Sailcloth], new(0.05f, height - 0.1f, 0));
        return mast;
    }

    /// <summary>A rope between two points that hangs through by so much.</summary>
    public static SceneObject Rope(SceneObject parent, Vector3 from, Vector3 to, float slack)
    {
        const int Parts = 10;
        var points = new Vector3[Parts + 1];
        for (var i = 0; i <= Parts; i++)
        {
            var part = i / (float)Parts;
            points[i] = Vector3.Lerp(from, to, part) - new Vector3(0, slack * 4 * part * (1 - part), 0);
        }
        return parent.Fine("Rope", Forms.Tube(0.018f, points), [Palette.Casing]);
    }
}
