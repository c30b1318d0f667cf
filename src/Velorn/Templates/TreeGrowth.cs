namespace Velorn.Templates;

/// <summary>Generates trees: each branch splits into thinner and shorter ones, and the last ones have leaves.</summary>
/// <param name="Leaves">Of each twig.</param>
/// <param name="IsNear">One stands right under its leaves: they are round, and each hangs on a stalk. Their material must be two-sided.</param>
public sealed record TreeGrowth(Vector3 Way, float Trunk, float Thickness, int Forks, int Leaves, float LeafSize, float Crown, bool IsNear = false)
{
    /// <summary>Leaves hang around this height of their mesh's place, so that a crown can grow out of the stem.</summary>
    public const float CrownHeight = 3;

    /// <summary>The wood, and the leaves in three parts that may differ in colour. The foot is at zero.</summary>
    public (Mesh Wood, Mesh[] Leaves) Grow()
    {
        var wood = new MeshBuilder();
        var leaves = new MeshBuilder[] { new(), new(), new() };
        Grow(wood, leaves, default, Way, Trunk, Thickness, Forks, 1);
        return (wood.Build("Tree"), [.. leaves.Select(crown => crown.Build("Leaves", isMeasured: false))]);
    }

    private void Grow(MeshBuilder wood, MeshBuilder[] leaves, Vector3 from, Vector3 way, float length, float thick, int left, int seed)
    {
        way = Vector3.Normalize(way);
        var to = from + way * length;
        Limb(wood, from, to, thick, thick * 0.7f);
        if (left <= 2)
            AddLeaves(leaves[seed % leaves.Length], to, seed);
        if (left == 0)
            return;
        var count = left == Forks ? 4 : 3;
        for (var i = 0; i < count; i++)
        {
            var turn = MathF.Tau * (i + 0.7f * TileNoise.Hash(seed, i)) / count + seed;
            var side = Vector3.Normalize(Vector3.Cross(way, MathF.Abs(way.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY));
            var out2 = Vector3.Transform(side, Quaternion.CreateFromAxisAngle(way, turn));
            var next = way + out2 * (0.55f + 0.45f * TileNoise.Hash(i, seed)) + new Vector3(0, 0.12f, 0);
            Grow(wood, leaves, to - way * thick * 0.3f, next, length * (0.62f + 0.2f * TileNoise.Hash(seed, i, 3)), thick * 0.62f, left - 1, seed * 3 + i + 1);
        }
    }

    private static void Limb(MeshBuilder wood, Vector3 from, Vector3 to, float start, float end)
    {
        var sides = start > 0.1f ? 10 : 5;
        var way = Vector3.Normalize(to - from);
        var right = Vector3.Normalize(Vector3.Cross(way, MathF.Abs(way.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY));
        var up = Vector3.Cross(right, way);
        var length = Vector3.Distance(from, to);
        for (var i = 0; i <= sides; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / sides);
            var normal = right * cos + up * sin;
            var at = wood.Vertex(to + normal * end, normal, new(i * 0.6f / sides, 0));
            wood.Vertex(from + normal * start, normal, new(i * 0.6f / sides, length));
            if (i > 0)
                wood.Quad(at - 2, at, at + 1, at - 1);
        }
    }

    private void AddLeaves(MeshBuilder leaves, Vector3 around, int seed)
    {
        var middle = around - new Vector3(0, CrownHeight, 0);
        for (var i = 0; i < Leaves; i++)
        {
            var turn = Angles.FromEuler(360 * TileNoise.Hash(seed, i, 1), 360 * TileNoise.Hash(seed, i, 2), 0);
            var place = middle + Vector3.Transform(Vector3.UnitZ, turn) * Crown * TileNoise.Hash(i, seed, 4);
            Vector3 long2 = Vector3.Transform(new(0, 0, LeafSize), turn), wide = Vector3.Transform(new(LeafSize * 0.45f, 0, 0), turn);
            // Lit as if light fell through them, and by the side of the crown on which they hang.
            var own = Vector3.Normalize(Vector3.Cross(long2, wide));
            var normal = Vector3.Normalize(place - middle) + own * MathF.CopySign(0.7f, Vector3.Dot(own, place - middle));
            // Those that look down are never black: they are lit as if they looked more aside than down.
            normal = Vector3.Normalize(normal with { Y = MathF.Max(normal.Y, -0.5f * new Vector2(normal.X, normal.Z).Length()) });
            int At(Vector3 corner) => leaves.Vertex(corner, normal, default);
            if (IsNear)
            {
                var foot = place - long2;
                leaves.From(Seen.Near).Triangle(At(middle - wide * 0.05f), At(middle + wide * 0.05f), At(foot));
                Natural.AddLeaf(leaves, foot, long2 * 2, wide, normal, hasBack: false);
                continue;
            }
            leaves.From(Seen.Near);
            var tip = At(place + long2);
            leaves.TwoSided(At(place - long2), At(place - wide), tip, At(place + wide));
            // From afar a triangle of the same size, turned like the leaf.
            leaves.From(Seen.Afar, off: LeafSize * 0.08f);
            leaves.TwoSided(At(place - long2 * 0.6f - wide * 1.25f), tip, At(place - long2 * 0.6f + wide * 1.25f));
            leaves.From(Seen.Always);
        }
    }
}
