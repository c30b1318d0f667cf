namespace Velorn.Scenes.Editor.Kinds;

/// <summary>A wall with a pane: one sees through, and light of lasers goes through.</summary>
internal static class Window
{
    public static readonly Placeable Kind = new("Window_0.5x4x4", Family.Window, BuildToolsController.ObjectCategory.Structures, new(Walls.Thin, Walls.Height, Walls.Length), Build)
    {
        Tolerates = Family.Ground,
        Room = new(Walls.Thin, Walls.Height, Walls.FreeLength),
        Offset = new(0, Walls.Length / 2),
        Height = Walls.Middle,
        TurnAxis = Vector3.UnitY,
        IsPainted = true,
    };

    private static void Build(SceneObject window)
    {
        const float Top = Walls.Height / 2, End = Walls.Length / 2, Post = 0.35f, Sill = -Top + 1, Lintel = Top - 0.6f;
        Walls.Around(window, new Opening(End, Sill + Top, 2 * (End - Post), Lintel - Sill));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            window.Detail("Frame", Shapes.BevelledBox(0.14f, Lintel - Sill, 0.06f, 0.01f), Palette.Brass, new(0, (Sill + Lintel) / 2, side * (End - Post - 0.03f)));
            window.Detail("Frame", Shapes.BevelledBox(0.14f, 0.06f, 2 * (End - Post), 0.01f), Palette.Brass, new(0, side > 0 ? Lintel - 0.03f : Sill + 0.03f, 0));
        }
        Walls.Foot(window, Walls.Thin, -End, End);
        var size = new Vector3(0.03f, Lintel - Sill, 2 * (End - Post));
        var pane = window.Moving("Pane", Shapes.Box(size), Palette.Glass, new(0, (Sill + Lintel) / 2, 0));
        pane.Layer = GameLayers.Glass;
        pane.Add<BoxCollider>(solid => solid.Size = size);
    }
}
