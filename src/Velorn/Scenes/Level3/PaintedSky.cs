namespace Velorn.Scenes.Level3;

/// <summary>
/// A sky that ends after a few metres: paint on a round wall, and clouds one can stand on. In its middle, where a cable points
/// to, the wall is only bricks.
/// </summary>
internal sealed class PaintedSky
{
    public const float Radius = 12;

    /// <summary>The height of the painted clouds, and that of the last wall before the dome.</summary>
    public const float Ground = -3;
    private const float Dome = 8, Top = 14.5f, Horizon = 1.66f;

    /// <summary>Half the angle of the wall, and that of its middle piece.</summary>
    private const int Columns = 19, Middle = 2;
    private const float Turn = 180f / 32;

    /// <summary>How wide and how high the bricks are, and what falls out of them.</summary>
    private static readonly Vector2 bricks = new(4.8f, 4.5f), gap = new(3.3f, 3.3f);

    /// <summary>The whole wall as it is painted: its arc and its height along the surface.</summary>
    private static readonly Vector2 sheet = new(2 * Columns * Turn * Angles.ToRadians * Radius, Top - Ground + 6);

    /// <summary>What is left of the paint in the dark.</summary>
    private const float Dark = 0.035f;
    private static readonly Colour clouds = Palette.Hex("D9E1E2");

    /// <summary>The same picture on all of it, its own in each visit, as it goes dark at the end.</summary>
    private readonly Material paint = new("Painted sky") { Shading = Shading.Unlit, Texture = picture.Value, TextureScale = Vector2.One / sheet, IsTwoSided = true };
    private readonly Material cloud = new("Painted clouds") { Shading = Shading.Unlit, Colour = clouds };

    /// <param name="at">The middle of the round, at the height of the balcony.</param>
    public PaintedSky(SceneObject hall, Vector3 at)
    {
        var sky = hall.Group("Painted sky", at);
        sky.Solid("Wall", Shell(), [paint]).Get<MeshRenderer>()!.IsFixed = false;
        sky.Fine("Clouds", Forms.Disc(Radius, 0.1f, 48), [cloud], new(0, Ground, 0));
        sky.Barrier("Clouds hold", new(-Radius, Ground - 0.5f, -Radius), new(Radius, Ground, Radius));

        // The bricks stand a little before the round, so that nothing shows beside them.
        var at2 = new Vector3(0, 0, Radius - 0.18f);
        Bricks = Brickwork.Build(sky, at2, bricks, gap);
        const float Face = -0.165f;
        var patch = sky.Fine("Painted bricks", Painted(-gap.X / 2, gap.X / 2, 0, gap.Y), [paint], at2 + new Vector3(0, 0, Face));
        var side = (bricks.X - gap.X) / 2;
        foreach (var x in (ReadOnlySpan<float>)[-bricks.X / 2, gap.X / 2])
            sky.Fine("Painted edge", Painted(x, x + side, 0, bricks.Y), [paint], at2 + new Vector3(0, 0, Face));
        sky.Fine("Painted edge", Painted(-gap.X / 2, gap.X / 2, gap.Y, bricks.Y), [paint], at2 + new Vector3(0, 0, Face));
        Bricks.onBreak.Add(patch, nameof(SceneObject.SetActive), false);
        patch.Name = "Patch";
    }

    public DestructibleWall Bricks { get; }

    public void Shine(bool isLit) => (paint.Colour, cloud.Colour) = isLit ? (Colour.White, clouds) : (Colour.White * Dark, clouds * Dark);

    /// <summary>Seen from inside: an upright wall, and over it a dome that closes towards the hall.</summary>
    private static Mesh Shell()
    {
        const int Arcs = 6;
        List<(float Y, float Part, float Along)> rows = [(Ground, 1, 0), (-1.5f, 1, 1.5f), (0, 1, 3), (bricks.Y, 1, 3 + bricks.Y), (Dome, 1, Dome - Ground)];
        for (var i = 1; i <= Arcs; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2 / Arcs);
            rows.Add((Dome + (Top - Dome) * sin, MathF.Max(0.02f, cos), Dome - Ground + i * 9.4f / Arcs));
        }
        var build = new MeshBuilder();
        for (var row = 0; row + 1 < rows.Count; row++)
        {
            for (var column = -Columns; column < Columns; column++)
            {
                // The bricks take the place of these.
                if (row == 2 && column is >= -Middle and < Middle)
                    continue;
                int low = At(rows[row], column), lowNext = At(rows[row], column + 1), highNext = At(rows[row + 1], column + 1), high = At(rows[row + 1], column);
                build.Quad(high, highNext, lowNext, low);
            }
        }
        return build.Build("Painted sky", isMeasured: false);

        int At((float Y, float Part, float Along) row, int column)
        {
            var (sin, cos) = MathF.SinCos(column * Turn * Angles.ToRadians);
            return build.Vertex(new(sin * Radius * row.Part, row.Y, cos * Radius * row.Part), new(-sin, 0, -cos),
                On(column * Turn * Angles.ToRadians * Radius, row.Along));
        }
    }

    /// <summary>A flat piece of the same picture.</summary>
    private static Mesh Painted(float left, float right, float low, float high)
    {
        var build = new MeshBuilder();
        build.Rectangle(new(left, high, 0), new(right - left, 0, 0), new(0, low - high, 0), On(left, high - Ground));
        return build.Build("Painted piece", isMeasured: false);
    }

    /// <summary>Where on the picture that is: so far to the right of its middle, and so far up the wall.</summary>
    private static Vector2 On(float right, float up) => new(sheet.X / 2 + right, sheet.Y - up);

    /// <summary>The same three clouds as outside. These never move.</summary>
    private static readonly Lazy<Texture> picture = new(() => Surfaces.Make("Painted sky", (u, v) =>
    {
        var up = (1 - v) * sheet.Y + Ground - Horizon;
        Colour high = Palette.Hex("6FA6C6"), low = Palette.Hex("D3DEDF"), white = Palette.Hex("EDF0EC"), sea = Palette.Hex("D9E1E2");
        var sky = Colour.Lerp(low, high, Smoothing.SmoothStep(0, 13, up));
        foreach (var (x, y, wide) in (ReadOnlySpan<(float, float, float)>)[(0.3f, 5.2f, 0.085f), (0.53f, 7.4f, 0.06f), (0.74f, 4.2f, 0.1f)])
        {
            var across = (u - x) / wide;
            var body = 1 - across * across - MathF.Pow((up - y) / (up > y ? 1.7f : 0.6f), 2);
            sky = Colour.Lerp(sky, white, Smoothing.SmoothStep(0, 0.55f, body + 0.55f * TileNoise.Cloud(u, v, 14, 4, 3)));
        }
        if (up < 0.25f)
            sky = Colour.Lerp(sky, Colour.Lerp(sea, white, 0.5f + TileNoise.Cloud(u, v, 18, 4, 9)), Smoothing.SmoothStep(0.25f, -0.2f, up + 0.5f * TileNoise.Cloud(u, v, 12, 3, 5)));
        // Whoever comes near enough sees what it is painted on.
        float x2 = u * sheet.X, y2 = (1 - v) * sheet.Y, row = MathF.Floor(y2 / 0.3f);
        var joint = MathF.Min(y2 - row * 0.3f, MathF.Abs((x2 + (row % 2) * 0.3f) % 0.6f));
        return new SurfacePoint(joint < 0.03f ? sky * 0.965f : sky, 0, 1);
    }, 1024).Colour);
}
