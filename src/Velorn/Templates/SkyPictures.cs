namespace Velorn.Templates;

/// <summary>The textures of <see cref="Sky"/>, generated on first use.</summary>
internal static class SkyPictures
{
    private static readonly Lazy<Texture> canvas = new(PaintCanvas), billows = new(PaintBillows);
    private static readonly Lazy<Material[]> clouds = new(() => [.. Enumerable.Range(0, 3).Select(PaintCloud)]);

    /// <summary>Long strokes of a wide brush, all around.</summary>
    public static Texture Canvas => canvas.Value;

    /// <summary>See <see cref="CloudSea.Billows"/>.</summary>
    public static Texture Billows => billows.Value;

    public static Material[] Clouds => clouds.Value;

    private static Texture PaintCanvas() => Surfaces.Make("Painted sky", (u, v) =>
    {
        var stroke = TileNoise.Spots(u, v, 9, 60, 3) * 0.6f + TileNoise.Spots(u, v, 26, 150, 4) * 0.4f;
        // Thin high cloud, drawn out by the wind; none where the haze begins.
        var wisps = TileNoise.Spots(u + stroke * 0.01f, v, 6, 22, 5) + 0.5f * TileNoise.Spots(u, v, 17, 50, 6);
        var high = Smoothing.SmoothStep(0.47f, 0.36f, v);
        var wisp = Smoothing.SmoothStep(0.15f, 0.9f, wisps) * high * 0.16f;
        var shade = 1 + (stroke * 0.05f - 0.08f) * high;
        return new SurfacePoint(new Colour(shade + wisp * 1.2f, shade + wisp * 0.8f, shade + wisp * 0.6f), 0, 1);
    }, 1024).Colour;

    private static Texture PaintBillows()
    {
        const int Side = 512;
        var heights = new float[Side * Side];
        Parallel.For(0, Side, y =>
        {
            for (var x = 0; x < Side; x++)
            {
                var (u, v) = ((x + 0.5f) / Side, (y + 0.5f) / Side);
                // Round tops with sharp dips between them, on long swells.
                float sum = 0, strength = 0.5f;
                for (int i = 0, cells = 7; i < 5; i++, cells *= 2, strength *= 0.48f)
                    sum += (1 - MathF.Abs(TileNoise.Spots(u, v, cells, 20 + i)) * 1.7f) * strength;
                var swell = TileNoise.Cloud(u, v, 3, 2, 30);
                heights[y * Side + x] = Math.Clamp(1 - (1 - sum) * 1.15f + swell * 0.5f, 0, 1);
            }
        });
        return Texture("Billows", Side, Side, (x, y) =>
        {
            var here = heights[y * Side + x];
            // Towards the sun, which stands behind and to the left: what lies higher there takes its light away.
            var shadow = 0f;
            for (var step = 1; step < 14; step++)
            {
                int from = (x - step + Side) % Side, row = (y - step * 3 / 2 + Side * 2) % Side;
                shadow = MathF.Max(shadow, heights[row * Side + from] - here - step * 0.028f);
            }
            var light = Math.Clamp(0.25f + here * 0.85f - shadow * 2.6f, 0, 1);
            return (here, light, 0, 1);
        });
    }

    /// <summary>A heap of round puffs on a flat base, each of the three its own.</summary>
    private static Material PaintCloud(int which)
    {
        const int Width = 512, Height = 256, Puffs = 46;
        var puffs = new (Vector2 At, float Radius)[Puffs];
        for (var i = 0; i < Puffs; i++)
        {
            float Random(int of) => TileNoise.Hash(i, of, 70 + which);
            var along = Random(1) * 2 - 1;
            // A tower to one side, a long low bank, or two heads.
            var height = which switch
            {
                0 => MathF.Exp(-MathF.Pow((along + 0.25f) * 2.2f, 2)) * 0.62f + 0.1f,
                1 => 0.2f + 0.1f * MathF.Sin(along * 5),
                _ => (MathF.Exp(-MathF.Pow((along - 0.45f) * 4, 2)) + 0.75f * MathF.Exp(-MathF.Pow((along + 0.4f) * 3.6f, 2))) * 0.46f + 0.08f,
            };
            var radius = (0.05f + 0.085f * Random(3)) * (0.5f + height) * (1.15f - along * along * 0.6f);
            puffs[i] = (new(along * 0.8f, 0.16f + radius * 0.7f + Random(2) * height), radius * 1.35f);
        }
        var toSun = Vector3.Normalize(new Vector3(-0.55f, 0.75f, 0.5f));
        var picture = Texture($"Cloud {which}", Width, Height, (x, y) =>
        {
            var (u, v) = ((x + 0.5f) / Width, (y + 0.5f) / Height);
            var at = new Vector2(u * 2 - 1, 1 - v);
            var fray = new Vector2(TileNoise.Cloud(u, v / 2, 12, 4, 40), TileNoise.Cloud(u, v / 2, 12, 4, 50));
            at += fray * 0.05f;
            float cover = 0, weights = 1e-4f;
            var normal = Vector3.Zero;
            foreach (var (middle, radius) in puffs)
            {
                var away = (at - middle) / radius;
                var inside = 1 - away.LengthSquared();
                if (inside <= 0)
                    continue;
                cover += inside * inside;
                // The nearest and fullest count most, so that each puff shows its own round.
                var weight = MathF.Pow(inside, 3) * radius;
                normal += new Vector3(away, MathF.Sqrt(inside)) * weight;
                weights += weight;
            }
            normal /= weights;
            var lit = Math.Clamp(Vector3.Dot(normal, toSun) * 0.75f + 0.3f + fray.X * 0.25f, 0, 1) * Smoothing.SmoothStep(0.02f, 0.5f, at.Y + 0.12f);
            var colour = Colour.Lerp(Palette.Hex("A9C0C6"), Palette.Hex("FFFAF0"), lit);
            var alpha = Smoothing.SmoothStep(0.02f, 0.55f, cover) * Smoothing.SmoothStep(0.1f, 0.24f, at.Y);
            return (colour.R, colour.G, colour.B, alpha);
        });
        return new Material($"Cloud {which}") { Shading = Shading.Decal, Texture = picture, IsTwoSided = true };
    }

    private static Texture Texture(string name, int width, int height, Func<int, int, (float R, float G, float B, float A)> at)
    {
        var pixels = new byte[width * height * 4];
        Parallel.For(0, height, y =>
        {
            for (var x = 0; x < width; x++)
            {
                var (r, g, b, a) = at(x, y);
                var i = (y * width + x) * 4;
                (pixels[i], pixels[i + 1], pixels[i + 2], pixels[i + 3]) = (Byte(r), Byte(g), Byte(b), Byte(a));
            }
        });
        return new Texture(width, height, pixels) { Name = name };

        static byte Byte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255 + 0.5f);
    }
}
