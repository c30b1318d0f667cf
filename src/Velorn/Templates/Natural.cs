namespace Velorn.Templates;

/// <summary>Materials and shapes of plants, wood and cloth, as a contrast to the cool <see cref="Palette"/>.</summary>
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

    /// <summary>Heavy cloth. Amber, as it hangs before the way on. Fine threads: a grain of dots would look like worms from near.</summary>
    public static readonly Material Velvet = Surfaces.Make("Velvet", (u, v) =>
    {
        var stroked = TileNoise.Cloud(u, v, 6, 3, 4);
        var thread = MathF.Cos(u * 100 * MathF.Tau);
        return new SurfacePoint(0.9f + 0.08f * stroked + 0.03f * thread, thread * 0.0002f, 0.3f);
    }, 512).Dress(Paint("Velvet", "C47A34", 0.12f), 1);

    /// <summary>Of climbing plants: not so dark that it would be black dots between the leaves.</summary>
    public static readonly Material Stem = Paint("Stem", "857C56", 0.1f);

    /// <summary>Young grass, brighter than the moss of the garden.</summary>
    public static readonly Material Grass = Paint("Grass", "66853A", 0.2f);

    /// <summary>A flower's middle. Brass would look like a hole in it, through which one sees a wooden floor.</summary>
    public static readonly Material Pollen = Paint("Pollen", "F2C230", 0.1f);

    public static readonly Material Rock = Surfaces.Concrete.Dress(Paint("Rock", "6F7470", 0.3f), 3);

    /// <summary>White on white: where nothing is left but light.</summary>
    public static readonly Material White = Paint("White", "F2F1EC", 0.3f);

    private static Surfaces? grain;

    private static Surfaces Grain => grain ??= Surfaces.Make("Wood", (u, v) =>
    {
        // Four boards to a repetition, each with its own shade and its own lines.
        var board = (int)(u * 4);
        // Soft and shallow: steep seams are dotted lines in an enlarged picture.
        var seam = Smoothing.SmoothStep(-0.01f, 0.035f, MathF.Min(u * 4 - board, board + 1 - u * 4));
        var lines = TileNoise.Spots(u, v, 56, 3, board) * 0.5f + TileNoise.Spots(u, v, 110, 6, board + 4) * 0.35f;
        var shade = (0.84f + 0.2f * TileNoise.Hash(board, 3) + 0.16f * lines) * (0.35f + 0.65f * seam);
        return new SurfacePoint(shade, seam * 0.002f + lines * 0.001f, 0.8f);
    });

    /// <summary>A cushion of moss on the ground, with ragged edges and a few blades in it.</summary>
    /// <param name="size">About 0.4 m from its middle to its edge, so many times.</param>
    public static void Moss(SceneObject parent, Vector3 at, Vector2 size, int seed)
    {
        parent.Detail("Moss", cushions[seed % cushions.Length], Palette.Moss, at).LocalScale = new(size.X, 1, size.Y);
        var blades = new MeshBuilder();
        AddBlades(blades, seed, 26, 0.3f, 0.13f);
        parent.Fine("Blades", blades.Build("Blades", isMeasured: false), [Palette.Leaf], at).LocalScale = new(size.X, 1, size.Y);
    }

    private static readonly Mesh[] cushions = [Cushion(1), Cushion(2), Cushion(3)];

    private static Mesh Cushion(int seed)
    {
        const int Around = 36, Rings = 6;
        const float Reach = 0.42f, High = 0.055f;
        var build = new MeshBuilder();
        for (var ring = 0; ring <= Rings; ring++)
        {
            for (var column = 0; column <= Around; column++)
            {
                var (part, turn) = (ring / (float)Rings, column % Around / (float)Around);
                var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
                var away = part * Reach * (0.85f + 0.3f * TileNoise.Spots(turn, 0.3f, 4, seed) + 0.3f * TileNoise.Spots(turn, 0.6f, 11, seed + 4));
                // In its middle, all are one point. At its edge it ends in the ground.
                var high = High * (1 - part * part) * (1 + 0.5f * part * TileNoise.Spots(turn, part, 6, seed + 8)) - 0.012f * part;
                var at = build.Vertex(new(sin * away, high, cos * away), Vector3.Normalize(new(sin * part * 0.5f, 1, cos * part * 0.5f)), new(sin * away, -cos * away));
                if (ring > 0 && column > 0)
                    build.Quad(at - Around - 1, at - Around - 2, at - 1, at);
            }
        }
        return build.Build("Moss");
    }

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
            // Upwards normals on both sides, so that it is lit like the ground.
            var left = build.Vertex(foot - side, Vector3.UnitY, default);
            build.Vertex(tip, Vector3.UnitY, new Vector2(0, height));
            build.Vertex(foot + side, Vector3.UnitY, default);
            build.TwoSided(left, left + 1, left + 2);
        }
    }

    /// <summary>
    /// A thin stem that hangs from a place, not quite straight, with a leaf at each turn. The leaves are large and apart: smaller ones
    /// would look like a rod from afar.
    /// </summary>
    public static void AddVine(MeshBuilder build, Vector3 from, float length, int seed, float leaf = 1)
    {
        const float Piece = 0.35f;
        var thick = new Vector3(0.006f, 0, 0.006f);
        Vector3 At(float down) => from + new Vector3(MathF.Sin(down * 2.3f + seed) - MathF.Sin(seed), 0, MathF.Cos(down * 1.9f + seed) - MathF.Cos(seed)) * 0.05f * leaf - new Vector3(0, down, 0);
        for (var down = 0f; down < length; down += Piece)
        {
            var (high, low) = (At(down), At(MathF.Min(down + Piece, length)));
            // Not a box, which would be drawn as wide as a pixel at least.
            build.Polygon(high - thick, high + thick, low + thick, low - thick);
            build.Polygon(high + thick, high - thick, low - thick, low + thick);
        }
        for (var down = 0.1f * leaf; down < length; down += 0.17f * leaf)
        {
            var (sin, cos) = MathF.SinCos(down * 13 / leaf + seed);
            // The youngest are the smallest.
            var size = leaf * (1 - 0.5f * down / length) * (0.8f + 0.5f * TileNoise.Hash((int)(down * 50), seed));
            var (away, side, stem) = (new Vector3(sin, -0.6f, cos) * 0.24f * size, new Vector3(cos, 0, -sin) * 0.085f * size, At(down));
            var facing = Vector3.Normalize(Vector3.Cross(away, side));
            AddLeaf(build, stem, away, side, facing.Y < 0 ? -facing : facing);
        }
    }

    /// <summary>A pointed leaf, folded along its middle, so that one half is lighter. Some steps away it is flat and has four corners.</summary>
    /// <param name="along">From its foot to its tip.</param>
    /// <param name="side">From its middle to its edge.</param>
    /// <param name="facing">From where both its sides are lit.</param>
    /// <param name="hasBack">Its material need not be two-sided. With one, a whole crown takes half as many triangles.</param>
    public static void AddLeaf(MeshBuilder build, Vector3 foot, Vector3 along, Vector3 side, Vector3 facing, bool hasBack = true)
    {
        var fold = Vector3.Normalize(Vector3.Cross(along, side)) * (0.4f * side.Length());
        build.From(Seen.Near);
        foreach (var half in (ReadOnlySpan<Vector3>)[side, -side])
        {
            var light = Vector3.Normalize(facing + Vector3.Normalize(half) * 0.4f);
            Fill(At(foot, light), At(foot + along * 0.2f + half * 0.78f + fold, light), At(foot + along * 0.5f + half + fold, light), At(foot + along - fold, light));
        }
        build.From(Seen.Afar, off: 0.004f);
        Fill(At(foot, facing), At(foot + along * 0.42f + side * 1.1f, facing), At(foot + along, facing), At(foot + along * 0.42f - side * 1.1f, facing));
        build.From(Seen.Always);

        int At(Vector3 corner, Vector3 light) => build.Vertex(corner, light, default);

        void Fill(params ReadOnlySpan<int> corners)
        {
            if (hasBack)
                build.TwoSided(corners);
            for (var i = 2; i < corners.Length && !hasBack; i++)
                build.Triangle(corners[0], corners[i - 1], corners[i]);
        }
    }

    /// <summary>
    /// Ivy that has climbed a wall which looks along the z axis: winding arms from one root, thick with leaves at the foot,
    /// thinner further up. The stems wear the renderer's first material, the leaves its second and third.
    /// </summary>
    public static Mesh Ivy(float width, float height, int arms, int seed)
    {
        const float Step = 0.09f, Off = 0.02f;
        MeshBuilder stems = new(), old = new(), young = new();
        for (var arm = 0; arm < arms; arm++)
        {
            var lean = arms == 1 ? 0 : arm / (arms - 1f) * 2 - 1;
            var top = height * (1 - 0.55f * lean * lean) * (0.75f + 0.25f * TileNoise.Hash(arm, seed, 1));
            var before = Edge(Along(0), 0);
            for (var up = Step; up < top; up += Step)
            {
                var at = Along(up);
                var edge = Edge(at, up / top);
                stems.Quad(before, before - 1, edge - 1, edge);
                before = edge;
                var leaves = up < top * 0.4f ? 4 : up < top * 0.8f ? 3 : 2;
                for (var i = 0; i < leaves; i++)
                {
                    var (a, b, c) = (TileNoise.Hash(arm, i, seed + (int)(up * 100)), TileNoise.Hash(i, seed, (int)(up * 100) + arm), TileNoise.Hash(seed, arm * 7 + i, (int)(up * 100)));
                    var size = (0.075f + 0.075f * b) * (1.15f - 0.5f * up / top);
                    var side = (a < 0.5f ? -1 : 1) * (0.02f + 0.11f * c * (1 - 0.5f * up / top));
                    AddIvyLeaf(c > 0.62f ? young : old, at + new Vector3(side, 0.05f * (b - 0.5f), 0.015f + 0.05f * a), size, side * 260 + 50 * (a - 0.5f), 24 * b);
                }
            }

            int Edge(Vector3 at, float part)
            {
                var thick = new Vector3(0.018f - 0.012f * part, 0, 0);
                stems.Vertex(at + thick, Vector3.UnitZ, default);
                return stems.Vertex(at - thick, Vector3.UnitZ, default);
            }

            Vector3 Along(float up)
            {
                var spread = Smoothing.SmoothStep(0, 1, up / (height * 0.55f));
                return new(width / 2 * lean * spread + 0.09f * MathF.Sin(up * 2.3f + arm * 2 + seed) + 0.03f * MathF.Sin(up * 7.1f + arm), up, Off);
            }
        }
        return new MeshBuilder().Add(stems.Build("Stems", isMeasured: false), default).NextPart().Add(old.Build("Old leaves", isMeasured: false), default)
            .NextPart().Add(young.Build("Young leaves", isMeasured: false), default).Build("Ivy", isMeasured: false);
    }

    /// <summary>Heart-shaped, its tip down, folded along its middle so that one half is lighter.</summary>
    private static void AddIvyLeaf(MeshBuilder build, Vector3 stem, float size, float turn, float tilt)
    {
        var lie = Angles.FromEuler(-tilt, 0, turn);
        Vector3 At(float x, float y, float z) => stem + Vector3.Transform(new Vector3(x, y, z) * size, lie);
        Vector3 root = At(0, 0, 0.12f), tip = At(0, -1, 0.05f);
        ReadOnlySpan<Vector3> left = [tip, At(0.3f, -0.52f, 0), At(0.52f, -0.1f, -0.05f), At(0.3f, 0.16f, 0), root];
        ReadOnlySpan<Vector3> right = [root, At(-0.3f, 0.16f, 0), At(-0.52f, -0.1f, -0.05f), At(-0.3f, -0.52f, 0), tip];
        build.From(Seen.Near).Polygon(left).Polygon(right);
        // From afar two triangles of the same size. They share the ends of the fold, so their outer corners make up for its light.
        Vector3 leftWay = Facing(left), rightWay = Facing(right), middle = (leftWay + rightWay) / 2;
        var first = build.Vertex(tip, middle, default);
        build.Vertex(At(0.62f, -0.2f, -0.05f), Vector3.Normalize(3 * leftWay - 2 * middle), default);
        build.Vertex(root, middle, default);
        build.Vertex(At(-0.62f, -0.2f, -0.05f), Vector3.Normalize(3 * rightWay - 2 * middle), default);
        build.From(Seen.Afar, off: 0.007f).Quad(first, first + 1, first + 2, first + 3);
        build.From(Seen.Always);

        static Vector3 Facing(ReadOnlySpan<Vector3> half) => Vector3.Normalize(Vector3.Cross(half[1] - half[0], half[2] - half[0]));
    }

    /// <summary>
    /// Long leaves that rise from one root and bend over, like a fern's. They stay broad almost to their tips, and turn one side up
    /// there: thin tips, or leaves seen from their edge, would fall apart into dots from a few metres away.
    /// </summary>
    public static void AddFronds(MeshBuilder build, Vector3 root, int count, float length, float width, int seed)
    {
        const int Pieces = 5;
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i + 0.7f * TileNoise.Hash(seed, i, 1)) / count);
            Vector3 away = new(sin, 0, cos), across = new(cos, 0, -sin);
            float reach = length * (0.7f + 0.3f * TileNoise.Hash(seed, i, 2)), rise = 0.75f + 0.7f * TileNoise.Hash(seed, i, 3);
            var previous = -1;
            for (var piece = 0; piece <= Pieces; piece++)
            {
                var t = piece / (float)Pieces;
                var at = root + away * (reach * 0.75f * t * (0.45f + 0.55f * t)) + new Vector3(0, reach * rise * (t - 0.62f * t * t), 0);
                var (up, flat) = MathF.SinCos((i % 2 == 0 ? 0.7f : -0.7f) * t);
                var half = (across * flat + Vector3.UnitY * up) * (width / 2 * MathF.Sin(MathF.PI * (0.12f + 0.88f * t * MathF.Sqrt(t))));
                var normal = Vector3.Normalize(Vector3.UnitY + away * 0.4f);
                var left = build.Vertex(at - half, normal, new(0, t));
                build.Vertex(at + half, normal, new(1, t));
                if (piece > 0)
                    build.TwoSided(previous, left, left + 1, previous + 1);
                previous = left;
            }
        }
    }

    /// <summary>A plant in a bone-coloured pot.</summary>
    public static SceneObject Potted(SceneObject parent, Vector3 at, float size, int seed)
    {
        var plant = parent.Group("Potted plant", at);
        plant.Detail("Pot", Forms.Turned("Pot", 24, new(0.17f, 0.34f), new(0.22f, 0.36f), new(0.23f, 0.32f), new(0.15f, 0)), Palette.Bone).LocalScale = new(size);
        plant.Detail("Earth", Forms.Disc(0.19f * size, 0.02f, 20), DarkWood, new(0, 0.33f * size, 0));
        var leaves = new MeshBuilder();
        AddFronds(leaves, new(0, 0.32f * size, 0), 13, 1.05f * size, 0.1f * size, seed);
        AddFronds(leaves, new(0, 0.32f * size, 0), 7, 0.7f * size, 0.08f * size, seed + 1);
        plant.Fine("Leaves", leaves.Build("Fronds", isMeasured: false), [Palette.Leaf]).Swaying(0.02f);
        return plant;
    }

    private static Material Paint(string name, string colour, float smoothness) =>
        new(name) { Colour = Palette.Hex(colour), Smoothness = smoothness };
}
