namespace Velorn.Templates;

/// <summary>The lodestar: an amber sun with three rotating rings, the centre of chapter 1.</summary>
public static class Lodestar
{
    public const float Radius = 5.5f;

    /// <summary>The layer for rooms that it does not light, because only stray light would reach them.</summary>
    public static readonly int Shaded = GameLayers.LightGroup2;

    public static SceneObject Build(SceneObject parent, Vector3 at)
    {
        var star = parent.Group("Lodestar", at);
        var core = star.Fine("Core", Shapes.Sphere(Radius, 40), [Fire()]);
        Turn(core, new Vector3(0, 360, 0), 300);
        star.Shine(default, Palette.AmberLight, 5, 95, Radius).Mask = ~(1 << Shaded);
        star.Add<LensFlare>(flare => (flare.Colour, flare.Brightness, flare.Radius) = (Palette.AmberLight, 0.5f, Radius));
        Turning(star, 7.2f, new Vector3(62, 20, 0), 46);
        Turning(star, 8.1f, new Vector3(-48, 60, 10), -64);
        Turning(star, 9f, new Vector3(80, -30, 0), 90);
        star.Hum("Ambience/Lodestar", default, 75, 0.9f, 12);
        return star;
    }

    /// <summary>A brass ring with a line of light inside, rotating around its diameter.</summary>
    private static void Turning(SceneObject star, float radius, Vector3 lean, float secondsPerTurn)
    {
        var axis = star.Group("Ring");
        axis.LocalAngles = lean;
        var ring = axis.Fine("Metal", Forms.Ring(radius, radius + 0.16f, 0.5f, 64), [Palette.Brass]);
        ring.Fine("Line", Forms.Ring(radius - 0.02f, radius, 0.1f, 64), [Palette.Amber]);
        Turn(ring, new Vector3(secondsPerTurn > 0 ? 360 : -360, 0, 0), MathF.Abs(secondsPerTurn));
    }

    private static void Turn(SceneObject turning, Vector3 degrees, float seconds) =>
        turning.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Turn", loops: true)
            .Turn("", AnimationClip.Curves(Curve.Linear, (0, Vector3.Zero), (seconds, degrees))));

    /// <summary>A texture of slowly moving cells with dark borders.</summary>
    private static Material Fire()
    {
        var skin = Surfaces.Make("Fire", (u, v) =>
        {
            var flow = TileNoise.Cloud(u, v, 5, 3, 4) * 0.06f;
            var cells = MathF.Abs(TileNoise.Cloud(u + flow, v - flow, 9, 4, 8));
            var heat = Math.Clamp(0.42f + cells * 1.9f, 0, 1);
            return new SurfacePoint(new Colour(heat, heat * (0.62f + heat * 0.38f), heat * heat), 0, 1);
        });
        return new Material("Lodestar")
        {
            Colour = Palette.Hex("201208"),
            Emission = Palette.Hex("FF8E30") * 2.2f,
            EmissionMap = skin.Colour,
            TextureScale = new Vector2(2 / (MathF.Tau * Radius), 1 / (MathF.PI * Radius)),
            HasReflections = false,
        };
    }
}
