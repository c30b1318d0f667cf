namespace Velorn.Scenes.Level3;

/// <summary>
/// Three islands, connected by teleporters, and a tablet. At the harbour the player learns to write and read
/// a key; the gate requires another one.
/// </summary>
internal static class Signals
{
    private const string Harbour = "HARBOUR", Lodestar = "LODESTAR";

    /// <summary>The middle of the tower's floor, and where the gate's island begins and ends.</summary>
    private static readonly Vector3 tower = new(38, 3, 50);
    private const float Half = 7, HarbourTo = 12, GateFrom = 88, GateTo = 102, TowerHalf = 6;

    /// <summary>How far beside the harbour's middle it stands: the lighthouse is seen past it.</summary>
    private const float FirstGate = 2.9f;

    /// <summary>Returns the next room's threshold.</summary>
    public static Vector3 Build(SceneObject level, Vector3 at)
    {
        var room = level.Group("Signals", at);
        Skyline.House(room, "Harbour", new(0, 0, HarbourTo / 2), new(2 * Half, HarbourTo));
        Skyline.House(room, "Tower", tower, new(2 * TowerHalf));
        Skyline.House(room, "Gate", new(0, 0, (GateFrom + GateTo) / 2), new(2 * Half, GateTo - GateFrom));
        // Covers all places for landing, but not the air above the roof. The player comes back in front of the desk.
        var landing = room.Checkpoint("Signals", new(-Half, 0, 0.2f), new(Half, 2, HarbourTo - 0.4f));
        landing.WakesAt(room, new Vector3(0.5f, 1, 1.6f));

        // On the gate's right, as what one can do with a tablet is told on the slot's right.
        var first = Tablets.Reader(Board(room, new(5.7f, 0, 9.5f), 200), new(0, 1.45f, 0.1f), 0, Harbour);
        (first.staysRead, first.readText) = (true, "KeyStaysRead");
        Tablets.Writer(Board(room, new(-3.4f, 0, 9.6f), 180), new(0, 1.45f, 0.1f), 0, Harbour);
        var desk = new Vector3(-0.6f, 0, 5.4f);
        BuildDesk(room, desk);
        // It returns there when it is lost.
        var tablet = Tablets.Tablet(room, desk + new Vector3(0, DeskHeight, 0), "Level3_Signals", lostBelow: 8);
        BuildPads(room, first);
        var writer = Tablets.Writer(Board(room, tower + new Vector3(1.4f, 0, 3.6f), 205), new(0, 1.45f, 0.1f), 0, Lodestar);

        var (door, last, line) = BuildGate(room);
        Beacon.Build(room, tower + new Vector3(3.4f, 0, 3.4f), 13);
        Beacon.Build(room, new(-5.6f, 0, 10.4f), 7);
        Rigging.Pennants(room, new(-5.6f, 6.6f, 10.4f), new(-6.6f, 3.4f, 1), 0.8f);
        Rigging.Mast(room, new(-6.6f, 0, 1), 3.6f);
        Rigging.Mast(room, tower + new Vector3(-5.4f, 0, -5.4f), 5);
        // No higher: from its top one could fly over the glass house.
        Rigging.Mast(room, new(-6.4f, 0, GateFrom + 0.6f), 4);
        Rooftops.Chair(room, new(-5.9f, 0, 4), 250);
        Natural.Potted(room, new(6.2f, 0, 11.2f), 1.1f, 8);
        Rooftops.Stovepipe(room, new(5.8f, 0, 1.6f), 1.7f);
        Rooftops.Skylight(room, tower + new Vector3(-3.4f, 0, -2.4f), 3);
        Natural.Potted(room, new(-1.7f, 0, GateTo - 0.9f), 1.2f, 12);
        Moorings.Build(room, new(-Half, 0, 6));
        var open = room.Objective("Task_Level3_Signals").StartAt(new(-Half, 0, 4.5f), new(Half, 4, 7));
        first.m_onCorrectKeyInsert.Add(open, nameof(ObjectiveController.AccomplishIfActive));
        room.LeftBehind().Add(open, nameof(ObjectiveController.SetAsAlreadySeen));
        RecallTablet(room, tablet, first, last);
        TellTasks(room, tablet, last);
        room.Says(new(-Half, 0, 3), new(Half, 3, 4), "Signals1");
        Action<int> goOn = null!;
        KeepWords(room, tablet, first, writer, () => goOn(1));
        goOn = room.Hint("Signals1", new(-Half, 0, 0.6f), new(Half, 4, 2.4f), last.m_onCorrectKeyInsert, (first.m_onCorrectKeyInsert, "Signals2"));
        Tasers.Clip(room, new(-5.4f, 0, GateFrom + 3));
        room.HelpPage(Roofs.Help + "signals", new(-Half, 0, 0.6f), new(Half, 4, 3));
        foreach (var place in (ReadOnlySpan<Vector3>)[new(0, 4, 4), tower, new(0, 4, GateTo - 6)])
            room.Hum("Ambience/Wind", place, 70, 0.9f, 30);
        room.LeftBehind().Add(door, nameof(PorteScript.Open)).Add(last, nameof(PowerCoreController.SetAsRead)).Listen(() => Plates.LeaveLit(line));
        return at + new Vector3(0, 0, GateTo);
    }

    /// <summary>
    /// Whoever goes on without the tablet, or from the mast with the harbour's word on it, is told what it needs: before each gate
    /// of light, and at the last gate.
    /// </summary>
    private static void RecallTablet(SceneObject room, TabletController tablet, PowerCoreController first, PowerCoreController last)
    {
        foreach (var (from, to, word) in (ReadOnlySpan<(Vector3, Vector3, string)>)[(new(FirstGate - 1.5f, 0, 7.6f), new(FirstGate + 1.5f, 3, 10), Harbour),
            (tower + new Vector3(-5.6f, 0, 1.6f), tower + new Vector3(-2.4f, 3, 5), Lodestar), (new(-Half, 0, GateFrom), new(Half, 4, GateTo), Lodestar)])
        {
            var leaves = room.Trigger("Leaves the tablet", "Trigger", from, to).Add<TriggerScript>();
            (leaves.keepActivated, leaves.canBeReactivated) = (true, true);
            leaves.onEnter.Listen(() =>
            {
                if (!first.HasReadKey || last.HasReadKey || tablet.associatedBlocScript!.activated && (word != Lodestar || tablet.activeKey == word))
                    return;
                PlaceTask.Instance.TellMeans();
                PlaceTask.Instance.ShowNow();
            });
        }
    }

    /// <summary>
    /// The last checkpoint's task ends before the next one: the tablet is before the last gate, and that one is open.
    /// </summary>
    private static void TellTasks(SceneObject room, TabletController tablet, PowerCoreController last)
    {
        room.Reached("Brings the word", new(-Half, 0, GateFrom), new(Half, 4, GateTo)).Listen(() =>
        {
            // Without the tablet he has to fetch it first.
            if (GameProgress.Checkpoint.Value == "Signals3" && !last.HasReadKey)
                PlaceTask.Instance.Mark(tablet.associatedBlocScript!.activated ? "Gate" : null);
        });
        last.m_onCorrectKeyInsert.OpensWay("Signals3");
    }

    /// <summary>What was opened or written stays so after a fall, and the tablet waits where it was last written.</summary>
    private static void KeepWords(SceneObject room, TabletController tablet, PowerCoreController reader, PowerCoreController writer, Action goOn)
    {
        room.LeftBehind().Listen(() =>
        {
            reader.SetAsRead();
            tablet.StartActiveKey(Harbour, 600, false, false);
        });
        var opened = room.CheckpointOnce(reader.m_onCorrectKeyInsert, "Signals2", new(-Half, 0, 0.2f), new(Half, 4, HarbourTo - 0.4f));
        opened.onSpawn.Listen(goOn);
        opened.WakesAt(room, new Vector3(0.5f, 1, 1.6f));

        var desk = tower + new Vector3(-0.6f, 0, 0.6f);
        BuildDesk(room, desk);
        var place = room.Group("Tablet's place", desk + new Vector3(0, DeskHeight + 0.02f, 0));
        place.LocalAngles = new(0, -90, -90);
        var (from, to) = (tower - new Vector3(TowerHalf, 0, TowerHalf), tower + new Vector3(TowerHalf, 4, TowerHalf));
        // Not without it: from here he would have to go back for it.
        var brought = new EventList();
        room.Reached("Brings the tablet", from, to).Listen(() =>
        {
            if (GameProgress.Checkpoint.Value == "Signals2" && tablet.associatedBlocScript!.activated)
                brought.Fire();
        });
        SaveAtMast(brought, "SignalMast", Harbour);
        SaveAtMast(writer.m_onInsert, "Signals3", Lodestar);

        void SaveAtMast(EventList done, string name, string word)
        {
            room.LeftBehind().Listen(() =>
            {
                tablet.Object.SetPose(place.Position, place.Rotation);
                tablet.associatedBlocScript!.m_overrideRespawnPoint = place;
                tablet.StartActiveKey(word, 600, false, false);
            });
            var checkpoint = room.CheckpointOnce(done, name, from, to);
            checkpoint.onSpawn.Listen(goOn);
            checkpoint.WakesAt(room, tower + new Vector3(0, 1, -1.6f));
        }
    }

    /// <summary>A free-standing board with a slot. It looks along its z axis.</summary>
    private static SceneObject Board(SceneObject room, Vector3 at, float yaw)
    {
        var board = room.Group("Board", at, yaw);
        board.Block("Slab", new(-0.75f, 0, -0.1f), new(0.75f, 2.75f, 0.1f), Palette.Bone, 0.03f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            board.Detail("Post", Shapes.BevelledBox(0.1f, 2.95f, 0.3f, 0.02f), Palette.WornBrass, new(side * 0.76f, 1.475f, 0));
        board.Detail("Hood", Shapes.BevelledBox(1.8f, 0.08f, 0.7f, 0.02f), Palette.Casing, new(0, 2.97f, 0.12f));
        return board;
    }

    private const float DeskHeight = 0.9f;

    /// <summary>A desk for the tablet.</summary>
    private static void BuildDesk(SceneObject room, Vector3 at)
    {
        const float High = DeskHeight;
        room.Block("Desk", at + new Vector3(-0.6f, High - 0.06f, -0.35f), at + new Vector3(0.6f, High, 0.35f), Palette.WornBrass, 0.015f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Block("Desk leg", at + new Vector3(side * 0.5f - 0.04f, 0, -0.28f), at + new Vector3(side * 0.5f + 0.04f, High - 0.06f, 0.28f), Palette.Casing, 0.01f);
    }

    /// <summary>Each pair works in both directions. On arrival, the next one is in view.</summary>
    private static void BuildPads(SceneObject room, PowerCoreController reader)
    {
        const float Ahead = -41;
        var out1 = Teleporters.Gate(room, new(FirstGate, 0, 9.8f), 180);
        var back1 = Teleporters.Gate(room, tower + new Vector3(2.6f, 0, -4.4f), Ahead);
        var out2 = Teleporters.Gate(room, tower + new Vector3(-4, 0, 3.6f), 180 + Ahead);
        var back2 = Teleporters.Gate(room, new(0, 0, GateFrom + 1.4f), 0);
        out1.LeadsTo(back1);
        back1.LeadsTo(out1);
        out2.LeadsTo(back2);
        back2.LeadsTo(out2);
        foreach (var (gate, goal) in (ReadOnlySpan<(TeleporterController, string)>)[(out1, "Mast"), (back1, "Harbour"), (out2, "GlassHouse"), (back2, "Mast")])
        {
            Signs.RoomName(gate.Object, new(0, 2.62f, -0.05f), 0, "Signals_To" + goal).LocalScale = new(1.6f);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                gate.Object.Fine("Sign's bracket", Shapes.BevelledBox(0.06f, 0.62f, 0.04f, 0.01f), [Palette.WornBrass], new(side * 0.45f, 2.5f, -0.08f));
        }
        out1.isUsable = false;
        var opened = new EventList();
        opened.Listen(Open);
        reader.m_onCorrectKeyInsert.Listen(opened.Fire);
        room.LeftBehind().Listen(opened.Fire);
        Plates.Line(room, opened, new(), new(5.6f, 0.006f, 9.2f), new(5.6f, 0.006f, 8.6f), new(FirstGate, 0.006f, 8.6f), new(FirstGate, 0.006f, 9.5f));

        // Stays open for good.
        void Open()
        {
            if (!out1.isUsable)
                out1.Activate();
        }
    }

    private static (PorteScript Door, PowerCoreController Reader, SceneObject Line) BuildGate(SceneObject room)
    {
        const float High = 6, T = Wall.Thickness, Face = GateTo - T;
        Wall.Build(room, "Gate wall", new(-Half, GateTo - T / 2), new(Half, GateTo - T / 2), 0, High, Skyline.Chalk, T, Doorway.Opening(Half));
        Doorway.Build(room, new(0, 0, GateTo - T / 2));
        var door = Doors.Sliding(room, new(0, 0, GateTo - T / 2));
        var reader = Tablets.Reader(room, new(2.6f, 1.45f, Face), 180, Lodestar);
        reader.staysRead = true;
        // Nothing further on asks for the tablet. Whoever could would take it along, as he was told at the harbour.
        reader.m_onCorrectKeyInsert.Add(door, nameof(PorteScript.Open)).Add(reader, nameof(PowerCoreController.Lock));
        var line = Plates.Line(room, reader.m_onCorrectKeyInsert, new(), new(2.6f, 0.006f, Face - 0.12f), new(1.05f, 0.006f, Face - 0.12f));
        // The sign for the second key: a sun in a ring.
        var sign = room.Group("Sign", new(0, 4.4f, Face), 180);
        sign.Detail("Ring", Forms.Ring(0.95f, 1.05f, 0.12f, 56), Palette.Brass, new(0, 0, 0.06f), new(90, 0, 0));
        sign.Detail("Sun", Forms.Disc(0.6f, 0.08f, 40), Palette.SoftAmber, new(0, 0, 0.1f), new(90, 0, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Solid("Buttress", Buttress(0.93f, High), [Palette.Bone], new(side * (Half - 0.435f), 0, GateTo - 0.02f));
        return (door, reader, line);
    }
    /// <summary>It leans against a wall, so steep that nobody stands on it: from its top one could fly over the glass house.</summary>
    private static Mesh Buttress(float wide, float high)
    {
        const float Deep = 2.58f, Upright = 1.6f;
        var across = new Vector3(wide, 0, 0);
        Vector3 foot = new(-wide / 2, 0, -Deep), knee = foot with { Y = Upright }, top = new(-wide / 2, high, 0), low = top with { Y = 0 };
        return new MeshBuilder().Rectangle(knee, across, foot - knee).Rectangle(top, across, knee - top)
            .Polygon(top, knee, foot, low).Polygon(knee + across, top + across, low + across, foot + across).Build("Buttress");
    }
}
