namespace Velorn.Templates;

/// <summary>Teleporters: gates with a field of light.</summary>
public static class Teleporters
{
    private const float Radius = 1.05f, Middle = 1.12f;

    private static readonly AudioClip take = Sound("Teleport"), on = Sound("FieldOn"), off = Sound("FieldOff");

    private static readonly Mesh cover = Cover();

    /// <summary>Its back: ribs from a hub to the ring.</summary>
    private static Mesh Cover()
    {
        const int Ribs = 8;
        var facing = Angles.FromEuler(-90, 0, 0);
        var build = new MeshBuilder().Add(Forms.Disc(Radius + 0.02f, 0.02f, 56), new(0, 0, -0.012f), facing).NextPart();
        for (var i = 0; i < Ribs; i++)
        {
            var turn = Angles.FromEuler(0, 0, i * 360f / Ribs);
            build.Add(Shapes.BevelledBox(0.08f, Radius, 0.04f, 0.01f), Vector3.Transform(new Vector3(0, Radius / 2, -0.03f), turn), turn);
        }
        build.NextPart().Add(Forms.Disc(0.2f, 0.06f, 32), new(0, 0, -0.07f), facing).Add(Forms.Ring(0.62f, 0.66f, 0.03f, 48), new(0, 0, -0.04f), facing);
        return build.Build("Teleporter's back", isMeasured: false);
    }

    /// <summary>Its middle is on the floor. It is entered against its z axis and left along it.</summary>
    public static TeleporterController Gate(SceneObject parent, Vector3 at, float yaw)
    {
        var gate = parent.Group("Teleporter", at, yaw);
        gate.Tag = "Teleporter";
        var facing = new Vector3(90, 0, 0);
        gate.Detail("Ring", Forms.Ring(Radius, Radius + 0.16f, 0.26f, 56), Palette.Casing, new Vector3(0, Middle, 0), facing);
        gate.Detail("Edge", Forms.Ring(Radius - 0.01f, Radius + 0.03f, 0.3f, 56), Palette.Brass, new Vector3(0, Middle, 0), facing);
        gate.Detail("Back", Forms.Disc(Radius + 0.02f, 0.05f, 56), Palette.Dark, new Vector3(0, Middle, -0.08f), facing);
        gate.Fine("Cover", cover, [Palette.Casing, Palette.Steel, Palette.Brass], new Vector3(0, Middle, -0.125f));
        gate.Block("Foot", new Vector3(-0.8f, 0, -0.2f), new Vector3(0.8f, 0.1f, 0.2f), Palette.Casing, 0.03f);
        gate.Barrier("Stop", new Vector3(-Radius, 0, -0.3f), new Vector3(Radius, 2 * Middle, -0.1f));
        gate.Fine("Shutter", shutter, [Palette.Steel], new Vector3(0, Middle, -0.045f));
        var entrance = gate.Add<BoxCollider>(area => (area.Centre, area.Size, area.IsTrigger) = (new Vector3(0, Middle, 0.12f), new Vector3(1.3f, 1.8f, 0.4f), true));

        var fx = gate.Group("FX");
        // Grouped around the gate's middle, from which the field grows.
        var field = fx.Group("ForceField", new Vector3(0, Middle, 0));
        foreach (var (speed, depth) in (ReadOnlySpan<(float, float)>)[(14, 0), (-9, 0.05f)])
        {
            var layer = field.Fine("Layer", Shapes.Panel(2 * Radius, 2 * Radius), [swirl], new Vector3(0, 0, depth));
            layer.Add<Rotate>(turning => (turning.world, turning.speed) = (false, new Vector3(0, 0, speed)));
        }
        field.Shine(new Vector3(0, 0, 0.6f), Palette.CyanLight, 0.8f, 4, 0.8f).IsFixed = false;
        field.Add<ClipPlayer>().Add(new AnimationClip("TeleporterActivation").Scale("", (0, new Vector3(0.001f)), (0.25f, Vector3.One)));

        gate.Group("Spawn");
        var sound = gate.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 20));
        return gate.Add<TeleporterController>(made =>
        {
            (made.m_audioSource, made.tpSound, made.onSound, made.offSound) = (sound, take, on, off);
            made.rotationY = true;
            // Whoever stands in it when it comes on is noticed again.
            made.objectsCollider = entrance;
        });
    }

    /// <summary>Leads to the other gate.</summary>
    public static TeleporterController LeadsTo(this TeleporterController gate, TeleporterController other)
    {
        var arrival = gate.Object.FindChild("Spawn")!;
        arrival.Position = other.Object.ToWorld(new Vector3(0, PlayerTemplate.Height / 2 + 0.02f, 1.1f));
        arrival.Rotation = other.Object.Rotation;
        return gate;
    }

    /// <summary>The blades behind the field, seen while it is off.</summary>
    private static readonly Mesh shutter = Shutter();

    private static Mesh Shutter()
    {
        const int Blades = 9;
        var build = new MeshBuilder();
        for (var i = 0; i < Blades; i++)
        {
            var turn = Angles.FromEuler(0, 0, i * 360f / Blades);
            build.Add(Shapes.Box(0.022f, 0.98f, 0.012f), Vector3.Transform(new Vector3(0.2f, 0.5f, 0), turn), turn);
        }
        return build.Build("Shutter", isMeasured: false);
    }

    /// <summary>Threads of light that wind into the middle.</summary>
    private static readonly Material swirl = new("Force field")
    {
        Shading = Shading.Glow,
        Colour = Palette.CyanLight * 0.55f,
        IsTwoSided = true,
        TextureScale = new Vector2(0.5f / Radius),
        Texture = Surfaces.Make("Force field", (u, v) =>
        {
            float x = 2 * u - 1, y = 2 * v - 1;
            var far = MathF.Sqrt(x * x + y * y);
            var thread = MathF.Pow(0.5f + 0.5f * MathF.Cos(11 * MathF.Atan2(y, x) + 16 * MathF.Sqrt(far)), 3);
            var inside = 1 - Smoothing.SmoothStep(0.9f, 1, far);
            return new SurfacePoint((0.1f + 0.7f * thread * far + 0.6f * MathF.Exp(-9 * far)) * inside, 0, 1);
        }).Colour,
    };

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Devices/{name}.ogg");
}
