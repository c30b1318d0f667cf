namespace Velorn.Scenes.Level4;

/// <summary>
/// A carousel in a tent. Its horses move in a circular lane that the player must follow to get to the
/// middle, where a lever stops it and the lift starts.
/// </summary>
internal static class Fair
{
    public const float Middle = 13, Radius = 9.1f, Height = 3.2f;

    /// <summary>Half the width of the lift's plate, and of the hole around it.</summary>
    public const float Plate = 1.6f, Hole = 1.72f;

    private const int Sides = 24;
    private const float Lane = 6, LaneHalf = 0.62f, Speed = 3.6f, Crown = 2.75f;

    /// <summary>How far from the lane's middle a horse still hits a player.</summary>
    private const float Reach = 0.68f;

    /// <summary>
    /// The outer gate stands a step before the lane. Whoever stops right behind it to look round is safe there, up to the line on the
    /// floor: no horse reaches beyond it.
    /// </summary>
    private const float Gate = 7.8f, SafeFrom = 6.9f;

    /// <summary>
    /// The bay's first panel, the one after its last, and the distances of its back and its front from the middle. The red sand
    /// reaches into it: who has stopped a step too early is not hit either.
    /// </summary>
    private const int BayFrom = 11, BayTo = 15;
    private const float BayBack = 3.1f, BayFront = 4.85f;

    /// <summary>The angles at which a horse comes to the bay, and has passed it.</summary>
    private const float BayStart = (BayFrom - 0.5f) * Step, BayEnd = (BayTo - 0.5f) * Step;

    /// <summary>Nearer to the middle than this, one has gone in through the inner gate.</summary>
    private const float Inside = 4.7f;

    /// <summary>These are wooden horses, not saws.</summary>
    private const int Damage = 20;

    private const int FullHealth = 100;

    /// <summary>Eight seconds for the view: longer, and people think that it is stuck.</summary>
    private const float LiftSpeed = 3.4f;

    /// <summary>The angle between two panels of the tent. They are counted clockwise from the north.</summary>
    private const float Step = 360f / Sides;

    /// <param name="rise">How far above the tent's floor the attic begins.</param>
    /// <returns>The view from the lift, which the attic removes.</returns>
    public static SceneObject Build(SceneObject level, SceneObject arrival, float rise)
    {
        var room = level.Group("The fair", arrival.Position with { Y = 0 });
        room.Checkpoint("Room2", new(-1.2f, 0, -0.6f), new(1.2f, 2, 1.6f));
        BuildPorch(room);
        BuildTent(room);
        BuildFences(room);
        BuildTrack(room);
        ScieScript[] horses = [.. new[] { 0, 120, 240 }.Select(angle => Horses.Build(room, new(0, 0, Middle), Lane, angle, Speed, Height))];
        var rhythm = BuildSignal(room, horses);
        var refuges = BuildRefuges(room);
        var accident = room.Group("Run down", new(0, 0, Middle)).Add<RunDown>(made => (made.horses, made.refuges, made.after) = (horses, refuges, (player, refuge) =>
        {
            refuge.Bowl?.Refill();
            PutBack(room, player, refuge);
            // Nobody runs from one horse right into the next.
            if (refuge.Rope != null)
                rhythm.Close(refuge.Rope, refuge.RopeEnd);
        }));
        foreach (var horse in horses)
        {
            horse.damage = Damage;
            horse.Object.Hum("Devices/Hooves", new(0, 0.3f, 0), 9, 0.8f, 1.2f).Group = SoundGroup.Signals;
            horse.onHit.ToPlayer(player => accident.Show(horse, player, Lane));
        }
        var (lift, night) = BuildLift(room, rise);
        BuildLights(room);
        var music = room.Hum("Ambience/Organ", new(0, 2.4f, Middle), 26, 0.55f, 5);
        lift.onActivate.Listen(Stop);
        lift.onActivate.Listen(accident.Forget);
        // The next rooms are quiet: nobody carries a low health through them.
        lift.onActivate.ToPlayer(player => player.health.HealLittle(FullHealth));
        room.LeftBehind().Listen(Stop);
        Booth.Build(room, new(Radius, 0, Middle));
        // Most people shoot at it from the middle, through the bars.
        Tasers.Clip(room, InLane(68, 4.3f));
        Speak(room);
        return night;

        // The carousel stays stopped.
        void Stop()
        {
            foreach (var horse in horses)
            {
                horse.TurnOff();
                horse.Object.FindChild("Hum")!.SetActive(false);
                Horses.Calm(horse);
            }
            music.Stop();
        }
    }

    /// <summary>The places where no horse comes, in the order in which they are reached.</summary>
    private static Refuge[] BuildRefuges(SceneObject room)
    {
        const float Porch = 2.2f;
        // He sees the gate, its signal, and the bowl beside them.
        var porchBowl = Healing.Font(room, new(1.6f, 0, 3.1f), low: new(-1.6f - Porch, 0, -4), high: new(Porch - 1.6f, 2, 1.6f));
        return
        [
            new(place => place.Length() > SafeFrom, new(0, 0, 1 - Middle), default, porchBowl.GetInChildren<HealArea>(includeInactive: true),
                BuildRope(room, "Rope at the gate", SafeFrom, Sides / 2, Sides / 2 + 1), (Sides / 2 + 0.5f) * Step),
            // Past its end he looks along the free lane.
            new(IsInBay, Around(192, 4.3f), Around(217, Lane + 0.3f), BuildBay(room), BuildRope(room, "Rope", Lane - LaneHalf, BayFrom, BayTo), BayEnd),
            new(place => place.Length() < Inside && !IsInBay(place), Around(0, 3.9f), default),
        ];

        // Whoever stops on the red sand right before it has made it, too: a horse throws him in, and not back to the gate.
        static bool IsInBay(Vector3 place) =>
            place.Length() is > BayBack and < Lane - LaneHalf / 2 && MathF.Atan2(place.X, place.Z) * Angles.ToDegrees is var angle && (angle < 0 ? angle + 360 : angle) is > BayStart and < BayEnd;
    }

    /// <summary>After a hit, behind a short blackout.</summary>
    private static void PutBack(SceneObject room, Controls player, Refuge refuge)
    {
        var height = new Vector3(0, room.ToLocal(player.Object.Position).Y, Middle);
        player.Object.Position = room.ToWorld(refuge.Wakes + height);
        player.place.TurnTo(room.ToWorld(refuge.Looks + height));
        player.guiController?.Blink();
        // In a moment of black nobody notices that he is somewhere else.
        InGameUIManager.Instance.ShowNotification(InGameUIManager.NotificationType.ThrownOff, InGameUIManager.NotificationColor.Red, 0.3f, 3);
    }

    /// <summary>A sign over the outer gate, a green arrow once a horse has passed and a red cross before the next one, and a bell.</summary>
    private static Rhythm BuildSignal(SceneObject room, ScieScript[] horses)
    {
        var middle = room.Group("Rhythm", new(0, 0, Middle));
        var place = middle.Group("Signal", new(0, 2.75f, -Gate));
        place.Detail("Case", Shapes.BevelledBox(0.62f, 0.46f, 0.2f, 0.05f), Palette.Casing);
        var bell = place.Add<AudioSource>(sound =>
            (sound.Clip, sound.Is3D, sound.MinDistance, sound.MaxDistance, sound.Volume) = (AudioClip.Load("Sounds/Devices/FairBell.ogg"), true, 2.5f, 14, 0.5f));
        return middle.Add<Rhythm>(rhythm =>
        {
            (rhythm.horses, rhythm.gate, rhythm.bell) = (horses, 180, bell);
            (rhythm.lane, rhythm.reach) = (Lane, Reach);
            (rhythm.from, rhythm.to, rhythm.warning) = (BayFront, SafeFrom, middle.Group("Harness bell").Add<AudioSource>(sound =>
                (sound.Clip, sound.Is3D, sound.MinDistance, sound.MaxDistance, sound.Volume, sound.Pitch, sound.Group) =
                    (AudioClip.Load("Sounds/Devices/FairBell.ogg"), true, 2.5f, 14, 0.6f, 1.8f, SoundGroup.Signals)));
            (rhythm.free, rhythm.taken) = (Lamp("Free", Palette.Green, Palette.GreenLight), Lamp("Taken", Palette.Vermilion, Palette.VermilionLight));
            rhythm.free.SetActive(false);
            rhythm.ways = [.. horses.Select(_ => BuildWayAhead(middle))];
        });

        SceneObject Lamp(string name, Material glow, Colour light)
        {
            var lamp = place.Group(name);
            lamp.Fine("Sign", (name == "Free" ? Arrow() : Cross()).Build(name + " sign", isMeasured: false), [glow]);
            // The same on the floor, where the horses' way begins.
            lamp.Fine("Threshold", Shapes.Box(1.66f, 0.02f, 0.14f), [glow], new(0, 0.016f - place.LocalPosition.Y, Gate - SafeFrom - 0.07f));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                lamp.Shine(new(0, -0.3f, side * 0.7f), light, 1.6f, 4, 0.3f).IsFixed = false;
            return lamp;
        }

        // As the horses run, seen from both sides.
        static MeshBuilder Arrow() => new MeshBuilder().Add(Shapes.Box(0.36f, 0.07f, 0.24f), new(0.03f, 0, 0))
            .Add(Shapes.Box(0.24f, 0.07f, 0.24f), new(-0.1f, 0.07f, 0), Angles.FromEuler(0, 0, 45))
            .Add(Shapes.Box(0.24f, 0.07f, 0.24f), new(-0.1f, -0.07f, 0), Angles.FromEuler(0, 0, -45));

        static MeshBuilder Cross() => new MeshBuilder().Add(Shapes.Box(0.4f, 0.08f, 0.24f), default, Angles.FromEuler(0, 0, 45))
            .Add(Shapes.Box(0.4f, 0.08f, 0.24f), default, Angles.FromEuler(0, 0, -45));
    }

    /// <summary>Red light that runs before a horse, from fence to fence: whoever stands there sees it coming, wherever he looks.</summary>
    private static SceneObject BuildWayAhead(SceneObject middle)
    {
        const int Parts = 16;
        const float From = 4, To = Rhythm.Near;
        var light = new MeshBuilder();
        for (var i = 0; i <= Parts; i++)
        {
            var (sin, cos) = MathF.SinCos(float.Lerp(From, To, (float)i / Parts) * Angles.ToRadians);
            var outer = light.Vertex(new Vector3(sin, 0, cos) * (Lane + LaneHalf), Vector3.UnitY, new((float)i / Parts, 0));
            light.Vertex(new Vector3(sin, 0, cos) * (Lane - LaneHalf), Vector3.UnitY, new((float)i / Parts, 1));
            if (i > 0)
                light.Quad(outer - 2, outer, outer + 1, outer - 1);
        }
        return middle.Moving("Way ahead", light.Build("Way ahead", isMeasured: false), wayAhead, new(0, 0.03f, 0));
    }

    /// <summary>A rope between the lane and a refuge, along some of its panels. It is only there after a hit.</summary>
    private static SceneObject BuildRope(SceneObject room, string name, float radius, int from, int to)
    {
        var rope = room.Group(name, new(0, 0, Middle));
        for (var i = from; i < to; i++)
        {
            var (start, end) = (Post(radius, i), Post(radius, i + 1));
            Vector3[] sagging = [.. Enumerable.Range(0, 7).Select(part => Vector3.Lerp(start, end, part / 6f) - new Vector3(0, part * (6 - part) * 0.014f, 0))];
            foreach (var up in (ReadOnlySpan<float>)[0.6f, 1.1f])
                rope.Fine("Cord", Forms.Tube(0.025f, sagging), [Palette.Vermilion], new(0, up, 0));
            var hold = rope.Barrier("Hold", new(-(end - start).Length() / 2, 0, -0.05f), new((end - start).Length() / 2, Height, 0.05f));
            hold.Layer = GameLayers.PlayerCollisionOnly;
            hold.LocalPosition = (start + end) / 2 + new Vector3(0, Height / 2, 0);
            hold.LocalAngles = new(0, MathF.Atan2(start.Z - end.Z, end.X - start.X) * Angles.ToDegrees, 0);
        }
        rope.SetActive(false);
        return rope;
    }

    /// <summary>Where the train arrives: its door is closed again.</summary>
    private static void BuildPorch(SceneObject room)
    {
        const float Half = 2.2f, From = -2, To = Middle - Radius;
        room.Block("Floor", new(-Half, -0.3f, From), new(Half, 0.012f, To + 0.2f), Natural.DarkWood, 0);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Wall.Build(room, "Porch wall", new(side * (Half + 0.1f), From), new(side * (Half + 0.1f), To + 0.3f), 0, Height + 0.6f, Canvas(side > 0), 0.2f);
        room.Block("Porch top", new(-Half - 0.2f, Height + 0.4f, From), new(Half + 0.2f, Height + 0.6f, To + 0.2f), Memory.DarkPaper, 0);
        // The side of the carriage, lit from within.
        room.Block("Carriage side", new(-Half, 0, From - 0.2f), new(Half, Height + 0.6f, From), Carriage.Paint, 0);
        room.Detail("Door line", Shapes.Box(0.02f, 2.6f, 0.01f), Palette.Brass, new(0, 1.3f, From + 0.005f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            room.Detail("Window", Shapes.BevelledBox(0.7f, 1, 0.02f, 0.008f), Palette.SoftAmber, new(side * 0.55f, 2, From + 0.005f));
            room.Detail("Handle", Shapes.BevelledBox(0.05f, 0.4f, 0.06f, 0.02f), Palette.Brass, new(side * 0.12f, 1.2f, From + 0.03f));
        }
        room.Shine(new(0, 2, From + 0.6f), Palette.AmberLight, 1.1f, 5, 0.5f);

        // A curtain hangs down over the entrance, with a string of lamps along its hem.
        const float Hem = 2.75f;
        room.Block("Curtain", new(-Half, Hem, To - 0.35f), new(Half, Height + 0.5f, To - 0.2f), Carriage.Paint, 0.03f);
        var bulbs = new MeshBuilder();
        for (var i = -6; i <= 6; i++)
            bulbs.Add(Shapes.Sphere(0.04f, 8), new(i * 0.32f, Hem + 0.06f - 0.002f * i * i, To - 0.4f));
        room.Fine("Curtain lamps", bulbs.Build("Curtain lamps", isMeasured: false), [Palette.Amber]);
        room.Shine(new(0, Hem - 0.3f, To - 1), Palette.AmberLight, 1, 5, 0.6f);
    }

    private static Material Canvas(bool isLight) => isLight ? pale : violet;

    private static void BuildTent(SceneObject room)
    {
        const float Out = Radius + 0.2f;
        Memory.Around(new(-Out, Middle - Out), new(Out, Middle + Out), new(-Hole, Middle - Hole), new(Hole, Middle + Hole), (low, high) =>
        {
            room.Block("Ground", new(low.X, -0.34f, low.Y), new(high.X, 0, high.Y), ground, 0);
            room.Barrier("Hold", new(low.X, Height + 0.3f, low.Y), new(high.X, Height + 0.5f, high.Y));
        });
        var panel = Shapes.Box(2 * Out * MathF.Tan(Step / 2 * Angles.ToRadians) + 0.02f, Height + 0.4f, 0.1f);
        for (var i = 0; i < Sides; i++)
        {
            // Openings for the entrance in the south and the booth in the east.
            if (i is Sides / 2 or >= 5 and <= 7)
                continue;
            var way = Angles.FromEuler(0, i * Step, 0);
            var wall = room.Detail("Canvas", panel, Canvas(i % 2 == 0), new Vector3(0, Height / 2 + 0.2f, Middle) + Vector3.Transform(new Vector3(0, 0, Radius + 0.05f), way), new(0, i * Step, 0));
            wall.Add<BoxCollider>(solid => solid.Size = new(2.5f, Height + 0.4f, 0.1f));
        }
        room.Detail("Tent top", Forms.Turned("Tent top", 2 * Sides, new(Out, Height - 0.1f), new(2.3f, Height + 0.25f)), roof, new(0, 0, Middle));
        // The floor around the lift's hole.
        Memory.Around(new(-2.5f, Middle - 2.5f), new(2.5f, Middle + 2.5f), new(0.01f - Hole, Middle - Hole + 0.01f), new(Hole - 0.01f, Middle + Hole - 0.01f), (low, high) =>
            room.Block("Top frame", new(low.X, Height + 0.2f, low.Y), new(high.X, Height + 0.32f, high.Y), Palette.WornBrass, 0));
    }

    /// <summary>
    /// Bars up to the roof on both sides of the lane, with a gap in the south of the outer ones and in the north of the inner ones.
    /// Opposite the entrance, the inner ones leave room for a bay in which nobody is hit.
    /// </summary>
    private static void BuildFences(SceneObject room)
    {
        // The inner ones stand further apart, so that the middle is well seen.
        const float Outer = Lane + LaneHalf, Inner = Lane - LaneHalf, Near = 0.33f, Far = 0.62f, Hem = 2.62f;
        var bars = new MeshBuilder();
        MeshBuilder[] canopy = [new(), new()];
        var panels = 0;
        for (var i = 0; i < Sides; i++)
        {
            if (i != Sides / 2)
            {
                var bend = AddBars(Post(Outer, i), Post(Outer, i + 1), Near);
                // Beside the gate it would send him out against its post.
                if (i is not (Sides / 2 - 1 or Sides / 2 + 1))
                    bend.Add<Handrail>();
            }
            // Two in each of the bay's short panels: a single one would stand right before the eyes.
            if (i is >= BayFrom and < BayTo)
                AddBars(Post(BayBack, i), Post(BayBack, i + 1), BayBack * Step * Angles.ToRadians / 2);
            else if (i is not (0 or 1 or Sides - 1))
                AddBars(Post(Inner, i), Post(Inner, i + 1), Far);
        }
        foreach (var end in (ReadOnlySpan<int>)[BayFrom, BayTo])
            AddBars(Post(BayBack, end), Post(Inner, end), Far);
        var half = Outer * MathF.Tan(Step / 2 * Angles.ToRadians);
        AddGate(room, new(0, 0, Middle - Gate), 180, half, isGoal: false);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            AddBars(new(side * half, 0, -Gate), new(side * half, 0, -Outer), Near);
        room.Fine("Safe floor", Shapes.Plane(2 * half, Gate - SafeFrom), [bayFloor], new(0, 0.012f, Middle - (Gate + SafeFrom) / 2));
        // Wide, so that a runner does not pass it.
        AddGate(room, new(0, 0, Middle + Post(Inner, 2).Z), 0, Post(Inner, 2).X, isGoal: true);
        room.Detail("Bars", bars.Build("Bars of the lane", isMeasured: false), Palette.WornBrass, new(0, 0, Middle)).Get<MeshRenderer>()!.IsFixed = false;
        foreach (var (cloth, colour) in canopy.Zip([pale, violet]))
            room.Detail("Canopy", cloth.Build("Canopy of the lane", isMeasured: false), colour, new(0, 0, Middle)).Get<MeshRenderer>()!.IsFixed = false;

        SceneObject AddBars(Vector3 from, Vector3 to, float apart)
        {
            var (middle, way) = ((from + to) / 2, to - from);
            var (length, yaw) = (way.Length(), MathF.Atan2(-way.Z, way.X) * Angles.ToDegrees);
            var turn = Angles.FromEuler(0, yaw, 0);
            var count = (int)MathF.Round(length / apart);
            for (var bar = 0; bar < count; bar++)
                bars.Add(Shapes.Cylinder(0.022f, Height + 0.1f, 8), from + way * ((bar + 0.5f) / count) + new Vector3(0, Height / 2, 0), turn);
            foreach (var up in (ReadOnlySpan<float>)[0.14f, 1.1f, 2.6f])
                bars.Add(Shapes.Box(length + 0.02f, 0.05f, 0.05f), middle + new Vector3(0, up, 0), turn);
            // Cloth up to the roof shows that nobody can fly over.
            canopy[panels++ % 2].Add(Shapes.Box(length + 0.02f, Height - Hem + 0.08f, 0.03f), middle + new Vector3(0, (Height + Hem + 0.08f) / 2, 0), turn);
            var hold = room.Barrier("Bars hold", new(-length / 2, 0, -0.05f), new(length / 2, Height + 0.3f, 0.05f));
            // The player can't pass, but can shoot and look through.
            hold.Layer = GameLayers.PlayerCollisionOnly;
            hold.LocalPosition = new Vector3(0, Height / 2 + 0.15f, Middle) + middle;
            hold.LocalAngles = new(0, yaw, 0);
            return hold;
        }
    }

    /// <summary>The ground where the horses run is red, so that nobody stands there unawares.</summary>
    private static void BuildTrack(SceneObject room)
    {
        var boards = new MeshBuilder();
        for (var i = 0; i < Sides; i++)
            AddPanel(boards, i, i is >= BayFrom and < BayTo ? BayFront : Lane - LaneHalf, i == Sides / 2 ? SafeFrom : Lane + LaneHalf);
        room.Detail("Track", boards.Build("Track", isMeasured: false), track, new(0, 0.006f, Middle)).Get<MeshRenderer>()!.IsFixed = false;
    }

    /// <summary>The floor between two distances from the middle.</summary>
    private static void AddPanel(MeshBuilder boards, int number, float near, float far)
    {
        var corner = Post(far, number);
        var first = boards.Vertex(corner, Vector3.UnitY, new(corner.X, corner.Z));
        foreach (var next in (ReadOnlySpan<Vector3>)[Post(near, number), Post(near, number + 1), Post(far, number + 1)])
            boards.Vertex(next, Vector3.UnitY, new(next.X, next.Z));
        boards.Quad(first, first + 3, first + 2, first + 1);
    }

    /// <summary>A corner of the ring of panels, from the carousel's middle.</summary>
    private static Vector3 Post(float radius, int number)
    {
        var (sin, cos) = MathF.SinCos((number - 0.5f) * Step * Angles.ToRadians);
        return new Vector3(sin, 0, cos) * (radius / MathF.Cos(Step / 2 * Angles.ToRadians));
    }

    /// <summary>
    /// A calm place across the lane from the entrance: whoever runs straight in is safe there. It is longer on the side to which the
    /// horses run.
    /// </summary>
    /// <returns>A bowl that heals.</returns>
    private static HealArea BuildBay(SceneObject room)
    {
        var (boards, line) = (new MeshBuilder(), new MeshBuilder());
        for (var i = BayFrom; i < BayTo; i++)
        {
            AddPanel(boards, i, BayBack, BayFront);
            AddPanel(line, i, BayFront - 0.1f, BayFront);
        }
        room.Fine("Bay", boards.Build("Floor of the bay", isMeasured: false), [bayFloor], new(0, 0.012f, Middle));
        // Green, as all that heals: it does so up to this line.
        room.Fine("Bay's edge", line.Build("Edge of the bay", isMeasured: false), [Palette.Green], new(0, 0.016f, Middle));
        room.Shine(InLane(190, 4.2f) + new Vector3(0, 2.3f, 0), Palette.GreenLight, 0.8f, 4, 0.6f);
        // In the bay's own axes, its long side along x.
        return Healing.Font(room, InLane(166, 3.95f), (BayStart + BayEnd) / 2, new(-0.95f, 0, -0.75f), new(3.85f, 2, 1.15f)).GetInChildren<HealArea>(includeInactive: true)!;
    }

    /// <summary>A place on the floor, by its angle and its distance from the middle.</summary>
    private static Vector3 InLane(float angle, float radius) => Around(angle, radius) + new Vector3(0, 0, Middle);

    /// <summary>The same, from the carousel's middle.</summary>
    private static Vector3 Around(float angle, float radius)
    {
        var (sin, cos) = MathF.SinCos(angle * Angles.ToRadians);
        return new(sin * radius, 0, cos * radius);
    }

    /// <summary>An arch of small lamps at a gap in the bars.</summary>
    /// <param name="isGoal">It is bright enough to be visible from the other side.</param>
    private static void AddGate(SceneObject room, Vector3 at, float yaw, float half, bool isGoal)
    {
        var gate = room.Group("Gate", at, yaw);
        var bulbs = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            gate.Block("Post", new(side * half, 0, -0.07f), new(side * (half + 0.12f), Height, 0.07f), Memory.Panelling, 0.02f);
            for (var up = 0.3f; up < 2.6f; up += 0.32f)
                bulbs.Add(Shapes.Sphere(0.04f, 8), new(side * (half + 0.02f), up, -0.09f)).Add(Shapes.Sphere(0.04f, 8), new(side * (half + 0.02f), up, 0.09f));
        }
        for (var i = -3; i <= 3; i++)
            bulbs.Add(Shapes.Sphere(0.04f, 8), new(i * half * 0.3f, 2.72f, -0.09f)).Add(Shapes.Sphere(0.04f, 8), new(i * half * 0.3f, 2.72f, 0.09f));
        gate.Detail("Arch", Shapes.BevelledBox(2 * half + 0.2f, 0.3f, 0.12f, 0.03f), Memory.Panelling, new(0, 2.75f, 0));
        gate.Fine("Bulbs", bulbs.Build("Gate bulbs", isMeasured: false), [isGoal ? Palette.Amber : Palette.SoftAmber]);
        gate.Shine(new(0, 2.3f, 0), Palette.AmberLight, isGoal ? 5 : 1, isGoal ? 8 : 5, 0.5f);
        // Nobody can fly over the arch.
        gate.Barrier("Over the arch", new(-half, 2.6f, -0.05f), new(half, Height + 0.3f, 0.05f)).Layer = GameLayers.PlayerCollisionOnly;
        if (!isGoal)
            return;
        // Tubes of light on dark boards: a whole board of it would glare at whoever stands before it.
        var tubes = new MeshBuilder();
        var (outside, top) = (half + 0.215f, 2.88f);
        foreach (var face in (ReadOnlySpan<float>)[-0.16f, 0.16f])
        {
            for (var i = -1; i <= 1; i++)
            {
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                    tubes.Add(Shapes.Cylinder(0.034f, 2.4f, 12), new(side * outside + i * 0.12f, 1.3f, face));
                tubes.Add(Shapes.Cylinder(0.034f, 2 * half + 0.7f, 12), new(0, top + i * 0.15f, face), Angles.FromEuler(0, 0, 90));
            }
        }
        gate.Fine("Tubes of light", tubes.Build("Tubes of light", isMeasured: false), [Palette.Amber]);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            gate.Detail("Pillar", Shapes.BevelledBox(0.4f, 2.6f, 0.3f, 0.03f), Carriage.Paint, new(side * outside, 1.3f, 0));
        gate.Detail("Lintel", Shapes.BevelledBox(2 * half + 0.83f, 0.56f, 0.3f, 0.03f), Carriage.Paint, new(0, top, 0));
    }

    private static (MovingPlatformController Lift, SceneObject Night) BuildLift(SceneObject room, float rise)
    {
        Vector3 below = new(0, 0, Middle), above = new(0, rise, Middle);
        const float Beside = Hole + 0.35f;
        var lift = Platforms.Lift(room, new(2 * Plate, 2 * Plate), LiftSpeed, below, above,
            (new(Beside, 1.25f, Middle + 1.16f), 0), (new(Beside, rise + 1.25f, Middle + 1.16f), 0));
        foreach (var call in room.Children.Where(part => part.Name == "Call").ToArray())
            CallPost.Build(call, call.LocalPosition.Y < rise ? 0 : rise);
        // Whoever presses the button looks out at the city.
        var button = lift.Object.FindChild("Button")!;
        (button.LocalPosition, button.LocalAngles) = (button.LocalPosition with { X = 0, Z = 0.45f - Plate }, default);
        // The lift is the carousel's middle, and its roof moves with it.
        var pole = Plate - 0.14f;
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            lift.Object.Fine("Pole", Shapes.Cylinder(0.03f, Crown, 10), [Palette.Brass], new(x * pole, Crown / 2, z * pole));
        var bulbs = new MeshBuilder();
        for (var i = -4; i <= 4; i++)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                bulbs.Add(Shapes.Sphere(0.045f, 8), new(i * pole / 4, Crown - 0.12f, side * (pole + 0.05f))).Add(Shapes.Sphere(0.045f, 8), new(side * (pole + 0.05f), Crown - 0.12f, i * pole / 4));
        lift.Object.Fine("Crown", Shapes.BevelledBox(2 * pole + 0.1f, 0.16f, 2 * pole + 0.1f, 0.04f), [Carriage.Paint], new(0, Crown, 0));
        // The player can't fly ahead of the lift.
        lift.Object.Barrier("Crown's hold", new(-pole, Crown - 0.08f, -pole), new(pole, Crown + 0.08f, pole));
        lift.Object.Fine("Bulbs", bulbs.Build("Crown bulbs", isMeasured: false), [Palette.Amber]);
        lift.Object.Shine(new(0, Crown - 0.4f, 0), Palette.AmberLight, 1.6f, 6, 0.8f).IsFixed = false;

        const float From = Height + 0.3f;
        var night = OverTheTent.Build(room, below, From, rise - 0.3f, lift.onActivate);
        var sky = OverTheTent.Sky(room, below, From, rise - 0.3f);
        lift.onActivate.Add(sky, nameof(SceneObject.SetActive), false);
        // Nearly up: until then the ride is what there is to do.
        room.Trigger("Above the tent", "Trigger", new(-Plate, rise - 4, Middle - Plate), new(Plate, rise - 2, Middle + Plate)).Add<TriggerScript>().onEnter.Listen(() => InGameUIManager.Instance.EndPlaceTask());
        lift.LightsTheWay(room, above + new Vector3(0, 2, Plate + 0.8f));
        // For players who start in the attic: the lift is up.
        room.LeftBehind().Listen(() => Platforms.StandAtEnd(lift));
        return (lift, night);
    }

    private static void BuildLights(SceneObject room)
    {
        // Strings of bulbs over the way to run, from the bay to the inner gate: where they end, one leaves the lane.
        var bulbs = new MeshBuilder();
        for (var i = 38; i <= 72; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 72);
            var sag = 0.1f * MathF.Abs(MathF.Sin(i * MathF.PI / 6));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                bulbs.Add(Shapes.Sphere(0.05f, 8), new(sin * (Lane + side * LaneHalf), Height - 0.68f - sag, cos * (Lane + side * LaneHalf)));
        }
        room.Fine("Strings", bulbs.Build("Strings of bulbs", isMeasured: false), [Palette.Amber], new(0, 0, Middle));
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 6);
            room.Shine(new(sin * Lane, Height - 0.5f, Middle + cos * Lane), Palette.AmberLight, 1.1f, 6, 0.5f);
        }
        AddArrows(room);
        AddTurnSign(room);
        foreach (var z in (ReadOnlySpan<float>)[Middle - 8, Middle + 8])
            room.Shine(new(-5, 1.6f, z), Memory.DuskLight, 0.8f, 8, 1);
        room.Reflect(new(-Radius, 0, Middle - Radius), new(Radius, Height, Middle + Radius));
    }

    /// <summary>Lit from the outer gate to the inner one, and on to the lift: one after the other, as the horses run.</summary>
    private static void AddArrows(SceneObject room)
    {
        const int Groups = 4;
        const float Beat = 0.28f;
        var arrows = room.Group("Arrows");
        var chase = new AnimationClip("Chase", Groups * Beat, loops: true);
        MeshBuilder[] lit = [.. Enumerable.Range(0, Groups).Select(_ => new MeshBuilder())];
        var all = new MeshBuilder();
        var number = 0;
        // Up to the gate, and round the corner behind it.
        Add(new(0, 0, 3.7f), 0);
        Add(new(0, 0, 4.7f), 0);
        Add(InLane(181, Lane + 0.15f), -40);
        // Whoever has run straight into the bay sees where it goes on.
        foreach (var angle in (ReadOnlySpan<int>)[183, 197])
            Add(InLane(angle, 4.3f) + new Vector3(0, 0.008f, 0), angle + 80);
        for (var angle = 196; angle <= 328; angle += 12)
            Add(InLane(angle, Lane), angle + 90);
        // In through the inner gate.
        Add(InLane(339, Lane - 0.1f), 92);
        Add(InLane(348, Lane - 0.4f), 125);
        for (var far = 4.6f; far > Hole + 0.5f; far -= 1.2f)
            Add(InLane(0, far), 180);
        arrows.Fine("Painted", all.Build("Painted arrows", isMeasured: false), [Palette.WornBrass], new(0, 0.016f, 0));
        for (var i = 0; i < Groups; i++)
        {
            arrows.Fine("Lit " + i, lit[i].Build("Lit arrows", isMeasured: false), [Palette.Amber], new(0, 0.02f, 0)).SetActive(false);
            chase.Show("Lit " + i, (0, i == 0), (MathF.Max(0.01f, i * Beat), true), ((i + 1) * Beat, false));
        }
        arrows.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(chase);

        void Add(Vector3 at, float yaw)
        {
            foreach (var build in (ReadOnlySpan<MeshBuilder>)[all, lit[number++ % Groups]])
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                    build.Add(Shapes.Box(0.13f, 0.008f, 0.5f), at + Vector3.Transform(new Vector3(side * 0.14f, 0, 0), Angles.FromEuler(0, yaw, 0)), Angles.FromEuler(0, yaw - side * 45, 0));
        }
    }

    /// <summary>
    /// For whoever runs with the horses: it stands behind the inner gate's far post and not behind the lane, so that he runs in
    /// through the gate and not past it.
    /// </summary>
    private static void AddTurnSign(SceneObject room)
    {
        const float Half = 0.72f, High = 1.6f;
        // Turned away from the bay, where it would point against the horses.
        var sign = room.Group("Turn in", InLane(31.5f, 4.55f) + new Vector3(0, High, 0), 111);
        sign.Detail("Board", Shapes.BevelledBox(2 * Half, 1, 0.1f, 0.04f), Palette.Casing);
        sign.Barrier("Hold", new(-Half, -High, -0.05f), new(Half, 0.5f, 0.12f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            sign.Detail("Post", Shapes.BevelledBox(0.1f, High + 0.3f, 0.08f, 0.02f), Palette.WornBrass, new(side * (Half - 0.14f), 0.15f - High / 2, 0.08f));
        AddArrow(sign, new(0, 0, -0.06f), 0.8f);
        sign.Shine(new(0, 0, -1), Palette.AmberLight, 0.2f, 4, 0.5f);
        WarnOfTurn(room);
        // Where one steps out of the lane.
        var gate = Post(Lane - LaneHalf, 2);
        room.Fine("Threshold of the inner gate", Shapes.Box(2 * gate.X, 0.02f, 0.3f), [Palette.Amber], new(0, 0.016f, Middle + gate.Z));
    }

    private static void AddArrow(SceneObject board, Vector3 at, float size)
    {
        var arrow = new MeshBuilder().Add(Shapes.Box(1, 0.2f, 0.04f), new(-0.2f, 0, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            arrow.Add(Shapes.Box(0.72f, 0.2f, 0.04f), new(0.36f, side * 0.2f, 0), Angles.FromEuler(0, 0, side * -45));
        board.Fine("Arrow", arrow.Build("Arrow to turn in", isMeasured: false), [Palette.Amber], at).LocalScale = new(size, size, 1);
    }

    /// <summary>
    /// A runner looks along the outer bars, and has the gate beside him before he sees it. So boards behind them point to it, as in
    /// a sharp bend of a road, from where there is still time. Those opposite the gate have whole arrows: here one leaves the bend.
    /// </summary>
    private static void WarnOfTurn(SceneObject room)
    {
        const float High = 1.95f, Behind = 0.36f, ToRunner = 42;
        const int Gate = 338;
        foreach (var angle in (ReadOnlySpan<int>)[316, 329, 342, 355])
        {
            var board = room.Group("Bend", InLane(angle, Lane + LaneHalf + Behind) + new Vector3(0, High, 0), angle + ToRunner);
            board.Detail("Board", Shapes.BevelledBox(0.74f, 0.66f, 0.06f, 0.02f), Palette.Casing);
            board.Detail("Post", Shapes.BevelledBox(0.07f, High, 0.05f, 0.015f), Palette.WornBrass, new(0, -High / 2, 0.05f));
            if (angle > Gate)
            {
                AddArrow(board, new(0, 0, -0.035f), 0.44f);
                continue;
            }
            var mark = new MeshBuilder();
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                mark.Add(Shapes.Box(0.42f, 0.13f, 0.03f), new(0, side * 0.115f, 0), Angles.FromEuler(0, 0, side * -45));
            board.Fine("Mark", mark.Build("Mark of a bend", isMeasured: false), [Palette.Amber], new(0, 0, -0.035f));
        }
    }

    private static void Speak(SceneObject room)
    {
        room.Says(new(-2, 0, 2), new(2, 2.4f, 2.6f), "Fair1");
        // In the bay, where one stands after a hit and wonders.
        room.Says(new(-1.8f, 0, Middle - 5.3f), new(1.8f, 2.4f, Middle - BayBack), "Fair2");
        // Once he is through the inner gate, only the button is left.
        var inside = room.Trigger("In the middle", "Trigger", new(-2.6f, 0, Middle - Hole), new(2.6f, 2.4f, Middle + 4.6f)).Add<TriggerScript>();
        room.Hint("Fair1", new(-2, 0, 3), new(2, 2.4f, 5), inside.onEnter);
        inside.onEnter.Listen(() => InGameUIManager.Instance.MarkPlaceTask(isDone: true));
    }

    private static readonly Material pale = Cloth("Pale canvas", "8D8098"), violet = Cloth("Violet canvas", "4A3558");

    /// <summary>Two colours in turn, one for each panel of the wall.</summary>
    private static readonly Material roof = Stripes("Tent top", Palette.Hex("8D8098"), Palette.Hex("4A3558"), Shading.Lit);

    private static readonly Material bayFloor = Surfaces.Plaster.Dress(new Material("Carpet") { Colour = Palette.Hex("4A4048"), Smoothness = 0.08f }, 1.2f);

    private static readonly Material track = Surfaces.Concrete.Dress(new Material("Red sand") { Colour = Palette.Hex("8A2E22"), Smoothness = 0.1f }, 2);

    /// <summary>Bright at the horse, with a sharp front.</summary>
    private static readonly Material wayAhead = new("Way ahead")
    {
        Shading = Shading.Glow, Colour = Palette.VermilionLight * 1.2f, IsTwoSided = true,
        Texture = Surfaces.Make("Way ahead", (u, v) => new SurfacePoint((0.35f + 0.65f * (1 - u)) * Smoothing.SmoothStep(1, 0.96f, u), 0, 1), 128).Colour,
        // Its ends must not meet.
        TextureScale = new(0.98f), TextureOffset = new(0.01f),
    };

    private static readonly Material ground = Surfaces.Concrete.Dress(new Material("Sawdust") { Colour = Palette.Hex("5A4638"), Smoothness = 0.1f }, 2);

    private static Material Cloth(string name, string colour) => Surfaces.Plaster.Dress(new Material(name) { Colour = Palette.Hex(colour), Smoothness = 0.12f }, 1.5f);

    public static Material Stripes(string name, Colour light, Colour dark, Shading shading)
    {
        const float Width = 2 * MathF.Tau * (Radius + 0.2f) / Sides;
        var stripes = Surfaces.Make(name, (u, v) => new SurfacePoint(u is > 0.25f and < 0.75f ? light : dark, 0, 1));
        return new Material(name) { Texture = stripes.Colour, TextureScale = new(1 / Width), Smoothness = 0.12f, Shading = shading };
    }
}
