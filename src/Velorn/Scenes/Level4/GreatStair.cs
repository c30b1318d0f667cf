namespace Velorn.Scenes.Level4;

/// <summary>
/// A long stair without the jetpack, and a large door with two hand prints that are too far apart
/// for one person.
/// </summary>
internal static class GreatStair
{
    private const float Width = 12, Height = 15, Length = 30, T = Wall.Thickness;
    private const float Foot = 5, Run = 14, Rise = 6, DoorWidth = 4.4f, DoorHeight = 5.6f;

    /// <summary>The size of the windows in the east, through which the city shines.</summary>
    private const float PaneWidth = 1.2f, PaneHeight = 7;

    private static readonly float[] panes = [4, 8.5f, 13, 17.5f, 22];

    public static Exit Build(SceneObject level, Exit from, SceneObject shots)
    {
        var look = new RoomLook { Walls = Palette.DarkCliff, SideWalls = Memory.Paper, Floor = Memory.Boards, Ceiling = Memory.DarkPaper, Lining = Lining.None };
        Way[] windows = [.. panes.Select(z => Way.Hole(Side.East, z, SillAt(z), PaneWidth, PaneHeight))];
        var room = Room.Build(level, "Great stair", from.At, from.Yaw, new(Width, Height, Length), look, [Memory.WayIn(), Way.Hole(Side.North, 0, Rise, DoorWidth, DoorHeight), .. windows]);
        Memory.Frame(room, isLit: false);
        BuildStair(room);
        BuildLight(room);

        var door = Doors.Great(room, new(0, Rise, Length + T / 2), 0, DoorWidth, DoorHeight);
        BuildHands(room, door);
        var ward = Exit.Through(room, new(0, Rise, Length));
        var arrival = new SceneObject("Arrival in the ward", level) { Position = ward.At + new Vector3(0, PlayerTemplate.Height / 2 + 0.05f, 1.2f), WorldAngles = new(0, ward.Yaw, 0) };
        var through = GoThrough(room, shots, arrival).At(0.6f, door.Object);
        var console = Doors.Console(room, new(0, Rise, Length - 3.4f), 180, through.Object);
        door.m_onOpen.Silences("GreatStair1", "GreatDoor1");
        room.LeftBehind().Add(door, nameof(PorteScript.Open)).Listen(() => Switches.LeaveUsed(console.attachedSwitch!.Get<InterrupteurController>()!));

        // As soon as the lift has brought him up.
        room.Reached("Foot of the stair", new(-3, 0, -3.6f), new(3, 2, 1.4f)).FinishesTask("Room4", "Stair");
        room.Says(new(-3, 0, 2), new(3, 2, 3), "GreatStair1");
        room.Says(new(-5.5f, Rise, Length - 9), new(5.5f, Rise + 3, Length - 8), "GreatDoor1");
        return ward;
    }

    /// <summary>The windows rise with the stair.</summary>
    private static float SillAt(float z) => 1.4f + Rise * Math.Clamp((z - Foot) / Run, 0, 1);

    /// <summary>From wall to wall: beside a narrower one there would be dark corners that one searches for nothing.</summary>
    private static void BuildStair(SceneObject room)
    {
        const float Half = Width / 2, Top = Foot + Run, Runner = 3.2f;
        Walkways.Stairs(room, new(0, 0, Foot), 0, Width, Rise, Run, Natural.Planks);
        room.Block("Landing", new(-Half, 0, Top), new(Half, Rise, Length), Memory.Boards, 0);
        // It goes on level with its highest step: the back of a higher one would be a dashed line across the landing.
        const float Thick = 0.012f, End = Length - 2;
        room.Detail("Runner", Shapes.Stairs(Runner, Rise, Run, Walkways.StepsIn(Rise)), Furniture.Velvet, new(0, Thick, Foot - Thick));
        room.Detail("Runner", Shapes.Plane(Runner, End - Top + Thick), Furniture.Velvet, new(0, Rise + Thick, (Top - Thick + End) / 2));
        // Up along both walls, below the windows' sills.
        const float RailHeight = 0.9f, Deep = 0.1f;
        var rail = Shapes.BevelledBox(Deep, 0.08f, new Vector2(Run, Rise).Length(), 0.02f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Detail("Handrail", rail, Palette.WornBrass, new(side * (Half - Deep / 2), RailHeight + Rise / 2, Foot + Run / 2), new(-MathF.Atan2(Rise, Run) * Angles.ToDegrees, 0, 0));
    }

    private static void BuildLight(SceneObject room)
    {
        const float Half = Width / 2;
        foreach (var z in panes)
        {
            var frame = room.Group("Tall window", new(Half, SillAt(z), z), 90);
            frame.Barrier("Pane", new(-PaneWidth / 2, 0, 0), new(PaneWidth / 2, PaneHeight, 0.2f)).Layer = GameLayers.Glass;
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                frame.Detail("Jamb", Shapes.BevelledBox(0.12f, PaneHeight + 0.2f, 0.2f, 0.02f), Palette.WornBrass, new(side * PaneWidth / 2, PaneHeight / 2, 0));
            foreach (var up in (ReadOnlySpan<float>)[0, PaneHeight])
                frame.Detail("Rail", Shapes.BevelledBox(PaneWidth + 0.2f, 0.12f, 0.22f, 0.02f), Palette.WornBrass, new(0, up, 0));
            // Light from the city.
            room.Beam(new(Half + 0.2f, SillAt(z) + PaneHeight * 0.8f, z), new(-Half + 1, SillAt(z) - 2, z + 1), Palette.AmberLight, 3.4f, 16, 46, 0.5f);
        }
        // The only warm lamp is in front of the door.
        Furniture.HangingLamp(room, new(0, Rise + 6.2f, Length - 4), Height, 3.6f, 17, 1.6f);
        room.Shine(new(0, 6, 5), Memory.DuskLight, 2.6f, 15, 2);
        room.Shine(new(-3, 11, 16), Memory.DuskLight, 2, 14, 2);
        room.Dust(new(-4, 1, 3), new(5, 10, 22), Palette.AmberLight);
        room.Hum("Ambience/Hall", new(0, 5, 14), 34, 0.5f, 12);
    }

    /// <summary>A large hand print on the upper right, a small one on the lower left.</summary>
    private static void BuildHands(SceneObject room, PorteScript door)
    {
        foreach (var (panel, x, y, size) in (ReadOnlySpan<(string, float, float, float)>)[("droite", 0.75f, 0.25f, 1.5f), ("gauche", -0.75f, -1.2f, 0.85f)])
        {
            var place = door.Object.FindChild($"Mesh/porte1/{panel}")!;
            var plate = place.Group("Hand", new(x - MathF.Sign(x) * DoorWidth / 4, y, -0.06f));
            plate.LocalScale = new(size);
            // Its shadow would lie in the air, over a narrow rib of the door.
            plate.Moving("Plate", Forms.Disc(0.24f, 0.03f, 36), Palette.Casing, default, new(-90, 0, 0)).Get<MeshRenderer>()!.CastsShadows = false;
            plate.Fine("Rim", Forms.Ring(0.235f, 0.26f, 0.03f, 40), [Palette.WornBrass], new(0, 0, -0.02f), new(90, 0, 0));
            plate.Fine("Print", Hand(MathF.Sign(x)), [print], new(0, 0, -0.034f));
        }
        // The console between them replaces the second person.
        room.Shine(new(0, Rise + 2, Length - 1.4f), Palette.CyanLight, 0.6f, 5, 0.5f);
    }

    private static Mesh Hand(int side)
    {
        var build = new MeshBuilder();
        build.Add(Shapes.BevelledBox(0.15f, 0.15f, 0.012f, 0.005f), new(0, -0.05f, 0));
        for (var i = 0; i < 4; i++)
        {
            var length = i is 0 or 3 ? 0.085f : 0.11f;
            build.Add(Shapes.BevelledBox(0.03f, length, 0.012f, 0.005f), new(-0.06f + i * 0.04f, 0.045f + length / 2, 0), Angles.FromEuler(0, 0, 6 - i * 4));
        }
        build.Add(Shapes.BevelledBox(0.032f, 0.1f, 0.012f, 0.005f), new(-side * 0.105f, 0.01f, 0), Angles.FromEuler(0, 0, side * 42));
        return build.Build("Hand", isMeasured: false);
    }

    private static readonly Material print = Palette.Glowing("Hand-print", Palette.Hex("3CC8DC"), 0.8f);

    /// <summary>Both hands push, and the player is on the other side.</summary>
    private static KineScript GoThrough(SceneObject room, SceneObject shots, SceneObject arrival)
    {
        Vector3 At(float x, float y, float z) => shots.ToLocal(room.ToWorld(new Vector3(x, Rise + y, z)));
        var clip = Shots.Path("OpenBigDoor", (0, At(0, 1.7f, Length - 7.5f), At(0, 2.6f, Length)), (3.2f, At(0, 1.9f, Length - 6), At(0, 2.2f, Length + 4)), (7, At(0, 1.7f, Length + 0.6f), At(0, 1.6f, Length + 9)))
            .Call(6.9f, nameof(TeleportingKine.TeleportPlayer));
        var words = room.Group("Her last we").Add<DialogController>(said => said.dialogToActivate = ["GreatDoor2"]);
        return shots.Shot(clip, made => made.Object.Add<OpenBigDoorKinematicController>(end => end.teleportTo = arrival)).At(3.4f, words.Object);
    }
}
