namespace Velorn.Scenes.Level4;

/// <summary>A travelling rug that somebody has left on a bench, over its back and its seat. Before its dark wool, brass is seen from afar.</summary>
internal static class Rug
{
    private const float Half = 0.9f, Thick = 0.02f;

    /// <param name="x">Its middle, along the bench.</param>
    /// <param name="back">Where the front of the back is, and its top over the seat.</param>
    /// <param name="edge">The front of the seat.</param>
    public static void Build(SceneObject bench, float x, float seat, Vector2 back, float edge)
    {
        // From the top of the back to before the seat: how far forward, and how high over the seat.
        ReadOnlySpan<Vector2> way =
        [
            new(back.X - 0.1f - Thick, back.Y - 0.05f), back + new Vector2(-0.08f, Thick), back + new Vector2(-0.02f, Thick),
            new(back.X + Thick, back.Y - 0.05f), new(back.X + 0.03f, back.Y * 0.6f), new(back.X + Thick, back.Y * 0.25f), new(back.X + 0.05f, 0.08f), new(back.X + 0.16f, 0.03f),
            new(float.Lerp(back.X, edge, 0.6f), Thick), new(edge - 0.03f, Thick), new(edge + Thick, -0.03f), new(edge + 0.04f, -0.3f), new(edge + 0.03f, -0.62f),
        ];
        const int Steps = 12;
        var build = new MeshBuilder();
        var down = 0f;
        for (var row = 0; row < way.Length; row++)
        {
            var along = way[Math.Min(row + 1, way.Length - 1)] - way[Math.Max(row - 1, 0)];
            down += row == 0 ? 0 : Vector2.Distance(way[row - 1], way[row]);
            for (var step = 0; step <= Steps; step++)
            {
                var side = step / (float)Steps * 2 - 1;
                // It hangs in shallow waves, and not quite straight.
                var wave = 0.015f * (1 + MathF.Sin(side * 7 + row * 0.5f));
                var out2 = Vector2.Normalize(new(-along.Y, along.X));
                var at = way[row] + out2 * wave;
                var vertex = build.Vertex(new(x + side * Half + 0.03f * MathF.Sin(row), seat + at.Y, at.X), new(0, out2.Y, out2.X), new(side * Half, down));
                if (row > 0 && step > 0)
                    build.Quad(vertex - Steps - 2, vertex - Steps - 1, vertex, vertex - 1);
            }
        }
        // Its shadow on the wall behind would look like a stain.
        bench.Detail("Rug", build.Build("Rug"), wool).Get<MeshRenderer>()!.CastsShadows = false;
    }

    /// <summary>Dark, with a pale line now and then.</summary>
    private static readonly Material wool = Surfaces.Make("Wool", (u, v) =>
    {
        var line = MathF.Max(Line(u), Line(v));
        return new SurfacePoint(0.62f + 0.3f * line + 0.08f * TileNoise.Spots(u, v, 110, 5), 0, 0.3f);

        static float Line(float at) => Smoothing.SmoothStep(0.05f, 0.03f, MathF.Abs(at * 2 - MathF.Floor(at * 2) - 0.5f));
    }, 512).Dress(new Material("Wool") { Colour = Palette.Hex("284668"), Smoothness = 0.08f, IsTwoSided = true }, 0.8f);
}
