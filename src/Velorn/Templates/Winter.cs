namespace Velorn.Templates;

/// <summary>Snow, and what people put up against it: fires, bells and firs with lights.</summary>
public static class Winter
{
    public static readonly Material Snow = Surfaces.Make("Snow", (u, v) =>
    {
        var drift = TileNoise.Cloud(u, v, 3, 4, 81);
        var grain = TileNoise.Spots(u, v, 120, 82);
        return new SurfacePoint(new Colour(0.93f + 0.06f * drift, 0.95f + 0.05f * drift, 0.98f + 0.03f * drift), drift * 0.012f + grain * 0.0003f, 0.7f + 0.3f * grain);
    }).Dress(new Material("Snow") { Colour = Palette.Hex("E6ECF4"), Smoothness = 0.35f }, 4);

    internal static readonly Material Needles = new("Fir needles") { Colour = Palette.Hex("1F4A35"), Smoothness = 0.15f };
    private static readonly Material red = Painted("Red bell", "B8231C"), green = Painted("Green bell", "188048");
    private static readonly Material litRed = Painted("Red bell, aimed at", "F03024", 1.3f), litGreen = Painted("Green bell, aimed at", "28D070", 1.3f);
    private static readonly Material ribbon = new("Ribbon") { Colour = Palette.Hex("F2E6C8"), Emission = Palette.Hex("F2E6C8") * 0.25f, Smoothness = 0.4f };
    private static readonly Colour redLight = Palette.Hex("FF5040"), greenLight = Palette.Hex("50FF90");

    private const float BeaconHeight = 22, BeaconRadius = 0.3f;

    /// <summary>It begins so far below its place: on the way that is the ground.</summary>
    private const float BeaconFoot = 0.98f;

    /// <summary>A little brighter above the roofs, where one sees it from afar. Its front and its back together are even all round.</summary>
    private static readonly Texture beam = Surfaces.Make("Beacon", (u, v) =>
    {
        var across = MathF.Sin(u * MathF.PI);
        return new SurfacePoint(across * across * (0.4f - 0.23f * v) * MathF.Min(1, v * 8), 0, 1);
    }, 64).Colour!;

    private static readonly Material redBeam = Beam("Red beacon", redLight), greenBeam = Beam("Green beacon", greenLight), fireBeam = Beam("Fire beacon", Palette.Hex("FF9A10") * 1.3f);

    /// <summary>Metres around a fire: of the thawed ground, and of the warm air, as nobody who stands at the ground's edge may freeze.</summary>
    private const float Warmth = 2.6f, WarmAir = 3.4f;

    private static readonly Material thawed = new("Thawed ground")
    {
        Shading = Shading.Decal,
        Colour = Palette.Hex("6A5A58"),
        Smoothness = 0.5f,
        Texture = Surfaces.Make("Thawed ground", (u, v) =>
        {
            // Cobbles, each a little out of its row. Towards the edge the snow lies between them at first, and then on them.
            const int Count = 13;
            var row = (int)(v * Count);
            var along = u * Count + (row % 2 == 0 ? 0 : 0.5f);
            var column = (int)along;
            var off = new Vector2(along - column - 0.5f + 0.2f * (TileNoise.Hash(column, row, 95) - 0.5f), v * Count - row - 0.5f + 0.2f * (TileNoise.Hash(column, row, 96) - 0.5f));
            var stone = Smoothing.SmoothStep(0.56f, 0.38f, off.Length());
            var away = 2 * Vector2.Distance(new Vector2(u, v), new Vector2(0.5f)) + 0.1f * TileNoise.Cloud(u, v, 9, 3, 97);
            var thaw = Smoothing.SmoothStep(0.98f, 0.66f, away);
            return new SurfacePoint((0.45f + 0.55f * stone) * (0.8f + 0.35f * TileNoise.Hash(column, row, 98)), 0, Math.Clamp(thaw * (1.1f + stone) - 0.3f * (1 - stone), 0, 0.95f));
        }, 512).Colour,
    };

    private static readonly Lazy<Mesh> bell = new(() => Forms.Turned("Bell", 32, new(0.03f, 0.34f), new(0.1f, 0.31f), new(0.155f, 0.2f), new(0.185f, 0.02f), new(0.26f, -0.12f),
        new(0.285f, -0.19f), new(0.25f, -0.2f), new(0.16f, 0.02f)));

    /// <summary>Falls over a whole place: two opposite corners of the air.</summary>
    public static ParticleSystem Snowfall(SceneObject parent, Vector3 from, Vector3 to, float strength = 1)
    {
        var size = Vector3.Abs(to - from);
        var snow = new SceneObject("Snowfall", parent) { LocalPosition = (from + to) / 2 };
        return snow.Add<ParticleSystem>(flakes =>
        {
            var count = (int)(size.X * size.Z * 0.8f * strength);
            (flakes.Area, flakes.Burst, flakes.Rate, flakes.Capacity, flakes.Lifetime) = (size, count, count / 7f, count * 2, new(5, 9));
            (flakes.Speed, flakes.Spread, flakes.Pull, flakes.Drag) = (new(0.1f, 0.5f), 180, new(0.25f, -0.9f, 0.1f), 0.8f);
            (flakes.StartSize, flakes.EndSize) = (0.045f, 0.035f);
            (flakes.StartColour, flakes.EndColour) = (Colour.White.WithAlpha(0.9f), Colour.White.WithAlpha(0.2f));
        });
    }

    /// <summary>Golden flakes that dance all around a place, inactive at first.</summary>
    public static SceneObject Glitter(SceneObject parent)
    {
        var glitter = new SceneObject("Glitter", parent, active: false);
        glitter.Add<ParticleSystem>(flakes =>
        {
            (flakes.Area, flakes.Burst, flakes.Rate, flakes.Capacity, flakes.Lifetime) = (new(11, 6, 11), 800, 700, 3200, new(1.5f, 4));
            (flakes.Speed, flakes.Spread, flakes.Pull, flakes.Drag) = (new(0.2f, 1), 180, new(0.1f, -0.35f, 0), 0.6f);
            (flakes.StartSize, flakes.EndSize) = (0.05f, 0.015f);
            (flakes.StartColour, flakes.EndColour) = (Palette.AmberLight * 1.8f, Colour.White.WithAlpha(0));
        });
        return glitter;
    }

    /// <summary>Lies on a wall or a beam, a little wider than it, and rounded.</summary>
    public static SceneObject Cap(SceneObject parent, Vector3 from, Vector3 to, float thick = 0.16f)
    {
        var size = Vector3.Abs(to - from) with { Y = thick };
        return parent.Detail("Snow", Shapes.BevelledBox(size + new Vector3(0.1f, 0, 0.1f), thick * 0.42f), Snow, (from + to) / 2 + new Vector3(0, thick / 2 - 0.02f, 0));
    }

    /// <summary>With snow on its branches, lights all over, and a star.</summary>
    public static SceneObject Fir(SceneObject parent, Vector3 at, float height, int lights = 0)
    {
        const int Tiers = 7;
        var fir = parent.Group("Fir", at);
        MeshBuilder green = new(), white = new();
        for (var i = 0; i < Tiers; i++)
        {
            var t = i / (float)Tiers;
            float wide = height * 0.27f * (1 - 0.88f * t), low = height * (0.12f + 0.8f * t), rise = height * 0.24f * (1 - 0.3f * t);
            AddTier(green, wide, low, rise, i, 0);
            AddTier(white, wide * 0.93f, low + rise * 0.16f, rise * 0.86f, i, 1);
        }
        fir.Detail("Stem", Shapes.Cylinder(height * 0.02f, height * 0.2f, 10), Natural.Bark, new(0, height * 0.1f, 0));
        fir.Detail("Needles", green.Build("Needles"), Needles);
        fir.Detail("Snow", white.Build("Snow on a fir"), Snow);
        if (lights > 0)
            AddLights(fir, height, lights);
        return fir;
    }

    /// <summary>One ring of branches, jagged at its edge: the snow leaves every second one free.</summary>
    private static void AddTier(MeshBuilder build, float wide, float low, float rise, int seed, int part)
    {
        const int Sides = 22;
        for (var i = 0; i < Sides; i++)
        {
            if (part == 1 && TileNoise.Hash(i, seed) < 0.42f)
                continue;
            Vector3 Edge(int side)
            {
                var (sin, cos) = MathF.SinCos((side + seed * 0.37f) * MathF.Tau / Sides);
                var reach = wide * (side % 2 == 0 ? 1 : 0.8f);
                return new(sin * reach, low + (side % 2 == 0 ? -0.12f : 0.05f) * rise, cos * reach);
            }
            var top = new Vector3(0, low + rise, 0);
            build.Polygon(Edge(i), top, Edge(i + 1));
            if (part == 0)
                build.Polygon(Edge(i + 1), new Vector3(0, low + rise * 0.35f, 0), Edge(i));
        }
    }

    private static void AddLights(SceneObject fir, float height, int count)
    {
        MeshBuilder[] bulbs = [new(), new(), new()];
        for (var i = 0; i < count; i++)
        {
            var t = (i + 0.5f) / count;
            var (sin, cos) = MathF.SinCos(t * 62);
            var reach = height * 0.262f * (1 - 0.9f * t);
            bulbs[i % 3].Add(Shapes.Sphere(0.011f * height, 8), new(sin * reach, height * (0.13f + 0.82f * t), cos * reach));
        }
        foreach (var (i, glow) in ((ReadOnlySpan<Material>)[Palette.Amber, Palette.Vermilion, Palette.Green]).ToArray().Index())
            fir.Fine("Lights", bulbs[i].Build("Lights", isMeasured: false), [glow]);
        var star = new MeshBuilder();
        for (var i = 0; i < 5; i++)
            star.Add(Shapes.Box(0.014f * height, 0.1f * height, 0.012f * height), default, Angles.FromEuler(0, 0, i * 36));
        fir.Fine("Star", star.Build("Star", isMeasured: false), [Palette.Amber], new(0, height * 1.01f, 0));
        fir.Shine(new(0, height, -0.8f), Palette.AmberLight, 2.2f, height * 0.9f, 0.5f);
    }

    /// <summary>Hangs at the place, for a hand or a shot. It comes back when its row is broken.</summary>
    public static Bell Bell(SceneObject parent, Vector3 at, XmasManager.BellType colour)
    {
        var (paint, light) = colour == XmasManager.BellType.RED ? (red, redLight) : (green, greenLight);
        var place = parent.Group($"Bell_{colour}", at);
        var body = place.Moving("Body", bell.Value, paint).Get<MeshRenderer>();
        place.Moving("Clapper", Shapes.Sphere(0.065f, 14), Palette.Brass, new(0, -0.21f, 0));
        // One can tell them by their ribbons too.
        for (var band = 0; band < (colour == XmasManager.BellType.RED ? 2 : 1); band++)
            place.Fine("Ribbon", Forms.Ring(0.17f, 0.205f - band * 0.02f, 0.035f, 28), [ribbon], new(0, 0.02f + band * 0.1f, 0));
        var button = Switches.Make(place, default, new(0.56f, 0.62f, 0.56f), []);
        (button.ignoreColorPlane, button.m_ignoreMaterialsSystem, button.delayBetween) = (true, true, 0);
        (button.m_pointLight!.Colour, button.m_pointLight.Intensity, button.m_pointLight.Range, button.m_pointLight.IsFixed) = (light, 0.9f, 2.6f, false);
        var burst = Burst(place, light);
        var (beacon, _) = colour == XmasManager.BellType.RED ? Beacon(place, redBeam, Palette.Vermilion, light) : Beacon(place, greenBeam, Palette.Green, light);
        var voice = place.Add<AudioSource>(source => (source.Is3D, source.MinDistance, source.MaxDistance, source.Volume) = (true, 4, 45, 0.8f));
        var made = place.Add<Bell>(made => (made.type, made.explosion, made.body, made.litMaterial) = (colour, burst, body, colour == XmasManager.BellType.RED ? litRed : litGreen));
        (made.beacon, made.voice, made.call) = (beacon, voice, AudioClip.Load("Sounds/Events/BellRight.ogg"));
        button.m_onActivate.Add(made, nameof(Game.Gadgets.Bell.OnBellActivated), button);
        return made;
    }

    private static SceneObject Burst(SceneObject place, Colour light)
    {
        var burst = new SceneObject("Burst", place, active: false);
        burst.Add<ParticleSystem>(sparks =>
        {
            (sparks.Rate, sparks.Duration, sparks.Burst, sparks.Capacity, sparks.Lifetime) = (0, 0.1f, 60, 60, new(0.5f, 1.4f));
            (sparks.Speed, sparks.Spread, sparks.Drag, sparks.Pull) = (new(1.5f, 5), 180, 1.5f, new(0, -2.5f, 0));
            (sparks.StartSize, sparks.EndSize, sparks.StartColour, sparks.EndColour) = (0.05f, 0.01f, light, Palette.AmberLight.WithAlpha(0));
        });
        burst.Add<Light>(flash => (flash.Colour, flash.Range, flash.Intensity, flash.Shadows) = (light, 8, 0, LightShadows.None));
        burst.Add<ClipPlayer>(player => player.PlaysOnEnable = true)
            .Add(new AnimationClip("Flash").Set<Light>("", nameof(Light.Intensity), (0, 7), (0.1f, 5), (0.7f, 0)));
        return burst;
    }

    /// <summary>A basket of fire: who stands by it gets warm, until it has burnt down.</summary>
    /// <param name="wall">The way to a wall beside it, behind which nobody gets warm.</param>
    public static HealArea Fire(SceneObject parent, Vector3 at, Vector3 wall = default)
    {
        var place = parent.Group("Brazier", at);
        place.Solid("Basket", Forms.Turned("Basket", 14, new(0.3f, 0.72f), new(0.42f, 0.76f), new(0.34f, 0.4f), new(0.08f, 0.32f), new(0.08f, 0.08f), new(0.34f, 0)), [Palette.Casing]);
        place.Detail("Rim", Forms.Ring(0.38f, 0.44f, 0.05f, 28), Palette.WornBrass, new(0, 0.76f, 0));
        place.Fine("Ashes", Forms.Disc(0.33f, 0.03f, 20), [Palette.Dark], new(0, 0.69f, 0));
        var embers = place.Group("Embers");
        embers.Fine("Thawed ground", Forms.Picture(2 * Warmth + 0.4f, wall), [thawed], new(0, 0.02f, 0));
        embers.Fine("Glow", Forms.Disc(0.33f, 0.03f, 20), [Palette.Amber], new(0, 0.7f, 0));
        // Two flames: one is gone when half its warmth is, and then the other.
        SceneObject high = Flames.Open(place, new(0, 0.75f, 0), 1.1f).Object, low = Flames.Open(place, new(0, 0.72f, 0), 0.65f).Object;
        embers.Shine(new(0, 1.4f, 0), Palette.AmberLight, 2.4f, 9, 0.4f).IsFixed = false;
        var near = place.Shine(new(0, 1.2f, 0), Palette.AmberLight, 1.8f, 6, 0.3f);
        near.IsFixed = false;
        embers.Hum("Devices/FireNear", new(0, 0.8f, 0), 14, 0.5f, 1.5f);
        var zone = new SceneObject("Warmth", place) { LocalPosition = new(0, 1, 0), Tag = "HealArea", Layer = Layers.IgnoreRaycast };
        Vector3 from = new(-WarmAir, -1, -WarmAir), to = new(WarmAir, 1.4f, WarmAir);
        (from.X, to.X) = (wall.X < 0 ? wall.X : from.X, wall.X > 0 ? wall.X : to.X);
        (from.Z, to.Z) = (wall.Z < 0 ? wall.Z : from.Z, wall.Z > 0 ? wall.Z : to.Z);
        zone.Add<BoxCollider>(air => (air.Centre, air.Size, air.IsTrigger) = ((from + to) / 2, to - from, true));
        SceneObject dying = Ending("Dying", "FireLow", 0.8f), spent = Ending("Out", "FireOut", 3);
        // Slowly enough to be worth a stop.
        var heat = zone.Add<HealArea>(heal => (heal.healValue, heal.maxHealthToGive) = (2, 90));
        (heat.warningObj, heat.spentObj, heat.halfStatusObj, heat.emptyStatusObj, heat.lastStatusObj, heat.light) = (dying, spent, high, low, embers, near);
        return heat;

        // Smoke and a sound, when it is nearly used up, and when it is.
        SceneObject Ending(string name, string sound, float smoke)
        {
            var end = place.Group(name);
            Steam.Rise(end, new(-0.3f, 0.9f, -0.3f), new(0.3f, 1, 0.3f), smoke);
            end.Add<AudioSource>(source =>
            {
                (source.Clip, source.PlaysOnEnable, source.Is3D) = (AudioClip.Load($"Sounds/Events/{sound}.ogg"), true, true);
                (source.MinDistance, source.MaxDistance) = (5, 30);
            });
            end.SetActive(false);
            return end;
        }
    }

    /// <summary>An amber light above the roofs, inactive at first. Sparks fly up in it as over a fire, so that nobody takes it for a bell's.</summary>
    public static Beacon FireBeacon(SceneObject parent)
    {
        var (beacon, pillar) = Beacon(parent, fireBeam, Palette.Amber, Palette.AmberLight);
        new SceneObject("Sparks", pillar) { LocalPosition = new(0, 0.3f - BeaconFoot, 0), LocalAngles = new(-90, 0, 0) }.Add<ParticleSystem>(sparks =>
        {
            (sparks.Area, sparks.Rate, sparks.Capacity, sparks.Lifetime) = (new(0.5f, 0.5f, 0.2f), 90, 400, new(1.5f, 4));
            (sparks.Speed, sparks.Spread, sparks.Drag, sparks.Pull) = (new(1.5f, 4), 9, 0.2f, new(0, 0.9f, 0));
            (sparks.StartSize, sparks.EndSize, sparks.StartColour, sparks.EndColour) = (0.13f, 0.04f, Palette.Hex("FFB040") * 1.6f, Palette.Hex("FF4A08").WithAlpha(0));
        });
        return beacon;
    }

    /// <summary>Inactive at first.</summary>
    private static (Beacon Beacon, SceneObject Pillar) Beacon(SceneObject parent, Material beam, Material star, Colour light)
    {
        var place = parent.Group("Beacon");
        var pillar = place.Group("Pillar");
        pillar.Fine("Light", Shapes.Cylinder(BeaconRadius, BeaconHeight, 20), [beam], new(0, BeaconHeight / 2 - BeaconFoot, 0));
        var guide = place.Group("Guide");
        guide.Fine("Star", Shapes.Sphere(0.09f, 12), [star]);
        guide.Add<LensFlare>(flare => (flare.Colour, flare.Brightness, flare.Radius) = (light, 1, 0.09f));
        // It leaves them behind on its way.
        guide.Add<ParticleSystem>(sparks =>
        {
            (sparks.Area, sparks.Rate, sparks.Capacity, sparks.Lifetime, sparks.Speed, sparks.Spread) = (new(0.12f), 40, 90, new(0.5f, 1.6f), new(0.05f, 0.3f), 180);
            (sparks.Pull, sparks.StartSize, sparks.EndSize, sparks.StartColour, sparks.EndColour) = (new(0, -0.25f, 0), 0.05f, 0.01f, light * 1.6f, light.WithAlpha(0));
        });
        place.SetActive(false);
        return (place.Add<Beacon>(made => (made.pillar, made.guide) = (pillar, guide.Add<GuidingLight>())), pillar);
    }

    private static Material Beam(string name, Colour light) =>
        new(name) { Shading = Shading.Glow, IsTwoSided = true, Colour = light * 1.5f, Texture = beam, TextureScale = new Vector2(1 / (MathF.Tau * BeaconRadius), 1 / BeaconHeight) };

    private static Material Painted(string name, string colour, float glow = 0.55f) =>
        new(name) { Colour = Palette.Hex(colour), Emission = Palette.Hex(colour) * glow, Smoothness = 0.75f };
}
