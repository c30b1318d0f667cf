namespace Velorn.Scenes.Level3;

/// <summary>
/// A painted sky on a round wall. In its middle, where a cable points to,
/// the wall consists of bricks and can be destroyed.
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
    private static readonly Colour clouds = Palette.Hex("C9CDC7");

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
        painted = sky.Group("Clouds that stand still");
        Bricks = Brickwork.Build(sky, at2, bricks, gap);
        const float Face = -0.19f;
        var patch = sky.Fine("Painted bricks", Painted(-gap.X / 2, gap.X / 2, 0, gap.Y), [paint], at2 + new Vector3(0, 0, Face));
        var side = (bricks.X - gap.X) / 2;
        foreach (var x in (ReadOnlySpan<float>)[-bricks.X / 2, gap.X / 2])
            sky.Fine("Painted edge", Painted(x, x + side, 0, bricks.Y), [paint], at2 + new Vector3(0, 0, Face));
        sky.Fine("Painted edge", Painted(-gap.X / 2, gap.X / 2, gap.Y, bricks.Y), [paint], at2 + new Vector3(0, 0, Face));
        Bricks.onBreak.Add(patch, nameof(SceneObject.SetActive), false);
        // The same three as outside. These do not move.
        foreach (var (which, turn, high, wide) in (ReadOnlySpan<(int, float, float, float)>)[(0, -30, 5.2f, 8.5f), (1, 31, 6.6f, 10), (2, 8, 7.6f, 5), (1, -78, 5, 9), (0, 84, 4.2f, 8)])
        {
            var (sin, cos) = MathF.SinCos(turn * Angles.ToRadians);
            Sky.Cloud(painted, which, new(sin * (Radius - 1.2f), high, cos * (Radius - 1.2f)), wide, turn);
        }
    }

    private readonly SceneObject painted;

    public DestructibleWall Bricks { get; }

    public void Shine(bool isLit)
    {
        (paint.Colour, cloud.Colour) = isLit ? (Colour.White, clouds) : (Colour.White * Dark, clouds * Dark);
        painted.SetActive(isLit);
    }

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

    /// <summary>A sky like the one outside. Its clouds hang before it.</summary>
    private static readonly Lazy<Texture> picture = new(() => Surfaces.Make("Painted sky", (u, v) =>
    {
        var up = (1 - v) * sheet.Y + Ground - Horizon;
        Colour high = Palette.Hex("7F9FA9"), low = Palette.Hex("B4C0C0"), white = Palette.Hex("D6D8D1"), shade = Palette.Hex("A9B8BA");
        // Brushed on, like the real one.
        var stroke = TileNoise.Spots(u, v, 9, 60, 3) * 0.05f;
        var sky = Colour.Lerp(low, high, Smoothing.SmoothStep(0, 14, up)) * (1 + stroke);
        // Billows that run to the horizon.
        var billow = TileNoise.Spots(u, v, 9, 70, 9) + 0.6f * TileNoise.Spots(u, v, 22, 120, 5);
        sky = Colour.Lerp(sky, Colour.Lerp(shade, white, Smoothing.SmoothStep(-0.5f, 0.35f, billow)), Smoothing.SmoothStep(0.1f, -0.5f, up + 0.12f * billow));
        // Whoever comes near enough sees what it is painted on.
        float x2 = u * sheet.X, y2 = (1 - v) * sheet.Y, row = MathF.Floor(y2 / 0.3f);
        var joint = MathF.Min(y2 - row * 0.3f, MathF.Abs((x2 + (row % 2) * 0.3f) % 0.6f));
        return new SurfacePoint(joint < 0.03f ? sky * 0.965f : sky, 0, 1);
    }, 1024).Colour);
}
