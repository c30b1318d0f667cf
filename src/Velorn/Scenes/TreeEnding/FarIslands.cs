namespace Velorn.Scenes.TreeEnding;

/// <summary>Distant islands in the haze, out of reach.</summary>
internal static class FarIslands
{
    private static readonly Material far = new("Far island") { Colour = Palette.Hex("3C4A52"), HasReflections = false };

    public static void Build(SceneObject level)
    {
        // To the north one sees past the tree, so most of them lie there.
        ReadOnlySpan<(float Turn, float Away, float Wide, float High)> islands =
        [
            (-62, 150, 34, 9), (-38, 290, 80, 30), (-14, 210, 46, 13), (12, 380, 120, 46), (33, 170, 28, 8), (58, 300, 90, 24), (104, 240, 50, 15), (158, 330, 110, 34), (-118, 200, 40, 11), (-160, 360, 70, 20),
        ];
        foreach (var (i, (turn, away, wide, high)) in islands.ToArray().Index())
        {
            var (sin, cos) = MathF.SinCos(turn * Angles.ToRadians);
            level.Fine("Far island", Mound(wide, high, i), [far], new(Hill.Top.X + sin * away, -0.5f, Hill.Top.Y + cos * away));
        }
    }

    public static Mesh Mound(float wide, float high, int seed)
    {
        const int Around = 40, Up = 10;
        var build = new MeshBuilder();
        for (var row = 0; row <= Up; row++)
        {
            for (var column = 0; column <= Around; column++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * column / Around);
                var part = row / (float)Up;
                var unrest = 1 + 0.5f * TileNoise.Cloud(column % Around / (float)Around, part * 0.4f, 4, 3, seed);
                var height = high * (1 - Smoothing.SmoothStep(0, 1, part)) * unrest;
                var normal = Vector3.Normalize(new Vector3(sin, 0.4f + MathF.Abs(part - 0.5f) * 2, cos));
                var at = build.Vertex(new(sin * part * wide * unrest, height, cos * part * wide * 0.6f * unrest), normal, default);
                if (row > 0 && column > 0)
                    build.Quad(at - Around - 1, at - Around - 2, at - 1, at);
            }
        }
        return build.Build("Mound", isMeasured: false);
    }
}
