namespace Velorn.Scenes.Level1;

/// <summary>A corridor with a gap in its floor, where jumping can be learnt without harm.</summary>
internal static class Leap
{
    private const float Height = 3.4f;
    private const float Near = 20.6f, Far = 18.4f;

    public static void Build(SceneObject level)
    {
        var room = level.Group("Leap");
        room.Block("Floor", new(Near, -1.6f, 42.3f), new(26, 0, 45.7f), Palette.Floor, 0);
        room.Block("Far floor", new(14.6f, -1.6f, 42.3f), new(Far, 0, 45.7f), Palette.Floor, 0);
        room.Detail("Sill", Shapes.BevelledBox(0.64f, 0.02f, 3.4f, 0.008f), Palette.PaleFloor, new(14.3f, 0.004f, 44));
        room.Block("Pit", new(Far, -1.6f, 42.3f), new(Near, -1.3f, 45.7f), Palette.DarkTeal, 0);
        room.Block("Footing", new(Far, -1.6f, 42), new(Near, 0, 42.305f), Palette.Bone, 0);
        room.Block("Way out", new(Near - 0.7f, -1.3f, 42.3f), new(Near, -0.65f, 45.7f), Palette.DarkTeal, 0.03f);
        room.Block("Ceiling", new(14.6f, Height, 42.3f), new(26.3f, Height + 0.3f, 46), Palette.DarkTeal, 0);
        Wall.Build(room, "North wall", new(14.6f, 45.85f), new(26.3f, 45.85f), -1.6f, Height, Palette.Bone);
        Wall.Build(room, "East wall", new(26.15f, 42.3f), new(26.15f, 45.7f), 0, Height, Palette.Bone);

        Wall.Wainscot(room, new(Near, 45.7f), new(26, 45.7f));
        Wall.Wainscot(room, new(14.6f, 45.7f), new(Far, 45.7f));
        Wall.Wainscot(room, new(Far, 42.3f), new(14.6f, 42.3f));
        Wall.Wainscot(room, new(23.2f, 42.3f), new(Near, 42.3f));
        foreach (var x in (ReadOnlySpan<float>)[Near - 0.02f, Far + 0.02f])
            room.Detail("Edge", Shapes.Box(0.05f, 0.05f, 3.4f), Palette.Amber, new(x, -0.05f, 44));
        Lamps.Sconce(room, new(Far - 1.2f, 1.7f, 45.7f), 180);
        Lamps.Sconce(room, new(Near + 1.2f, 1.7f, 45.7f), 180);
        room.Reflect(new(14.6f, 0, 42.3f), new(26, Height, 45.7f));

        room.Trigger("HealthBar", "Tutorial", new(23.4f, 0, 42.4f), new(25, 2, 43.4f));
        room.Trigger("ShowJump", "Tutorial", new(Near + 0.8f, 0, 42.3f), new(Near + 2, 2, 45.7f));
        room.Trigger("RemoveJump", "Tutorial", new(Far - 2.6f, 0, 42.3f), new(Far - 1.6f, 2, 45.7f));
    }
}
