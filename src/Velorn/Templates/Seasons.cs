namespace Velorn.Templates;

/// <summary>Seasonal decorations for rooms. They glow, but have no lights, so the baked light stays valid.</summary>
public static class Seasons
{
    /// <summary>Within the door's frame, whose upper edge it hangs from.</summary>
    private const float Long = Doorway.Width + 0.06f;

    private static readonly Lazy<Mesh> garland = new(() => Garland(Long));
    private static readonly Lazy<Mesh> berries = new(() => Berries(Long));

    /// <summary>Lanterns beside a doorway, or a garland above it, on the entrance's side.</summary>
    /// <param name="half">From the frame's middle to its face.</param>
    internal static void AtDoor(SceneObject frame, float half)
    {
        const float Foot = Doorway.Width / 2 + 0.36f;
        var lanterns = frame.Group("Lanterns");
        Pumpkins.Lantern(lanterns, new(-Foot, 0, -half - 0.28f), 195, 1.25f);
        Pumpkins.Lantern(lanterns, new(Foot + 0.06f, 0, -half - 0.24f), 165, 0.95f);
        lanterns.Add<EnableOnHalloweenOnly>();
        // So high that nothing of it hangs into the opening, where it would be seen from behind.
        var green = frame.Group("Garland", new(0, Doorway.Height + 0.05f, -half - 0.04f));
        for (var hook = 0; hook < 3; hook++)
            green.Fine("Hook", Shapes.Sphere(0.035f, 10), [Palette.Brass], Along(Long, hook / 2f) + new Vector3(0, 0.01f, -0.02f));
        green.Fine("Needles", garland.Value, [Winter.Needles]);
        green.Fine("Berries", berries.Value, [Palette.Vermilion, Palette.Amber]);
        green.Add<EnableOnXmasOnly>();
    }

    /// <summary>Covered with snow at Christmas.</summary>
    public static SceneObject SnowsIn(this SceneObject ground)
    {
        ground.Add<SnowIfXmas>(snow => snow.snowMat = Winter.Snow);
        return ground;
    }

    /// <summary>Hangs through between three hooks.</summary>
    private static Vector3 Along(float width, float part)
    {
        var swing = part * 2 % 1;
        return new((part - 0.5f) * width, -0.3f * swing * (1 - swing), 0);
    }

    private static Mesh Garland(float width)
    {
        const int Count = 150;
        var build = new MeshBuilder();
        for (var i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var at = Along(width, (i + 0.5f) / Count);
            Vector3 tip = at + new Vector3(0.05f * TileNoise.Hash(i, 1), sin * 0.1f, -0.03f + cos * 0.07f), side = new(0.016f, 0.012f, 0);
            // Only to be seen from before the door: from behind, the lowest ones would be dark specks below its lintel.
            if (sin > 0)
                build.Polygon(at - side, tip, at + side);
            else
                build.Polygon(at + side, tip, at - side);
        }
        return build.Build("Garland", isMeasured: false);
    }

    private static Mesh Berries(float width)
    {
        var build = new MeshBuilder();
        for (var part = 0; part < 2; part++)
        {
            if (part > 0)
                build.NextPart();
            for (var i = part; i < 16; i += 2)
                build.Add(Shapes.Sphere(0.024f, 8), Along(width, (i + 0.5f) / 16) + new Vector3(0, -0.02f, -0.07f));
        }
        return build.Build("Berries", isMeasured: false);
    }
}
