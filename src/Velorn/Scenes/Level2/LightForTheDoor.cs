namespace Velorn.Scenes.Level2;

/// <summary>
/// One core, and two that want it: the lamp that makes the room a room, and the door. Whoever takes the light to the door
/// stands in the dark for it, and sees the amber line behind the door.
/// </summary>
internal static class LightForTheDoor
{
    private const float Width = 12, Height = 5, Length = 12, T = Wall.Thickness;

    public static Exit Build(SceneObject level, Exit from)
    {
        var look = Workshop.Look with { Walls = Palette.Bone, SideWalls = Palette.Bone };
        var room = Room.Build(level, "Light for the door", from.At, from.Yaw, new(Width, Height, Length), look, Exit.WayIn, Exit.WayOut(Side.North, 0));
        Exit.Frame(room);
        var checkpoint = room.Checkpoint("Room4", new(-1, 0, 0.4f), new(1, 2, 1.4f));
        checkpoint.onSave.Listen(Music.Work);

        var lamp = Lamps.Pendant(room, new(0, 3.2f, 6), Height - 3.2f, 1.1f, 5, 14);
        var light = Lamps.Switched(lamp, isOn: true);
        lamp.Loosen();
        var lit = Cores.Socket(room, new(-Width / 2, 1.15f, 6), 90, light.Object).Holds(Cores.Core(room, new(-Width / 2 + 1, 0, 6)));
        Cores.Line(room, lit, new(-Width / 2 + 0.02f, 1.54f, 6), new(-Width / 2 + 0.02f, Height - 0.02f, 6), new(0, Height - 0.02f, 6));

        var door = Doors.Sliding(room, new(0, 0, Length + T));
        var wanting = Cores.Socket(room, new(2.4f, 1.15f, Length), 180, door.Object);
        Cores.Line(room, wanting, new(2.17f, 1.15f, Length - 0.02f), new(1.05f, 1.15f, Length - 0.02f));

        room.Says(new(-1.5f, 0, 2.2f), new(1.5f, 2, 3), "LightForTheDoor1");
        // Enough to find the way by, and no more.
        room.Shine(new(0, 2.2f, 1), Palette.SkyLight, 0.35f, 5, 0.4f);
        Workshop.Wheel(room, new(Width / 2, 2.4f, 4.6f), -90, 1.3f);
        Workshop.Wheel(room, new(Width / 2, 2.9f, 6.85f), -90, 1.1f, -1);
        room.Block("Bench", new(Width / 2 - 0.8f, 0.5f, 9), new(Width / 2 - 0.1f, 0.6f, 11), Palette.Brass);
        room.Block("Bench foot", new(Width / 2 - 0.7f, 0, 9.2f), new(Width / 2 - 0.2f, 0.5f, 10.8f), Palette.Casing);
        room.Hum("Ambience/Hall", new(0, 3, 6), 16, 0.5f, 7);
        return Exit.Through(room, new(0, 0, Length));
    }
}
