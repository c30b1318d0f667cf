namespace Velorn.Scenes.Level1;

/// <summary>A corridor with a gap in its floor, where jumping can be learnt without harm.</summary>
internal static class Leap
{
    private static readonly Vector3 size = new(11.4f, 3.4f, 3.4f);
    private const float Near = 0.3f, Far = -1.9f, West = -5.7f, East = 5.7f, Depth = 1.6f;

    public static void Build(SceneObject level)
    {
        var look = new RoomLook { Floor = null, Depth = Depth, Lining = Lining.None, Open = [Side.South, Side.West] };
        var room = Room.Build(level, "Leap", new(20.3f, 0, 42.3f), size, look);
        room.Block("Floor", new(Near, -Depth, 0), new(East, 0, size.Z), Palette.Floor, 0);
        room.Block("Far floor", new(West, -Depth, 0), new(Far, 0, size.Z), Palette.Floor, 0);
        room.Detail("Sill", Shapes.BevelledBox(0.64f, 0.02f, 3.4f, 0.008f), Palette.PaleFloor, new(West - 0.3f, 0.004f, 1.7f));
        room.Block("Pit", new(Far, -Depth, 0), new(Near, -1.3f, size.Z), Palette.DarkTeal, 0);
        room.Block("Footing", new(Far, -Depth, -0.3f), new(Near, 0, 0.005f), Palette.Bone, 0);
        foreach (var z in (ReadOnlySpan<float>)[0.01f, size.Z])
            room.Detail("Floor line", Shapes.Box(Near - Far, 0.05f, 0.03f), Palette.Brass, new((Near + Far) / 2, -0.01f, z));
        room.Block("Way out", new(Near - 0.7f, -1.3f, 0), new(Near, -0.65f, size.Z), Palette.DarkTeal, 0.03f);
        foreach (var (from, to) in (ReadOnlySpan<(float, float)>)[(Near, East), (West, Far)])
            Wall.Wainscot(room, new(from, size.Z), new(to, size.Z));
        foreach (var (from, to) in (ReadOnlySpan<(float, float)>)[(Far, West), (2.9f, Near)])
            Wall.Wainscot(room, new(from, 0), new(to, 0));
        // Seen from above too, by who comes walking; and the ground of the gap is lit.
        foreach (var x in (ReadOnlySpan<float>)[Near, Far])
            room.Detail("Edge", Shapes.Box(0.07f, 0.05f, size.Z), Palette.Amber, new(x, -0.015f, 1.7f));
        room.Shine(new((Near + Far) / 2, -0.3f, 1.7f), Palette.AmberLight, 1.1f, 4, 0.3f);
        Lamps.Sconce(room, new(Far - 1.2f, 1.7f, size.Z), 180);
        Lamps.Sconce(room, new(Near + 1.2f, 1.7f, size.Z), 180);

        room.Trigger("ShowJump", "Tutorial", new(Near + 0.8f, 0, 0), new(Near + 2, 2, size.Z));
        room.Trigger("RemoveJump", "Tutorial", new(Far - 2.6f, 0, 0), new(Far - 1.6f, 2, size.Z));
    }
}
