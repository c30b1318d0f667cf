namespace Velorn.Templates;

/// <summary>A frame for a passage in a wall. An amber line marks the way on.</summary>
public static class Doorway
{
    public const float Width = 1.8f;
    public const float Height = 2.6f;

    /// <summary>The hole that the frame fits into.</summary>
    public static Opening Opening(float along, float bottom = 0) => new(along, bottom, Width, Height);

    /// <summary>Its middle is on the floor at that place; the way leads along its z axis.</summary>
    public static SceneObject Build(SceneObject parent, Vector3 at, float yaw = 0, float depth = Wall.Thickness, bool isLit = true)
    {
        const float Post = 0.14f, Rim = 0.06f, Over = 0.1f;
        var frame = parent.Group("Doorway", at, yaw);
        var half = depth / 2 + Rim;
        var inner = Width / 2 - Post;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            frame.Barrier("Post", new(side * inner, 0, -half), new(side * (Width / 2 + Over), Height + Over, half));
        frame.Barrier("Lintel", new(-inner, Height - Post, -half), new(inner, Height + Over, half));
        // Two parts: a lining in the hole and a casing on the wall. As a single part, most of it would be inside the
        // wall, and its baked light too dark.
        Case(-depth / 2, depth / 2, 0);
        Case(-half, -depth / 2, Over);
        Case(depth / 2, half, Over);
        var sill = Shapes.BevelledBox(Width - 2 * Post, 0.02f, depth + 0.1f, 0.008f);
        frame.Detail("Sill", sill, Palette.Brass, new Vector3(0, 0.004f, 0));
        if (!isLit)
            return frame;

        // The line is flat, because its sides would light the wall too.
        foreach (var face in (ReadOnlySpan<int>)[-1, 1])
        {
            var (front, turn) = (face * (half + 0.008f), new Vector3(0, face > 0 ? 180 : 0, 0));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                frame.Detail("Line", Shapes.Panel(0.04f, Height - Post), Palette.Amber, new Vector3(side * (inner + 0.03f), (Height - Post) / 2, front), turn);
            frame.Detail("Line", Shapes.Panel(inner * 2 + 0.1f, 0.04f), Palette.Amber, new Vector3(0, Height - Post + 0.03f, front), turn);
        }
        frame.Shine(new Vector3(0, Height - 0.5f, 0), Palette.AmberLight, 0.5f, 4.5f, 0.6f);
        Seasons.AtDoor(frame, half);
        return frame;

        void Case(float from, float to, float over)
        {
            const float Bevel = 0.012f;
            var (length, top) = (to - from, Height + over);
            var post = Shapes.BevelledBox(Post + over, top, length, Bevel);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                frame.Detail("Post", post, Palette.Casing, new(side * (inner + (Post + over) / 2), top / 2, (from + to) / 2));
            frame.Detail("Lintel", Shapes.BevelledBox(2 * inner, Post + over, length, Bevel), Palette.Casing, new(0, top - (Post + over) / 2, (from + to) / 2));
        }
    }
}
