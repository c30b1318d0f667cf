/*
 * Builds a closed double door from simple shapes in one group, measured from the middle of its
 * foot at the wall.
 */
namespace Velorn.Scenes.Level1;

/// <summary>The closed door of another cell, with marks for counted days.</summary>
internal static class SleepersDoor
{
    private const float Width = 1.24f, Height = 2.2f;

    /// <summary>It stands before a wall and looks along its z axis.</summary>
    public static SceneObject Build(SceneObject parent, Vector3 at, float yaw, int marks, bool isRestless = false)
    {
        var door = parent.Group("Sleeper's door", at, yaw);
        // The posts' inner faces lie at Width / 2 = 0.62, so the lintel fits exactly between them.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            door.Detail("Post", Shapes.BevelledBox(0.12f, Height + 0.12f, 0.14f, 0.015f), Palette.Casing, new(side * (Width / 2 + 0.06f), Height / 2 + 0.06f, 0.07f));
        door.Detail("Lintel", Shapes.BevelledBox(Width, 0.12f, 0.14f, 0.015f), Palette.Casing, new(0, Height + 0.06f, 0.07f));
        // Each leaf is 0.614 wide around 0.31, which leaves 3 mm at the post and 6 mm between
        // both.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            door.Detail("Leaf", Shapes.BevelledBox(Width / 2 - 0.006f, Height, 0.06f, 0.012f), Palette.TealPaint, new(side * Width / 4, Height / 2, 0.055f));
        door.Detail("Handle", Shapes.BevelledBox(0.05f, 0.5f, 0.04f, 0.012f), Palette.Brass, new(0.12f, 1.1f, 0.1f));
        // An observation slot, usually dark behind.
        door.Detail("Slot frame", Shapes.BevelledBox(0.46f, 0.16f, 0.03f, 0.01f), Palette.Casing, new(-Width / 4, 1.62f, 0.09f));
        door.Detail("Slot", Shapes.Box(0.38f, 0.07f, 0.012f), isRestless ? Palette.SoftAmber : Palette.Dark, new(-Width / 4, 1.62f, 0.105f));
        // The leaves' front is at 0.055 + 0.03 = 0.085, so the marks lie 1 mm before it; thicker
        // leaves would hide them.
        Signs.Tally(door, new(-Width / 4 - 0.12f, 1.3f, 0.086f), 0, marks, columns: 4);
        return door;
    }
}
