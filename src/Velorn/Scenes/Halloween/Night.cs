/*
 * Surrounds the garden, which lies at the origin, with sky, clouds, moonlight, moon, stars and a
 * house. Build sets the stage's air first and then hangs everything else under one object. The far
 * things have unlit materials, so the moonlight does not change them, and their places are chosen
 * to line up as seen from the garden.
 */
namespace Velorn.Scenes.Halloween;

/// <summary>The Halloween level's surroundings: a large moon over clouds, and a crooked house.</summary>
internal static class Night
{
    private static readonly Colour moonlight = Palette.Hex("9DB4E8");
    /// <summary>
    /// Seen from the origin it stands atan(34 / 230), about 8.4 degrees high, which is the pitch of
    /// the moonlight in Build. Whoever moves the moon must turn the light too, or the shadows will
    /// not point away from it.
    /// </summary>
    private static readonly Vector3 moonPlace = new(0, 34, 230);

    private static readonly Material moon = new("Moon")
    {
        Shading = Shading.Unlit,
        Colour = Palette.Hex("FFD890") * 2.6f,
        Texture = Surfaces.Make("Moon", (u, v) =>
        {
            // No sea where the noise is below 0.05, a full one from 0.35 on. A full sea takes the
            // brightness from 0.98 down to 0.71, before the fine grain.
            var seas = Smoothing.SmoothStep(0.05f, 0.35f, TileNoise.Cloud(u, v, 4, 4, 61));
            var fine = TileNoise.Cloud(u, v, 11, 3, 62);
            return new SurfacePoint(0.98f - 0.27f * seas + 0.07f * fine, 0, 1);
        }, 512).Colour,
    };

    private static readonly Material star = new("Star") { Shading = Shading.Unlit, Colour = Palette.Hex("D8DCFF") * 1.3f };

    private static readonly Material shadow = new("Against the moon") { Shading = Shading.Unlit, Colour = Palette.Hex("0D0B18") };
    private static readonly Material window = new("Lit far window") { Shading = Shading.Unlit, Colour = Palette.Hex("FF9A3C") * 1.6f };

    public static void Build(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.SkyLight, air.FogColour, air.FogDensity, air.Exposure) = (Palette.Hex("1E2340"), Palette.Hex("303C6C"), Palette.Hex("2B2A4C"), 0.004f, 0.74f);
        air.Sky = new Material("Night sky") { Shading = Shading.Sky, Colour = Palette.Hex("161A3C"), Emission = Palette.Hex("4A3A66"), Texture = SkyPictures.Canvas };
        air.Clouds = new CloudSea
        {
            Height = Sky.SeaLevel, Softness = 4, Light = Palette.Hex("6E6C9C"), Shade = Palette.Hex("1B1B38"),
            Billows = SkyPictures.Billows, Drift = new(1.2f, -0.8f),
        };
        var night = new SceneObject(world, "Night");
        // From the moon into the garden, so that every post throws its shadow towards whoever comes in.
        new SceneObject("Moonlight", night) { LocalAngles = new Vector3(8.4f, 180, 0) }.Add<Light>(light =>
        {
            (light.Kind, light.IsFixed, light.IsSharp, light.Range) = (LightKind.Directional, true, true, 90);
            (light.Colour, light.Intensity) = (moonlight, 1.3f);
        });
        // The disc is made lying flat, so it is tipped up to face the garden.
        night.Fine("Moon", Forms.Disc(28, 0.1f, 96), [moon], moonPlace, new(-90, 0, 0));
        BuildStars(night);
        BuildHouse(night);
    }

    private static void BuildStars(SceneObject night)
    {
        // Behind the moon at 230 and the house at 118, so that both cover the stars. The camera's
        // far plane must lie beyond it.
        const float Away = 600;
        var stars = new MeshBuilder();
        for (var i = 0; i < 420; i++)
        {
            var (sin, cos) = MathF.SinCos(TileNoise.Hash(i, 1) * MathF.Tau);
            // The sine of the star's elevation. Spreading it evenly, instead of the angle, keeps
            // stars from crowding overhead. It must stay below 1 for the root in the next line.
            var height = 0.06f + 0.9f * TileNoise.Hash(i, 2);
            var flat = MathF.Sqrt(1 - height * height);
            // The product of two hashes is mostly small, so large stars are rare.
            var size = 0.85f + 1.6f * TileNoise.Hash(i, 3) * TileNoise.Hash(i, 4);
            // Flat, towards the garden.
            Vector3 way = new(sin * flat, height, cos * flat), right = new Vector3(cos, 0, -sin) * size, down = Vector3.Cross(right, way);
            // Both edges are at right angles to the view and as long as the star's size; half
            // their sum is taken off to centre the square.
            stars.Rectangle(way * Away - (right + down) / 2, right, down);
        }
        night.Fine("Stars", stars.Build("Stars", isMeasured: false), [star]);
    }

    private static void BuildHouse(SceneObject night)
    {
        var (walls, panes) = (new MeshBuilder(), new MeshBuilder());
        // A hill out of the cloud, and on it three storeys that never agreed.
        walls.Add(Forms.Turned("Hill", 24, new(0.1f, 5), new(9, 3.5f), new(17, -4), new(24, -22)), default);
        // Here y is a box's middle: the lowest storey reaches from 3.5 to 12.5 and the next from
        // 12 to 20. The overlap hides the gaps that leaning opens.
        foreach (var (x, y, width, height, lean) in (ReadOnlySpan<(float, float, float, float, float)>)
            [(0, 8, 8, 9, 2), (-1, 16, 6, 8, -5), (5.4f, 9, 3.6f, 13, 4), (-5.6f, 6.5f, 4, 6, -4)])
            walls.Add(Shapes.Box(width, height, 4), new(x, y, 0), Angles.FromEuler(0, 0, lean));
        // Here y is a roof's foot. The 45 degrees bring its four sides parallel to the walls, and
        // a radius of 4.4 then gives half a side of 3.1, just over the storey's 3.
        foreach (var (x, y, radius, height, lean) in (ReadOnlySpan<(float, float, float, float, float)>)
            [(-1.4f, 19.5f, 4.4f, 8, -7), (5, 15, 2.9f, 8, 6), (-5.8f, 9, 3, 5, -6)])
            walls.Add(Forms.Turned("Roof", 4, new(0.01f, height), new(radius, 0)), new(x, y, 0), Angles.FromEuler(0, 45, lean));
        // The walls' front is at -2, so the panes stand a little before it, on the garden's side.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-1.6f, 17), (0.6f, 16.6f), (1.6f, 9.5f), (5.4f, 12.4f)])
            panes.Add(Shapes.Box(0.9f, 1.5f, 0.1f), new(x, y, -2.2f));
        // At this distance the moon's disc spans heights of about 3 to 32 as seen from the origin,
        // and the highest roof ends near 29, so the house stands out against it.
        var house = night.Group("House", new(3, 2, 118));
        house.Fine("Walls", walls.Build("House", isMeasured: false), [shadow]);
        house.Fine("Windows", panes.Build("Windows", isMeasured: false), [window]);
    }
}
