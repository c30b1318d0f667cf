namespace Velorn.Templates;

/// <summary>
/// Harmless beams of light for puzzles: lamps, mirrors on stands, and receivers.
/// Their middles are all at <see cref="Height"/>, so that beams are horizontal.
/// </summary>
public static partial class LightBeams
{
    /// <summary>Above the floor.</summary>
    public const float Height = 1.4f;

    private static readonly Colour light = new(0.35f, 1, 0.43f);

    /// <summary>What the beams cast on the things around them.</summary>
    public static readonly Colour Gleam = Palette.Hex("8CFFA0");

    private static readonly Material glow = Palette.Glowing("Light", light, 2.4f);

    private static readonly AudioClip hum = Sound("Beam");

    /// <summary>The lamp. Once switched on, it sends its beam from this place on the floor along the heading.</summary>
    public static LightLaserController Lamp(SceneObject parent, Vector3 at, float yaw)
    {
        var lamp = new SceneObject("Light lamp", parent) { LocalPosition = at + new Vector3(0, Height, 0), LocalAngles = new Vector3(0, yaw, 0), Tag = "Laser" };
        lamp.Detail("Casing", Shapes.BevelledBox(0.34f, 0.34f, 0.3f, 0.04f), Palette.Casing, new Vector3(0, 0, -0.17f));
        lamp.Detail("Post", Shapes.BevelledBox(0.16f, Height - 0.15f, 0.16f, 0.03f), Palette.Casing, new Vector3(0, -Height / 2 - 0.08f, -0.17f));
        lamp.Detail("Rim", Forms.Ring(0.08f, 0.13f, 0.05f, 32), Palette.Brass, default, new Vector3(90, 0, 0));
        lamp.Detail("Lens", Forms.Disc(0.085f, 0.02f, 28), Palette.Steel, new Vector3(0, 0, -0.005f), new Vector3(90, 0, 0));
        var lit = lamp.Moving("Lit lens", Forms.Disc(0.08f, 0.02f, 28), glow, new Vector3(0, 0, 0.005f), new Vector3(90, 0, 0));
        lamp.Barrier("Body", new Vector3(-0.17f, -Height, -0.32f), new Vector3(0.17f, 0.17f, -0.02f));
        lamp.Add<LineRenderer>(line =>
        {
            (line.StartWidth, line.EndWidth, line.Glow) = (0.018f, 0.018f, 4);
            (line.StartColour, line.EndColour) = (light, light);
        });
        var end = new SceneObject("End", lamp);
        end.Moving("Spot", Forms.Disc(0.05f, 0.006f, 16), glow, default, new Vector3(90, 0, 0));
        end.Group("Flare", new Vector3(0, 0, 0.04f)).Add<LensFlare>(flare => (flare.Colour, flare.Brightness) = (light, 0.25f));
        end.SetActive(false);
        var glowOnPlayer = lamp.Group("Glow on the player");
        glowOnPlayer.Shine(default, light, 2.2f, 4.5f, 0.3f).IsFixed = false;
        glowOnPlayer.SetActive(false);
        var sound = lamp.Add<AudioSource>(source => (source.Is3D, source.Loop, source.MaxDistance, source.Volume) = (true, true, 12, 0.6f));
        return lamp.Add<LightLaserController>(beam =>
        {
            (beam.particles, beam.impact, beam.m_audioSource, beam.laserSound) = (lit, end, sound, hum);
            beam.glowOnPlayer = glowOnPlayer;
        });
    }

    /// <summary>A lens on a post, looking along its z axis. Its targets are active while a beam rests on it.</summary>
    public static InterrupteurController Receiver(SceneObject parent, Vector3 at, float yaw, params SceneObject[] targets)
    {
        var place = parent.Group("Receiver", at + new Vector3(0, Height, 0), yaw);
        var facing = new Vector3(90, 0, 0);
        AddPost(place, 0);
        place.Detail("Plate", Forms.Disc(0.3f, 0.1f, 36), Palette.Casing, default, facing);
        // Dull: in the mirrors before it, a polished one would be a white ring.
        place.Detail("Rim", Forms.Ring(0.24f, 0.29f, 0.05f), Palette.WornBrass, new Vector3(0, 0, 0.01f), facing);
        var lens = new SceneObject("ButtonMesh", place) { LocalPosition = new Vector3(0, 0, 0.02f), LocalAngles = facing };
        lens.Add<MeshRenderer>(middle => (middle.Mesh, middle.Material) = (Forms.Disc(0.12f, 0.03f, 32), Palette.Steel));
        lens.Moving("CyanPlaneButton", Forms.Ring(0.15f, 0.17f, 0.03f), Palette.Cyan);
        lens.Moving("GreenPlaneButton", Forms.Ring(0.13f, 0.22f, 0.03f), Palette.Green);
        return MakeReceiver(place, 0.6f, targets);
    }

    /// <summary>A wide version, for mirrors that are carried.</summary>
    public static InterrupteurController WideReceiver(SceneObject parent, Vector3 at, float yaw, float width, params SceneObject[] targets)
    {
        var place = parent.Group("Receiver", at + new Vector3(0, Height, 0), yaw);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            AddPost(place, side * (width / 2 - 0.25f));
        place.Detail("Plate", Shapes.BevelledBox(width, 0.5f, 0.1f, 0.03f), Palette.Casing, new Vector3(0, 0, -0.05f));
        var lens = new SceneObject("ButtonMesh", place);
        lens.Add<MeshRenderer>(middle => (middle.Mesh, middle.Material) = (Shapes.BevelledBox(width - 0.1f, 0.3f, 0.03f, 0.01f), Palette.Steel));
        foreach (var edge in (ReadOnlySpan<int>)[-1, 1])
            place.Detail("Rim", Shapes.BevelledBox(width - 0.06f, 0.03f, 0.05f, 0.01f), Palette.Brass, new Vector3(0, edge * 0.18f, 0));
        lens.Moving("CyanPlaneButton", Shapes.Box(width - 0.2f, 0.02f, 0.04f), Palette.Cyan);
        lens.Moving("GreenPlaneButton", Shapes.Box(width - 0.2f, 0.16f, 0.04f), Palette.Green);
        return MakeReceiver(place, width, targets);
    }

    private static void AddPost(SceneObject place, float x) =>
        place.Detail("Post", Shapes.BevelledBox(0.16f, Height - 0.2f, 0.12f, 0.03f), Palette.Casing, new Vector3(x, -Height / 2 - 0.1f, -0.05f));

    /// <summary>Makes a thing a receiver for light, on its whole face.</summary>
    internal static InterrupteurController MakeReceiver(SceneObject place, float width, SceneObject[] targets, float height = 0.6f)
    {
        var receiver = Switches.Make(place, new Vector3(0, 0, -0.03f), new Vector3(width, height, 0.1f), targets);
        receiver.laserOnly = receiver.ignoreLaser = true;
        receiver.delayBetween = 0;
        return receiver;
    }

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Devices/{name}.ogg");
}
