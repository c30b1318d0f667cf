namespace Velorn.Scenes.Level2;

/// <summary>
/// The chapter's first room: behind a pane a cell is being assembled, and afterwards the door
/// opens by itself.
/// </summary>
internal static class LiftHouse
{
    /// <summary>Seconds until the cell is ready and the door opens.</summary>
    private const float OpensAfter = 18.8f;

    /// <summary>The checkpoint before the pane.</summary>
    private const string Seen = "Room1A";

    private const float Door = 5.4f, Low = 0.7f, High = 3.9f, Pane = 3.2f;
    private static readonly Vector3 size = new(8, 4.6f, 8);

    // The hall behind the pane, in the same axes.
    private const float West = -15, East = 4, North = 36, Bottom = -9, Top = 15;

    public static Exit Build(SceneObject level)
    {
        var room = Room.Build(level, "Lift house", default, size, Workshop.Look with { Open = [Side.North] }, Exit.WayOut(Side.East, Door));
        room.Start(new(-0.6f, 0, 2.6f));
        // A checkpoint before the pane, passed long before the door opens. The next one is a few steps away.
        var seen = room.Checkpoint(Seen, new(-3.7f, 0, Door - 0.8f), new(3.7f, 2, size.Z), 90, isTold: false);
        // The game looks for this door by its name.
        var doors = new SceneObject(level.World, "Portes");
        var door = Doors.Sliding(doors, new(size.X / 2 + Wall.Thickness, 0, Door), 90, "PorteDebut");
        (door.isFirstOfChapter, door.openIn) = (true, OpensAfter);
        seen.onSpawn.Add(door, nameof(PorteScript.OpenSoon));
        room.LeftBehind().Add(door, nameof(PorteScript.Open));
        BuildProgress(room, door);
        foreach (var checkpoint in (ReadOnlySpan<string>)[Journey.StartCheckpoint, Seen])
            door.m_onOpen.OpensWay(checkpoint);
        // Whoever only comes to the pane now is not told to wait for the door.
        door.m_onOpen.Add(seen.Object, nameof(SceneObject.SetActive), false);

        BuildPane(room);
        BuildHall(room);
        Assembly.Build(room, new(-0.4f, -0.2f, 13), Top);
        BuildFurniture(room);
        return Exit.Through(room, new(size.X / 2, 0, Door), 90);
    }

    /// <summary>A row of lamps over the door, of which one after the other is lit while the cell is being assembled: nothing else has to be done.</summary>
    private static void BuildProgress(SceneObject room, PorteScript door)
    {
        const int Steps = 8;
        const float Apart = 0.18f, Wide = 0.11f, High = 0.07f;
        var row = room.Group("Progress", new(size.X / 2, Doorway.Height + 0.32f, Door), -90);
        row.Detail("Case", Shapes.BevelledBox(Steps * Apart + 0.1f, 0.2f, 0.06f, 0.015f), Palette.Casing, new(0, 0, 0.03f));
        var clip = new AnimationClip("Work");
        var lamps = new MeshRenderer[Steps];
        for (var i = 0; i < Steps; i++)
        {
            // From left to right for whoever looks at it.
            var at = new Vector3(((Steps - 1) / 2f - i) * Apart, 0, 0.06f);
            row.Detail("Dark lamp", Shapes.Box(Wide, High, 0.012f), Palette.Dark, at);
            var lamp = row.Moving($"Lamp {i}", Shapes.Box(Wide + 0.004f, High + 0.004f, 0.016f), Palette.Amber, at);
            lamp.SetActive(false);
            clip.Show(lamp.Name, (0, false), (OpensAfter * (i + 0.5f) / Steps, true));
            lamps[i] = lamp.Get<MeshRenderer>()!;
        }
        var work = row.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(clip);
        door.m_onOpen.Listen(() =>
        {
            work.Finish();
            foreach (var lamp in lamps)
                lamp.Material = Palette.Green;
        });
    }

    private static void BuildPane(SceneObject room)
    {
        const float T = Wall.Thickness;
        Wall.Build(room, "Pane wall", new(West, size.Z + T / 2), new(East + T, size.Z + T / 2), Bottom, Top, Palette.DarkCliff, T,
            new Opening(-West, Low - Bottom, 2 * Pane, High - Low));
        Wall.Wainscot(room, new(-4, size.Z), new(4, size.Z), Low - 1);
        room.Block("Pane", new(-Pane, Low, size.Z + 0.1f), new(Pane, High, size.Z + 0.16f), Palette.Glass, 0);
        foreach (var height in (ReadOnlySpan<float>)[Low, High])
            room.Detail("Rail", Shapes.BevelledBox(2 * Pane + 0.1f, 0.09f, 0.5f, 0.02f), Palette.Brass, new(0, height, size.Z + T / 2));
        foreach (var x in (ReadOnlySpan<float>)[-Pane, -Pane / 3, Pane / 3, Pane])
            room.Detail("Post", Shapes.BevelledBox(0.06f, High - Low, 0.36f, 0.01f), Palette.Brass, new(x, (Low + High) / 2, size.Z + T / 2));
    }

    /// <summary>Cells in rows, each a little further than the one before it.</summary>
    private static void BuildHall(SceneObject room)
    {
        var near = size.Z + Wall.Thickness;
        var hall = room.Group("Assembly hall");
        Wall.Build(hall, "East wall", new(East + 0.15f, near), new(East + 0.15f, North), Bottom, Top, Palette.Cliff);
        Wall.Build(hall, "West wall", new(West - 0.15f, near), new(West - 0.15f, North), Bottom, Top, Palette.Cliff);
        Wall.Build(hall, "North wall", new(West, North + 0.15f), new(East, North + 0.15f), Bottom, Top, Palette.DarkCliff);
        hall.Detail("Ceiling", Shapes.Plane(East - West, North - near), Palette.DarkCliff, new((West + East) / 2, Top, (near + North) / 2), new(180, 0, 0));
        Workshop.Embers(hall, new(West, Bottom + 0.5f, near), new(East, Bottom + 0.5f, North), 4.5f, 22);
        for (var row = 0; row < 3; row++)
        {
            Workshop.HangingCell(hall, new(-9.6f, 0.6f, 15 + row * 7.4f), row + 2, Top - 0.6f);
            if (row > 0)
                Workshop.HangingCell(hall, new(-0.4f, 1.4f - row, 15.6f + row * 7.2f), row + 2, Top - 0.6f);
        }
        for (var i = 0; i < 2; i++)
            Workshop.Wheel(hall, new(East, 3.4f + i * 1.9f, 12 + i * 1.4f), -90, 1.35f, i == 0 ? 1 : -1);
        // A lamp above the cell that is being assembled.
        hall.Beam(new(-0.6f, 6.6f, near + 0.4f), new(-0.4f, 1, 13), Palette.AmberLight, 5.5f, 16, 48, 0.5f);
        Lamps.Pendant(hall, new(-5.2f, 7, 18), Top - 7, 0.9f, 3, 14);
        hall.Reflect(new(West, Bottom, near), new(East, Top, North));
        hall.Hum("Devices/Ride", new(-2, 2, 16), 24, 0.5f, 6);
    }

    private static void BuildFurniture(SceneObject room)
    {
        // Where the lift of the last chapter came down.
        room.Block("Lift frame", new(-1.3f, 0, 0), new(1.3f, 2.9f, 0.12f), Palette.Casing, 0.03f);
        for (var i = 0; i < 5; i++)
            room.Detail("Lift gate", Shapes.BevelledBox(2.3f, 0.4f, 0.06f, 0.02f), Palette.WornBrass, new(0, 0.36f + i * 0.52f, 0.14f));
        room.Block("Bench", new(-3.9f, 0.36f, 2.6f), new(-3.3f, 0.46f, 5.4f), Palette.Brass, 0.02f);
        room.Block("Bench foot", new(-3.8f, 0, 2.9f), new(-3.4f, 0.36f, 5.1f), Palette.Casing);
        FameBoards.Build(room, new(0.6f, 1.8f, 0), 0);
        Signs.RoomName(room, new(size.X / 2, 1.7f, 2.7f), -90, "Sign_Workshop");
        Recordings.Build(room, 4, new(-3.4f, 0.95f, 0.8f));
        Lamps.Strip(room, new(0, size.Y - 0.03f, 2.6f), 1.8f, 0, 1.2f, 8);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Lamps.Sconce(room, new(size.X / 2, 1.8f, Door + side * 1.5f), -90, 1.2f, 5);
        // Light from the furnaces below the hall.
        room.Beam(new(-2, -6, 14), new(0, 3.6f, 5), Workshop.FurnaceLight, 15, 26, 50, 0.6f);
        room.Hum("Ambience/Hall", new(0, 2, 5), 14, 0.5f, 5);
    }
}
