namespace Velorn.Templates;

/// <summary>Ribbed panes: one sees that it is day, and where the ground begins, but nothing else.</summary>
public static class FrostedGlass
{
    private const int Ribs = 16;

    private static readonly Texture day = Surfaces.Make("Frosted window", (u, v) =>
    {
        var rib = 0.93f + 0.07f * MathF.Cos(u * MathF.Tau * Ribs);
        var day = float.Lerp(1, 0.34f, Smoothing.SmoothStep(0.15f, 0.95f, v + 0.16f * TileNoise.Cloud(u, v, 2, 3, 8)));
        return new SurfacePoint(new Colour(day * rib, MathF.Min(1, day * 1.02f) * rib, MathF.Min(1, day * 1.06f) * rib), 0, 1);
    }, 256).Colour;

    /// <param name="pane">Metres that one pane is wide and high.</param>
    public static Material Make(Vector2 pane, float brightness) => new("Frosted window")
    {
        Colour = Palette.Hex("202020"),
        Emission = Palette.SkyLight * brightness,
        EmissionMap = day,
        TextureScale = Vector2.One / pane,
        HasReflections = false,
    };
}
