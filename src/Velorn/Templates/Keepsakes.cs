namespace Velorn.Templates;

/// <summary>Things of the story that are carried and then turn into something else.</summary>
public static class Keepsakes
{
    private const float LogLength = 1.1f, LogRadius = 0.2f;

    public const string FlowerName = "Flower";

    private const string Done = "Done";

    /// <summary>The height of a desk's middle.</summary>
    public const float DeskHeight = 0.82f;

    /// <summary>The log.</summary>
    public static BlocScript Log(SceneObject parent, Vector3 at)
    {
        var log = Cubes.Build(parent, at);
        (log.Object.Name, log.isLog) = ("Log", true);
        log.Object.LocalPosition = at + new Vector3(0, LogRadius, 0);
        log.Object.LocalRotation = Angles.FromEuler(0, 32, 0) * Angles.FromEuler(0, 0, 90);
        log.m_boxCollider!.Size = new Vector3(2 * LogRadius, LogLength, 2 * LogRadius);
        log.normalLightColor = Palette.AmberLight;
        var shown = log.m_defaultObject!.Get<MeshRenderer>()!;
        (shown.Mesh, shown.Materials) = (logShape, [Natural.Bark, Natural.Wood]);
        log.m_transparentObject!.Get<MeshRenderer>()!.Mesh = Shapes.Cylinder(LogRadius, LogLength, 14);
        // Once around it.
        log.transparentMaterial!.TextureScale = new Vector2(1 / (MathF.Tau * LogRadius), 1 / LogLength);
        return log;
    }

    /// <summary>A log without any function.</summary>
    public static void LogFigure(SceneObject parent, Vector3 at) =>
        parent.Detail("Log", logShape, [Natural.Bark, Natural.Wood], at + new Vector3(0, LogRadius, 0), new(0, 12, 90));

    /// <summary>
    /// The desk into which such a thing turns. It is an original to be copied; its button is disabled until an event
    /// enables it. Its front is at the negative z side.
    /// </summary>
    public static SceneObject Desk(SceneObject parent, Material body)
    {
        var desk = parent.Group("Pupitre pattern");
        var foot = desk.Moving("Foot", Shapes.BevelledBox(0.5f, 0.08f, 0.4f, 0.02f), body, new Vector3(0, 0.04f - DeskHeight, 0));
        desk.Moving("Post", Shapes.BevelledBox(0.24f, DeskHeight, 0.18f, 0.03f), body, new Vector3(0, -DeskHeight / 2, 0));
        var lean = new Vector3(-24, 0, 0);
        desk.Moving("Top", Shapes.BevelledBox(0.72f, 0.08f, 0.5f, 0.025f), body, new Vector3(0, 0.06f, 0), lean);
        desk.Moving("Rim", Forms.Ring(0.15f, 0.18f, 0.04f, 40), Palette.Brass, Raised(0.05f), lean);
        // The code shows one of these by name.
        var button = desk.Group("Desk", Raised(0.06f));
        button.LocalAngles = lean;
        button.Moving("Red_btn", Forms.Disc(0.14f, 0.06f, 36), Palette.Cyan, new Vector3(0, 0.03f, 0)).Get<MeshRenderer>()!.Enabled = false;
        button.Moving("Black_btn", Forms.Disc(0.14f, 0.06f, 36), Palette.Casing, new Vector3(0, 0.02f, 0));
        // Its door is open, and there is nothing left to press.
        button.Moving(Done, Forms.Disc(0.14f, 0.06f, 36), Palette.Green, new Vector3(0, 0.025f, 0)).SetActive(false);
        desk.Barrier("Stand", new Vector3(-0.3f, -DeskHeight, -0.2f), new Vector3(0.3f, -0.05f, 0.2f));
        var press = Switches.Make(desk, new Vector3(0, 0.06f, 0), new Vector3(0.72f, 0.2f, 0.5f), []);
        // Pressed before it works, it goes down all the same, the desk lights up red twice, and goes out with a dull sound. Everybody
        // tries it.
        var refusal = desk.Group("Refusal", Raised(0));
        refusal.LocalAngles = lean;
        // Well over its top's sides and below it, for whoever stands behind it.
        refusal.Moving("Glow", Shapes.BevelledBox(0.77f, 0.125f, 0.55f, 0.025f), refused, new Vector3(0, -0.0175f, 0));
        refusal.Shine(new Vector3(0, 0.6f, -0.3f), Palette.VermilionLight, 6, 4, 0.2f).IsFixed = false;
        refusal.SetActive(false);
        var dull = desk.Group("Dull").Add<AudioSource>(sound => (sound.Clip, sound.Is3D, sound.MaxDistance) = (AudioClip.Load("Sounds/Devices/LampOff.ogg"), true, 14));
        desk.Add<ClipPlayer>().Add(new AnimationClip("Refuse")
            .Move("Desk", (0, Raised(0.06f)), (0.08f, Raised(0.035f)), (0.5f, Raised(0.035f)), (0.75f, Raised(0.06f)))
            .Show("Refusal", (0, true), (0.5f, false), (0.62f, true), (1.5f, false)));
        press.onPressedInVain.Add(desk.Get<ClipPlayer>()!, nameof(ClipPlayer.Play)).Add(desk.Get<AudioSource>()!, nameof(AudioSource.Play)).Add(dull, nameof(AudioSource.Play));
        (press.canBeUsed, press.usableOnce, press.m_ignoreMaterialsSystem, press.ignoreColorPlane) = (false, true, true, true);
        press.m_pointLight!.IsFixed = false;
        // Otherwise each part would add a shadow on the floor.
        foreach (var part in desk.GetAllInChildren<MeshRenderer>(includeInactive: true))
            part.CastsShadows = part.Object == foot;
        desk.SetActive(false);
        return desk;

        Vector3 Raised(float height) => new Vector3(0, 0.06f, 0) + Vector3.Transform(new Vector3(0, height, 0), Angles.FromEuler(lean));
    }

    /// <summary>Unlit: beside warm wood, a lamp's red would look like one more amber.</summary>
    private static readonly Material refused = new("Refusal") { Shading = Shading.Unlit, Colour = Palette.Hex("C40A06") };

    /// <summary>Shows that a desk has done its work.</summary>
    public static void LeaveDone(SceneObject desk) => desk.FindChild("Desk/" + Done)!.SetActive(true);

    /// <summary>Shows where such a thing is to be put down: a dark shape with a glowing edge.</summary>
    /// <param name="place">The volume in which it counts, one metre high.</param>
    public static SceneObject Mark(SceneObject place, string name, Vector3 shape)
    {
        var mark = place.Group(name, new(0, -0.496f, 0));
        var edge = new Vector2(shape.X + 0.1f, shape.Z + 0.1f);
        mark.Fine("Shape", Shapes.Box(shape), [Palette.Dark]);
        mark.Fine("Line", Frame(edge, 0.035f), [Palette.Cyan]);
        mark.Fine("Refusal", Frame(edge, 0.09f), [Palette.Vermilion]).SetActive(false);
        mark.Fine("Call", Frame(edge + new Vector2(0.3f), 0.09f), [Palette.Cyan]).SetActive(false);
        mark.Shine(new(0, 0.4f, 0), Palette.CyanLight, 0.35f, 2.2f, 0.3f).IsFixed = false;
        mark.Add<AudioSource>(voice => (voice.Clip, voice.Is3D, voice.MaxDistance) = (refusal, true, 20));
        mark.Add<ClipPlayer>().Add(calls);
        return mark;
    }

    /// <summary>What lies on the one mark but belongs on the other: as long as it does, the one is red, and the other calls.</summary>
    public static void SendsOn(this ObjectDropArea area, SceneObject mark, SceneObject other)
    {
        area.onWrongObject.Add(mark.Get<AudioSource>()!, nameof(AudioSource.Play)).Add(other.Get<ClipPlayer>()!, nameof(ClipPlayer.Play));
        area.onWrongObject.Listen(() => Refuse(true));
        area.onWrongObjectTaken.Add(other.Get<ClipPlayer>()!, nameof(ClipPlayer.Stop)).Add(other.FindChild("Call")!, nameof(SceneObject.SetActive), false);
        area.onWrongObjectTaken.Listen(() => Refuse(false));

        void Refuse(bool isWrong)
        {
            mark.FindChild("Refusal")!.SetActive(isWrong);
            mark.FindChild("Line")!.SetActive(!isWrong);
        }
    }

    private static readonly AudioClip refusal = AudioClip.Load("Sounds/Interface/NoticeBad.ogg");

    private static readonly AnimationClip calls = new AnimationClip("Call", 1.2f, loops: true).Show("Call", (0, false), (0.6f, true));

    private static Mesh Frame(Vector2 size, float line)
    {
        var build = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            build.Box(new(0, 0, side * size.Y / 2), new(size.X + line, 0.014f, line));
            build.Box(new(side * size.X / 2, 0, 0), new(line, 0.014f, size.Y));
        }
        return build.Build("Frame", isMeasured: false);
    }

    /// <summary>The flower that grows where the player looks. Its button opens the curtain.</summary>
    public static void Flower(SceneObject flower)
    {
        const float Height = 0.5f;
        flower.Name = FlowerName;
        flower.Moving("Stem", Forms.Tube(0.012f, default, new(0.03f, 0.22f, 0), new(0, Height, 0)), Natural.Grass);
        for (var i = 0; i < 3; i++)
            flower.Moving("Leaf", leaf, Natural.Grass, new Vector3(0, 0.08f + 0.06f * i, 0), new Vector3(-38, i * 130, 0));
        // Every other one stands up: from afar one sees it from the side, where flat ones would be too thin.
        for (var i = 0; i < 12; i++)
            flower.Moving("Petal", leaf, Palette.Bone, new Vector3(0, Height, 0), new Vector3(i % 2 == 0 ? -14 : -46, i * 30, 0));
        var heart = new SceneObject("ButtonMesh", flower) { LocalPosition = new Vector3(0, Height + 0.015f, 0) };
        heart.Add<MeshRenderer>(cap => (cap.Mesh, cap.Material) = (Forms.Disc(0.05f, 0.03f, 28), Natural.Pollen));
        foreach (var (name, glow) in (ReadOnlySpan<(string, Material)>)[("CyanPlaneButton", Palette.Cyan), ("GreenPlaneButton", Palette.Green)])
            heart.Moving(name, Forms.Ring(0.052f, 0.07f, 0.02f, 32), glow);
        // All of the flower counts as the switch.
        var press = Switches.Make(flower, new Vector3(0, Height / 2, 0), new Vector3(0.3f, Height + 0.2f, 0.3f), []);
        (press.canBeUsed, press.usableOnce, press.prompt) = (false, true, "Touch");
        // One walks over a flower.
        (flower.Get<BoxCollider>()!.IsTrigger, press.isUsedFromAllSides) = (true, true);
        press.m_pointLight!.IsFixed = false;
        flower.CastNoShadows();
        var glimmer = flower.Group("Glimmer");
        glimmer.LocalAngles = new(-90, 0, 0);
        glimmer.Add<ParticleSystem>(specks => Rise(specks, 10));
        glimmer.Shine(new(0, 0, 0.8f), Palette.Hex("F0F0A0"), 1.6f, 2.6f, 0.2f).IsFixed = false;
        glimmer.SetActive(false);
        flower.Add<FlowerController>(made => (made.glimmer, made.song) = (glimmer, flower.Group("Song").Add<AudioSource>(song =>
            (song.Clip, song.Group, song.Is3D, song.MaxDistance) = (AudioClip.Load("Sounds/Tune/Beginning.ogg"), SoundGroup.Signals, true, 30))));
    }

    /// <summary>What rises from the ground where the flower wants to grow.</summary>
    public static void FlowerCall(SceneObject call)
    {
        call.LocalAngles = new(-90, 0, 0);
        call.Add<ParticleSystem>(specks =>
        {
            Rise(specks, 16);
            specks.PlaysAtStart = false;
        });
        call.Add<AudioSource>(rustle => (rustle.Clip, rustle.Is3D, rustle.MaxDistance, rustle.Volume) = (AudioClip.Load("Sounds/Steps/GrassStep2.ogg"), true, 10, 0.7f));
        call.Add<FlowerCall>();
    }

    /// <summary>Upwards along the z axis.</summary>
    private static void Rise(ParticleSystem specks, float rate)
    {
        (specks.Area, specks.Rate, specks.Capacity, specks.Lifetime) = (new(0.6f, 0.6f, 0), rate, 70, new(2.6f, 3.8f));
        (specks.Speed, specks.Spread, specks.Drag) = (new(0.6f, 0.95f), 10, 0.1f);
        (specks.StartSize, specks.EndSize) = (0.055f, 0.035f);
        (specks.StartColour, specks.EndColour) = (Palette.Hex("F0F0A0") * 1.7f, Palette.Hex("C8E070").WithAlpha(0));
    }

    private static readonly Mesh logShape = LogShape(), leaf = Leaf();

    private static Mesh LogShape()
    {
        const float Half = LogLength / 2, Edge = LogRadius - 0.03f;
        var build = new MeshBuilder().Add(Forms.Turned("Bark", 22, new(Edge, Half), new(LogRadius, Half - 0.02f), new(LogRadius, 0.02f - Half), new(Edge, -Half)), default);
        // Where branches were.
        foreach (var (up, turn) in (ReadOnlySpan<(float, float)>)[(0.2f, 25), (-0.16f, 150)])
        {
            var way = Angles.FromEuler(0, turn, 0) * Angles.FromEuler(58, 0, 0);
            build.Add(Forms.Turned("Stub", 10, new(0.001f, 0.3f), new(0.04f, 0.29f), new(0.055f, 0)), new(0, up, 0), way);
        }
        build.NextPart();
        build.Add(Forms.Turned("Ends", 22, new(0.001f, Half), new(Edge, Half)), default);
        build.Add(Forms.Turned("Ends", 22, new(Edge, -Half), new(0.001f, -Half)), default);
        return build.Build("Log");
    }

    /// <summary>Lies along z from its foot at zero, and bends a little upwards. Seen from both sides.</summary>
    private static Mesh Leaf()
    {
        const float Length = 0.17f, Width = 0.035f;
        var build = new MeshBuilder();
        Vector3 tip = new(0, 0.02f, Length), left = new(-Width, 0.03f, Length * 0.6f), right = left with { X = Width };
        build.Polygon(default, left, tip, right);
        build.Polygon(default, right, tip, left);
        return build.Build("Leaf", isMeasured: false);
    }
}
