namespace Velorn.Scenes.Level3;

/// <summary>
/// A hall with a sundial. Three horns in the far wall have switches at their bottom, each of which opens a shutter for
/// a while. All three can only be shot from the tip of the sundial's pointer. The hall is as blue as the night, with stars,
/// until the sun is let in.
/// </summary>
internal static class Sundial
{
    public const float Length = 18;
    private const float Half = 10, High = 14, T = Wall.Thickness, OpenFor = 14;

    /// <summary>Beside the pointer, so that the way out is visible.</summary>
    public const float Entrance = -3.6f;

    /// <summary>The pointer's tip, and the eyes of a player standing there.</summary>
    private static readonly Vector3 tip = new(0, 8, 10.6f), eyes = tip + new Vector3(0, 1.66f, 0);

    /// <summary>Large enough to land on easily. It extends back from the tip, so that it doesn't hide the middle horn.</summary>
    private const float DishRadius = 2.5f;
    private static readonly Vector3 dish = tip - new Vector3(0, 0, DishRadius - 1.1f);

    /// <summary>Half-way up, so that nobody needs a full tank.</summary>
    private static readonly Vector3 step = new(2.9f, 4.2f, 6);

    private const float ShutterSize = 3;

    /// <summary>The switch in each horn, and the panel that it lights.</summary>
    private static readonly (Vector3 Eye, Vector3 Panel)[] horns =
    [
        (new(-8.6f, 3.1f, 17.7f), new(-6.6f, 0, 8)), (new(0, 3.5f, 17.7f), new(-3.4f, 0, 14.4f)), (new(8.6f, 3.1f, 17.7f), new(6.6f, 0, 8)),
    ];

    private static readonly Material night = Surfaces.Plaster.Dress(new Material("Night") { Colour = Palette.Hex("324B6C"), Smoothness = 0.3f }, 4);

    private static readonly Material shaft = new("Sunshaft")
    {
        Shading = Shading.Glow, Colour = Skyline.SunLight * 0.3f, IsTwoSided = true,
        Texture = Palette.LightShaft.Texture, TextureScale = new Vector2(1 / ShutterSize, 1 / (High * 1.6f)),
    };

    private static readonly AudioClip clang = AudioClip.Load("Sounds/Devices/GeneratorHit.ogg");

    private const float GazeWidth = 1.1f;

    /// <summary>How far before the eyes of a player on the dish the light of a horn ends.</summary>
    private const float GazeGap = 0.9f;

    /// <summary>Longer than any of them, and the part in which they fade, in metres.</summary>
    private const float GazeLongest = 24, GazeFades = 5;

    private static readonly Material gazing = new("Gaze")
    {
        Shading = Shading.Glow, Colour = Palette.CyanLight * 0.12f, IsTwoSided = true,
        // It grows out of the air over the dish: cut off there, it would hang from nothing.
        Texture = Surfaces.Make("Gaze", (u, v) => new SurfacePoint(MathF.Pow(MathF.Sin(u * MathF.PI), 3) * Smoothing.SmoothStep(0, GazeFades, v * GazeLongest), 0, 1), 128).Colour,
        TextureScale = new Vector2(1 / GazeWidth, 1 / GazeLongest),
    };

    /// <param name="at">The middle of the south wall's inner face.</param>
    /// <returns>The middle of the way out, behind the north wall.</returns>
    public static Vector3 Build(SceneObject level, Vector3 at)
    {
        var look = new RoomLook { Walls = night, Floor = Skyline.Slabs, Ceiling = null, Depth = -Skyline.Foot };
        var room = Room.Build(level, "Sundial", at, new(2 * Half, High, Length), look, Way.Back(Side.South, Entrance), Way.On(Side.North, 0));
        // From the gallery's last place to stand on. Whoever falls off that wakes up there again, before the door.
        room.Checkpoint("Sundial", new(-Vanes.Half, 0, -Vanes.LastRest), new(Vanes.Half, 2, 1.8f)).WakesAt(room, new(Entrance, 1, -2));
        BuildPointer(room);
        BuildStars(room);
        BuildRoof(room);
        BuildFacade(room);

        var door = Doors.Sliding(room, new(0, 0, Length + T / 2));
        var onDish = room.Trigger("On the dish", "Trigger", dish - new Vector3(DishRadius, 0, DishRadius), dish + new Vector3(DishRadius, 4, DishRadius))
            .Add<TriggerScript>(place => place.keepActivated = true);
        var panels = new SolarPanel[horns.Length];
        var lines = new SceneObject[horns.Length];
        var (eyesOpen, shutters, clocks) = (new InterrupteurController[horns.Length], new PorteScript[horns.Length], new TimerScript[horns.Length]);
        for (var i = 0; i < horns.Length; i++)
        {
            var (eye, place) = horns[i];
            shutters[i] = Doors.Shutter(room, place with { Y = High - 0.1f }, ShutterSize, ShutterSize);
            panels[i] = Solar.Panel(room, place, 180).LitThrough(shutters[i]);
            BuildShaft(room, place, shutters[i]);
            eyesOpen[i] = BuildHorn(room, eye, shutters[i], onDish);
            // Side by side before whoever stands on the dish, whichever horn he looks into: so he sees that they run together.
            clocks[i] = Timers.Build(room, new((i - 1) * 2.1f, 7.6f, Length), 180, OpenFor).Limits(eyesOpen[i]);
            clocks[i].Object.LocalScale = new(1.7f, 1.7f, 1);
            SolarPanelWarning.Add(panels[i], clocks[i]);
            // Lines from the panels to the door show which ones are still missing.
            var side = (i - 1) * 0.14f;
            lines[i] = Plates.Line(room, panels[i].onInLight, panels[i].onDark, place + new Vector3(0, 0.006f, 0.8f), new(place.X, 0.006f, 16.4f + i * 0.2f), new(side, 0.006f, 16.4f + i * 0.2f), new(side, 0.006f, Length - 0.1f));
        }
        Timers.AppearWhileOneRuns(clocks);
        var group = Solar.Together(room, panels);
        group.onAllOn.Add(door, nameof(PorteScript.Open)).Listen(KeepLit);
        room.LeftBehind().Add(door, nameof(PorteScript.Open)).Listen(() =>
        {
            group.eventsCalled = true;
            foreach (var (panel, line) in panels.Zip(lines))
            {
                panel.SetOnMaterials();
                Plates.LeaveLit(line);
            }
            KeepLit();
        });
        room.CheckpointOnce(group.onAllOn, "Sundial2", new(-Half, 0, 0.3f), new(Half, High, Length)).WakesAt(room, new(0, 1, 14));
        // Once all three are lit, the puzzle is solved for good.
        foreach (var clock in clocks)
        {
            clock.onStartTimer.Listen(() =>
            {
                if (Array.TrueForAll(clocks, one => one.activated))
                    group.FinallyAllOn();
            });
        }
        // Its checkpoint begins in the gallery.
        var inHall = room.Trigger("In the hall", "Trigger", new(-Half, 0, 0.4f), new(Half, High, Length)).Add<TriggerScript>().onEnter;
        inHall.Listen(() =>
        {
            if (!door.open)
                PlaceTask.Instance.Mark("Hall");
        });
        room.Hint("Sundial1", new(Entrance - 2, 0, 0.6f), new(Entrance + 2, 2, 3), group.onAllOn, [.. panels.Select(panel => (panel.onInLight, "Sundial2"))]);
        // The help page with the solution.
        room.HelpPage(Roofs.Help + "sundial", new(Entrance - 2, 0, 0.4f), new(Entrance + 2, 2, 3));
        room.Says(new(Entrance - 2, 0, 2), new(Entrance + 2, 3, 4), "Sundial1");
        var words = AnswerWrongShots(room, panels, shutters);
        LeadUp(inHall, onDish, words, door);

        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            room.Shine(new(side * 6, 11, 8), Palette.SkyLight, 3, 16, 2).IsDaylight();
            Lamps.Sconce(room, new(side * 1.7f, 1.9f, Length), 180, 2, 8);
        }
        Tasers.Clip(room, new(-2.6f, 0, 1.6f));
        Tasers.Clip(room, new(2.6f, 0, 1.6f));
        // Ammunition on the pointer.
        Tasers.Clip(room, dish + new Vector3(0, 0, 0.45f - DishRadius));
        BuildLens(room);
        // With the frame of its entrance, which stands at the end of the gallery.
        room.ShowsInsideWithin(130, new(-Half, -0.1f, -T), new(Half, High + 0.1f, Length));
        return room.ToWorld(new(0, 0, Length + T));

        void KeepLit()
        {
            for (var i = 0; i < horns.Length; i++)
            {
                clocks[i].Rest();
                clocks[i].Object.SetActive(false);
                eyesOpen[i].SetCanBeUsed(false);
                shutters[i].Open();
            }
        }
    }

    /// <summary>Whoever stays on the floor for long is told that it goes on above him.</summary>
    private static void LeadUp(EventList inHall, TriggerScript onDish, DialogController words, PorteScript door)
    {
        const float UntilWords = 60;
        var hasBeenUp = false;
        inHall.Listen(() => onDish.StartRoutine(Lead()));
        onDish.onEnter.Listen(() => hasBeenUp = true);

        IEnumerator<Wait> Lead()
        {
            yield return Wait.Seconds(UntilWords);
            if (!hasBeenUp && !door.open)
                words.Activate();
        }
    }

    /// <summary>To whoever shoots at a horn's outside, at a panel or at a shutter, before any switch was hit.</summary>
    private static DialogController AnswerWrongShots(SceneObject room, SolarPanel[] panels, PorteScript[] shutters)
    {
        var words = room.Group("Says SundialHorns1").Add<DialogController>(said => (said.dialogToActivate, said.oncePerVisit) = (["SundialHorns1"], true));
        foreach (var panel in panels)
        {
            panel.onInLight.Silences("SundialHorns1");
            Clangs(panel.Object.FindChild("Stand")!, panel.Object);
        }
        foreach (var shutter in shutters)
            Clangs(shutter.Object, shutter.Object);
        foreach (var wrong in room.GetAllInChildren<WrongTarget>())
            wrong.onHit.Add(words, nameof(DialogController.Activate));
        return words;

        static void Clangs(SceneObject target, SceneObject thing) => target.Add<WrongTarget>(wrong =>
            (wrong.sounds, wrong.voice) = ([clang], thing.Group("Voice").Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 40))));
    }

    private static void BuildPointer(SceneObject room)
    {
        var foot = new Vector3(0, 0, 3.4f);
        var way = tip - new Vector3(0, 0.3f, 0) - foot;
        var pointer = new SceneObject("Pointer", room) { LocalPosition = foot + way / 2, LocalRotation = Angles.Look(way) };
        // Too steep to walk up.
        pointer.Detail("Beam", Shapes.BevelledBox(0.5f, 0.7f, way.Length(), 0.06f), Palette.WornBrass);
        pointer.Add<BoxCollider>(solid => solid.Size = new(0.5f, 0.7f, way.Length()));
        room.Solid("Tip", Forms.Turned("Tip", 36, new(0.001f, 0), new(DishRadius - 0.1f, 0), new(DishRadius, -0.08f), new(DishRadius - 0.1f, -0.2f), new(0.3f, -0.7f), new(0.001f, -1)), [Palette.Brass], dish);
        // The colour of the horns, which look at it: visible from the floor.
        room.Fine("Rim", Forms.Ring(DishRadius - 0.02f, DishRadius + 0.05f, 0.1f, 56), [Palette.Cyan], dish - new Vector3(0, 0.1f, 0));
        // As on the roofs, a flag shows where to land. It blows away from the horns, above the heads of those who look for them.
        var mast = dish + new Vector3(-1.8f, 0, -1);
        Rigging.Mast(room, mast, 4.4f, wind: 240).LocalScale = new(0.8f);
        // From the side, and over the heads of those who fly up from the door.
        Rigging.Pennants(room, new(0.1f - Half, High - 1.6f, 2), mast + new Vector3(0, 3.4f, 0), 0.5f);
        room.Solid("Step", Forms.Turned("Step", 36, new(0.001f, 0), new(1.3f, 0), new(1.4f, -0.08f), new(1.3f, -0.2f), new(0.3f, -0.5f), new(0.001f, -0.7f)), [Palette.Brass], step);
        room.Fine("Step's rim", Forms.Ring(1.38f, 1.45f, 0.1f, 48), [Palette.Cyan], step - new Vector3(0, 0.1f, 0));
        foreach (var height in (ReadOnlySpan<float>)[0.3f, 0.5f])
            room.Fine("Arm", Forms.Tube(0.09f, foot + way * height, step - new Vector3(0, 0.45f, 0)), [Palette.WornBrass]);
        // A sun that marks the place to stand.
        room.Fine("Sun", Forms.Disc(0.3f, 0.01f, 32), [Palette.Amber], tip + new Vector3(0, 0.012f, 0));
        var rays = new MeshBuilder();
        for (var i = 0; i < 12; i++)
        {
            var turn = Angles.FromEuler(0, i * 30, 0);
            rays.Add(Shapes.Box(0.05f, 0.01f, i % 2 == 0 ? 0.4f : 0.24f), Vector3.Transform(new Vector3(0, 0, i % 2 == 0 ? 0.62f : 0.54f), turn), turn);
        }
        room.Fine("Rays", rays.Build("Rays", isMeasured: false), [Palette.Amber], tip + new Vector3(0, 0.008f, 0));
        // The hours on the floor.
        for (var hour = -5; hour <= 5; hour++)
        {
            var (sin, cos) = MathF.SinCos(hour * 14 * Angles.ToRadians);
            var (from, to) = (2.2f, MathF.Min(13, 9.2f / MathF.Max(0.1f, MathF.Abs(sin))));
            room.Fine("Hour", Shapes.Box(0.07f, 0.01f, to - from), [Palette.Brass], foot + new Vector3(sin, 0, cos) * ((from + to) / 2) + new Vector3(0, 0.004f, 0), new(0, hour * 14, 0));
        }
    }

    /// <summary>Gilt stars on the walls, above the horns' height.</summary>
    private static void BuildStars(SceneObject room)
    {
        const int Count = 70;
        const float Low = 4.4f;
        var star = Shapes.Panel(0.035f, 0.3f);
        var stars = new MeshBuilder();
        foreach (var (side, yaw, wide, away) in (ReadOnlySpan<(int, float, float, float)>)[(0, 0, Half, Length / 2), (1, 90, Length / 2, Half), (2, 180, Half, Length / 2), (3, 270, Length / 2, Half)])
        {
            var turn = Angles.FromEuler(0, yaw, 0);
            for (var i = 0; i < Count; i++)
            {
                float Random(int which) => TileNoise.Hash(i, which, side + 90);
                var at = new Vector3((2 * Random(1) - 1) * (wide - 0.3f), Low + (High - Low - 0.3f) * Random(2), away - 0.015f);
                for (var point = 0; point < 2; point++)
                    stars.Add(star, Vector3.Transform(at, turn), turn * Angles.FromEuler(0, 0, 90 * point));
            }
        }
        room.Fine("Stars", stars.Build("Stars", isMeasured: false), [gilt], new(0, 0, Length / 2));
    }

    private static readonly Material gilt = Palette.Glowing("Gilt", Palette.Hex("FFC873"), 0.7f);

    /// <summary>A brass horn that points to the tip, so its switch is only visible from there.</summary>
    private static InterrupteurController BuildHorn(SceneObject room, Vector3 eye, PorteScript shutter, TriggerScript onDish)
    {
        const float Deep = 2, Narrow = 0.52f, Wide = 0.74f;
        var horn = new SceneObject("Horn", room) { LocalPosition = eye, LocalRotation = Angles.Look(eyes - eye) };
        var tube = Forms.Turned("Horn", 40, new(Narrow, 0), new(Narrow, 1.2f), new(Wide, Deep), new(Wide + 0.06f, Deep + 0.02f), new(Wide + 0.08f, Deep - 0.06f),
            new(Narrow + 0.08f, 1.15f), new(Narrow + 0.08f, 0));
        // It rings when it is shot from outside, where its switch is out of reach.
        var solid = horn.Solid("Tube", tube, [Palette.WornBrass], default, new(90, 0, 0)).Add<WrongTarget>(wrong =>
            (wrong.sounds, wrong.voice) = ([clang], horn.Group("Voice").Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 40))));
        horn.Detail("Rim", Forms.Ring(Wide, Wide + 0.1f, 0.06f, 40), Palette.Brass, new(0, 0, Deep), new(90, 0, 0));
        BuildBracket(room, horn, Narrow + 0.08f);
        // Thin, or it would come out behind the wall.
        horn.Detail("Seat", Forms.Disc(Narrow + 0.1f, 0.1f, 36), Palette.Casing, default, new(90, 0, 0));
        horn.Shine(new(0, 0, 0.5f), Palette.CyanLight, 0.25f, 1.6f);
        // A glow that is also visible from the floor.
        horn.Fine("Glow", Forms.Ring(Wide - 0.04f, Wide + 0.01f, 0.08f, 40), [Palette.Cyan], new(0, 0, Deep + 0.03f), new(90, 0, 0));
        BuildGaze(horn, Deep, Vector3.Distance(eye, eyes), shutter, onDish);
        BuildSlide(room, eye, Deep);
        var target = Switches.Target(horn, new(0, 0, 0.02f), 0, shutter.Object);
        solid.IsOnTarget = GoesIn;
        return target;

        // Whoever looks in from the dish means all that he sees of it, to the outer edge of the lit rim.
        bool GoesIn(Vector3 point, Vector3 direction)
        {
            const float Straight = 0.93f;
            var (place, way) = (horn.ToLocal(point), horn.DirectionToLocal(direction));
            if (-way.Z < Straight || new Vector2(place.X, place.Y).Length() > Wide + 0.12f)
                return false;
            target.LaserHit();
            return true;
        }
    }

    /// <summary>Two arms from the wall to a clamp around the horn's lower end, which would hang in the air.</summary>
    private static void BuildBracket(SceneObject room, SceneObject horn, float radius)
    {
        const float At = 0.12f, Below = 0.6f;
        horn.Detail("Clamp", Forms.Ring(radius - 0.02f, radius + 0.05f, 0.14f, 40), Palette.Brass, new(0, 0, At), new(90, 0, 0));
        var foot = horn.LocalPosition with { Y = horn.LocalPosition.Y - Below, Z = Length };
        room.Detail("Wall plate", Shapes.BevelledBox(0.5f, 0.3f, 0.06f, 0.015f), Palette.Brass, foot);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Fine("Arm", Forms.Tube(0.06f, foot + new Vector3(side * 0.15f, 0, 0), room.ToLocal(horn.ToWorld(new(side * -0.6f * radius, -0.8f * radius, At)))), [Palette.Brass]);
    }

    /// <summary>Before a horn's mouth, too steep to stand on: whoever falls onto it from the dish slides down to the floor. Shots pass.</summary>
    private static void BuildSlide(SceneObject room, Vector3 eye, float deep)
    {
        const float Long = 5.2f;
        var gaze = Vector3.Normalize(eyes - eye);
        var ahead = Vector3.Normalize(gaze with { Y = 0 });
        var (rise, run) = MathF.SinCos(62 * Angles.ToRadians);
        var (foot, up) = (eye + gaze * deep + 0.75f * ahead - new Vector3(0, 0.75f, 0), new Vector3(0, rise, 0) - ahead * run);
        var slide = room.Barrier("Slide", new(-1, -0.05f, -Long / 2), new(1, 0.05f, Long / 2));
        (slide.LocalPosition, slide.LocalRotation, slide.Layer) = (foot + up * (Long / 2), Angles.Look(up), GameLayers.PlayerCollisionOnly);
    }

    /// <summary>
    /// A faint ray between a horn and the tip. Sparks fly along it into the horn, as shots would: without them the horn
    /// looks like a lamp. It rests while the horn's shutter is open.
    /// </summary>
    private static void BuildGaze(SceneObject horn, float from, float to, PorteScript shutter, TriggerScript onDish)
    {
        const float Apart = 2.4f, Pace = 0.7f, BeforeEyes = 3.6f;
        var gaze = horn.Group("Gaze");
        var length = to - GazeGap - from;
        var rays = gaze.Group("Rays");
        // Whoever stands there sees their ends hang in the air before him.
        onDish.onEnter.Add(rays, nameof(SceneObject.SetActive), false);
        onDish.onExit.Add(rays, nameof(SceneObject.SetActive), true);
        for (var i = 0; i < 2; i++)
        {
            var ray = rays.Group("Upright", new(0, 0, from + length / 2));
            ray.LocalAngles = new(90, 0, 0);
            ray.Fine("Ray", Shapes.Panel(GazeWidth, length), [gazing], default, new(0, 45 + i * 90, 0));
        }
        var sparks = gaze.Group("Sparks");
        for (var z = to - BeforeEyes; z > from - 0.6f; z -= Apart)
            sparks.Fine("Spark", Shapes.BevelledBox(0.07f, 0.07f, 0.6f, 0.02f), [Palette.Cyan], new(0, 0, z));
        gaze.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Fly", loops: true)
            .Move("Sparks", AnimationClip.Curves(Curve.Linear, (0, default), (Pace, new(0, 0, -Apart)))));
        shutter.m_onOpen.Add(gaze, nameof(SceneObject.SetActive), false);
        shutter.m_onClose.Add(gaze, nameof(SceneObject.SetActive), true);
    }

    /// <summary>Pale pillars and bands on the blue house, which is seen from the roofs before and behind it.</summary>
    private static void BuildFacade(SceneObject room)
    {
        const float Out = 0.16f, Wide = 0.7f, East = Half + T, North = Length + T, Tall = High + T - Skyline.Foot;
        var build = new MeshBuilder();
        // One hides the edge of the floor, the other bears the roof.
        foreach (var (low, high) in (ReadOnlySpan<(float, float)>)[(-0.75f, -0.03f), (High - 0.5f, High + T + 0.1f)])
        {
            var (middle, up) = ((low + high) / 2, high - low);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                build.Box(new(side * (East + Out / 2), middle, (North - T) / 2), new(Out + 0.04f, up, North + T + 2 * Out));
            build.Box(new(0, middle, North + Out / 2), new(2 * East, up, Out + 0.04f)).Box(new(0, middle, -T - Out / 2), new(2 * East, up, Out + 0.04f));
        }
        for (var i = 0; i <= 4; i++)
        {
            var (x, z) = (float.Lerp(Wide / 2 - East, East - Wide / 2, i / 4f), float.Lerp(Wide / 2 - T, North - Wide / 2, i / 4f));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                build.Box(new(side * (East + Out / 2), High + T - Tall / 2, z), new(Out, Tall, Wide));
            // The door is in the middle.
            if (i != 2)
                build.Box(new(x, High + T - Tall / 2, North + Out / 2), new(Wide, Tall, Out));
        }
        room.Detail("Facade", build.Build("Facade", lightDetail: 0.3f), Skyline.Chalk);
        foreach (var (at, yaw) in (ReadOnlySpan<(Vector3, float)>)[(new(-East - Out, 7, (North - T) / 2), 270), (new(0, 8.4f, North + Out), 0)])
            room.Detail("Gilded sun", gildedSun.Value, Palette.WornBrass, at, new(0, yaw, 0));
    }

    /// <summary>On the walls that the sun reaches, it tells from the roofs what is in the house. It has no hours: nobody shall take it for a clue.</summary>
    private static readonly Lazy<Mesh> gildedSun = new(() =>
    {
        const int Rays = 16;
        const float Disc = 1.7f, Wide = 0.3f, Ridge = 0.26f;
        var build = new MeshBuilder().Add(Forms.TurnedCurve("Disc", 40, new(0.001f, 0.5f), new(0.9f, 0.42f), new(1.45f, 0.24f), new(Disc, 0)), default, Angles.FromEuler(90, 0, 0));
        for (var i = 0; i < Rays; i++)
        {
            var turn = Angles.FromEuler(0, 0, i * 360f / Rays);
            Vector3 At(float x, float y, float z) => Vector3.Transform(new Vector3(x, y, z), turn);
            Vector3 foot = At(0, Disc - 0.12f, Ridge), tip = At(0, i % 2 == 0 ? 3.9f : 2.9f, 0.02f);
            build.Polygon(At(-Wide, Disc - 0.12f, 0), foot, tip).Polygon(At(Wide, Disc - 0.12f, 0), tip, foot);
        }
        return build.Build("Gilded sun");
    });

    private static void BuildRoof(SceneObject room)
    {
        room.Block("Roof", new(-Half - T, High, -T), new(Half + T, High + T, Length + T), night, 0);
        // Daylight behind the shutters, and their frames.
        foreach (var (_, panel) in horns)
        {
            room.Fine("Day", Shapes.Plane(ShutterSize, ShutterSize), [Palette.Daylight], panel with { Y = High - 0.02f }, new(180, 0, 0)).IsDaylight();
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                room.Detail("Rim", Shapes.BevelledBox(ShutterSize + 0.5f, 0.2f, 0.25f, 0.04f), Palette.Brass, panel + new Vector3(0, High - 0.08f, side * (ShutterSize / 2 + 0.1f)));
                room.Detail("Rim", Shapes.BevelledBox(0.25f, 0.2f, ShutterSize, 0.04f), Palette.Brass, panel + new Vector3(side * (ShutterSize / 2 + 0.1f), High - 0.08f, 0));
            }
        }
    }

    /// <summary>A shaft of sunlight while the shutter is open.</summary>
    private static void BuildShaft(SceneObject room, Vector3 panel, PorteScript shutter)
    {
        var light = room.Group("Sunshaft", panel);
        for (var i = 0; i < 2; i++)
            light.Fine("Shaft", Shapes.Panel(ShutterSize, High), [shaft], new(0, High / 2, 0), new(0, 45 + i * 90, 0)).IsDaylight();
        var beam = light.Beam(new(0, High - 0.2f, 0), new(0, 0, 0.01f), Skyline.SunLight, 9, 20, 26, 0.8f);
        beam.IsFixed = false;
        beam.IsDaylight();
        light.SetActive(false);
        shutter.m_onOpen.Add(light, nameof(SceneObject.SetActive), true);
        shutter.m_onClose.Add(light, nameof(SceneObject.SetActive), false);
    }

    /// <summary>Little enough to leave the hall its night.</summary>
    private static readonly Material sunlit = Palette.Glowing("Sunlit glass", Palette.Hex("FFDDA6"), 0.75f);

    /// <summary>A lens in the roof burns a line into the floor. It moves with the sun and protects some boxes.</summary>
    private static void BuildLens(SceneObject room)
    {
        const float From = 5.6f, To = 9.6f, At = 3.4f, Lens = 0.42f, Slot = 0.16f;
        var ray = Lasers.Beam(room, new(From, High - 0.5f, At), 0, 90).Wanders(new(To, High - 0.5f, At), 1.6f, 0.4f);
        ray.isGodray = true;
        // From the floor one sees what it is: the sun in a slot of the roof, and a burning glass that runs along it.
        room.Fine("Slot", Shapes.Plane(To - From + Lens, Slot), [sunlit], new((From + To) / 2, High - 0.02f, At), new(180, 0, 0)).IsDaylight();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Detail("Rail", Shapes.BevelledBox(To - From + 2 * Lens, 0.16f, 0.1f, 0.03f), Palette.Brass, new((From + To) / 2, High - 0.08f, At + side * (Slot / 2 + 0.05f)));
        ray.Object.Moving("Burning glass", Forms.Disc(Lens, 0.05f, 36), sunlit, new(0, 0, -0.2f), new(90, 0, 0)).IsDaylight();
        ray.Object.Moving("Mount", Forms.Ring(Lens - 0.01f, Lens + 0.06f, 0.1f, 40), Palette.Brass, new(0, 0, -0.18f), new(90, 0, 0));
        room.Detail("Burnt line", Shapes.Box(4.2f, 0.008f, 0.14f), Palette.Dark, new(7.6f, 0.004f, 3.4f));
        Cardboard.Build(room, new(8.6f, 0, 1.3f), "Level3_Sundial1", new(0.6f, 0.5f, 0.6f), 20);
        Cardboard.Build(room, new(7.7f, 0, 1), "Level3_Sundial2", new(0.5f, 0.42f, 0.5f), -14);
    }
}
