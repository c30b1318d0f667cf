namespace Velorn.Scenes.Level5;

/// <summary>
/// A stage with a floor that turns to grass, and places for the log and the box, which turn into
/// desks. Afterwards, a flower grows where the player looks and opens the curtain.
/// </summary>
internal sealed class Stage
{
    public const float Length = 24, Width = 14, Height = 7;

    /// <summary>The grass begins here, and behind it lie the marks.</summary>
    private const float Front = 1.5f, Marks = 21.6f, Aside = 3.2f;

    /// <summary>Things brought by cinematics appear here.</summary>
    private static readonly Vector3 middle = new(0, 0, 20.9f);

    private const string LogMark = "Log mark", BoxMark = "Box mark";

    private readonly SceneObject room;

    /// <param name="shots">Where the cinematics hang; it stands where the room stands.</param>
    public Stage(SceneObject level, Vector3 at, SceneObject shots)
    {
        var look = new RoomLook { Walls = Natural.Wood, SideWalls = Natural.DarkWood, Floor = null, Ceiling = Natural.DarkWood, Lining = Lining.None, Open = [Side.North] };
        room = Room.Build(level, "Stage", at, new(Width, Height, Length), look, Way.Hole(Side.South, 0, 0, 3.2f, 3.2f));
        BuildFloor();
        BuildLight();
        BuildWings();
        Entrance = room.Checkpoint("Room1", new(-1.5f, 0, 0.3f), new(1.5f, 2, 1.3f));
        Curtain = new Curtain(room, Length - 0.4f, Width, Height, shots);

        var log = Keepsakes.Log(room, middle);
        log.Object.SetActive(false);
        Log = log.Object.Add<LogController>(made => (made.pupitreTemplate, made.openCurtainKineController) = (Keepsakes.Desk(room, Natural.Wood), Curtain.Desks));
        var box = Cubes.Pandora(room, middle);
        box.Object.SetActive(false);
        Box = box.Object.Add<PandoraBoxController>(made => (made.pupitreTemplate, made.openCurtainKineController) = (Keepsakes.Desk(room, Palette.Casing), Curtain.Desks));

        LogAppears = Appearance(shots, "LogAppears", log.Object);
        LogAppears.onFinishedPlaying.FinishesTask("Room1", "Marks");
        var logArea = BuildMark(LogMark, -Aside, new(1.2f, 0.012f, 0.46f));
        (logArea.requiresLog, logArea.pandoraAppearKine) = (true, Appearance(shots, "BoxAppears", box.Object));
        var boxArea = BuildMark(BoxMark, Aside, new(0.6f, 0.012f, 0.6f));
        boxArea.requiresPandora = true;
        boxArea.SendsOn(boxArea.deactivateOnDroppedObject[0], logArea.deactivateOnDroppedObject[0]);
    }

    /// <summary>The desks' events are set on these.</summary>
    public LogController Log { get; }

    public PandoraBoxController Box { get; }

    public KineScript LogAppears { get; }

    public Curtain Curtain { get; }

    public CheckpointController Entrance { get; }

    /// <summary>For players who come back: the desk stands in its place.</summary>
    public InterrupteurController PlaceDesk(BecomesDesk thing)
    {
        var place = room.FindChild(thing == Log ? LogMark : BoxMark)!;
        place.SetActive(false);
        return thing.PlaceDesk(place.Position)!.Get<InterrupteurController>()!;
    }

    public SceneObject Object => room;

    private void BuildFloor()
    {
        const float Half = Width / 2;
        // The flower needs a single collider of this name as its ground.
        room.Barrier("AllowFlower", new(-Half, -0.3f, -Wall.Thickness), new(Half, 0, Length));
        room.Detail("Boards", Shapes.Plane(Width, Length + Wall.Thickness), Natural.Planks, new(0, 0, (Length - Wall.Thickness) / 2));
        GrassTiles.Build(room, new(0, 0, Front));
        // The room's own begins on the floor, and would take some of it and leave the rest.
        room.Reflect(new(-Half, -1, 0), new(Half, Height, Length), importance: 1);
    }

    private void BuildLight()
    {
        // Three lamps that point to the important places.
        StageLamp(new(0, 6.3f, 4), new(0, 0, 9), 7);
        StageLamp(new(-2, 6.3f, 15), new(-Aside, 0, Marks), 7);
        StageLamp(new(2, 6.3f, 15), new(Aside, 0, Marks), 7);
        for (var z = 4f; z < Length; z += 8)
        {
            room.Shine(new(0, 5.6f, z), Palette.AmberLight, 0.75f, 15, 2);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                Lamps.Sconce(room, new(side * Width / 2, 2.4f, z), -side * 90, 2.6f, 11);
        }
        room.Dust(new(-4, 0.5f, 3), new(4, 5, 18), Palette.AmberLight);
        room.Hum("Ambience/Hall", new(0, 3, 12), 24, 0.5f, 10);
    }

    private void StageLamp(Vector3 at, Vector3 to, float strength)
    {
        var lamp = room.Group("Stage lamp", at);
        lamp.LocalRotation = Angles.Look(to - at);
        lamp.Detail("Can", Shapes.Cylinder(0.17f, 0.45f, 18), Palette.Casing, new(0, 0, -0.1f), new(90, 0, 0));
        lamp.Detail("Lens", Shapes.Cylinder(0.14f, 0.02f, 18), Palette.SoftAmber, new(0, 0, 0.13f), new(90, 0, 0));
        room.Detail("Rod", Shapes.Box(0.03f, Height - at.Y, 0.03f), Palette.Casing, at with { Y = (at.Y + Height) / 2 });
        room.Beam(at + Vector3.Normalize(to - at) * 0.2f, to, Palette.AmberLight, strength, 16, 52, 0.25f);
    }

    /// <summary>Narrow walls of boards at both sides. Behind the last one there is a recording.</summary>
    private void BuildWings()
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            for (var z = 7f; z < 20; z += 6)
            {
                room.Block("Wing", new(side * (Width / 2), 0, z), new(side * (Width / 2 - 1.3f), 5.2f, z + 0.12f), Natural.DarkWood, 0.02f);
                // Its foot covers where light from the one side would reach the floor on the other.
                room.Block("Wing's foot", new(side * (Width / 2), 0, z - 0.16f), new(side * (Width / 2 - 1.42f), 0.09f, z + 0.28f), Natural.DarkWood, 0);
            }
        }
        Recordings.Build(room, 13, new(Width / 2 - 0.75f, 0.9f, 19.9f));
    }

    private ObjectDropArea BuildMark(string name, float x, Vector3 shape)
    {
        // Larger than it looks, to be easy to hit.
        const float Reach = 1.25f;
        var place = room.Trigger(name, "Untagged", new(x - Reach, 0, Marks - Reach), new(x + Reach, 1, Marks + Reach));
        var mark = Keepsakes.Mark(place, "Mark", shape);
        return place.Add<ObjectDropArea>(area => area.deactivateOnDroppedObject = [mark]);
    }

    /// <summary>A look at the place where something grows into view.</summary>
    private static KineScript Appearance(SceneObject shots, string name, SceneObject thing)
    {
        Vector3 far = middle + new Vector3(-1.6f, 2.1f, -4.6f), near = middle + new Vector3(-0.6f, 1.2f, -2.6f), target = middle + new Vector3(0, 0.25f, 0);
        return shots.Shot(Shots.Path(name, (0, far, target), (3.6f, near, target), (4.4f, near, target))).At(1.4f, thing);
    }
}
