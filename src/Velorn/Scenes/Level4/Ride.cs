/*
 * Builds a train ride of 14.2 seconds as a shot with its own scenery, set apart from the level.
 * Path makes its clip: the eye rides behind a window for 7 seconds, then the view jumps above the
 * line, where the train itself is seen. The Add methods fill the groups Outside and Eye, and the
 * clip finds its targets by the names of such groups, so a group and its path must be renamed
 * together. The scenery shares one z axis along the track, on which the tunnel ends at TunnelEnd.
 */
namespace Velorn.Scenes.Level4;

/// <summary>The cinematic of the train ride, first from inside, then from above.</summary>
internal static class Ride
{
    /// <summary>
    /// From z = -38 at 9.5 metres a second, the eye leaves the tunnel at z = -9 after 29 / 9.5,
    /// about 3.05 s, and would be at z = 28.5 at the cut.
    /// </summary>
    private const float Time = 14.2f, Cut = 7, Speed = 9.5f, Start = -38, TunnelEnd = -9;

    /// <summary>The size of the carriage's window.</summary>
    private static readonly Vector2 pane = new(2.45f, 1.36f);

    private static readonly Vector3 place = new(-500, 0, 0);

    public static KineScript Build(SceneObject level)
    {
        var clip = Path();
        var ride = level.Shot(clip, made => made.hasTransition = false);
        ride.Object.LocalPosition = place;
        var outside = ride.Object.Group("Outside");
        City.Build(outside, default, 0, 0, City.AfterRide).PlaysOnEnable = true;
        AddViaduct(outside);
        AddTunnel(outside);
        AddTrain(outside);

        var eye = ride.Object.Group("Eye");
        ride.cam = eye.Add<Camera>(camera => camera.Enabled = false);
        ride.audioListener = eye.Add<AudioListener>(ears => ears.Enabled = false);
        AddWindow(eye);
        AddRain(eye);
        var hum = ride.Object.Group("Wheels").Add<AudioSource>(source =>
            (source.Clip, source.Loop, source.PlaysOnEnable, source.Volume) = (AudioClip.Load("Sounds/Devices/Ride.ogg"), true, true, 0.35f));
        hum.Pitch = 0.8f;
        // The dialogue hangs on the level and not on the ride, and is set for 5 s, two seconds
        // before the cut.
        var words = level.Group("Words of the ride");
        words.Add<DialogController>(said => said.dialogToActivate = ["Ride1", "Ride2"]);
        return ride.At(5, words);
    }

    private static AnimationClip Path()
    {
        // First from the seat: ahead, then out of the window. Then from above, along the train's way.
        var keys = new List<(float, Vector3, Vector3)>();
        for (var t = 0f; t < Cut; t += 0.5f)
        {
            var eye = new Vector3(-0.4f, 2.2f, Start + t * Speed);
            keys.Add((t, eye, eye + new Vector3(-1.5f + 0.08f * t, 0.1f + 0.02f * t, 1 + 0.1f * t)));
        }
        // The loop's last key is at 6.5 s. This one carries the eye and its target on for 0.49 s
        // at the same speed, to z = 28.405, so that only 0.01 s is left for the jump and it looks
        // like a cut, not a flight.
        keys.Add((Cut - 0.01f, keys[^1].Item2 + new Vector3(0, 0, 0.49f * Speed), keys[^1].Item3 + new Vector3(0, 0, 0.49f * Speed)));
        keys.Add((Cut, new(13, 9, 6), new(-2, 1, 48)));
        keys.Add((Cut + 3.5f, new(10, 21, 2), new(-2, 4, 80)));
        keys.Add((Time, new(2, 36, -6), new(0, 9, 150)));
        // The train keeps the eye's speed, so at the cut it is where the eye has just been. Until
        // then it is hidden, because the eye would sit inside its first carriage.
        return Shots.PathOf("Ride", "Eye", [.. keys]).Show("Eye/Window", (0, true), (Cut, false))
            .Move("Outside/Train", AnimationClip.Curves(Curve.Linear, (0, new(0, 0, Start)), (Time, new(0, 0, Start + Time * Speed))))
            .Show("Outside/Train", (0, false), (Cut, true))
            .Show("Eye/Rain", (0, false), ((TunnelEnd - Start) / Speed, true));
    }

    /// <summary>A bridge through the valley on thin pillars.</summary>
    private static void AddViaduct(SceneObject outside)
    {
        const float Wide = 3.4f;
        // The deck's top is at height 0. It runs from z = -40, just behind Start, to 20 metres
        // beyond City.Length.
        var build = new MeshBuilder().Box(new(0, -0.6f, City.Length / 2 - 10), new(Wide, 1.2f, City.Length + 60));
        for (var z = -6f; z < City.Length; z += 14)
        {
            build.Box(new(0, -26, z), new(1.8f, 50, 1.5f));
            build.Box(new(0, -2.2f, z), new(2.6f, 2, 3.4f));
        }
        // What follows takes the second material, rails.
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            build.Box(new(side * 0.75f, 0.06f, City.Length / 2 - 10), new(0.09f, 0.12f, City.Length + 60));
            build.Box(new(side * (Wide / 2 - 0.08f), 0.2f, City.Length / 2 - 10), new(0.16f, 0.4f, City.Length + 60));
        }
        for (var z = Start; z < City.Length; z += 1.2f)
            build.Box(new(0, 0.03f, z), new(2.2f, 0.1f, 0.34f));
        outside.Fine("Viaduct", build.Build("Viaduct", isMeasured: false), [stone, rails]);
        var lamps = new MeshBuilder();
        // The first pillar is at z = -6 and the step is the same, so the lamps come midway between
        // pillars.
        for (var z = 1f; z < City.Length; z += 14)
            lamps.Box(new(Wide / 2, 0.5f, z), new(0.14f, 0.14f, 0.14f)).Box(new(-Wide / 2, 0.5f, z), new(0.14f, 0.14f, 0.14f));
        outside.Fine("Viaduct lamps", lamps.Build("Viaduct lamps", isMeasured: false), [Palette.Amber]);
    }

    private static void AddTunnel(SceneObject outside)
    {
        var mouth = outside.Group("Tunnel");
        const float Half = 2.6f, High = 5;
        // The 14 metres more take the tunnel back to z = -52, so that there is rock behind the
        // eye's starting point, too.
        var length = TunnelEnd - Start + 14;
        var middle = TunnelEnd - length / 2;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mouth.Fine("Wall", Shapes.Box(0.6f, High + 2, length), [rock], new(side * (Half + 0.3f), High / 2, middle));
        mouth.Fine("Vault", Shapes.Box(2 * Half + 1.2f, 0.6f, length), [rock], new(0, High + 0.9f, middle));
        // They are on the left wall, to which the eye looks, and pass it about every half second.
        for (var z = Start - 8; z < TunnelEnd - 2; z += 5)
            mouth.Fine("Tunnel lamp", Shapes.BevelledBox(0.06f, 0.5f, 0.2f, 0.02f), [Palette.Amber], new(-Half + 0.02f, 2.5f, z));
        // The hill with the tunnel.
        mouth.Fine("Hill", Shapes.Box(190, 110, 4), [rock], new(-95 - Half, 0, TunnelEnd - 2));
        // The inner edges of the two halves are at -2.6 and 2.6, in line with the tunnel's walls,
        // so the track stays open between them.
        mouth.Fine("Hill", Shapes.Box(190, 110, 4), [rock], new(95 + Half, 0, TunnelEnd - 2));
    }

    /// <summary>The train from outside: three carriages with lit windows.</summary>
    private static void AddTrain(SceneObject outside)
    {
        var train = outside.Group("Train");
        MeshBuilder bodies = new(), windows = new();
        for (var car = 0; car < 4; car++)
        {
            // A carriage is 11.6 long, which leaves gaps of 0.6. The first one's front is at 2 +
            // 5.8 = 7.8, and the front lamps below are placed against it.
            var z = 2 - car * 12.2f;
            bodies.Box(new(0, 1.85f, z), new(2.9f, 3.1f, 11.6f)).Box(new(0, 3.5f, z), new(2.4f, 0.3f, 11));
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                for (var i = -2; i <= 2; i++)
                    windows.Box(new(side * 1.46f, 2.2f, z + i * 2.2f), new(0.02f, 1.1f, 1.7f));
        }
        windows.Box(new(0.7f, 1, 7.85f), new(0.4f, 0.3f, 0.1f)).Box(new(-0.7f, 1, 7.85f), new(0.4f, 0.3f, 0.1f));
        train.Fine("Bodies", bodies.Build("Far train", isMeasured: false), [red]);
        train.Fine("Windows", windows.Build("Far windows", isMeasured: false), [Palette.Amber]);
    }

    private static void AddWindow(SceneObject eye)
    {
        const float Away = 1.05f, Post = 0.9f;
        var window = eye.Group("Window", new(0, -0.04f, Away));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Its inner edge is at 3.35 / 2 - 0.45 = 1.225, half the pane's width. From there it
            // reaches 0.9 outwards, to hide what lies beside the window.
            window.Fine("Post", Shapes.BevelledBox(Post, pane.Y + 2 * Post, 0.1f, 0.02f), [Carriage.Paint], new(side * (pane.X + Post) / 2, 0, 0));
            window.Fine("Sill", Shapes.BevelledBox(pane.X + 0.02f, Post, 0.1f, 0.02f), [Carriage.Paint], new(0, side * (pane.Y + Post) / 2, 0));
            window.Fine("Line", Shapes.BevelledBox(0.014f, pane.Y, 0.03f, 0.004f), [Palette.Brass], new(side * pane.X / 2, 0, -0.06f));
            window.Fine("Line", Shapes.BevelledBox(pane.X, 0.014f, 0.03f, 0.004f), [Palette.Brass], new(0, side * pane.Y / 2, -0.06f));
        }
        window.Fine("Catch", Shapes.BevelledBox(0.16f, 0.035f, 0.04f, 0.01f), [Palette.Brass], new(0, pane.Y / 2 - 0.02f, -0.06f));
        window.Shine(new(0.3f, 0.9f, -0.9f), Palette.AmberLight, 0.8f, 3, 0.3f).IsFixed = false;
        // A copy, because Wetting changes its colour in each frame and takes the full strength
        // from drops, which has to stay as it is.
        var wet = drops.Copy();
        window.Fine("Drops", Shapes.Panel(pane.X, pane.Y), [wet], new(0, 0, 0.02f));
        window.Add<Wetting>(rain => rain.pane = wet);
    }

    /// <summary>The pane stays dry in the tunnel.</summary>
    private sealed class Wetting : Component
    {
        private const float Soaked = 8;

        public Material pane = null!;

        protected override void OnFrame()
        {
            // Metres beyond the tunnel's end, and negative inside it, where the drops stay
            // invisible.
            var outside = Object.Position.Z - place.Z - TunnelEnd;
            // Half of the full alpha is reached 4 metres out, and all of it at 8, about 0.84 s
            // after the tunnel's end.
            pane.Colour = drops.Colour.WithAlpha(drops.Colour.A * Smoothing.SmoothStep(0, Soaked, outside));
        }
    }

    private static void AddRain(SceneObject eye)
    {
        // Being a child of the eye, it goes along in both views and need not cover the whole
        // valley.
        var rain = eye.Group("Rain", new(0, 9, 16));
        rain.Add<ParticleSystem>(drops =>
        {
            (drops.Area, drops.Rate, drops.Burst, drops.Capacity, drops.Lifetime) = (new(34, 2, 30), 260, 200, 420, new(1, 1.4f));
            (drops.Speed, drops.Pull, drops.Stretch) = (new(0, 0.4f), new(0, -22, 0), 0.05f);
            (drops.StartSize, drops.EndSize) = (0.02f, 0.02f);
            (drops.StartColour, drops.EndColour) = (Memory.DuskLight.WithAlpha(0.35f), Memory.DuskLight.WithAlpha(0.2f));
        });
    }

    private static readonly Material stone = Flat("Viaduct", "3A3550"), rails = Flat("Rails", "241E34"), rock = Flat("Tunnel rock", "100D18"), red = Flat("Far carriage", "2A1824");

    private static readonly Material drops = new("Drops")
    {
        Shading = Shading.Decal, Colour = Memory.DuskLight, TextureScale = new(1 / 1.15f),
        Texture = Surfaces.Make("Drops", (u, v) =>
        {
            // Slanted traces of rain, as on a moving window.
            var run = TileNoise.Spots(u + v * 0, v, 46, 5, 3);
            var drop = TileNoise.Spots(u, v, 60, 4);
            // Each pattern counts only above its lower threshold, 0.55 for the traces and 0.72 for
            // the drops. Where both are full they add up to 0.42.
            return new SurfacePoint(1, 0, 0.2f * Smoothing.SmoothStep(0.55f, 0.8f, run) + 0.22f * Smoothing.SmoothStep(0.72f, 0.85f, drop));
        }).Colour,
    };

    private static Material Flat(string name, string colour) => new(name) { Shading = Shading.Unlit, Colour = Palette.Hex(colour) };
}
