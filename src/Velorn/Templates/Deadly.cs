namespace Velorn.Templates;

/// <summary>Deadly surfaces: red sheets of light, and electrified floors.</summary>
public static class Deadly
{
    private static readonly Colour spark = Palette.Hex("FF8A5C");

    private static readonly Material field = new("Deadly field")
    {
        Shading = Shading.Glow,
        Colour = Palette.VermilionLight * 0.75f,
        IsTwoSided = true,
        // Slanting threads, as on a warning sign.
        Texture = Surfaces.Make("Deadly field", (u, v) =>
        {
            var threads = 0.5f + 0.5f * MathF.Cos((u + v) * MathF.Tau * 12);
            return new SurfacePoint(0.16f + 0.3f * threads * threads * threads + 0.3f * TileNoise.Cloud(u, v, 3, 5, 21), 0, 1);
        }).Colour,
    };

    /// <summary>Floor under shallow water. It must be visible, so that it does not look like a pit.</summary>
    private static readonly Material wet = Surfaces.Tiles.Dress(new Material("Wet floor") { Colour = Palette.Hex("43605F"), Smoothness = 0.95f, RunsOn = true }, 2.4f);

    private static readonly Material arcs = new("Arcs")
    {
        Shading = Shading.Glow,
        Colour = Palette.VermilionLight * 1.8f,
        TextureScale = new Vector2(0.5f),
        Texture = Surfaces.Make("Arcs", (u, v) =>
        {
            var vein = MathF.Abs(TileNoise.Cloud(u, v, 3, 5, 33));
            var patch = Smoothing.SmoothStep(0, 0.25f, TileNoise.Cloud(u, v, 2, 2, 35));
            return new SurfacePoint((Smoothing.SmoothStep(0.022f, 0, vein) + 0.25f * Smoothing.SmoothStep(0.12f, 0, vein)) * patch, 0, 1);
        }).Colour,
    };

    /// <summary>
    /// An upright sheet with its middle at the place, facing along its yaw; horizontal with a pitch of 90. Also stops
    /// cubes. Switches toggle it.
    /// </summary>
    public static KillPlaneController Sheet(SceneObject parent, Vector3 at, Vector2 size, float yaw = 0, float pitch = 0)
    {
        var sheet = new SceneObject("Deadly sheet", parent) { LocalPosition = at, LocalAngles = new Vector3(pitch, yaw, 0) };
        sheet.Fine("Field", Shapes.Panel(size.X, size.Y), [field]);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            sheet.Fine("Edge", Shapes.Box(0.03f, size.Y, 0.03f), [Palette.Vermilion], new Vector3(side * size.X / 2, 0, 0));
            sheet.Fine("Edge", Shapes.Box(size.X, 0.03f, 0.03f), [Palette.Vermilion], new Vector3(0, side * size.Y / 2, 0));
        }
        var half = new Vector3(size / 2, 0.08f);
        sheet.Trigger("KillZone", "Untagged", -half, half);
        sheet.Hum("Devices/Laser", default, 12, 0.6f, 1.5f).Pitch = 0.75f;
        var light = sheet.Shine(default, Palette.VermilionLight, 0.8f, MathF.Max(size.X, size.Y) * 1.2f + 1, 1);
        light.IsFixed = false;
        return sheet.Add<KillPlaneController>(plane => (plane.m_light, plane.onLightIntensity) = (light, 0.8f));
    }

    /// <summary>
    /// A wet, electrified part of the floor between two opposite corners. Its near and far edge throw back whoever walks onto it;
    /// further in, it is deadly. Without electricity, the water stays.
    /// </summary>
    public static ElectrifiedGroundController Floor(SceneObject parent, Vector3 from, Vector3 to)
    {
        var size = Vector3.Abs(to - from);
        var place = parent.Group("Wet floor", (from + to) / 2);
        // Flat: so low an edge would be dashed from afar.
        place.Detail("Water", Shapes.Plane(size.X, size.Z), wet, new(0, 0.01f, 0));
        var floor = new SceneObject("Current", place);
        // The game hides the first child while it is paused.
        var effect = floor.Group("Arcs", new Vector3(0, 0.02f, 0));
        var clip = new AnimationClip("Crawl", loops: true);
        for (var i = 0; i < 3; i++)
        {
            // One texture, rotated and shifted, is used for several arcs.
            var arc = effect.Group($"Arc {i}");
            arc.Fine("Veins", Veins(size.X, size.Z, i), [arcs]);
            clip.Show(arc.Name, Flicker(i));
        }
        effect.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(clip);
        effect.Add<ParticleSystem>(sparks =>
        {
            (sparks.Area, sparks.Rate, sparks.Capacity, sparks.Lifetime) = (new Vector3(size.X, 0, size.Z), 4 + size.X * size.Z, 60, new(0.15f, 0.4f));
            (sparks.Speed, sparks.Spread, sparks.Pull, sparks.Stretch) = (new(0.8f, 2.2f), 180, new Vector3(0, -5, 0), 0.04f);
            (sparks.StartSize, sparks.EndSize, sparks.StartColour, sparks.EndColour) = (0.014f, 0.005f, spark, Palette.VermilionLight.WithAlpha(0));
        });
        effect.Hum("Devices/Current", default, 12, 0.8f, 1.5f);
        effect.Shine(new Vector3(0, 0.8f, 0), Palette.VermilionLight, 0.6f, MathF.Max(size.X, size.Z) + 1.5f, 0.8f).IsFixed = false;

        const float Spared = 0.25f, Edge = 0.6f;
        var (corner, high) = (new Vector3(size.X / 2 - Spared, 0, size.Z / 2 - Spared), new Vector3(0, 0.25f, 0));
        floor.Trigger("Jolt", "Untagged", -corner, corner + high).Add<Jolt>();
        corner.Z -= Edge;
        var zone = floor.Group("Zone");
        zone.Trigger("KillZone", "Untagged", -corner, corner + high);
        return floor.Add<ElectrifiedGroundController>(current => current.associatedKillzone = zone);
    }

    private static (float, bool)[] Flicker(int arc)
    {
        const int Steps = 24;
        var shown = new (float, bool)[Steps + 1];
        for (var i = 0; i <= Steps; i++)
            shown[i] = (i * 0.07f, i % Steps % 3 == arc || TileNoise.Hash(i % Steps, arc) > 0.75f);
        return shown;
    }

    private static Mesh Veins(float width, float depth, int variant)
    {
        var plane = Shapes.Plane(width, depth);
        var turned = plane.Vertices.Select(corner => corner with { Uv = Vector2.Transform(corner.Uv, Matrix3x2.CreateRotation(variant * 2.1f)) + new Vector2(variant * 0.37f) });
        return new Mesh("Veins", [.. turned], [.. plane.Parts]);
    }
}
