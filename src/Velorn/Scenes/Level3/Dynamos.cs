namespace Velorn.Scenes.Level3;

/// <summary>
/// The hall with three generators that power the sky. The first is behind rotating sails,
/// the second in a side room, and the third behind a painted wall.
/// </summary>
internal sealed class Dynamos
{
    public const float Half = 12, Long = 40, High = 14, T = Wall.Thickness;

    /// <summary>How far it reaches out before its open side.</summary>
    public const float Porch = 8;

    /// <summary>The balcony on its other side.</summary>
    public const float BalconyDeep = 4.4f, BalconyHalf = 6;

    private const float GateWide = 9, GateHigh = 7;

    /// <summary>The rim of the first one's bowl, above its middle.</summary>
    private const float BowlRim = 0.85f;

    /// <summary>The first one stands so high in its bowl that its glass knob shows over the rim to whoever comes in.</summary>
    private const float Raised = 0.62f;

    /// <summary>The middle of the side room's way in, along the west wall.</summary>
    private const float Side = 22;

    /// <summary>Where the last generator's cable comes out on the hall's floor, on the way to the balcony.</summary>
    private const float CableFrom = Long + T - 12;

    /// <summary>High in the west wall, where the sun stands.</summary>
    private const float WindowFrom = 4.8f, WindowTo = 11, WindowWide = 2.4f;
    private static readonly float[] windows = [12, 20, 28, 36];

    private static readonly AudioClip clang = AudioClip.Load("Sounds/Devices/GeneratorHit.ogg");

    private readonly SceneObject room;
    private readonly GeneratorController first, second, third;
    private readonly PaintedSky sky;

    /// <summary>What leads to the last generator, piece by piece.</summary>
    private readonly List<SceneObject> litCable = [];

    /// <summary>The middle of the hall's open side. Its back lies in the tower.</summary>
    public static Vector3 Entrance => Skyline.Lighthouse - new Vector3(0, 0, Long + T + 3.7f);

    public Dynamos(SceneObject level)
    {
        room = level.Group("Dynamos", Entrance);
        room.Checkpoint("Dynamos", new(-Half, 0, -Porch + 0.4f), new(Half, 6, -Porch + 3));
        BuildHall();
        var bowl = new Vector3(0, 4, 19);
        var sails = BuildSails(bowl);
        // One of its lamps faces whoever comes in.
        first = Generators.Build(room, bowl + new Vector3(0, Raised, 0), -90);
        // Whoever sees into it only misses.
        WrongTarget.Build(sails.Object.Parent!, () => first.broken || PlayerView.Instance?.Head.Position.Y > room.Position.Y + bowl.Y + BowlRim, "DynamosBowl1", clang);
        BuildPerch(new(Half, 5.4f, 11.6f));
        // The sign that counts may be out of view.
        var limping = room.Group("Says DynamosHit1").Add<DialogController>(words => (words.dialogToActivate, words.oncePerVisit) = (["DynamosHit1"], true));
        first.m_onHit.Add(limping, nameof(DialogController.Activate));
        first.m_onHit.Silences("DynamosBowl1");
        first.m_onExplode.Silences("DynamosHit1", "DynamosGlass1");
        var gate = Doors.Great(room, new(0, 0, Long + T / 2), 0, GateWide, GateHigh);
        (second, var beams, var pane, var blind, var wayIn) = SideRoom.Build(room, new(-Half - T, 0, Side));
        sky = new PaintedSky(room, new(0, 0, Long + T + 3.7f));
        third = BuildNiche(new(0, 0, Long + T + 3.73f + PaintedSky.Radius));
        Generators.Group(room, first, second, third);

        first.m_breakableWindows = [pane];
        first.m_onExplode.Listen(() => sails.Enabled = false);
        first.m_onExplode.Add(blind.Get<ClipPlayer>()!, nameof(ClipPlayer.Play), "Open").Add(blind.Get<AudioSource>()!, nameof(AudioSource.Play));
        first.m_onExplode.Add(wayIn, nameof(SceneObject.SetActive), true);
        second.m_onExplode.Add(wayIn, nameof(SceneObject.SetActive), false);
        // The blast drowns the breaking pane, which few are looking at.
        var opened = room.Group("Says DynamosGlass2").Add<DialogController>(words => (words.dialogToActivate, words.delay, words.oncePerVisit) = (["DynamosGlass2"], 1.5f, true));
        first.m_onExplode.Add(opened, nameof(DialogController.Activate));
        second.m_onExplode.Silences("DynamosGlass2");
        second.m_onExplode.Listen(EndBeams);
        second.m_onExplode.Add(gate, nameof(PorteScript.Open));
        BuildBalcony();
        // The last one's cable begins where one is told to follow it, inside the second one's bed.
        var cable = LitCable(Forms.Tube(0.05f, new(-Half - 3, 0.05f, Side + 5), new(-Half - 7.6f, 0.05f, Side + 5), new(-Half - 7.6f, 0.05f, Side),
            new(-6, 0.05f, Side), new(0.9f, 0.05f, CableFrom)));
        cable.SetActive(false);
        second.m_onExplode.Add(cable, nameof(SceneObject.SetActive), true);
        var found = room.Group("Says PaintedSky1").Add<DialogController>(words => (words.dialogToActivate, words.oncePerVisit) = (["PaintedSky1", "PaintedSky2"], true));
        sky.Surface.onTouched.Add(found, nameof(DialogController.Activate));
        sky.Bricks.onBreak.Silences("PaintedSky1", "PaintedSky2", "PaintedSky3");
        // Within sight of each place where there is something to shoot, the last ones on both sides of the balcony.
        foreach (var place in (ReadOnlySpan<Vector3>)[new(-4.5f, 0, 4), new(-9, 0, 16.5f), new(-Half - 8, 0, Side + 2.6f), new(8, 0, 33),
            new(-2.4f, 0, Long + T + 2.6f), new(3, 0, Long + T + 2.6f), sky.At + new Vector3(-4, PaintedSky.Ground, 5)])
            Clip(room, place);
        Healing.Font(room, new(-9.6f, 0, 32));
        ObjectiveController task = null!, sideTask = null!, cableTask = null!, lastTask = null!;
        Action<int> goOn = null!;
        var counter = Screens.Generators(room, new(0, 9.6f, Long), 180, first, second, third);
        // To be read from the entrance.
        counter.Object.LocalScale = new(2);

        room.LeftBehind().Listen(() =>
        {
            first.ExplodeInstant();
            room.FindChild("Says Dynamos1")!.SetActive(false);
            blind.SetActive(false);
            wayIn.SetActive(true);
            sails.Enabled = false;
            counter.Refresh();
            goOn(1);
            task.SetAsAlreadySeen();
            StandIn(sideTask);
        });
        var whole = (new Vector3(-Half, 0, -Porch), new Vector3(Half, High, Long));
        // Facing the window whose glass broke: the gate behind it is still shut.
        room.CheckpointOnce(first.m_onExplode, "Dynamos2", whole.Item1, whole.Item2, heading: -60);
        room.LeftBehind().Listen(() =>
        {
            second.ExplodeInstant();
            wayIn.SetActive(false);
            cable.SetActive(true);
            EndBeams();
            gate.Open();
            counter.Refresh();
            goOn(2);
            task.SetAsAlreadySeen();
            StandIn(cableTask);
        });
        room.CheckpointOnce(second.m_onExplode, "Dynamos3", new(-Half - 10, 0, -Porch), whole.Item2);

        task = room.Objective("StopDynamos").StartAt(new(-Half, 0, 1), new(Half, High, Long));
        third.m_onExplode.Add(task, nameof(ObjectiveController.Accomplish));
        room.LeftBehind().Add(task, nameof(ObjectiveController.SetAsAlreadySeen));
        // From the hall one sees neither the second nor the third. Their tasks stand in for the whole one until then.
        sideTask = room.Objective("SideDynamo").StartAt(new(-Half - 10, 0, 1), new(Half, High, Long + 20));
        cableTask = room.Objective("FollowCable").StartAt(new(-Half - 10, 0, 1), new(Half, High, Long + 20));
        // The cable leads no further once the third one stands there in the open.
        lastTask = room.Objective("ThirdDynamo").StartAt(new(-Half - 10, 0, 1), new(Half, High, Long + 20));
        foreach (var later in (ReadOnlySpan<ObjectiveController>)[sideTask, cableTask, lastTask])
            later.Object.SetActive(false);
        first.m_onExplode.Listen(() =>
        {
            // Whoever shoots it from outside reads the same at the entrance still, and would see all three ticked.
            PlaceTask.Instance.End();
            StandIn(sideTask);
        });
        second.m_onExplode.Listen(() => StandIn(cableTask));
        sky.Bricks.onBreak.Listen(() =>
        {
            if (!third.broken)
                StandIn(lastTask);
        });
        // The whole task, once done, ticks these too.
        third.m_onExplode.Add(cableTask.Object, nameof(SceneObject.SetActive), false).Add(lastTask.Object, nameof(SceneObject.SetActive), false);
        room.LeftBehind().Add(cableTask, nameof(ObjectiveController.SetAsAlreadySeen)).Add(lastTask, nameof(ObjectiveController.SetAsAlreadySeen));
        room.HelpPage(Roofs.Help + "dynamos", new(-Half, 0, -Porch + 0.4f), new(Half, 6, -Porch + 4));
        room.Hum("Ambience/Wind", new(0, 5, 2), 70, 0.9f, 26);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Rigging.Mast(room, new(side * 10.5f, 0, -Porch + 1.2f), 8);
        goOn = room.Hint("Dynamos1", new(-Half, 0, -Porch + 0.4f), new(Half, 6, -Porch + 4), third.m_onExplode, (first.m_onExplode, "Dynamos2"), (second.m_onExplode, "Dynamos3"));

        // Its ribs, beams and back show through the open side, even from the first roofs.
        room.ShowsInsideLater(new(-Half, 0, 0.7f), new(Half, High - 0.7f, Long - 1));
        // What lies in the tower, behind the hall's back wall.
        room.ShowsInsideLater(new(-Lighthouse.Radius, Skyline.Foot, Long + T), new(Lighthouse.Radius, 2 * High, Long + 2 * Lighthouse.Radius));

        void StandIn(ObjectiveController next)
        {
            sideTask.Object.SetActive(next == sideTask);
            cableTask.Object.SetActive(next == cableTask);
            lastTask.Object.SetActive(next == lastTask);
            // After a death he wakes up within their volumes, which was a moment faster.
            InGameUIManager.Instance.tasks.Withdraw("StopDynamos");
            if (next == cableTask)
                InGameUIManager.Instance.tasks.Withdraw("SideDynamo");
            if (next == lastTask)
                InGameUIManager.Instance.tasks.Withdraw("FollowCable");
        }

        void EndBeams()
        {
            foreach (var beam in beams.Where(one => one.activated))
                beam.Deactivate();
        }
    }

    public GeneratorController Third => third;

    public PaintedSky Sky => sky;

    public SceneObject Room => room;

    /// <summary>Back soon, because some come here with an empty taser, and miss. Everybody else passes it in silence.</summary>
    private static void Clip(SceneObject parent, Vector3 at)
    {
        var clip = Tasers.Clip(parent, at);
        (clip.respawnTime, clip.saysFull) = (3, false);
    }

    private void BuildHall()
    {
        const float Foot = Skyline.Foot;
        Wall.Build(room, "West wall", new(-Half - T / 2, 0), new(-Half - T / 2, Long + T), 0, High, Skyline.Chalk, T,
            [new(Side, 0, SideRoom.DoorWidth, SideRoom.DoorHeight), .. windows.Select(z => new Opening(z, WindowFrom, WindowWide, WindowTo - WindowFrom))]);
        foreach (var z in windows)
        {
            room.Block("Window", new(-Half - 0.2f, WindowFrom, z - WindowWide / 2), new(-Half - 0.16f, WindowTo, z + WindowWide / 2), Palette.Glass, 0);
            // Bars, because clear glass looks like a way out.
            var bars = new MeshBuilder().Box(default, new(0.07f, WindowTo - WindowFrom, 0.07f));
            for (var i = 0; i <= 4; i++)
                bars.Box(new(0, (WindowTo - WindowFrom) * (i / 4f - 0.5f), 0), new(0.07f, 0.07f, WindowWide));
            room.Fine("Window bars", bars.Build("Window bars", isMeasured: false), [Palette.Casing], new(-Half - 0.14f, (WindowFrom + WindowTo) / 2, z));
        }
        Wall.Build(room, "East wall", new(Half + T / 2, 0), new(Half + T / 2, Long + T), 0, High, Skyline.Chalk);
        Wall.Build(room, "North wall", new(-Half, Long + T / 2), new(Half, Long + T / 2), 0, High, Skyline.Chalk, T, new Opening(Half, 0, GateWide, GateHigh));
        room.Block("Roof", new(-Half - 0.8f, High, -1.2f), new(Half + 0.8f, High + 0.6f, Long + T), Palette.Bone, 0.05f);
        BuildFloor();
        room.Block("Foundation", new(-Half - T, Foot, Station.StairTo), new(Half + T, -0.35f, Long + T), Skyline.Chalk, 0);

        var foot = room.Group("Base", new(0, 0, (Long + T - Porch) / 2));
        // They don't open with the wall through which the train leaves, and would pass through its carriage.
        Skyline.AddSlits(foot, new(2 * (Half + T) + 0.1f, Long + T + Porch + 0.1f), Skyline.Cloud, -0.35f, at => at.X > Half && Station.IsInTunnel(at + foot.LocalPosition));

        MeshBuilder gutters = new(), lips = new();
        Skyline.AddGutter(gutters, lips, new(0, 0, -Porch), 2 * (Half + T), 180);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Skyline.AddGutter(gutters, lips, new(side * (Half + T), 0, -Porch / 2), Porch, side * 90);
        Skyline.Gutters(room, gutters, lips);

        // The open side stands on four pillars.
        foreach (var x in (ReadOnlySpan<float>)[-Half, -4.6f, 4.6f, Half])
        {
            room.Block("Pillar", new(x - 0.6f, 0, -0.6f), new(x + 0.6f, High, 0.6f), Palette.Bone, 0.08f);
            room.Block("Pillar foot", new(x - 0.8f, 0, -0.8f), new(x + 0.8f, 0.7f, 0.8f), Palette.WornBrass, 0.05f);
        }
        for (var z = 8f; z < Long; z += 8)
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                if (side > 0 || MathF.Abs(z - Side) > 4)
                    Wall.Rib(room, new(side * Half, 0, z), side * 90, new(0.7f, High, 0.5f), 0.5f);
            }
            room.Detail("Beam", Shapes.Box(2 * Half, 0.6f, 0.5f), Palette.Bone, new(0, High - 0.3f, z));
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Lamps.Sconce(room, new(side * 6.2f, 2.6f, Long), 180, 2.2f, 10);
            Pipes.Run(room, 0.2f, Palette.Brass, new(side * (Half - 0.4f), 11.4f, 0.8f), new(side * (Half - 0.4f), 11.4f, Long));
            Lamps.Sconce(room, new(side * Half, 3, 12), side * -90, 1.8f, 9);
        }
        room.Reflect(new(-Half, 0, 0), new(Half, High, Long));
        room.Says(new(-Half, 0, 2), new(Half, 8, 4), "Dynamos1");
    }

    /// <summary>
    /// It lies around the stair that nobody knows of yet, in one piece: between several ones, their dark sides would show through as
    /// rows of dots.
    /// </summary>
    private void BuildFloor()
    {
        const float Thick = 0.35f;
        float[] across = [-Half - T, -Station.StairHalf, Station.StairHalf, Half + T], along = [-Porch, Station.HoleFrom, Station.HoleTo, Long + T];
        var slab = new MeshBuilder();
        for (var i = 0; i < 9; i++)
        {
            var (x, z) = (i % 3, i / 3);
            if (IsOpen(x, z))
                continue;
            slab.Polygon(At(x, z), At(x, z + 1), At(x + 1, z + 1), At(x + 1, z)).Polygon(At(x + 1, z, -Thick), At(x + 1, z + 1, -Thick), At(x, z + 1, -Thick), At(x, z, -Thick));
            if (IsOpen(x - 1, z))
                Side(At(x, z + 1), At(x, z));
            if (IsOpen(x + 1, z))
                Side(At(x + 1, z), At(x + 1, z + 1));
            if (IsOpen(x, z - 1))
                Side(At(x, z), At(x + 1, z));
            if (IsOpen(x, z + 1))
                Side(At(x + 1, z + 1), At(x, z + 1));
            room.Barrier("Ground", At(x, z, -Thick), At(x + 1, z + 1));
        }
        room.Detail("Floor", slab.Build("Floor"), Skyline.Slabs);

        static bool IsOpen(int x, int z) => x is < 0 or > 2 || z is < 0 or > 2 || (x, z) == (1, 1);
        Vector3 At(int x, int z, float y = 0) => new(across[x], y, along[z]);
        void Side(Vector3 left, Vector3 right) => slab.Polygon(left, right, right with { Y = -Thick }, left with { Y = -Thick });
    }

    /// <summary>
    /// It hangs in a bowl and can only be seen from above. Rotating sails block shots but not
    /// people.
    /// </summary>
    private Rotate BuildSails(Vector3 at)
    {
        const float Rim = BowlRim, Reach = 2.2f;
        var hung = room.Group("First dynamo", at);
        hung.Solid("Bowl", Forms.Turned("Bowl", 40, new(Reach - 0.12f, Rim), new(Reach, Rim), new(Reach, 0.5f), new(1.2f, -0.5f), new(0.3f, -0.75f), new(0.3f, -0.6f), new(1.1f, -0.1f), new(Reach - 0.12f, 0.6f), new(Reach - 0.12f, Rim)), [Palette.WornBrass]);
        hung.Block("Bed", new(-0.8f, -0.5f, -0.75f), new(0.8f, Raised, 0.75f), Palette.Casing, 0.03f);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.PI / 2);
            hung.Fine("Rod", Shapes.Cylinder(0.05f, High - at.Y - Rim, 10), [Palette.Casing], new(sin * Reach, (High - at.Y + Rim) / 2, cos * Reach));
        }
        var wheel = hung.Group("Sails", new(0, 1.3f, 0));
        for (var i = 0; i < 4; i++)
        {
            var arm = wheel.Group("Sail", default, i * 90);
            arm.Fine("Boom", Shapes.Box(0.08f, 0.08f, 1.4f), [Palette.Brass], new(0, 2.1f, 2.6f));
            arm.Fine("Yard", Shapes.Box(2.5f, 0.07f, 0.07f), [Palette.Brass], new(0, 2.1f, 3.2f));
            var hinge = arm.Group("Hinge", new(0, 2.1f, 3.2f));
            hinge.Add<Sail>();
            var cloth = hinge.Moving("Cloth", Shapes.Box(2.3f, 3.4f, 0.04f), Rigging.Sailcloth, new(0, -1.7f, 0));
            cloth.Layer = GameLayers.Debris;
            cloth.Add<BoxCollider>(stop => stop.Size = new(2.3f, 3.4f, 0.1f));
        }
        hung.Shine(new(0, 4.4f, -1.4f), Palette.AmberLight, 2.4f, 8, 0.5f);
        hung.Fine("Ring", Forms.Ring(1.95f, 2.05f, 0.1f, 48), [Palette.Brass], new(0, 3.4f, 0));
        return wheel.Add<Rotate>(turning => (turning.world, turning.speed) = (false, new(0, 28, 0)));
    }

    /// <summary>A place high on the wall to stand, look into the bowl and wait for a gap.</summary>
    /// <param name="at">Its middle, at the wall.</param>
    private void BuildPerch(Vector3 at)
    {
        const float Deep = 3.2f, Half = 2.2f;
        var perch = room.Group("Perch", at);
        perch.Block("Floor", new(-Deep, -0.2f, -Half), new(0, 0, Half), Skyline.Slabs, 0.03f);
        perch.Fine("Edge", Shapes.Box(0.04f, 0.08f, 2 * Half), [Palette.Amber], new(-Deep, -0.08f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            perch.Fine("Bracket", Forms.Tube(0.06f, new(0, -1.7f, side * 1.7f), new(0.1f - Deep, -0.2f, side * 1.7f)), [Palette.Casing]);
        Clip(perch, new(-0.9f, 0, 1.2f));
        // As on the roofs, a flag shows where to land and pennants lead there, here by way of a step.
        Rigging.Mast(perch, new(-0.5f, 0, -1.7f), 4.4f, wind: -60);
        Rigging.Pennants(room, new(5.2f, 5, 0.4f), at + new Vector3(-0.5f, 4, -1.7f), 0.9f);
        var step = perch.Group("Step", new(0, -2.7f, -4.6f));
        step.Block("Floor", new(-2.4f, -0.2f, -1.5f), new(0, 0, 1.5f), Skyline.Slabs, 0.03f);
        step.Fine("Edge", Shapes.Box(0.04f, 0.08f, 3), [Palette.Amber], new(-2.4f, -0.08f, 0));
        perch.Shine(new(-1.4f, 2.4f, 0), Palette.AmberLight, 2, 7, 0.4f);
    }

    /// <summary>Behind the painted wall, where its hum comes from.</summary>
    private GeneratorController BuildNiche(Vector3 at)
    {
        const float Deep = 3, Wide = 2.3f, Tall = 4.4f, Foot = 1;
        var niche = room.Group("Niche", at);
        niche.Block("Floor", new(-Wide, -0.3f, 0), new(Wide, 0, Deep), Palette.DarkTeal, 0);
        niche.Block("Ceiling", new(-Wide, Tall, 0), new(Wide, Tall + 0.3f, Deep), Palette.DarkTeal, 0);
        niche.Block("Back", new(-Wide, 0, Deep), new(Wide, Tall, Deep + T), Palette.Teal, 0);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            niche.Block("Cheek", new(side * Wide, 0, 0), new(side * (Wide + T), Tall, Deep), Palette.Teal, 0);
        niche.Shine(new(0, 3.4f, 1.2f), Palette.AmberLight, 2.2f, 6, 0.4f);
        // High enough for the bricks that fall before it.
        niche.Block("Plinth", new(-0.9f, 0, 1), new(0.9f, Foot, Deep), Palette.Casing, 0.04f);
        return Generators.Build(niche, new(0, Foot, 1.9f), 180);
    }

    /// <summary>The last generator's cable leads over it, and on into the sky.</summary>
    private void BuildBalcony()
    {
        const float From = Long + T, Wide = BalconyHalf, Slack = 0.7f;
        var out2 = From + BalconyDeep;
        room.Block("Balcony", new(-Wide, -0.4f, From), new(Wide, 0, out2), Skyline.Slabs, 0.04f);
        room.Fine("Edge", Shapes.Box(2 * Wide, 0.08f, 0.04f), [Palette.Brass], new(0, -0.1f, out2));
        // Over the joint with the hall's floor, which would be a dashed black line.
        room.Fine("Sill", Doorway.Sill(2 * Wide, 0.16f), [Palette.Casing], new(0, 0, From + 0.04f));
        var post = new Vector3(0.9f, 1.3f, out2 - 0.3f);
        room.Fine("Cable", Forms.Tube(0.06f, new(0.9f, 9, Long - 0.1f), new(0.9f, 7.8f, Long - 0.1f)), [Palette.Casing]);
        LitCable(Forms.Tube(0.05f, new(0.9f, 0.05f, CableFrom), post with { Y = 0.05f, Z = post.Z - 0.1f }, post with { Z = post.Z - 0.1f }, post));
        room.Block("Cable post", post with { X = post.X - 0.05f, Y = 0 }, post + new Vector3(0.05f, 0.08f, 0.1f), Palette.WornBrass, 0.02f);
        var hole = sky.At + PaintedSky.CableHole;
        litCable.Add(Rigging.Rope(room, post, hole, Slack, 0.05f, Palette.SoftAmber));
        // Seen once the bricks are gone.
        LitCable(Forms.Tube(0.05f, hole, hole + new Vector3(0, 0, 1), third.Object.Position - room.Position + new Vector3(0.2f, 1.3f, 0)));
    }

    private SceneObject LitCable(Mesh piece)
    {
        var cable = room.Fine("Lit cable", piece, [Palette.SoftAmber]);
        litCable.Add(cable);
        return cable;
    }

    /// <summary>Its generator is gone, and it would lead nowhere but over the balcony's edge.</summary>
    public void DarkenCable()
    {
        foreach (var piece in litCable)
            piece.Get<MeshRenderer>()!.Material = Palette.Casing;
    }
}
