namespace Velorn.Scenes.TreeEnding;

/// <summary>The tree, which grows when it is enabled.</summary>
internal static class Tree
{
    private const float Growing = 9;

    private static readonly Lazy<(Mesh Wood, Mesh[] Leaves)> shape = new(() =>
        new TreeGrowth(new(0.05f, 1, 0.02f), 2.5f, 0.34f, Forks: 5, Leaves: 15, LeafSize: 0.11f, Crown: 0.5f).Grow());

    public static SceneObject Build(SceneObject scene, Vector3 at)
    {
        var tree = scene.Group("Final tree", at);
        var holder = tree.Group("Holder");
        // No dynamic shadow while it grows; a separate one grows with it.
        holder.Fine("Wood", shape.Value.Wood, [bark]);
        holder.Fine("Shade", Shade(at), [shade]);
        var clip = new AnimationClip("Grow").Scale("Wood", (0, new(0.01f)), (0.6f, new(0.1f, 0.16f, 0.1f)), (Growing * 0.7f, Vector3.One))
            .Scale("Shade", (0, new(0.01f, 1, 0.01f)), (Growing, Vector3.One));
        for (var i = 0; i < shape.Value.Leaves.Length; i++)
        {
            var crown = holder.Fine($"Leaves {i}", shape.Value.Leaves[i], [i == 1 ? Palette.Leaf : Natural.Grass], new(0, TreeGrowth.CrownHeight, 0));
            clip.Scale(crown.Name, (0, new(0.01f)), (2 + i * 1.3f, new(0.01f)), (Growing - 2 + i, Vector3.One));
            crown.Swaying(0.012f, -TreeGrowth.CrownHeight);
        }
        holder.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(clip);
        tree.SetActive(false);
        return tree;
    }

    /// <summary>The same one, grown, and seen from afar.</summary>
    public static void Distant(SceneObject parent, Vector3 at, float scale)
    {
        var tree = parent.Group("Tree", at);
        tree.LocalScale = new(scale);
        tree.Fine("Wood", shape.Value.Wood, [bark]);
        foreach (var crown in shape.Value.Leaves)
            tree.Fine("Leaves", crown, [Natural.Grass], new(0, TreeGrowth.CrownHeight, 0));
    }

    private const float ShadeReach = 3.4f;

    private static readonly Material bark = new("Old bark") { Colour = Palette.Hex("4A3A2C"), Texture = Natural.Bark.Texture, TextureScale = Natural.Bark.TextureScale, Smoothness = 0.1f };

    private static readonly Material shade = new("Shade")
    {
        Shading = Shading.Decal,
        Colour = Palette.Hex("1E2A14"),
        TextureScale = new(0.5f / ShadeReach),
        Texture = Surfaces.Make("Shade", (u, v) =>
        {
            var away = 2 * Vector2.Distance(new(u, v), new(0.5f));
            return new SurfacePoint(1, 0, 0.6f * (1 - Smoothing.SmoothStep(0.15f, 0.95f, away + 0.12f * TileNoise.Cloud(u, v, 5, 3, 2))));
        }).Colour,
    };

    /// <summary>Follows the ground around a place.</summary>
    private static Mesh Shade(Vector3 at)
    {
        const int Cells = 16;
        var build = new MeshBuilder();
        for (var row = 0; row <= Cells; row++)
        {
            for (var column = 0; column <= Cells; column++)
            {
                var place = new Vector2(column, row) / Cells * 2 * ShadeReach;
                float x = place.X - ShadeReach, z = ShadeReach - place.Y;
                var vertex = build.Vertex(new(x, Hill.HeightAt(at.X + x, at.Z + z) - at.Y + 0.03f, z), Vector3.UnitY, place);
                if (row > 0 && column > 0)
                    build.Quad(vertex - Cells - 2, vertex - Cells - 1, vertex, vertex - 1);
            }
        }
        return build.Build("Shade", isMeasured: false);
    }
}
