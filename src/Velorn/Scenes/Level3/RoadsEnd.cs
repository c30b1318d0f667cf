namespace Velorn.Scenes.Level3;

/// <summary>
/// Where the people's road ends in the glass house: at a sill before a pane. A stair leads on below that, and begins under the road. The
/// road itself is its lid: one sees the steps through it.
/// </summary>
internal static class RoadsEnd
{
    /// <summary>Along the z axis: where the cellar begins, the sill, and the pane.</summary>
    public const float From = 30.16f, Sill = 34.8f, Pane = 36.5f;

    private const float Floor = -2.5f, Left = 0.06f, Right = Lightways.Half - 0.06f, Thick = 0.2f, Middle = (Left + Right) / 2;

    public static void Build(SceneObject room)
    {
        room.Block("Ground", new(Left, Skyline.Foot, From), new(Right, Floor - 0.2f, Lightways.Far + 0.3f), Skyline.Chalk, 0);
        room.Block("Cellar floor", new(Left, Floor - 0.2f, From), new(Right, Floor, Lightways.Far), Skyline.Slabs, 0);
        room.Block("Cellar wall", new(Left, Floor, From), new(Right, -0.14f, From + Thick), Skyline.Chalk, 0);
        foreach (var x in (ReadOnlySpan<float>)[Left, Right - Thick])
            room.Block("Cellar wall", new(x, Floor, From + Thick), new(x + Thick, 0, Lightways.Far), Skyline.Chalk, 0);
        room.Block("Sill", new(Left + Thick, -0.2f, Sill + 0.05f), new(Right - Thick, 0, Pane + 0.1f), Skyline.Slabs, 0);
        Lightways.BuildWindow(room, 0, Pane);
        // Whoever stands before it looks past the gleams.
        Windows.Etching(room, new(Middle, 1.7f, Pane - 0.04f), Right - Left);

        // From wall to wall: a gap beside it would look like a way.
        const float Wide = Right - Left - 2 * Thick, Deep = Lightways.Far - Pane;
        Walkways.Stairs(room, new(Middle, Floor, Pane), 0, Wide, -Floor, Deep, Skyline.Slabs);
        var along = new Vector3(0, -Floor, Deep);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Fine("Line", Shapes.Box(0.04f, 0.06f, along.Length()), [Palette.Amber], new Vector3(Middle + side * Wide / 2, Floor + 0.4f, Pane) + along / 2).LocalRotation = Angles.Look(along);
        // None reaches the sunken walls: their brass would dazzle whoever looks back.
        foreach (var (z, reach) in (ReadOnlySpan<(float, float)>)[(33.4f, 3.4f), (37.6f, 6)])
            room.Shine(new(Middle, -1, z), Palette.AmberLight, 2.4f, reach, 0.4f);
        Tasers.Clip(room, new(6.2f, 0, 35.9f));
    }

    /// <summary>To be called after the checkpoint at the road's beginning: who comes back there has not been down yet.</summary>
    public static void Hint(SceneObject room)
    {
        Vector3 from = new(Left, 0, Sill - 0.4f), to = new(Right, 2.4f, Pane);
        var below = room.Trigger("On the stair", "Trigger", new(Left, Floor, Pane), new(Right, 0.5f, Lightways.Far)).Add<TriggerScript>();
        room.Hint("LightwaysEnd1", from, to, below.onEnter);
        room.HelpPage(Roofs.Help + "roadsend", from, to);
    }
}
