/*
 * Builds flame jets for walls, and two fires without a collider or controller. Jet puts the metal
 * parts, a pilot flame, a heat trigger, a light, sparks and the main flame under one object, then
 * hands those that change to a FlameTrapController. Bursts only alters the settings of a
 * controller that Jet has returned. Fire derives the particles' lifetime from the jet's length, so
 * that the visible flame roughly fits the heat zone. One painted material serves the main flame,
 * the pilot, the open fire and the embers.
 */
namespace Velorn.Templates;

/// <summary>Flame jets in walls. A small flame always burns at the nozzle, and each burst is announced by a hiss.</summary>
public static class Flames
{
    /// <summary>
    /// Fire calculates with both and also gives them to its particles, so the two uses must stay
    /// the same. Together they limit the reach to 9 / 1.1, about 8.2 m.
    /// </summary>
    private const float Speed = 9, Drag = 1.1f;

    private static readonly AudioClip roar = AudioClip.Load("Sounds/Devices/Fire.ogg");
    private static readonly AudioClip ignition = AudioClip.Load("Sounds/Devices/FireOn.ogg");
    private static readonly AudioClip hiss = AudioClip.Load("Sounds/Devices/FireNear.ogg");

    private static readonly Material fire = new("Fire")
    {
        // Not additive: overlapping flames would just be white.
        Shading = Shading.Decal,
        Texture = Surfaces.Make("Fire", (u, v) =>
        {
            // 0 in the middle and 1 at the middle of each side, where the tongue has faded to
            // nothing. The colour runs from (1, 0.25, 0.1) at a tongue of 0 to (1, 1, 0.8) at 1.
            var away = new Vector2(u - 0.5f, v - 0.5f).Length() * 2;
            var tongue = Math.Clamp(Smoothing.SmoothStep(1, 0.15f, away) * (0.6f + 1.5f * TileNoise.Cloud(u, v, 3, 4, 71)), 0, 1);
            // Yellow where it is dense, red at its edges.
            return new SurfacePoint(new Colour(1, 0.25f + 0.75f * tongue, 0.1f + 0.7f * tongue * tongue), 0, tongue);
        }, 64).Colour,
    };

    /// <summary>
    /// A jet from that place along its heading, with that length in metres. Constant unless configured otherwise.
    /// </summary>
    public static FlameTrapController Jet(SceneObject parent, Vector3 at, float yaw, float length, float pitch = 0)
    {
        // The volume must have this name.
        var trap = new SceneObject("Flame trap", parent) { LocalPosition = at, LocalAngles = new Vector3(pitch, yaw, 0) };
        // Discs and rings are built around the y axis; the quarter turn lays them along the jet.
        // From the wall outwards, the flange ends at 0.05, the pipe at 0.23 and the mouth at 0.25.
        trap.Moving("Flange", Forms.Disc(0.24f, 0.05f, 28), Palette.Casing, new Vector3(0, 0, 0.05f), new Vector3(90, 0, 0));
        trap.Moving("Pipe", Forms.Ring(0.1f, 0.15f, 0.22f, 24), Palette.WornBrass, new Vector3(0, 0, 0.12f), new Vector3(90, 0, 0));
        // Kept in a variable because the controller gets its renderer, along with one material for
        // off and one for on.
        var mouth = trap.Moving("Mouth", Forms.Ring(0.095f, 0.125f, 0.03f, 24), Palette.Casing, new Vector3(0, 0, 0.235f), new Vector3(90, 0, 0));
        // Not handed to the controller, so it burns on between bursts.
        Pilot(trap);
        var zone = trap.Group("Heat", new Vector3(0, 0, 0.1f));
        // The box's centre lies half a length ahead, so it begins at the zone's own origin, 0.1
        // from the wall, and ends at length + 0.1.
        zone.Add<BoxCollider>(area => (area.Centre, area.Size, area.IsTrigger) = (new(0, 0, length / 2), new(0.8f, 0.9f, length), true));
        var heat = zone.Add<DOT>();
        zone.SetActive(false);
        // The range grows with the jet, and the light sits about a third of the way along it. It
        // starts switched off and must not be fixed, since the controller is given it to switch.
        var light = trap.Shine(new Vector3(0, 0, length * 0.35f), Palette.Hex("FF7A3C"), 0.9f, length + 2, 0.6f);
        (light.IsFixed, light.Enabled) = (false, false);
        var warning = Warning(trap);
        return trap.Add<FlameTrapController>(made =>
        {
            (made.m_stateAtStart, made.particles, made.dot, made.warning) = (true, Fire(trap, length), heat, warning);
            (made.useDOTScaling, made.dotScalingSpeed) = (true, 3);
            (made.m_meshRenderer, made.offMaterials, made.onMaterials) = (mouth.Get<MeshRenderer>(), [Palette.Casing], [Palette.Vermilion]);
            (made.useLight, made.flameLight) = (true, light);
            // A bare clip is enough for the ignition, while the roar loops and so gets a source of
            // its own on the trap.
            made.ignitionSound = ignition;
            made.fireSound = trap.Add<AudioSource>(source =>
                (source.Clip, source.Group, source.Loop, source.Is3D, source.MinDistance, source.MaxDistance) = (roar, SoundGroup.Signals, true, true, 1.5f, 18));
        });
    }

    /// <summary>A harmless fire that burns upwards.</summary>
    public static ParticleSystem Open(SceneObject parent, Vector3 at, float size)
    {
        // Turned so that the particles' z axis points up. Speeds, area and particle sizes scale
        // with the size but lifetimes do not, so the height is proportional to it: at most 1.7 *
        // 0.95, about 1.6 m at size 1.
        var flame = new SceneObject("Open fire", parent) { LocalPosition = at, LocalAngles = new Vector3(-90, 0, 0) };
        return flame.Add<ParticleSystem>(flames =>
        {
            (flames.Material, flames.Rate, flames.Capacity, flames.Lifetime, flames.Speed) = (fire, 26, 30, new(0.5f, 0.95f), new(0.8f * size, 1.7f * size));
            (flames.Area, flames.Spread, flames.StartSize, flames.EndSize) = (new Vector3(0.5f, 0.5f, 0) * size, 12, 0.55f * size, 0.12f * size);
            (flames.StartColour, flames.EndColour) = (Palette.Hex("FFB45C"), Palette.Hex("F0400E").WithAlpha(0));
        });
    }

    /// <summary>Glowing flakes that rise out of a fire below. Harmless, and visible against a bright sky.</summary>
    /// <param name="wide">Their area's width.</param>
    /// <param name="high">How far they rise, in metres.</param>
    public static ParticleSystem Embers(SceneObject parent, Vector3 at, float wide, float high)
    {
        // Lifetimes are based on the fastest flake, which rises 0.8 to 1.2 times the height. The
        // slowest with the shortest life gets only 0.46 of the way, so the flakes thin out upwards
        // instead of ending at one level.
        const float Slowest = 1.6f, Fastest = 2.8f;
        var rising = new SceneObject("Embers", parent) { LocalPosition = at, LocalAngles = new Vector3(-90, 0, 0) };
        return rising.Add<ParticleSystem>(flakes =>
        {
            (flakes.Material, flakes.Rate, flakes.Capacity, flakes.Lifetime, flakes.Speed) = (fire, 60, 130, new(high / Fastest * 0.8f, high / Fastest * 1.2f), new(Slowest, Fastest));
            (flakes.Area, flakes.Spread, flakes.StartSize, flakes.EndSize) = (new Vector3(wide, wide, 0), 5, 0.32f, 0.1f);
            (flakes.StartColour, flakes.EndColour) = (Palette.Hex("FFC46A"), Palette.Hex("F0480E").WithAlpha(0));
        });
    }

    /// <summary>Makes it burn in bursts.</summary>
    public static FlameTrapController Bursts(this FlameTrapController trap, float seconds, float pause, float later = 0)
    {
        (trap.constant, trap.onDuration, trap.offDuration, trap.firstOnAddition) = (false, seconds, pause, later);
        // The same controller, so the call can be chained: Jet(...).Bursts(2, 3, 1) sets 2 for on,
        // 3 for off and 1 for the later start.
        return trap;
    }

    /// <summary>
    /// With drag, a particle gets Speed / Drag * (1 - e^(-Drag * t)) far; life is this solved for
    /// t. A length of 4 gives ln(1 / 0.511) / 1.1, about 0.61 s. The lower bound of 0.1 keeps the
    /// logarithm finite where the length nears or passes the greatest reach: from about 7.4 m on,
    /// life stays at 2.09 s.
    /// </summary>
    private static ParticleSystem Fire(SceneObject trap, float length)
    {
        // The time until a slowing particle reaches the end.
        var life = MathF.Log(1 / MathF.Max(0.1f, 1 - length * Drag / Speed)) / Drag;
        // Starts just inside the mouth, so that the flames seem to come out of the pipe.
        var flame = new SceneObject("Fire", trap) { LocalPosition = new Vector3(0, 0, 0.22f) };
        // A glowing core in the flames.
        flame.Group("Core").Add<ParticleSystem>(core =>
        {
            (core.PlaysAtStart, core.Rate, core.Capacity, core.Drag) = (false, 40, 60, Drag);
            (core.Lifetime, core.Speed, core.Spread) = (new(life * 0.4f, life * 0.7f), new(Speed * 0.9f, Speed), 1.5f);
            (core.StartSize, core.EndSize) = (0.16f, 0.5f);
            (core.StartColour, core.EndColour) = (Palette.Hex("FF8A30").WithAlpha(0.35f), Palette.Hex("FF3000").WithAlpha(0));
        });
        // Only this outer system is returned; the core is its child and lives at most 0.7 of the
        // life, so it ends before the tip. Neither plays at start, as the controller decides when
        // the jet burns.
        return flame.Add<ParticleSystem>(flames =>
        {
            (flames.Material, flames.PlaysAtStart, flames.Rate, flames.Capacity) = (fire, false, 90, 120);
            (flames.Lifetime, flames.Speed, flames.Spread, flames.Drag) = (new(life * 0.7f, life), new(Speed * 0.85f, Speed), 3.5f, Drag);
            (flames.Pull, flames.StartSize, flames.EndSize) = (new Vector3(0, 1.2f, 0), 0.24f, 1);
            (flames.StartColour, flames.EndColour) = (Palette.Hex("FFC070").WithAlpha(0.75f), Palette.Hex("E8380E").WithAlpha(0.1f));
        });
    }

    /// <summary>
    /// Sits 0.13 below the jet's axis, just under the mouth's outer radius of 0.125. Its upward
    /// turn is relative to the trap, so a pitch tilts it too.
    /// </summary>
    private static void Pilot(SceneObject trap) => new SceneObject("Pilot", trap) { LocalPosition = new Vector3(0, -0.13f, 0.25f), LocalAngles = new Vector3(-90, 0, 0) }
        .Add<ParticleSystem>(flame =>
        {
            (flame.Material, flame.Rate, flame.Capacity, flame.Lifetime, flame.Speed, flame.Spread) = (fire, 14, 10, new(0.25f, 0.45f), new(0.3f, 0.5f), 12);
            (flame.StartSize, flame.EndSize) = (0.09f, 0.03f);
            (flame.StartColour, flame.EndColour) = (Palette.Hex("FF9A4A"), Palette.Hex("FF3A14").WithAlpha(0));
        });

    /// <summary>
    /// Sparks from the front of the mouth, with a hiss that plays on enable: activating the
    /// returned object is enough to sound it again.
    /// </summary>
    private static SceneObject Warning(SceneObject trap)
    {
        var warning = new SceneObject("Warning", trap) { LocalPosition = new Vector3(0, 0, 0.25f) };
        warning.Add<ParticleSystem>(sparks =>
        {
            (sparks.Rate, sparks.Capacity, sparks.Lifetime, sparks.Speed, sparks.Spread) = (60, 50, new(0.2f, 0.6f), new(2, 5), 14);
            (sparks.Pull, sparks.Stretch, sparks.StartSize, sparks.EndSize) = (new Vector3(0, -3, 0), 0.04f, 0.02f, 0.006f);
            (sparks.StartColour, sparks.EndColour) = (Palette.AmberLight, Palette.VermilionLight.WithAlpha(0));
        });
        warning.Add<AudioSource>(source => (source.Clip, source.Group, source.PlaysOnEnable, source.Is3D, source.MaxDistance) = (hiss, SoundGroup.Signals, true, true, 18));
        return warning;
    }
}
