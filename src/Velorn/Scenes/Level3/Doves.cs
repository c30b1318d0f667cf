namespace Velorn.Scenes.Level3;

/// <summary>
/// Birds that sit together on a roof and fly up before whoever comes near. They are back when he has gone. Whoever wakes up among
/// them finds the place empty: they would fly into his face.
/// </summary>
internal sealed class Doves : Component
{
    /// <summary>How near one may come, how far away they come back, and how long they are seen.</summary>
    private const float Shy = 7, Calm = 32, Flight = 7;

    private static readonly Material pale = Feathers("Pale dove", "DCD6CC"), grey = Feathers("Grey dove", "8D97A6"), dark = Feathers("Dark feathers", "4C5868");
    private static readonly Mesh body = Body();

    private readonly List<Dove> flock = [];
    private AudioSource wings = null!;
    private Vector3 way;
    private float flown = -1;

    /// <summary>How far away he was in the last frame.</summary>
    private float before = float.MaxValue;

    /// <summary>Nobody comes that much nearer in a frame, unless he wakes up there.</summary>
    private const float Leap = 4;

    private sealed record Dove(SceneObject Bird, SceneObject[] Wings, Vector3 Seat, float Yaw, float Later, float Aside);

    /// <param name="at">The middle of the place where they sit.</param>
    public static void Build(SceneObject roof, Vector3 at, int count, int seed)
    {
        var place = roof.Group("Doves", at);
        var doves = place.Add<Doves>();
        for (var i = 0; i < count; i++)
        {
            float Chance(int of) => TileNoise.Hash(i, seed, of);
            var (sin, cos) = MathF.SinCos(i * 2.4f + Chance(1));
            var (seat, yaw) = (new Vector3(sin, 0, cos) * (0.35f + 0.42f * MathF.Sqrt(i)), 360 * Chance(2));
            var bird = place.Group("Dove", seat, yaw);
            bird.LocalScale = new(0.9f + 0.25f * Chance(3));
            bird.Fine("Body", body, [i % 3 == 0 ? pale : grey, dark], new(0, 0.13f, 0)).CastsShadow();
            doves.flock.Add(new(bird, Birds.AddWings(bird), seat, yaw, 0.5f * Chance(4), 70 * (Chance(5) - 0.5f)));
        }
        doves.wings = place.Add<AudioSource>(source => (source.Clip, source.Is3D, source.MaxDistance) = (AudioClip.Load("Sounds/Ambience/Doves.ogg"), true, 30));
        place.IsSeenWithin(60);
        doves.Sit();
    }

    /// <summary>Upright, with a small head, and with darker wings and tail.</summary>
    private static Mesh Body()
    {
        var leaning = Angles.FromEuler(52, 0, 0);
        var build = new MeshBuilder()
            .Add(Forms.TurnedCurve("Trunk", 12, new(0.001f, 0.17f), new(0.04f, 0.14f), new(0.078f, 0.05f), new(0.07f, -0.05f), new(0.001f, -0.15f)), default, leaning)
            .Add(Shapes.Sphere(0.04f, 10), new(0, 0.14f, 0.13f));
        build.NextPart().Add(Shapes.Box(0.07f, 0.17f, 0.012f), new(0, -0.09f, -0.17f), Angles.FromEuler(64, 0, 0)).Add(Shapes.Box(0.012f, 0.012f, 0.035f), new(0, 0.135f, 0.18f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Forms.TurnedCurve("Folded wing", 8, new(0.001f, 0.1f), new(0.035f, 0.04f), new(0.03f, -0.07f), new(0.001f, -0.2f)), new(side * 0.052f, 0.01f, -0.03f), leaning);
        return build.Build("Dove", isMeasured: false);
    }

    private static Material Feathers(string name, string colour) => new(name) { Colour = Palette.Hex(colour), Smoothness = 0.2f };

    protected override void OnFrame()
    {
        if (Controls.Instance is not { } player || !player.Exists())
            return;
        var away = Object.Position - player.Object.Position;
        var isThereAtOnce = before - away.Length() > Leap;
        before = away.Length();
        if (flown < 0 && away.Length() < Shy && isThereAtOnce)
        {
            flown = Flight + 2;
            flock.ForEach(static dove => dove.Bird.SetActive(false));
        }
        else if (flown < 0 && away.Length() < Shy)
        {
            (flown, way) = (0, Vector3.Normalize(away with { Y = 0 } + new Vector3(0, 0, 0.01f)));
            wings.Play();
        }
        else if (flown > Flight && away.Length() > Calm)
            Sit();
        if (flown < 0 || flown > Flight + 1)
            return;
        flown += Time.Delta;
        foreach (var dove in flock)
            Fly(dove, flown - dove.Later);
    }

    private void Sit()
    {
        flown = -1;
        foreach (var dove in flock)
        {
            (dove.Bird.LocalPosition, dove.Bird.LocalAngles) = (dove.Seat, new(0, dove.Yaw, 0));
            dove.Bird.SetActive(true);
            Array.ForEach(dove.Wings, static wing => wing.SetActive(false));
        }
    }

    /// <summary>Steeply at first, then on and on in a wide bend.</summary>
    private void Fly(Dove dove, float seconds)
    {
        if (seconds < 0)
            return;
        if (seconds > Flight)
        {
            dove.Bird.SetActive(false);
            return;
        }
        var heading = MathF.Atan2(way.X, way.Z) * Angles.ToDegrees + dove.Aside + 9 * seconds;
        var (sin, cos) = MathF.SinCos(heading * Angles.ToRadians);
        var far = 2.2f * seconds + 0.7f * seconds * seconds;
        dove.Bird.LocalPosition = dove.Seat + new Vector3(sin * far, 3.4f * seconds - 0.16f * seconds * seconds, cos * far);
        // Their shape sits upright. In the air it lies flat.
        dove.Bird.LocalAngles = new(12 + 3 * seconds, heading, 0);
        // Fast beats that become slower.
        var beat = 34 * MathF.Sin(MathF.Tau * (8 * seconds - 0.35f * seconds * seconds) + dove.Aside) + 8;
        for (var side = 0; side < 2; side++)
        {
            dove.Wings[side].SetActive(true);
            dove.Wings[side].LocalAngles = new(0, side == 0 ? 180 : 0, beat);
        }
    }
}
