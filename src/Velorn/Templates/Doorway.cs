namespace Velorn.Templates;

/// <summary>A frame for a passage in a wall. The amber line inside it can be seen from far off: this way.</summary>
public static class Doorway
{
    public const float Width = 1.8f;
    public const float Height = 2.6f;

    /// <summary>The hole that the frame fits into.</summary>
    public static Opening Opening(float along, float bottom = 0) => new(along, bottom, Width, Height);

    /// <summary>Its middle stands on the floor at that place; one walks through it along its z axis.</summary>
    public static SceneObject Build(SceneObject parent, Vector3 at, float yaw = 0, float depth = Wall.Thickness, bool isLit = true)
    {
        const float Post = 0.14f;
        var frame = parent.Group("Doorway", at, yaw);
        var half = depth / 2 + 0.06f;
        var inner = Width / 2 - Post;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            frame.Block("Post", new Vector3(side * inner, 0, -half), new Vector3(side * (Width / 2 + 0.1f), Height + 0.1f, half), Palette.Casing);
        frame.Block("Lintel", new Vector3(-inner, Height - Post, -half), new Vector3(inner, Height + 0.1f, half), Palette.Casing);
        var sill = Shapes.BevelledBox(Width - 2 * Post, 0.02f, depth + 0.1f, 0.008f);
        frame.Detail("Sill", sill, Palette.Brass, new Vector3(0, 0.004f, 0));
        if (!isLit)
            return frame;

        // The line runs around both faces of the frame.
        foreach (var face in (ReadOnlySpan<int>)[-1, 1])
        {
            var front = face * (half + 0.004f);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                frame.Detail("Line", Shapes.Box(0.03f, Height - Post, 0.01f), Palette.Amber, new Vector3(side * (inner + 0.03f), (Height - Post) / 2, front));
            frame.Detail("Line", Shapes.Box(inner * 2 + 0.09f, 0.03f, 0.01f), Palette.Amber, new Vector3(0, Height - Post + 0.03f, front));
        }
        frame.Shine(new Vector3(0, Height - 0.5f, 0), Palette.AmberLight, 0.5f, 4.5f, 0.6f);
        return frame;
    }
}
