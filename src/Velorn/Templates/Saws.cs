namespace Velorn.Templates;

/// <summary>A saw blade on a carriage in a slot of the floor. Blade and slot glow while it runs.</summary>
public static class Saws
{
    /// <summary>Too high to jump over.</summary>
    private const float Radius = 0.82f, Axle = 0.86f;

    private static readonly AudioClip running = AudioClip.Load("Sounds/Devices/Saw.ogg");
    private static readonly Mesh blade = Blade();

    /// <summary>A blade at that place, in the plane of its heading. It runs; set <c>activated</c> to false for one that does not.</summary>
    public static ScieScript Build(SceneObject parent, Vector3 at, float yaw = 0)
    {
        var saw = parent.Group("Saw", at, yaw);
        saw.Tag = "Scie";
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            saw.Moving("Cheek", Shapes.BevelledBox(0.035f, Axle + 0.1f, 0.16f, 0.012f), Palette.Casing, new Vector3(side * 0.075f, Axle / 2 - 0.02f, 0));
            saw.Moving("Nut", Forms.Disc(0.075f, 0.05f, 16), Palette.Brass, new Vector3(side * 0.12f, Axle, 0), new Vector3(0, 0, -90 * side));
        }
        var spinner = new SceneObject("Blade", saw) { LocalPosition = new Vector3(0, Axle, 0), LocalAngles = new Vector3(0, 0, 90) };
        spinner.Moving("Scie_ON", blade, [Palette.Steel, Palette.Brass, Palette.Dark, Palette.Vermilion]);
        spinner.Moving("Scie_OFF", blade, [Palette.Steel, Palette.Brass, Palette.Dark, Palette.Casing]);
        var spin = spinner.Add<RotationScie>();
        var body = saw.Group("Collision").Add<BoxCollider>(box => (box.Centre, box.Size) = (new(0, Axle, 0), new(0.2f, 2 * Radius, 1.5f * Radius)));
        var danger = saw.Add<BoxCollider>(box => (box.Centre, box.Size, box.IsTrigger) = (new(0, Axle, 0), new(0.24f, 1.9f * Radius, 1.7f * Radius), true));
        var sound = saw.Add<AudioSource>(source =>
            (source.Group, source.Is3D, source.Loop, source.MinDistance, source.MaxDistance, source.Volume) = (SoundGroup.Signals, true, true, 1.2f, 16, 0.8f));
        return saw.Add<ScieScript>(made =>
        {
            (made.activated, made.rotationScript, made.m_boxCollider, made.m_collision) = (true, spin, danger, body);
            (made.m_audioSource, made.scieSound) = (sound, running);
        });
    }

    /// <summary>
    /// Moves to another place on the floor, in its parent's axes, and back. Two saws that start at
    /// opposite ends are half a cycle apart.
    /// </summary>
    /// <param name="speed">Metres a second.</param>
    /// <param name="rest">Seconds at both ends.</param>
    public static ScieScript Runs(this ScieScript saw, Vector3 to, float speed, float rest)
    {
        var (room, from) = (saw.Object.Parent!, saw.Object.LocalPosition);
        var nodes = Paths.Round(room, rest, from, to);
        (saw.movingSaw, saw.movingSpeed, saw.currentWaypoint) = (true, speed, nodes[1].Object);
        saw.Object.LocalRotation = Angles.Look(to - from);
        AddSlot(room, from, to);
        return saw;
    }

    private static void AddSlot(SceneObject room, Vector3 from, Vector3 to)
    {
        var length = Vector3.Distance(from, to) + 1.1f * Radius;
        var slot = new SceneObject("Slot", room) { LocalPosition = (from + to) / 2, LocalRotation = Angles.Look(to - from) };
        slot.Detail("Gap", Shapes.Box(0.2f, 0.006f, length), Palette.Dark, new Vector3(0, 0.004f, 0));
        var line = Line(length + 0.1f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            slot.Detail("Rail", Shapes.BevelledBox(0.05f, 0.03f, length + 0.1f, 0.008f), Palette.Steel, new Vector3(side * 0.125f, 0.006f, 0));
            slot.Fine("Line", line, [Palette.Vermilion], new Vector3(side * 0.18f, 0.004f, 0), new(0, 90 - side * 90, 0));
        }
    }

    /// <summary>
    /// A line of light beside a rail. From afar, aslant, it would be thinner than a pixel and half hidden by the rail: there it is wider,
    /// and as high as that.
    /// </summary>
    private static Mesh Line(float length) => new MeshBuilder().From(Seen.Near).Add(Shapes.Box(0.025f, 0.012f, length), default)
        .From(Seen.Afar, off: 0.012f).Rectangle(new(-0.03f, 0.017f, length / 2), new(0.075f, 0, 0), new(0, 0, -length)).Build("Saw line", isMeasured: false);

    /// <summary>A toothed disc around the y axis: steel, its brass hub, dark slots that show it spin, and a line of light.</summary>
    private static Mesh Blade()
    {
        const int Teeth = 22;
        const float Half = 0.014f, Root = Radius * 0.87f;
        var build = new MeshBuilder();
        Vector3 At(float turns, float radius, float y)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * turns / Teeth);
            return new Vector3(sin * radius, y, cos * radius);
        }
        Span<Vector3> top = stackalloc Vector3[Teeth], bottom = stackalloc Vector3[Teeth];
        for (var i = 0; i < Teeth; i++)
            (top[i], bottom[Teeth - 1 - i]) = (At(i, Root, Half), At(i, Root, -Half));
        build.Polygon(top).Polygon(bottom);
        for (var i = 0; i < Teeth; i++)
        {
            // The teeth lean forwards.
            var (a, tip, b) = ((i, Root), (i + 0.85f, Radius), (i + 1, Root));
            build.Polygon(Corner(a, Half), Corner(tip, Half), Corner(b, Half));
            build.Polygon(Corner(b, -Half), Corner(tip, -Half), Corner(a, -Half));
            foreach (var (from, to) in (ReadOnlySpan<((float, float), (float, float))>)[(a, tip), (tip, b)])
                build.Polygon(Corner(to, Half), Corner(from, Half), Corner(from, -Half), Corner(to, -Half));
        }
        build.NextPart().Add(Forms.Ring(0.02f, 0.17f, 0.05f, 24), default);
        for (var i = 0; i < 6; i++)
            build.Add(Shapes.Cylinder(0.016f, 0.066f, 6), At(i * Teeth / 6f, 0.125f, 0));
        build.NextPart();
        for (var i = 0; i < 5; i++)
        {
            var turn = i * 360 / 5f;
            build.Add(Shapes.Box(0.035f, Half * 2 + 0.004f, 0.3f), Vector3.Transform(new Vector3(0.05f, 0, 0.42f), Angles.FromEuler(0, turn, 0)), Angles.FromEuler(0, turn + 24, 0));
        }
        build.NextPart().Add(Forms.Ring(Root - 0.055f, Root - 0.02f, Half * 2 + 0.006f, 44), default);
        return build.Build("Saw blade", isMeasured: false);

        Vector3 Corner((float Turns, float Radius) point, float y) => At(point.Turns, point.Radius, y);
    }
}
