namespace Velorn.Templates;

/// <summary>What grows, and what is cut or woven from it. Beside the cool <see cref="Palette"/> it is what one remembers.</summary>
public static class Natural
{
    /// <summary>Boards with a grain along them, for furniture and walls.</summary>
    public static readonly Material Wood = Grain.Dress(Paint("Wood", "9A6A42", 0.35f), 1.6f);

    /// <summary>The same, oiled and walked on.</summary>
    public static readonly Material Planks = Grain.Dress(Paint("Planks", "8A5C38", 0.6f), 1.6f);

    public static readonly Material DarkWood = Grain.Dress(Paint("Dark wood", "62442F", 0.4f), 1.6f);

    public static readonly Material Bark = Surfaces.Make("Bark", (u, v) =>
    {
        var ridges = MathF.Abs(TileNoise.Spots(u + TileNoise.Cloud(u, v, 4, 2, 7) * 0.03f, v, 18, 4, 2));
        return new SurfacePoint(0.55f + 0.6f * ridges, ridges * 0.03f, 0.5f);
    }).Dress(Paint("Bark", "6B5441", 0.1f), 1);

    /// <summary>Heavy cloth. Amber, as it hangs before the way on.</summary>
    public static readonly Material Velvet = Surfaces.Make("Velvet", (u, v) =>
    {
        var pile = TileNoise.Spots(u, v, 90, 4);
        return new SurfacePoint(0.88f + 0.14f * pile, pile * 0.002f, 0.3f);
    }).Dress(Paint("Velvet", "C47A34", 0.12f), 1);

    /// <summary>Young grass, brighter than the moss of the garden.</summary>
    public static readonly Material Grass = Paint("Grass", "66853A", 0.2f);

    public static readonly Material Rock = Surfaces.Concrete.Dress(Paint("Rock", "6F7470", 0.3f), 3);

    /// <summary>The same with the dew on it.</summary>
    public static readonly Material WetRock = Surfaces.Concrete.Dress(Paint("Wet rock", "4B5558", 0.5f), 3);

    /// <summary>White on white: where nothing is left but light.</summary>
    public static readonly Material White = Paint("White", "F2F1EC", 0.3f);

    private static Surfaces? grain;

    private static Surfaces Grain => grain ??= Surfaces.Make("Wood", (u, v) =>
    {
        // Four boards to a repetition, each with its own shade and its own lines.
        var board = (int)(u * 4);
        var seam = Smoothing.SmoothStep(0, 0.02f, MathF.Min(u * 4 - board, board + 1 - u * 4));
        var lines = TileNoise.Spots(u, v, 56, 3, board) * 0.5f + TileNoise.Spots(u, v, 110, 6, board + 4) * 0.35f;
        var shade = (0.84f + 0.2f * TileNoise.Hash(board, 3) + 0.16f * lines) * (0.35f + 0.65f * seam);
        return new SurfacePoint(shade, seam * 0.006f + lines * 0.001f, 0.8f);
    });

    /// <summary>Thin blades that stand on a square of ground, its middle at zero.</summary>
    public static void AddBlades(MeshBuilder build, int seed, int count, float reach, float tallest)
    {
        for (var i = 0; i < count; i++)
        {
            float turn = TileNoise.Hash(seed, i) * MathF.Tau, height = tallest * (0.4f + 0.6f * TileNoise.Hash(i, seed));
            var foot = new Vector3(TileNoise.Hash(seed, i, 1) * 2 - 1, 0, TileNoise.Hash(seed, i, 2) * 2 - 1) * reach;
            var lean = new Vector3(MathF.Sin(turn), 0, MathF.Cos(turn));
            var tip = foot + lean * height * 0.35f + new Vector3(0, height, 0);
            var side = new Vector3(lean.Z, 0, -lean.X) * 0.011f;
            // Lit like the ground they stand on, from either side.
            var left = build.Vertex(foot - side, Vector3.UnitY, default);
            build.Vertex(tip, Vector3.UnitY, new Vector2(0, height));
            build.Vertex(foot + side, Vector3.UnitY, default);
            build.Triangle(left, left + 1, left + 2);
            build.Triangle(left + 2, left + 1, left);
        }
    }

    /// <summary>A thin stem that hangs from a place, with a leaf at each turn.</summary>
    public static void AddVine(MeshBuilder build, Vector3 from, float length, int seed, float leaf = 1)
    {
        build.Box(from - new Vector3(0, length / 2, 0), new Vector3(0.012f, length, 0.012f));
        for (var down = 0.1f; down < length; down += 0.11f * leaf)
        {
            var (sin, cos) = MathF.SinCos(down * 21 + seed);
            var out2 = new Vector3(sin, -0.45f, cos) * (0.1f + 0.07f * TileNoise.Hash((int)(down * 50), seed)) * leaf;
            var side = new Vector3(cos, 0, -sin) * 0.045f * leaf;
            var stem = from - new Vector3(0, down, 0);
            build.Polygon(stem, stem + out2 / 2 + side, stem + out2, stem + out2 / 2 - side);
            build.Polygon(stem, stem + out2 / 2 - side, stem + out2, stem + out2 / 2 + side);
        }
    }

    /// <summary>
    /// Leaves that have climbed a wall which looks along the z axis: dense at its foot, and in a few arms further up.
    /// </summary>
    public static void AddIvy(MeshBuilder build, Vector3 foot, float width, float height, int count, int seed)
    {
        for (var i = 0; i < count; i++)
        {
            float up = TileNoise.Hash(seed, i, 1) * TileNoise.Hash(seed, i, 2), turn = 360 * TileNoise.Hash(seed, i, 3);
            // Each arm winds its own way, and they thin out.
            var arm = i % 5 / 4f - 0.5f;
            var x = width * (arm * (1 - 0.4f * up) + 0.1f * MathF.Sin(up * 9 + arm * 7 + seed) + 0.16f * (1 - up) * (TileNoise.Hash(seed, i, 4) - 0.5f));
            var reach = 0.06f + 0.06f * TileNoise.Hash(seed, i, 5);
            var at = foot + new Vector3(x, up * height * (0.7f + 0.3f * MathF.Cos(arm * 5 + seed)), 0.03f + 0.07f * TileNoise.Hash(seed, i, 6));
            var lie = Angles.FromEuler(-25 + 50 * TileNoise.Hash(seed, i, 7), 50 * (TileNoise.Hash(seed, i, 8) - 0.5f), turn);
            Vector3 right = Vector3.Transform(new(reach * 0.75f, 0, 0), lie), top = Vector3.Transform(new(0, reach, 0), lie);
            build.Polygon(at - top, at - right, at + top, at + right);
            build.Polygon(at - top, at + right, at + top, at - right);
        }
    }

    private static Material Paint(string name, string colour, float smoothness) =>
        new(name) { Colour = Palette.Hex(colour), Smoothness = smoothness };
}
