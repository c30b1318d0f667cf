namespace Velorn.Templates;

/// <summary>A floor tile of dark glass that creates new tiles when the player reaches its edge.</summary>
public static class GrowingFloor
{
    private const float Size = 6, Height = 0.3f, Edge = 0.6f;

    /// <summary>Given by the middle of its surface. It must be aligned to the world's axes.</summary>
    public static AutoPath Build(SceneObject parent, Vector3 at)
    {
        // Neighbours are detected by rays from the middle.
        var tile = parent.Group("Growing floor", at - new Vector3(0, Height / 2, 0));
        var look = tile.Group("Look");
        look.Moving("Slab", Shapes.BevelledBox(Size, Height, Size, 0.04f), Palette.Casing);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            look.Fine("Rim", Shapes.Box(Size - 0.3f, 0.01f, 0.04f), [Palette.CoolLamp], new Vector3(0, Height / 2, side * (Size / 2 - 0.15f)));
            look.Fine("Rim", Shapes.Box(0.04f, 0.01f, Size - 0.3f), [Palette.CoolLamp], new Vector3(side * (Size / 2 - 0.15f), Height / 2, 0));
        }
        look.Add<ClipPlayer>(growth => growth.PlaysOnEnable = true)
            .Add(new AnimationClip("Grow").Scale("", (0, new Vector3(0.3f, 1, 0.3f)), (0.35f, Vector3.One)));
        tile.Add<BoxCollider>(floor => floor.Size = new Vector3(Size, Height, Size));

        const float Far = Size / 2, Near = Far - Edge;
        // Up to the corners: whoever walks along the seam between two tiles finds the next one, too.
        AddSide("Front", new(-Far, -Far), new(-Near, Far));
        AddSide("Back", new(Near, -Far), new(Far, Far));
        AddSide("Left", new(-Far, -Far), new(Far, -Near));
        AddSide("Right", new(-Far, Near), new(Far, Far));
        return tile.Add<AutoPath>();

        void AddSide(string name, Vector2 from, Vector2 to) =>
            tile.Trigger(name, "AutoPath", new Vector3(from.X, Height / 2, from.Y), new Vector3(to.X, Height / 2 + 2, to.Y));
    }
}
