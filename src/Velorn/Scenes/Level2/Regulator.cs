namespace Velorn.Scenes.Level2;

/// <summary>
/// An electrified floor, and the timing console that switches it off. The room is clad in copper, and a dial as high as
/// its wall shows the current.
/// </summary>
internal static class Regulator
{
    private const float Width = 10, Height = 5, Length = 13.6f, T = Wall.Thickness;

    /// <summary>Too wide for a leap: the door behind it stands open.</summary>
    private const float WetFrom = 4.4f, WetTo = 10.5f;

    private const float DoorAt = -3.6f;

    private static readonly Material copper = Surfaces.Panels.Dress(new Material("Copper plates") { Colour = Palette.Hex("8C5C48"), Smoothness = 0.5f, Metal = 0.4f }, 1.6f);

    /// <summary>Enamel over dead lamps.</summary>
    private static readonly Material dim = new("Dim edge") { Colour = Palette.Hex("8E3A26"), Smoothness = 0.5f };

    public static Exit Build(SceneObject level, Exit from)
    {
        var room = Room.Build(level, "Regulator", from.At, from.Yaw, new(Width, Height, Length), Workshop.Look with { Walls = copper, SideWalls = copper, Lining = Lining.Skirt }, Exit.WayIn, Exit.WayOut(Side.North, DoorAt));
        Exit.Frame(room);
        Exit.Checkpoint(room, "NewRoom2");
        var current = BuildCurrent(room);
        // So far from the wet floor that a leap from its top falls short, too.
        var gauges = Consoles.Gauges(room, new(-1.9f, 0, 2.4f), 180, current.Object);
        gauges.gauge1Speed = 0.35f;
        // Told as soon as he opens the desk.
        var words = room.Group("At the desk").Add<DialogController>(words => (words.dialogToActivate, words.oncePerVisit, words.interrupt) = (["Regulator1"], true, true));
        gauges.attachedSwitch!.Get<InterrupteurController>()!.m_onActivate.Add(words, nameof(DialogController.Activate));
        // For whoever wakes up here after that, the current is gone.
        room.LeftBehind().Add(gauges.attachedSwitch.Get<InterrupteurController>()!, nameof(InterrupteurController.IsNowUnusable)).Add(current, nameof(SharedCurrent.Leave), false);
        var solved = room.CheckpointOnce(current.onGone, "NewRoom2_1", new(-Width / 2, 0, 0), new(Width / 2, 2, WetFrom));
        // He watches the door.
        solved.isTold = false;
        solved.WakesAt(room, new(0, 1, 0.9f));
        BuildWayOut(room, current);
        BuildToy(room);
        BuildLight(room);
        return Exit.Through(room, new(DoorAt, 0, Length));
    }

    /// <summary>The wet floor, the governor and the door: all live on the same current.</summary>
    private static SharedCurrent BuildCurrent(SceneObject room)
    {
        var edge = room.Group("Edge of the wet floor");
        foreach (var z in (ReadOnlySpan<float>)[WetFrom, WetTo])
        {
            room.Fine("Dim edge", Shapes.Box(Width, 0.024f, 0.06f), [dim], new(0, 0.012f, z));
            edge.Fine("Lamps", Shapes.Box(Width, 0.03f, 0.066f), [Palette.Vermilion], new(0, 0.012f, z));
        }
        return room.Group("Current").Add<SharedCurrent>(made =>
        {
            made.floor = Deadly.Floor(room, new(-Width / 2, 0, WetFrom), new(Width / 2, 0, WetTo));
            made.governor = Governor.Build(room, new(3.45f, 0, Length - 1.45f), new(0.2f, 2.7f, Length));
            (made.edge, made.door) = (edge, Doors.Sliding(room, new(DoorAt, 0, Length + T)));
            made.water = new(new(-Width / 2, -1, WetFrom - 0.1f), new(Width / 2, Height, WetTo + 0.1f));
        });
    }

    /// <summary>From the far side the current can be brought back, behind whoever does it.</summary>
    private static void BuildWayOut(SceneObject room, SharedCurrent current)
    {
        Vector3 from = new(-Width / 2, 0, WetTo), to = new(Width / 2, Height, Length);
        var sleeper = SleepingRing.Build(room, new(-2.9f, 2.1f, 0), current.door, new(from, to), "Regulator3", current.Object);
        // As whoever goes through that door leaves it.
        room.LeftBehind().Add(sleeper, nameof(SleepingRing.LeaveOn)).Add(current, nameof(SharedCurrent.Leave), true);
        room.TellWhatIsMissing(current.door, from, to, "NewRoom2", "NewRoom2_1");
        Searching.Build(room, from, to, "Regulator2", () => 0, sleeper.ring.m_onActivate);
        room.Hint("Regulator", from, to, room.Reached("Out", new(DoorAt - 1, 0, Length), new(DoorAt + 1, 2, Length + 2 * T)));
    }

    /// <summary>A brass mouse that runs onto the floor and stops demonstrates the danger.</summary>
    private static void BuildToy(SceneObject room)
    {
        var run = room.Group("Mouse's run");
        var mouse = run.Group("Mouse");
        mouse.Moving("Body", Forms.Turned("Mouse", 20, new(0.001f, 0.2f), new(0.05f, 0.13f), new(0.075f, 0), new(0.05f, -0.1f), new(0.001f, -0.13f)), Palette.Brass, new(0, 0.08f, 0), new(90, 0, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            mouse.Moving("Ear", Forms.Disc(0.04f, 0.012f, 16), Palette.Brass, new(side * 0.045f, 0.16f, 0.07f), new(80, 0, 0));
            mouse.Moving("Wheel", Shapes.Cylinder(0.05f, 0.02f, 16), Palette.Steel, new(side * 0.08f, 0.05f, -0.03f), new(0, 0, 90));
        }
        mouse.Moving("Key", Shapes.BevelledBox(0.012f, 0.1f, 0.07f, 0.005f), Palette.Steel, new(0, 0.2f, -0.04f));
        Vector3 home = new(3.6f, 0, 2.2f), edge = new(1.2f, 0, 4.2f), end = new(0.4f, 0.01f, 5.8f);
        var wayOut = MathF.Atan2(edge.X - home.X, edge.Z - home.Z) * Angles.ToDegrees;
        mouse.LocalPosition = home;
        run.Add<ClipPlayer>().Add(new AnimationClip("Run")
            .Move("Mouse", AnimationClip.Curves(Curve.Linear, (0, home), (0.6f, home), (2, edge), (2.8f, end)))
            .Turn("Mouse", (0, new(0, wayOut, 0)), (1.9f, new(0, wayOut, 0)), (2.1f, new(0, -26, 0)), (2.8f, new(0, -26, 0)), (2.95f, new(0, -50, 175))));
        room.Trigger("Mouse starts", "Trigger", new(-1.6f, 0, 1.4f), new(1.6f, 2, 2)).Add<TriggerScript>(start =>
            start.onEnter.Add(run.Get<ClipPlayer>()!, nameof(ClipPlayer.Play), "Run"));
    }

    private static void BuildLight(SceneObject room)
    {
        const float Half = Width / 2;
        Lamps.Strip(room, new(0, Height - 0.03f, 2.2f), 2, 0, 1, 7);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Lamps.Sconce(room, new(DoorAt + side * 1.15f, 1.9f, Length), 180, 1.7f, 7);
        Pipes.Run(room, 0.14f, Palette.Brass, new(Half - 0.25f, 0, 2.4f), new(Half - 0.25f, 4.3f, 2.4f), new(Half - 0.25f, 4.3f, Length));
        Pipes.Run(room, 0.09f, Palette.Steel, new(Half - 0.2f, 0, 2.9f), new(Half - 0.2f, 3.8f, 2.9f), new(Half - 0.2f, 3.8f, Length));
        Steam.Jet(room, new(Half - 0.4f, 4.2f, 6), new(-1, -0.2f, 0));
        // Through the open door.
        room.Shine(new(DoorAt, 2.2f, Length + 1.6f), Palette.AmberLight, 3, 6, 0.4f);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(3.6f, 1), (0.2f, Length - 0.9f)])
            Tasers.Clip(room, new(x, 0, z));
        room.Hum("Ambience/Hall", new(0, 3, 6), 16, 0.5f, 7);
    }
}
