namespace Velorn.Templates;

/// <summary>Steam and dust. The particles are large, so few are needed; many would be slow.</summary>
public static class Steam
{
    private static readonly Material cloud = new("Steam")
    {
        Shading = Shading.Decal,
        Texture = Surfaces.Make("Steam", (u, v) => new SurfacePoint(1, 0, Cloud(u, v)), 64).Colour,
    };

    /// <summary>Rises from a surface, given by two opposite corners.</summary>
    /// <param name="strength">1 is a little, 4 a boiling lake.</param>
    public static ParticleSystem Rise(SceneObject parent, Vector3 from, Vector3 to, float strength = 1)
    {
        var steam = new SceneObject("Steam", parent) { LocalPosition = (from + to) / 2 };
        return steam.Add<ParticleSystem>(clouds =>
        {
            Dress(clouds);
            (clouds.Area, clouds.Rate, clouds.Burst, clouds.Lifetime) = (Vector3.Abs(to - from), 3 * strength, (int)(12 * strength), new(4, 7));
            (clouds.Speed, clouds.Spread, clouds.Pull) = (new(0.02f, 0.1f), 180, new Vector3(0, 0.16f, 0));
            (clouds.StartSize, clouds.EndSize) = (1.2f, 3.4f);
        });
    }

    /// <summary>A jet of steam in a direction.</summary>
    public static ParticleSystem Jet(SceneObject parent, Vector3 at, Vector3 way)
    {
        var steam = new SceneObject("Steam jet", parent) { LocalPosition = at, LocalRotation = Angles.Look(way) };
        return steam.Add<ParticleSystem>(clouds =>
        {
            Dress(clouds);
            (clouds.Rate, clouds.Lifetime, clouds.Speed, clouds.Spread) = (14, new(0.6f, 1.1f), new(2, 3), 8);
            (clouds.Drag, clouds.Pull, clouds.StartSize, clouds.EndSize) = (1.6f, new Vector3(0, 0.6f, 0), 0.1f, 0.9f);
        });
    }

    /// <summary>A single cloud of dust, started with <c>Play</c>.</summary>
    /// <param name="area">Where it starts, around the place.</param>
    public static ParticleSystem Dust(SceneObject parent, Vector3 at, Vector3 area, Colour colour)
    {
        var dust = new SceneObject("Dust", parent) { LocalPosition = at };
        return dust.Add<ParticleSystem>(clouds =>
        {
            (clouds.Material, clouds.PlaysAtStart) = (cloud, false);
            (clouds.Area, clouds.Burst, clouds.Rate, clouds.Duration, clouds.Capacity) = (area, 22, 0, 0.1f, 22);
            (clouds.Lifetime, clouds.Speed, clouds.Spread) = (new(1.2f, 3.2f), new(0.3f, 1.4f), 180);
            (clouds.Drag, clouds.Pull, clouds.StartSize, clouds.EndSize) = (1.8f, new Vector3(0, -0.12f, 0), 0.6f, 2.2f);
            (clouds.StartColour, clouds.EndColour) = (colour.WithAlpha(0.4f), colour.WithAlpha(0));
        });
    }

    internal static void Dress(ParticleSystem clouds)
    {
        clouds.Material = cloud;
        (clouds.StartColour, clouds.EndColour) = (Palette.SteamLight.WithAlpha(0.45f), Palette.SteamLight.WithAlpha(0));
    }

    private static float Cloud(float u, float v)
    {
        var away = new Vector2(u - 0.5f, v - 0.5f).Length() * 2;
        return Smoothing.SmoothStep(1, 0.1f, away) * (0.65f + 0.5f * TileNoise.Cloud(u, v, 3, 3, 17));
    }
}
