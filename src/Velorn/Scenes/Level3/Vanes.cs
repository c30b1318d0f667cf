namespace Velorn.Scenes.Level3;

/// <summary>
/// A gallery without a floor, with three rotating wheels of laser beams. They sweep a circle, but the passage
/// is square, so its corners are safe. Between the white houses it is the red one.
/// </summary>
internal static class Vanes
{
    public const float Length = 45;

    /// <summary>The last place to stand reaches that far back from the way out.</summary>
    public const float LastRest = 6;

    /// <summary>The passage's cross-section: half its width, and its lower and upper end. The wheels' hubs are in its middle.</summary>
    public const float Half = 6.4f;

    private const float Low = -4.9f, High = 7.9f, Hub = (Low + High) / 2;

    /// <summary>Long enough that there is no way past them at the middle of a side, and that nobody looks over their round there.</summary>
    private const float Arm = 6.1f;

    /// <summary>So close before a wheel one has passed it.</summary>
    private const float Past = 0.3f;

    /// <summary>The upper corners begin that high above a hub: a little below the nests.</summary>
    private const float Corner = 4;

    /// <summary>The balcony before the entrance: how far it reaches out, and half its width. Large, for the longest jump so far ends on it.</summary>
    private const float Porch = 8, PorchHalf = 8.4f;

    private const float Eaves = High + 0.4f, Ridge = 19, T = Wall.Thickness, Cladding = 0.04f;

    /// <summary>
    /// The places to stand: start and end. Each begins so close behind a wheel that whoever lets go once he is through still lands on
    /// it, and is long enough for who lets go late. The gaps are wider than a jump.
    /// </summary>
    private static readonly (float From, float To)[] rests = [(0, 4.5f), (11, 18.5f), (25, 32.5f), (Length - LastRest, Length)];

    /// <summary>Each wheel's position and number of arms: enough that whoever flies through the round blindly is mostly touched on the way.</summary>
    private static readonly (float At, int Arms)[] wheels = [(8, 3), (22, 5), (36, 6)];

    /// <summary>Degrees a second. All turn alike, so that what was learnt at one holds for the next.</summary>
    private const float Speed = 36;

    private static readonly Material russet = Surfaces.BoardedConcrete.Dress(new Material("Russet") { Colour = Palette.Hex("A85A42"), Smoothness = 0.25f }, 3.6f);

    private static readonly Material soot = new("Soot")
    {
        Shading = Shading.Decal, Colour = Palette.Hex("1A1512"),
        Texture = Surfaces.Make("Soot", (u, v) =>
        {
            var away = MathF.Abs(2 * u - 1);
            return new SurfacePoint(1, 0, Smoothing.SmoothStep(0.72f, 0.2f, away + 0.25f * TileNoise.Cloud(u, v, 9, 3, 5)) * 0.85f);
        }, 128).Colour,
        TextureScale = new Vector2(1 / (2 * Half), 1),
    };

    /// <param name="at">The middle of its entrance.</param>
    public static void Build(SceneObject level, Vector3 at)
    {
        var room = level.Group("Vanes", at);
        BuildShell(room);
        BuildLight(room);
        BuildRest(room, "Porch", PorchHalf, -Porch, 0);
        Rigging.Mast(room, new(PorchHalf - 0.6f, 0, -0.8f), 6);
        foreach (var (from, to) in rests)
            BuildRest(room, "Rest", Half, from, to);
        BuildTakeOff(room, new(0, 0.006f, rests[0].To - 0.95f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            room.Fine("Strut", Forms.Tube(0.13f, new(side * (Half - 0.1f), -0.4f, 0.8f - Porch), new(side * (Half + 0.1f), -4.6f, 0.1f)), [Palette.WornBrass]);
        // The whole porch, so that nobody who has landed there loses his flight. He comes back at the entrance.
        var entrance = room.Checkpoint("Vanes", new(-PorchHalf, 0, 0.2f - Porch), new(PorchHalf, 2.5f, 1.2f));
        entrance.WakesAt(room, new Vector3(0, 1.2f, 0.7f));
        var passed = new CheckpointController[wheels.Length];
        for (var i = 1; i < wheels.Length; i++)
            passed[i] = room.Checkpoint($"Vanes{i + 1}", new(-Half, 0, rests[i].From + 0.3f), new(Half, 4, rests[i].To - 0.3f));
        room.Says(new(-Half, 0, -2.4f), new(Half, 4, -1), "Vanes1");
        // A hint, no longer offered after the second wheel.
        room.Hint("Vanes1", new(-Half, 0, -0.5f), new(Half, 4, 2.4f), passed[2].onSave, (FallsShort(room), "VanesShort"), (passed[1].onSave, "Vanes2"));
        room.HelpPage(Roofs.Help + "vanes", new(-Half, 0, -1), new(Half, 4, 2));
        room.Hum("Ambience/Wind", new(0, 2, Length / 2), 60, 0.7f, 24);
        foreach (var (z, arms) in wheels)
            BuildWheel(room, z, arms);
        Healing.Font(room, new(5.2f, 0, 44.2f));
        // Wind helps him past the last wheel.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Rigging.Wind(room, new(side * 3.8f, 4.6f, 31.5f), new(side * Half, High, 40), new(0, 1.2f, 6));
    }

    private static void BuildRest(SceneObject room, string name, float half, float from, float to)
    {
        // Without a bevel: the porch and the first one meet, and a groove between them would be dotted from afar.
        room.Block(name, new(-half, -0.45f, from), new(half, 0, to), Skyline.Slabs, 0);
        // Only where it ends: between two floors, or in the wall, it would come through as dashes from afar.
        foreach (var z in (ReadOnlySpan<float>)[from, to])
        {
            if (z is not (0 or Length))
                room.Fine("Edge", Shapes.Box(2 * half, 0.07f, 0.03f), [Palette.Amber], new(0, -0.12f, z));
        }
    }

    /// <summary>On the floor before the first gap, which is wider than a jump: the two tanks of a jetpack, and what streams from their jets.</summary>
    private static void BuildTakeOff(SceneObject room, Vector3 at)
    {
        const float Radius = 0.19f, Apart = 0.26f, Long = 0.6f, Line = 0.065f;
        var sign = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var tank = new Vector3(side * Apart, 0, 0);
            sign.Polygon([tank + new Vector3(-Radius, 0, 0), .. Enumerable.Range(0, 13).Select(i => tank + Cap(i * MathF.PI / 12)), tank + new Vector3(Radius, 0, 0)]);
            foreach (var (jet, length) in (ReadOnlySpan<(int, float)>)[(-1, 0.24f), (0, 0.42f), (1, 0.24f)])
                sign.Rectangle(tank + new Vector3((2 * jet - 0.5f) * Line, 0, -0.07f), new(Line, 0, 0), new(0, 0, -length));
        }
        room.Fine("Take-off", sign.Build("Take-off", isMeasured: false), [Palette.SoftAmber], at);

        static Vector3 Cap(float turn) => new(-Radius * MathF.Cos(turn), 0, Long + Radius * MathF.Sin(turn));
    }

    /// <returns>Raised when somebody falls before the second place to stand whom no beam has touched: he flies badly.</returns>
    private static EventList FallsShort(SceneObject room)
    {
        var fallen = new EventList();
        room.Trigger("Falls short", "Trigger", new(-Half, Low - 4, rests[0].To), new(Half, Low - 1, rests[1].To)).Add<TriggerScript>().onEnter.ToPlayer(player =>
        {
            if (player.health.Points >= player.health.Full)
                fallen.Fire();
        });
        return fallen;
    }

    private static void BuildShell(SceneObject room)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Too narrow to get through. Light falls in as stripes.
            var slits = Enumerable.Range(0, 15).Select(i => new Opening(2.2f + i * 2.9f, -Skyline.Foot - 2.5f, 0.55f, 8.4f)).ToArray();
            Wall.Build(room, "Side wall", new(side * (Half + T / 2), 0), new(side * (Half + T / 2), Length), Skyline.Foot, Eaves, russet, T, slits);
        }
        // Before the next room's wall, so that the way out stands in red as well.
        Wall.Build(room, "End wall", new(-Half, Length - Cladding / 2), new(Half, Length - Cladding / 2), Skyline.Foot, High, russet, Cladding, Doorway.Opening(Half + Sundial.Entrance, -Skyline.Foot));
        room.Block("Ceiling", new(-Half - T, High, 0), new(Half + T, Eaves, Length), russet, 0);
        // Too steep to stand on.
        var gable = new MeshBuilder();
        var (half, high) = (Half + T + 0.5f, Ridge - Eaves);
        Vector3 left = new(-half, 0, 0), right = new(half, 0, 0), top = new(0, high, 0), back = new(0, 0, Length);
        gable.Rectangle(top + back, -back, left - top).Rectangle(top, back, right - top);
        // Below the eaves. Further in, the ceiling closes it.
        var (over, under) = (new Vector3(half - Half - T, 0, 0), new Vector3(Half + T, 0, 0));
        gable.Rectangle(back - under, -over, -back).Rectangle(back + right, -over, -back);
        gable.Polygon(left, top, right).Polygon(right + back, top + back, left + back);
        room.Solid("Roof", gable.Build("Gable", lightDetail: 0.4f), [Skyline.Copper], new(0, Eaves, 0));
        var seams = new MeshBuilder();
        for (var z = 0f; z <= Length; z += Length / 15)
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                seams.Add(Forms.Tube(0.04f, new(side * half, Eaves, z), new(0, Ridge, z)), default);
        }
        room.Fine("Seams", seams.Build("Seams", isMeasured: false), [Skyline.Copper]);
    }

    /// <summary>Light from the clouds below and from the sky.</summary>
    private static void BuildLight(SceneObject room)
    {
        foreach (var z in (ReadOnlySpan<float>)[8, 22, 36])
            room.Shine(new(0, Low, z), Palette.SkyLight, 3.4f, 17, 4).IsDaylight();
        // The frame of the way out, visible through all three wheels.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Lamps.Sconce(room, new(Sundial.Entrance + side * 1.7f, 1.9f, Length - Cladding), 180, 2.6f, 9);
    }

    private static void BuildWheel(SceneObject room, float z, int arms)
    {
        var place = room.Group("Wheel", new(0, Hub, z));
        BuildFrame(place);
        // Both its faces are in the shade: plain and dark, they would be black holes in the picture.
        var hub = new MeshBuilder().Add(Shapes.Cylinder(0.4f, 0.5f, 28), default);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            hub.Add(Forms.Disc(0.09f, 0.1f, 24), new(0, side * 0.25f, 0));
            for (var i = 0; i < 6; i++)
            {
                var turn = Angles.FromEuler(0, i * 60, 0);
                hub.Add(Shapes.BevelledBox(0.05f, 0.05f, 0.24f, 0.01f), Vector3.Transform(new Vector3(0, side * 0.25f, 0.22f), turn), turn);
            }
        }
        place.Detail("Hub", hub.Build("Vane hub"), Palette.Bone, default, new(90, 0, 0));
        place.Detail("Hub rim", Forms.Ring(0.38f, 0.46f, 0.12f, 28), Palette.Brass, default, new(90, 0, 0));
        // The hub hangs on thin stays.
        foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            place.Fine("Stay", Forms.Tube(0.012f, default, new(x * Half, y * Half, 0.3f)), [Palette.Steel]);
        // The round that the arms reach, in a square.
        place.Fine("Rim", Forms.Ring(Arm, Arm + 0.09f, 0.08f, 96), [Palette.Brass], default, new(90, 0, 0));
        var axle = place.Group("Axle");
        axle.LocalAngles = new(90, 0, 0);
        // The arms turn together. By itself, each would choose its own speed.
        var star = axle.Group("Star");
        star.Add<Rotate>(turning => (turning.world, turning.speed) = (false, new(0, Speed, 0)));
        var burns = new Singe[arms];
        for (var i = 0; i < arms; i++)
        {
            var arm = Lasers.Mine(star, default, Arm, turns: false);
            arm.Object.LocalAngles = new(0, 360f * i / arms, 0);
            // It burns whoever has it before his eyes, and not somebody who is already through.
            var zone = arm.Object.FindChild(KillZones.Name)!;
            zone.LocalPosition += new Vector3(0, -0.2f, 0);
            // It hurts, but does not kill.
            zone.Name = "Burns";
            burns[i] = zone.Add<Singe>();
        }
        foreach (var burn in burns)
            (burn.others, burn.spares) = (burns, eyes => IsSafe(place.ToLocal(eyes)));
    }

    /// <summary>
    /// Whoever looks out of the round in an upper corner sees no beam, though his legs may hang among them. Nor does
    /// anybody who is already through, or so close that he sees none beside him.
    /// </summary>
    /// <param name="eyes">In a wheel's axes.</param>
    private static bool IsSafe(Vector3 eyes) => eyes.Z > -Past || eyes.Y > Corner && new Vector2(eyes.X, eyes.Y).Length() > Arm;

    private static void BuildFrame(SceneObject place)
    {
        const float Deep = 0.5f, Thick = 0.12f;
        for (var side = 0; side < 4; side++)
        {
            var turn = Angles.FromEuler(0, 0, side * 90);
            var beam = new SceneObject("Frame", place) { LocalRotation = turn };
            beam.Fine("Beam", Shapes.BevelledBox(2 * Half, Thick, Deep, 0.02f), [Palette.Bone], new(0, Thick / 2 - Half, 0));
            foreach (var edge in (ReadOnlySpan<int>)[-1, 1])
                beam.Fine("Trim", Shapes.Box(2 * Half, Thick + 0.02f, 0.03f), [Palette.Brass], new(0, Thick / 2 - Half, edge * Deep / 2));
            beam.Fine("Soot", Shapes.Plane(2 * Half, Deep), [soot], new(0, Thick - Half + 0.012f, 0));
        }
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Nest(place, new(side * (Half - 0.42f), side * 0.1f + Half - 1.15f, 0), side);
    }

    /// <summary>A bird's nest on a bracket in an upper corner.</summary>
    private static void Nest(SceneObject place, Vector3 at, int side)
    {
        var nest = place.Group("Nest", at, side * 30);
        nest.Fine("Bracket", Shapes.Box(0.7f, 0.05f, 0.4f), [Palette.Brass], new(side * 0.1f, -0.12f, 0));
        var twigs = new MeshBuilder();
        for (var i = 0; i < 46; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var away = 0.2f + 0.1f * TileNoise.Hash(i, 3);
            twigs.Add(Shapes.Box(0.36f, 0.016f, 0.016f), new(sin * away, -0.08f + 0.16f * TileNoise.Hash(i, 4), cos * away), Angles.FromEuler(16 * TileNoise.Hash(i, 5), i * 137.5f, 24 * TileNoise.Hash(i, 6) - 12));
        }
        nest.Fine("Twigs", twigs.Build("Twigs", isMeasured: false), [Natural.DarkWood]);
        Birds.Sitting(nest, new(0.02f, 0.02f, 0), 150 + side * 40);
        Birds.Sitting(nest, new(-0.12f, 0, 0.1f), 210, 0.6f);
    }
}
