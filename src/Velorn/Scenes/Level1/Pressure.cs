namespace Velorn.Scenes.Level1;

/// <summary>The boiler room's large pressure gauge, its pipes and its valves.</summary>
internal static class Pressure
{
    private const float Radius = 1.45f, Sweep = 135, Danger = 81;

    /// <summary>On a wall; it faces along its z axis. The needle moves slightly.</summary>
    public static void Gauge(SceneObject room, Vector3 at, float yaw)
    {
        var gauge = room.Group("Gauge", at, yaw);
        Vector3 flat = new(90, 0, 0);
        gauge.Detail("Case", Forms.Disc(Radius + 0.12f, 0.2f, 64), Palette.Casing, new(0, 0, 0.2f), flat);
        gauge.Detail("Face", Forms.Disc(Radius, 0.03f, 64), Palette.Bone, new(0, 0, 0.22f), flat);
        gauge.Detail("Rim", Forms.Ring(Radius - 0.03f, Radius + 0.09f, 0.1f, 64), Palette.Brass, new(0, 0, 0.23f), flat);
        MeshBuilder marks = new(), danger = new();
        for (var turn = -Sweep; turn <= Sweep; turn += 5.4f)
        {
            var isLong = MathF.Abs(MathF.IEEERemainder(turn, 27)) < 1;
            Bar(marks, turn, Radius * (isLong ? 0.72f : 0.8f), Radius * 0.88f, isLong ? 0.045f : 0.018f);
            if (turn >= Danger - 1 && turn < Sweep - 1)
                Bar(danger, turn + 2.7f, Radius * 0.9f, Radius * 0.95f, Radius * 0.088f);
        }
        gauge.Fine("Marks", marks.Build("Gauge marks", isMeasured: false), [Palette.Dark], new(0, 0, 0.222f));
        gauge.Fine("Danger", danger.Build("Gauge danger", isMeasured: false), [Palette.Vermilion], new(0, 0, 0.222f));
        var needle = gauge.Group("Needle", new(0, 0, 0.25f));
        needle.Moving("Hand", Shapes.BevelledBox(0.05f, Radius * 0.98f, 0.012f, 0.005f), Palette.Casing, new(0, Radius * 0.29f, 0));
        needle.Moving("Hub", Forms.Disc(0.11f, 0.03f, 28), Palette.Brass, new(0, 0, 0.02f), flat);
        needle.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Trembling", loops: true)
            .Turn("", (0, new(0, 0, 46)), (1.1f, new(0, 0, 51)), (1.7f, new(0, 0, 49)), (3.2f, new(0, 0, 56)), (3.9f, new(0, 0, 53)), (5.4f, new(0, 0, 46))));
        // A lamp of its own, on an arm over it.
        Pipes.Run(gauge, 0.03f, Palette.WornBrass, new(0, Radius + 0.5f, 0), new(0, Radius + 0.5f, 0.9f));
        gauge.Detail("Shade", Shapes.BevelledBox(0.7f, 0.09f, 0.16f, 0.02f), Palette.Brass, new(0, Radius + 0.46f, 0.95f), new(-30, 0, 0));
        gauge.Beam(new(0, Radius + 0.42f, 1.2f), new(0, -0.5f, 0.2f), Palette.AmberLight, 3.4f, 6, 100, 0.3f);

        // Clockwise as seen from before it.
        static void Bar(MeshBuilder build, float turn, float from, float to, float width)
        {
            var around = Angles.FromEuler(0, 0, turn);
            build.Add(Shapes.Box(width, to - from, 0.006f), Vector3.Transform(new Vector3(0, (from + to) / 2, 0), around), around);
        }
    }

    /// <summary>
    /// Two pipes along a wall that is seen from the south, and one down to the floor at each valve. They drive the blades, and a valve
    /// lets off the steam of those beside it.
    /// </summary>
    public static void Lines(SceneObject room, Vector3 start, float to, float floor, ScieScript[] blades, params ReadOnlySpan<float> valves)
    {
        const float Apart = 0.38f, Beside = 3;
        Pipes.Run(room, 0.11f, Palette.WornBrass, start, start with { X = to });
        Pipes.Run(room, 0.06f, Palette.Steel, start - new Vector3(0, Apart, 0), new(to, start.Y - Apart, start.Z));
        foreach (var x in valves)
        {
            Pipes.Run(room, 0.06f, Palette.WornBrass, start with { X = x }, new(x, floor, start.Z));
            var valve = Switches.Wheel(room, new(x, floor + 1.45f, start.Z), 180);
            SteamLetOff.Build(room, valve, new(x, floor + 1.75f, start.Z - 0.06f), [.. blades.Where(blade => MathF.Abs(blade.Object.LocalPosition.X - x) < Beside)]);
        }
    }
}
