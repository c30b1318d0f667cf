namespace Velorn.Game.Hud;

/// <summary>Generated textures, most of them for the whole screen, created on first use.</summary>
internal static class OverlayPictures
{
    private const int Side = 128;

    /// <summary>Transparent in the middle, coloured towards the edges.</summary>
    /// <param name="from">Where the colour begins, from the middle: 1 is the picture's border.</param>
    public static Texture Edge(Colour colour, float strength, float from = 0.6f) => Make(colour, (x, y) =>
    {
        var distance = MathF.Sqrt(MathF.Pow(x * x, 1.6f) + MathF.Pow(y * y, 1.6f));
        return strength * Smooth((distance - from) / 0.8f);
    });

    /// <summary>Coloured along one side.</summary>
    /// <param name="side">From the middle towards that side; y points down.</param>
    public static Texture OneSide(Colour colour, Vector2 side) => Make(colour, (x, y) =>
    {
        var (along, across) = (x * side.X + y * side.Y, x * side.Y + y * side.X);
        return 0.9f * Smooth((along - 0.55f) / 0.5f) * Smooth(1.15f - MathF.Abs(across));
    });

    /// <summary>Soft on all sides, to lie behind a few words.</summary>
    public static Texture Ground(Colour colour, float strength) => Make(colour, (x, y) =>
        strength * Smooth((1 - MathF.Abs(x)) / 0.35f) * Smooth((1 - MathF.Abs(y)) / 0.6f));

    public static Texture Ring(Colour colour) => Make(colour, (x, y) =>
    {
        var distance = MathF.Sqrt(x * x + y * y);
        return 0.12f * Smooth((0.97f - distance) * 30) + 0.6f * Smooth((0.03f - MathF.Abs(distance - 0.94f)) * 60);
    });

    public static Texture Disc(Colour colour) => Make(colour, (x, y) => 0.75f * Smooth((0.95f - MathF.Sqrt(x * x + y * y)) * 15));

    /// <param name="alphaAt">Alpha for coordinates from -1 to 1.</param>
    private static Texture Make(Colour colour, Func<float, float, float> alphaAt)
    {
        var pixels = new byte[Side * Side * 4];
        for (var i = 0; i < Side * Side; i++)
        {
            var alpha = alphaAt((i % Side + 0.5f) / Side * 2 - 1, (i / Side + 0.5f) / Side * 2 - 1);
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2], pixels[i * 4 + 3]) =
                ((byte)(colour.R * 255), (byte)(colour.G * 255), (byte)(colour.B * 255), (byte)(Math.Clamp(alpha, 0, 1) * 255));
        }
        return new Texture(Side, Side, pixels) { Wrap = TextureWrap.Clamp };
    }

    private static float Smooth(float part)
    {
        part = Math.Clamp(part, 0, 1);
        return part * part * (3 - 2 * part);
    }
}
