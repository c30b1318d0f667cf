namespace Velorn.Scenes.TreeEnding;

/// <summary>Grass all over the hill, reeds at the water, rocks between them.</summary>
internal static class Plants
{
    public static void Build(SceneObject plants)
    {
        Meadow.Build(plants);
        Flowers.Build(plants, IsInRock);
        GrowReeds(plants);
        BuildRocks(plants);
        LayPebbles(plants);
    }

    private static void GrowReeds(SceneObject plants)
    {
        var reeds = new MeshBuilder();
        for (var i = 0; i < 46; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // Open where the stones lead across.
            if (MathF.Abs(cos) > 0.85f)
                continue;
            var away = Hill.PondRadius + 0.9f * TileNoise.Hash(i, 1) - 0.25f;
            for (var blade = 0; blade < 11; blade++)
            {
                var at = Hill.Pond + new Vector2(sin, cos) * away + new Vector2(TileNoise.Hash(i, blade, 2), TileNoise.Hash(i, blade, 3)) * 0.34f;
                var height = 0.55f + 0.75f * TileNoise.Hash(i, blade, 4);
                var turn = MathF.Tau * TileNoise.Hash(i, blade, 5);
                Blades.Add(reeds, Hill.Root(at).Foot - ReedsAt, Vector3.UnitY, new Vector2(MathF.Sin(turn), MathF.Cos(turn)) * height * 0.25f, height, 0.032f, blade);
            }
        }
        plants.Fine("Reeds", reeds.Build("Reeds", isMeasured: false), [reed], ReedsAt);
    }

    private static Vector3 ReedsAt => new(Hill.Pond.X, Hill.PondLevel, Hill.Pond.Y);

    private static readonly Material reed = new("Reed") { Shading = Shading.Meadow, Colour = Palette.Hex("4A5E30") };

    /// <summary>With room for the petals, also beside the rock that the notebook lies on.</summary>
    private static bool IsInRock(Vector2 plan) =>
        Vector2.Distance(plan, Tune.BookPlace) < 1 || boulders.Any(rock => Vector2.Distance(plan, new(rock.X, rock.Z)) < rock.Size * 1.2f + 0.15f);

    private static readonly (float X, float Z, float Size)[] boulders =
        [(-7, 8, 1.1f), (4.5f, 6.5f, 0.7f), (11.5f, 20, 1.3f), (-12, 17, 1.5f), (-9, 29, 1), (3, 32, 1.2f), (-3.8f, 5.6f, 0.5f)];

    /// <summary>Some lie in the pond, a jump apart; the others are decoration.</summary>
    private static void BuildRocks(SceneObject plants)
    {
        for (var i = 0; i < 4; i++)
            Rock(plants, new(Hill.Pond.X + 0.35f * MathF.Sin(i * 2), Hill.PondLevel - 0.12f, Hill.Pond.Y - 2.7f + i * 1.8f), new(0.62f, 0.46f, 0.6f), i);
        foreach (var (x, z, size) in boulders)
            Rock(plants, Hill.On(x, z), new(size, size * 0.75f, size * 0.85f), (int)(x + z));
    }

    /// <summary>Pebbles along the water's edge, where the ground is too coarse for a fine line.</summary>
    private static void LayPebbles(SceneObject plants)
    {
        var pebbles = new Pebbles(heaps: 8);
        for (var i = 0; i < 110; i++)
        {
            var turn = i * MathF.Tau / 110;
            var (sin, cos) = MathF.SinCos(turn);
            var away = Hill.PondRadius - 1;
            while (away < Hill.PondRadius + 0.5f && Hill.HeightAt(Hill.Pond.X + sin * away, Hill.Pond.Y + cos * away) < Hill.PondLevel - 0.02f)
                away += 0.05f;
            away += 0.24f * TileNoise.Hash(i, 31) - 0.08f;
            var size = 0.1f + 0.14f * TileNoise.Hash(i, 32);
            pebbles.Add(new(sin * away, 0.01f, cos * away), turn, size, i);
        }
        pebbles.Lay(plants, new(Hill.Pond.X, Hill.PondLevel, Hill.Pond.Y));
    }

    private static void Rock(SceneObject plants, Vector3 at, Vector3 size, int seed) =>
        plants.Solid("Rock", Forms.Boulder(size, seed), [Rocks.Weathered], at, new(0, seed * 40, 0));
}
