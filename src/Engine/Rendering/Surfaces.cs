namespace Velorn.Engine.Rendering;

/// <summary>A point of a generated surface.</summary>
/// <param name="Shade">Multiplies the material's colour; around 0.9.</param>
/// <param name="Height">In texture widths; the normal map follows from it.</param>
/// <param name="Polish">Multiplies the material's smoothness, 0 to 1: wear, dust, joints.</param>
public readonly record struct SurfacePoint(Colour Shade, float Height, float Polish)
{
    public SurfacePoint(float shade, float height, float polish)
        : this(new Colour(shade, shade, shade), height, polish) { }
}

/// <summary>
/// Seamless grey textures with normal maps and wear, which make plain colours look like real materials. Created
/// on first use. They multiply the material's colour, so one surface suits many colours. What may be mirrored is polished
/// almost evenly: in software drawing, reflections get softer in steps, which show as patches with hard edges.
/// <code>
/// var wall = new Material("Wall") { Colour = Colour.FromHex("6A7F88")!.Value, Smoothness = 0.4f };
/// Surfaces.Plaster.Dress(wall, metres: 2);
/// </code>
/// </summary>
public sealed class Surfaces
{
    private const int Side = 256;

    private static readonly Lazy<Surfaces> plaster = new(() => Make("Plaster", (u, v) =>
    {
        // Bumps finer than a hand would look like leather from close by.
        var coarse = TileNoise.Cloud(u, v, 4, 5, 1);
        var wave = TileNoise.Cloud(u, v, 4, 2, 1);
        var fine = TileNoise.Spots(u, v, 170, 7);
        return new SurfacePoint(0.93f + coarse * 0.045f + fine * 0.02f, wave * 0.0012f + fine * 0.00007f, 0.75f + coarse * 0.12f);
    }, Side * 2));

    private static readonly Lazy<Surfaces> concrete = new(() => Make("Concrete", Poured, Side * 2));

    private static readonly Lazy<Surfaces> boarded = new(() => Make("Boarded concrete", (u, v) =>
    {
        // Two by two boards, each with a tone of its own, a fine joint, and the plugged holes that once held them.
        float x = u * 2, y = v * 2;
        int column = (int)x, row = (int)y;
        (x, y) = (x - column, y - row);
        var joint = 1 - Smoothing.SmoothStep(0.0035f, 0.0085f, MathF.Min(MathF.Min(x, 1 - x), MathF.Min(y, 1 - y)));
        float holeX = MathF.Abs(x - 0.5f) - 0.3f, holeY = MathF.Abs(y - 0.5f) - 0.3f;
        var hole = 1 - Smoothing.SmoothStep(0.009f, 0.0145f, MathF.Sqrt(holeX * holeX + holeY * holeY));
        var poured = Poured(u, v);
        var shade = poured.Shade.R + 0.07f * (TileNoise.Hash(column, row, 14) - 0.5f);
        return new SurfacePoint(shade * (1 - 0.36f * joint - 0.4f * hole), poured.Height - 0.0022f * joint - 0.0025f * hole, poured.Polish * (1 - 0.5f * joint - 0.5f * hole));
    }, Side * 2));

    private static readonly Lazy<Surfaces> paint = new(() => Make("Paint", (u, v) =>
    {
        var wave = TileNoise.Cloud(u, v, 5, 3, 21);
        var peel = TileNoise.Spots(u, v, 48, 22);
        var scratch = MathF.Max(0, TileNoise.Spots(u, v, 6, 110, 23) - 0.62f) * 2f;
        return new SurfacePoint(0.95f + wave * 0.06f + scratch * 0.06f, wave * 0.0003f + peel * 0.00005f - scratch * 0.0003f,
            0.84f + wave * 0.08f - scratch * 0.5f);
    }));

    private static readonly Lazy<Surfaces> brushed = new(() => Make("Brushed", (u, v) =>
    {
        var stroke = TileNoise.Spots(u, v, 3, 128, 31) * 0.6f + TileNoise.Spots(u, v, 7, 80, 32) * 0.4f;
        var wear = TileNoise.Cloud(u, v, 4, 4, 33);
        return new SurfacePoint(0.9f + stroke * 0.09f + wear * 0.08f, stroke * 0.0003f, 0.92f + wear * 0.05f + stroke * 0.015f);
    }));

    private static readonly Lazy<Surfaces> tiles = new(() => Make("Tiles", (u, v) =>
    {
        // Two by two tiles, each a little different, with a joint around it.
        float x = u * 2, y = v * 2;
        int column = (int)x, row = (int)y;
        var toEdge = MathF.Min(MathF.Min(x - column, column + 1 - x), MathF.Min(y - row, row + 1 - y));
        var on = Smoothing.SmoothStep(0.008f, 0.022f, toEdge);
        var tone = TileNoise.Hash(column, row, 41);
        var wear = TileNoise.Cloud(u, v, 5, 5, 42);
        var shade = 0.86f + tone * 0.08f + wear * 0.055f;
        return new SurfacePoint(float.Lerp(0.45f, shade, on), on * 0.006f + wear * 0.0008f, on * (0.85f + wear * 0.2f));
    }));

    private static readonly Lazy<Surfaces> panels = new(() => Make("Panels", (u, v) =>
    {
        // One plate with a groove around it and a screw in each corner.
        var toEdge = MathF.Min(MathF.Min(u, 1 - u), MathF.Min(v, 1 - v));
        var on = Smoothing.SmoothStep(0.006f, 0.014f, toEdge);
        float cx = MathF.Abs(u - 0.5f) - 0.455f, cy = MathF.Abs(v - 0.5f) - 0.455f;
        var screw = 1 - Smoothing.SmoothStep(0.007f, 0.011f, MathF.Sqrt(cx * cx + cy * cy));
        var wear = TileNoise.Cloud(u, v, 4, 5, 51);
        var dirt = Smoothing.SmoothStep(0.09f, 0.01f, toEdge) * (0.5f + wear);
        return new SurfacePoint(float.Lerp(0.35f, 0.94f + wear * 0.09f - dirt * 0.1f - screw * 0.2f, on),
            on * 0.005f + wear * 0.001f - screw * 0.003f, on * (0.82f + wear * 0.08f - dirt * 0.3f));
    }));

    /// <summary>Between smooth boards: soft tones, a fine grain, and hardly a bump.</summary>
    private static SurfacePoint Poured(float u, float v)
    {
        var stain = TileNoise.Cloud(u, v, 3, 6, 11);
        var wave = TileNoise.Cloud(u, v, 3, 2, 11);
        var grain = TileNoise.Spots(u, v, 150, 12) * 0.6f + TileNoise.Spots(u, v, 240, 13) * 0.4f;
        return new SurfacePoint(0.92f + stain * 0.08f + grain * 0.035f, wave * 0.0012f + grain * 0.00006f, 0.75f + stain * 0.04f);
    }

    private Surfaces(Texture colour, Texture normal) => (Colour, Normal) = (colour, normal);

    /// <summary>Painted walls and ceilings.</summary>
    public static Surfaces Plaster => plaster.Value;

    /// <summary>Bare floors and walls, stained by the years.</summary>
    public static Surfaces Concrete => concrete.Value;

    /// <summary>High walls, poured board by board; two by two to a repetition.</summary>
    public static Surfaces BoardedConcrete => boarded.Value;

    /// <summary>Painted metal and plastic: nearly even, with a few scratches.</summary>
    public static Surfaces Paint => paint.Value;

    /// <summary>Bare metal with fine strokes along the texture's width.</summary>
    public static Surfaces Brushed => brushed.Value;

    /// <summary>Square floor tiles, two by two.</summary>
    public static Surfaces Tiles => tiles.Value;

    /// <summary>A screwed-on plate; one to a repetition.</summary>
    public static Surfaces Panels => panels.Value;

    public Texture Colour { get; }

    public Texture Normal { get; }

    /// <summary>Makes a surface of one's own: what it is like at each point, 0 to 1 across and down.</summary>
    public static Surfaces Make(string name, Func<float, float, SurfacePoint> at, int side = Side)
    {
        var colour = new byte[side * side * 4];
        var normal = new byte[side * side * 4];
        var heights = new float[side * side];
        Parallel.For(0, side, y =>
        {
            for (var x = 0; x < side; x++)
            {
                var point = at((x + 0.5f) / side, (y + 0.5f) / side);
                var i = y * side + x;
                heights[i] = point.Height * side;
                Write(colour, i, point.Shade.R, point.Shade.G, point.Shade.B, point.Polish);
            }
        });
        for (var y = 0; y < side; y++)
        {
            for (var x = 0; x < side; x++)
            {
                float Height(int dx, int dy) => heights[(y + dy + side) % side * side + (x + dx + side) % side];
                var slope = Vector3.Normalize(new Vector3(Height(-1, 0) - Height(1, 0), Height(0, 1) - Height(0, -1), 2));
                Write(normal, y * side + x, slope.X / 2 + 0.5f, slope.Y / 2 + 0.5f, slope.Z / 2 + 0.5f, 1);
            }
        }
        var (surface, bumps) = Texture.Surface(name, side, side, colour, normal);
        return new Surfaces(surface, bumps);
    }

    /// <summary>Applies this surface to a material, repeated after that many metres.</summary>
    public Material Dress(Material material, float metres = 1f)
    {
        material.Texture = Colour;
        material.NormalMap = Normal;
        material.TextureScale = new Vector2(1 / metres);
        return material;
    }

    private static void Write(byte[] pixels, int at, float r, float g, float b, float a)
    {
        pixels[at * 4] = Byte(r);
        pixels[at * 4 + 1] = Byte(g);
        pixels[at * 4 + 2] = Byte(b);
        pixels[at * 4 + 3] = Byte(a);
    }

    private static byte Byte(float value) => (byte)(Math.Clamp(value, 0f, 1f) * 255 + 0.5f);
}
