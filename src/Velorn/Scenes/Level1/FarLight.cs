namespace Velorn.Scenes.Level1;

/// <summary>
/// Narrow slits with frosted glass, behind which the lodestar appears as a blurred disc. They
/// cast bars of light on the floor.
/// </summary>
internal static class FarLight
{
    public const float Bottom = 1.15f, Height = 1.4f, Width = 0.2f, Apart = 0.62f;

    private const int Count = 3;

    /// <summary>One pane behind all of them.</summary>
    private static Vector2 Pane => new((Count - 1) * Apart + Width + 0.1f, Height + 0.1f);

    private static readonly Material frosted = new("Frosted")
    {
        Colour = Palette.Hex("202020"),
        Emission = Colour.White * 1.5f,
        EmissionMap = Surfaces.Make("Frosted", (u, v) =>
        {
            var away = new Vector2(u - 0.5f, (v - 0.36f) * Pane.Y / Pane.X).Length() + 0.04f * TileNoise.Cloud(u, v, 5, 3, 5);
            Colour dusk = new(0.035f, 0.085f, 0.1f), halo = new(0.62f, 0.25f, 0.07f), star = new(1, 0.62f, 0.24f);
            var light = Colour.Lerp(dusk, halo, Smoothing.SmoothStep(0.78f, 0.16f, away));
            return new SurfacePoint(Colour.Lerp(light, star, Smoothing.SmoothStep(0.3f, 0.08f, away)), 0, 1);
        }, 128).Colour,
        TextureScale = new(1 / Pane.X, 1 / Pane.Y),
        HasReflections = false,
    };

    /// <summary>Where the slits stand, around the middle of a group.</summary>
    public static IEnumerable<float> Places(float middle)
    {
        for (var i = 0; i < Count; i++)
            yield return middle + (i - (Count - 1) / 2f) * Apart;
    }

    /// <summary>What is visible behind them. The place is the middle of the wall's foot; the room lies along the z axis.</summary>
    /// <param name="aside">How far to the right the bars of light end.</param>
    public static void Build(SceneObject room, Vector3 at, float yaw, float aside = 0.7f, float intensity = 20)
    {
        var behind = room.Group("Far light", at, yaw);
        behind.Fine("Pane", Shapes.Panel(Pane.X, Pane.Y), [frosted], new(0, Bottom + Height / 2, -0.12f), new(0, 180, 0));
        // Dark, or the light that falls on them would burn them white.
        foreach (var x in Places(0))
            behind.Detail("Sill", Shapes.Box(Width, 0.02f, Wall.Thickness - 0.02f), Palette.Casing, new(x, Bottom + 0.01f, Wall.Thickness / 2));
        behind.Beam(new(-aside, 4.6f, -2.6f), new(aside * 0.3f, 0.1f, 1.3f), Palette.AmberLight, intensity, 12, 44, 0.12f);
    }
}
