namespace Velorn.Templates;

/// <summary>The lodestar: an amber sun with three rotating rings, the centre of chapter 1.</summary>
public static class Lodestar
{
    public const float Radius = 5.5f;

    /// <summary>The layer for rooms that it does not light, because only stray light would reach them.</summary>
    public static readonly int Shaded = GameLayers.LightGroup2;

    /// <param name="isFar">Seen over hundreds of metres, where of the rings only their light is left.</param>
    public static SceneObject Build(SceneObject parent, Vector3 at, bool isFar = false)
    {
        var star = parent.Group("Lodestar", at);
        var core = star.Fine("Core", Shapes.Sphere(Radius, 40), [Fire()]);
        Turn(core, new Vector3(0, 360, 0), 300);
        star.Shine(default, Palette.AmberLight, 5, 95, Radius).Mask = ~(1 << Shaded);
        star.Add<LensFlare>(flare => (flare.Colour, flare.Brightness, flare.Radius) = (Palette.AmberLight, 0.5f, Radius));
        Turning(star, 7.2f, new Vector3(62, 20, 0), 46, isFar);
        Turning(star, 8.1f, new Vector3(-48, 60, 10), -64, isFar);
        Turning(star, 9f, new Vector3(80, -30, 0), 90, isFar);
        star.Hum("Ambience/Lodestar", default, 75, 0.9f, 12);
        return star;
    }

    /// <summary>A brass ring with a line of light inside, rotating around its diameter. From very far only a ring of light.</summary>
    private static void Turning(SceneObject star, float radius, Vector3 lean, float secondsPerTurn, bool isFar)
    {
        const float Thick = 0.14f;
        var axis = star.Group("Ring");
        axis.LocalAngles = lean;
        var ring = isFar
            ? axis.Fine("Light", Forms.Ring(radius, radius + Thick, Thick, 64), [Palette.Amber])
            : axis.Fine("Metal", Forms.Ring(radius, radius + 0.16f, 0.5f, 64), [Palette.Brass]);
        if (!isFar)
            ring.Fine("Line", Line(radius), [Palette.Amber]);
        Turn(ring, new Vector3(secondsPerTurn > 0 ? 360 : -360, 0, 0), MathF.Abs(secondsPerTurn));
    }

    /// <summary>Half of it lies against the metal. From afar what is left would be thinner than a pixel, and break into dashes.</summary>
    private static Mesh Line(float radius)
    {
        const float Thin = 0.02f, Thick = 0.11f;
        return new MeshBuilder().From(Seen.Near).Add(Forms.Ring(radius - Thin, radius, 0.1f, 64), default)
            .From(Seen.Afar, Thick - Thin).Add(Forms.Ring(radius - Thick, radius, 0.1f, 64), default).Build("Line of light", isMeasured: false);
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
