namespace Velorn.Scenes.Level4;

/// <summary>The space behind the planetarium's window: stars, four planets, and a floor that extends itself.</summary>
internal sealed class Cosmos
{
    /// <summary>Far from all rooms, so that none is visible from here.</summary>
    private static readonly Vector3 place = new(0, 40, 900);

    private const float Depth = 16, Far = 40, Side = 3;

    /// <summary>How far before the window's wall he is when he steps through.</summary>
    private const float Crossing = 0.35f;

    private const float HaloWidth = 6.4f, MoonSize = 0.3f;

    /// <summary>Relative to the way in.</summary>
    private static readonly Vector3 sun = new(-21, 4.4f, 0);

    /// <summary>Each planet's distance from the sun, height, size, speed, and number of moons, from the innermost.</summary>
    private static readonly (float Away, float High, float Size, float Speed, int Moons)[] planets =
        [(5.5f, 2.4f, 0.42f, 0.5f, 2), (9.5f, 3.4f, 0.62f, 0.42f, 4), (14, 4.6f, 0.8f, 0.36f, 1), (19, 7, 1.35f, 0.3f, 3)];

    /// <summary>The planets' colours, from the innermost. The chart in the planetarium has them, too.</summary>
    public static readonly Colour[] Hues = [Palette.Hex("8A4A34"), Palette.Hex("3F6E74"), Palette.Hex("A08A66"), Palette.Hex("5E4E80")];

    /// <summary>What she says of his first fall, and of the second.</summary>
    private static readonly string[] fallen = ["CosmosFall1", "CosmosFall2"];

    private readonly SceneObject back;
    private readonly SceneObject arrival;
    private readonly SceneObject border;
    private readonly SceneObject frame;
    private readonly SceneObject homeEye;
    private readonly SceneObject halo;
    private readonly DialogController words;
    private int falls;

    /// <summary>From where he goes through the window to where he comes out.</summary>
    private readonly Vector3 through;

    public Cosmos(SceneObject room, Rotunda round)
    {
        Field = new SceneObject("Cosmos", room.Parent) { Position = place };
        back = room.Group("Back from the cosmos", round.Middle + new Vector3(-round.Radius + 1.5f, PlayerTemplate.Height / 2 + 0.05f, 0));
        back.Add<AudioSource>(sound => sound.Clip = AudioClip.Load("Sounds/Interface/BorderReturn.ogg"));
        words = back.Group("Words of the fall").Add<DialogController>(said => (said.oncePerVisit, said.delay) = (true, 1));
        arrival = Field.Group("Out in the cosmos", new(1, PlayerTemplate.Height / 2 + 0.05f, 0));
        through = arrival.Position - room.ToWorld(round.Middle + new Vector3(Crossing - round.Radius, PlayerTemplate.Height / 2 + 0.05f, 0));
        Eye = Field.Group("Eye", new(0.6f, 1.66f, 0));
        GrowingFloor.Build(Field, default);
        BuildSun();
        halo = BuildHalo();
        for (var i = 0; i < planets.Length; i++)
            BuildPlanet(i);
        homeEye = room.Group("Eye at home", round.Middle + new Vector3(-round.Radius + 0.8f, 1.66f, 0));
        frame = BuildFrame();
        border = BuildBorder();
        BuildFind();
        Field.Says(new(-3, 0, -3), new(1.6f, 2, 3), "Cosmos1");
        Field.Add<FogVolume>(air => (air.Size, air.Colour, air.Density) = (new(260), Colour.Black, 0));
        Field.SetActive(false);
    }

    /// <summary>A planet's size beside that of the largest.</summary>
    public static float SizeOf(int planet) => planets[planet].Size / planets[^1].Size;

    /// <summary>Everything out there. Disabled until the window is opened.</summary>
    public SceneObject Field { get; }

    /// <summary>Where the window's picture is taken from.</summary>
    public SceneObject Eye { get; }

    /// <summary>Its picture is what he would see if he looked out of a hole in the wall: also the floor out there, as soon as he sees the window's sill.</summary>
    public void FollowFromHome(SceneObject player) => Eye.Add<WalksAlong>(eye => (eye.player, eye.apart) = (player, through));

    /// <summary>Lets the player step through the window. It looks along the wall's z axis, into the room.</summary>
    public void LetThrough(SceneObject wall, float width, float height)
    {
        Leads(wall, new(-width / 2, 0, -0.28f), new(width / 2, height, 0), player => player.Object.Position + through, goesOut: true);
        wall.Barrier("Behind the window", new(-width / 2, 0, -0.7f), new(width / 2, height, -0.4f));
    }

    private EventList Returns(SceneObject parent, Vector3 from, Vector3 to) => Leads(parent, from, to, _ => back.Position, goesOut: false);

    /// <summary>Keeps the player's direction and speed.</summary>
    private EventList Leads(SceneObject parent, Vector3 from, Vector3 to, Func<Controls, Vector3> place, bool goesOut) =>
        parent.Trigger("Way through", "Trigger", from, to).Add<TriggerScript>(way =>
        {
            way.keepActivated = way.canBeReactivated = true;
            way.onEnter.ToPlayer(player =>
            {
                // The border is only needed while he is outside.
                border.SetActive(goesOut);
                halo.SetActive(!goesOut);
                // The player counts stars outside: he stands still for long without being stuck, and a hint would cover the sky.
                player.hints.HoldBack(goesOut);
                player.Object.Position = place(player);
            });
        }).onEnter;

    private void BuildSun()
    {
        Field.Fine("Sun", Shapes.Sphere(1.1f, 36), [Palette.Amber], sun);
        var light = Field.Shine(sun, Palette.AmberLight, 5, 46, 1);
        light.IsFixed = false;
        Field.Group("Flare", sun).Add<LensFlare>(flare => (flare.Colour, flare.Brightness, flare.Radius) = (Palette.AmberLight, 0.4f, 1.1f));
    }

    /// <summary>The sun's glow for whoever sees it through the window. Outside, the eye adds its own.</summary>
    private SceneObject BuildHalo() =>
        Field.Fine("Halo", Shapes.Panel(HaloWidth, HaloWidth), [glow], sun + new Vector3(1.2f, 0, 0), new(0, 90, 0));

    private void BuildPlanet(int number)
    {
        const int Nodes = 12;
        var (away, high, size, speed, moons) = planets[number];
        var middle = sun with { Y = high };
        BuildOrbit(middle, away);
        Span<Vector3> way = stackalloc Vector3[Nodes];
        for (var i = 0; i < Nodes; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i / (float)Nodes + number * 0.37f));
            way[i] = middle + new Vector3(sin, 0, cos) * away;
        }
        var planet = Field.Group($"Planet {number + 1}", way[0]);
        planet.Moving("Ball", Shapes.Sphere(size, 64), grounds[number]);
        Roamers.Glides(planet, speed, way[1..]).tolerance = MathF.Min(2, away * 0.2f);

        // Their circles always face whoever looks up to them, so that no moon hides behind its planet.
        var facing = planet.Group("Moons").Add<BillboardLaub>().Object;
        var plane = facing.Group("Circle");
        plane.LocalAngles = new(120, 0, 0);
        // The last one of the outermost planet keeps to itself, over its ball.
        var alone = number == planets.Length - 1 ? 1 : 0;
        if (alone > 0)
            AddMoon(plane, new(0, 0, -1.55f * size), moonlight[number]);
        for (var i = 0; i < moons - alone; i++)
        {
            var circle = plane.Group("Moon's way");
            circle.LocalAngles = new(0, i * 360f / (moons - alone), 0);
            AddMoon(circle, new(0, 0, size * 1.8f + 0.45f), moonlight[number]);
            circle.Add<Rotate>(turning => (turning.world, turning.speed) = (false, new(0, 26 - 4 * number, 0)));
        }
    }

    private void BuildOrbit(Vector3 middle, float radius)
    {
        const int Sides = 120;
        Span<Vector3> circle = stackalloc Vector3[Sides + 1];
        for (var i = 0; i <= Sides; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Sides);
            circle[i] = new Vector3(sin, 0, cos) * radius;
        }
        var orbit = Field.Group("Line of light", middle).Add<LineRenderer>(made => (made.Material, made.IsLocal, made.StartWidth, made.EndWidth, made.IsOnSky) = (line, true, 0.07f, 0.07f, true));
        orbit.SetPoints(circle);
    }

    private static void AddMoon(SceneObject planet, Vector3 at, Material light) => planet.Moving("Moon", Shapes.Sphere(MoonSize, 40), light, at);

    /// <summary>The other side of the window, in a frame of light, through which he returns.</summary>
    private SceneObject BuildFrame()
    {
        const float Width = Planetarium.WindowWidth, Height = Planetarium.WindowHeight;
        var frame = Field.Group("Window from outside", new(2.45f, 0, 0), 90);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            frame.Moving("Post", Shapes.BevelledBox(0.22f, Height + 0.2f, 0.24f, 0.03f), Palette.WornBrass, new(side * (Width / 2 + 0.11f), Height / 2 + 0.1f, 0));
            frame.Fine("Line", Shapes.Box(0.05f, Height, 0.26f), [Palette.Amber], new(side * (Width / 2 + 0.025f), Height / 2, 0));
        }
        frame.Moving("Lintel", Shapes.BevelledBox(Width, 0.2f, 0.24f, 0.03f), Palette.WornBrass, new(0, Height + 0.1f, 0));
        frame.Fine("Line", Shapes.Box(Width + 0.1f, 0.05f, 0.26f), [Palette.Amber], new(0, Height + 0.025f, 0));
        frame.Shine(new(0, 1.8f, -0.8f), Palette.AmberLight, 1.4f, 5, 0.6f).IsFixed = false;
        Returns(frame, new(-Width / 2, 0, -0.1f), new(Width / 2, Height, 0.1f));
        return frame;
    }

    /// <summary>Shows the room behind the window.</summary>
    public void ShowHome(SceneObject player)
    {
        const float Width = Planetarium.WindowWidth, Height = Planetarium.WindowHeight;
        Space.Window(frame, default, new(Width, Height), homeEye, player);
        var light = frame.Fine("Light from home", Shapes.Panel(Width, Height), [homeLight], new(0, Height / 2, -0.04f));
        light.Add<ShinesAfar>(far => far.player = player);
        foreach (var part in frame.GetAllInChildren<MeshRenderer>(includeInactive: true))
            part.Object.Layer = GameLayers.IgnoredByMap;
    }

    /// <summary>Leaving the floor leads back to the room, and so does flying too far.</summary>
    private SceneObject BuildBorder()
    {
        const float Wide = 160;
        Returns(Field, new(-Wide, -Depth - 2, -Wide), new(Wide, -Depth, Wide)).ToPlayer(BringHome);
        var area = Field.Trigger("Border of the cosmos", "Untagged", new(sun.X - Far, -Depth - 4, -Far), new(sun.X + Far, Far, Far));
        area.Add<ContainmentBox>(box => (box.delay, box.m_resetTransform) = (4, arrival)).onTeleport.ToPlayer(player => player.guiController?.Blink());
        area.SetActive(false);
        return area;
    }

    /// <summary>He notices that he was fetched: it is black for a moment, it sounds, he stands before the room and not before the stars, and she has a word for it.</summary>
    private void BringHome(Controls player)
    {
        player.StopFlying();
        player.StopAllMovement();
        player.place.TurnTo(back.ToWorld(Vector3.UnitX));
        player.guiController?.Blink(0.5f);
        back.Get<AudioSource>()!.Play();
        words.dialogToActivate = [fallen[Math.Min(falls++, fallen.Length - 1)]];
        words.Activate();
    }

    /// <summary>An optional rock with a colour pack.</summary>
    private void BuildFind()
    {
        var rock = Field.Group("Rock", new(-15, 5.6f, -24.5f));
        rock.Moving("Stone", Forms.Boulder(new(1.7f, 1.5f, 1.6f), 5, 24, 14), Natural.Rock, new(0, -0.9f, 0));
        rock.Barrier("Ground", new(-1.2f, -0.5f, -1.2f), new(1.2f, 0, 1.2f));
        Tasers.Colour(rock, default, ColorPack.ColorPackType.DARK_PINK);
    }

    /// <summary>With soft edges. A thin thing with hard ones would be made of bright and dark dashes from afar.</summary>
    private static readonly Material line = new("Line of light")
    {
        Shading = Shading.Decal, Colour = Palette.Hex("A6B6E2"),
        Texture = Surfaces.Make("Soft line", (_, v) => new SurfacePoint(1, 0, MathF.Min(1, 1.5f - MathF.Abs(3 * v - 1.5f))), 16).Colour,
    };

    private static readonly Material glow = new("Sun's halo")
    {
        Shading = Shading.Glow, Colour = Palette.AmberLight * 0.55f, IsTwoSided = true, TextureScale = new(1 / HaloWidth),
        Texture = Surfaces.Make("Sun's halo", (u, v) => new SurfacePoint(MathF.Pow(MathF.Max(0, 1 - 2 * Vector2.Distance(new(u, v), new(0.5f))), 2), 0, 1), 128).Colour,
    };

    /// <summary>From afar, one sees nothing through the doorway but floorboards, and it would seem to be shut with them.</summary>
    private static readonly Material homeLight = new("Light from home") { Shading = Shading.Glow, Colour = Colour.Black, IsTwoSided = true };

    /// <summary>Dark plains, and round dents with a bright rim.</summary>
    private static readonly Surfaces craters = Surfaces.Make("Moon", (u, v) =>
    {
        const int Count = 26;
        var (away, round) = (MathF.Sin(MathF.PI * v), 0.8f + 0.35f * TileNoise.Cloud(u, v, 3, 3, 5) * MathF.Sin(MathF.PI * v));
        var height = 0f;
        for (var i = 0; i < Count; i++)
        {
            var (x, y, size) = (TileNoise.Hash(i, 1, 8), 0.12f + 0.76f * TileNoise.Hash(i, 2, 8), 0.02f + 0.05f * TileNoise.Hash(i, 3, 8));
            // Twice as long around as from pole to pole, and shorter towards them.
            var apart = new Vector2(MathF.IEEERemainder(u - x, 1) * 2 * away, v - y).Length() / size;
            var rim = Smoothing.SmoothStep(1.35f, 1, apart) * Smoothing.SmoothStep(0.6f, 1, apart);
            var floor = Smoothing.SmoothStep(1, 0.6f, apart);
            (round, height) = (round * (1 - 0.22f * floor + 0.15f * rim), height + size * (0.12f * rim - 0.2f * floor));
        }
        return new SurfacePoint(round, height, 0.5f);
    });

    private static readonly Material[] grounds =
        [.. Hues.Select((hue, i) => OnBall(planets[i].Size, Ground(31 + 2 * i), new Material("Planet") { Colour = hue, Smoothness = 0.2f, HasReflections = false }))];

    /// <summary>In the hue of their planet, so that one sees whose they are. They glow a little: those in the shade count too.</summary>
    private static readonly Material[] moonlight = [.. ((ReadOnlySpan<string>)["FFC2A0", "A8F0F4", "FFF0C8", "D8BCFF"]).ToArray().Select(colour =>
        OnBall(MoonSize, craters, new Material("Moon") { Colour = Palette.Hex(colour) * 0.7f, Emission = Palette.Hex(colour) * 0.36f, Smoothness = 0.1f, HasReflections = false }))];

    /// <summary>Clouds in bands. At both poles, where a ball's texture meets in one point, there are none.</summary>
    private static Surfaces Ground(int seed) => Surfaces.Make("Planet " + seed, (u, v) =>
    {
        var bands = TileNoise.Cloud(u, v, 3, 5, seed) * MathF.Sin(MathF.PI * v);
        return new SurfacePoint(0.8f + 0.55f * bands, bands * 0.02f, 0.5f);
    });

    /// <summary>The texture lies once around it.</summary>
    private static Material OnBall(float size, Surfaces surface, Material material)
    {
        surface.Dress(material).TextureScale = new Vector2(0.5f, 1) / (MathF.PI * size);
        return material;
    }

    /// <summary>An eye that is always as far from the player.</summary>
    private sealed class WalksAlong : Component
    {
        public SceneObject player = null!;
        public Vector3 apart;

        protected override void OnLateFrame() => Object.Position = player.Position + apart;
    }

    /// <summary>The open doorway is a light to find home by. Nearer, one sees the room in it.</summary>
    private sealed class ShinesAfar : Component
    {
        private const float Near = 5, Bright = 14;

        public SceneObject player = null!;

        protected override void OnFrame() =>
            homeLight.Colour = Palette.AmberLight * (0.5f * Smoothing.SmoothStep(Near, Bright, Vector3.Distance(player.Position, Object.Position)));
    }
}
