namespace Velorn.Templates;

/// <summary>The blowtorch, as a pickup and while cutting.</summary>
public static class BlowTorches
{
    private static readonly AudioClip burning = AudioClip.Load("Sounds/Devices/Torch.ogg");
    private static readonly Material flame = Palette.Glowing("Torch flame", Palette.Hex("7FC8FF"), 4), heart = Palette.Glowing("Torch heart", Palette.Hex("FFF0D0"), 6);
    private static readonly Mesh torch = Torch(), tongue = Forms.Turned("Torch flame", 14, new(0.001f, 0.14f), new(0.011f, 0.05f), new(0.014f, 0.015f), new(0.004f, 0)),
        core = Forms.Turned("Torch heart", 10, new(0.001f, 0.06f), new(0.006f, 0.015f), new(0.002f, 0));
    private static readonly Material[] paint = [Palette.Blanket, Palette.Brass, Palette.Casing];

    /// <summary>Only the model. The nozzle's tip is at its position and points along its z axis.</summary>
    public static SceneObject Figure(SceneObject parent, Vector3 at, float yaw = 0) =>
        parent.Moving("Blowtorch", torch, paint, at, new(0, yaw, 0));

    /// <summary>A torch that cuts along the given places when its clip is played, and is invisible otherwise.</summary>
    /// <param name="shoulder">Where the arm comes from: below the eyes that look on.</param>
    /// <param name="elbowUp">Degrees by which the elbow is lifted out of the way, like that of somebody who cuts into a floor.</param>
    public static ClipPlayer Cutting(SceneObject parent, string name, Vector3 shoulder, float seconds, float elbowUp, params ReadOnlySpan<Vector3> cut)
    {
        var work = parent.Group(name);
        var hand = work.Group("Torch", cut[0]);
        Figure(hand, new(0, 0, -0.13f));
        // Around the bottle.
        TaserHand.Glove(hand, new(0, -0.02f, -0.352f), 1.4f);
        // The nearest lamp hangs right above it: its shadow would be a black halo around the hand.
        hand.CastNoShadows();
        var fire = hand.Group("Fire", new(0, 0, -0.13f));
        fire.Fine("Flame", tongue, [flame], default, new(90, 0, 0));
        fire.Fine("Heart", core, [heart], default, new(90, 0, 0));
        var light = fire.Shine(new(0, 0, -0.05f), Palette.Hex("BFE0FF"), 1.6f, 4, 0.1f);
        light.IsFixed = false;
        fire.Add<AudioSource>(source => (source.Clip, source.Loop, source.PlaysOnEnable, source.Is3D, source.MaxDistance) = (burning, true, true, true, 18));
        var sparks = new SceneObject("Sparks", fire) { LocalPosition = new(0, 0, 0.12f), LocalAngles = new(20, 180, 0) };
        sparks.Add<ParticleSystem>(made =>
        {
            (made.Rate, made.Capacity, made.Lifetime, made.Speed, made.Spread) = (90, 120, new(0.25f, 0.8f), new(1, 3.5f), 48);
            (made.Pull, made.Stretch, made.StartSize, made.EndSize) = (new(0, -7, 0), 0.03f, 0.014f, 0.004f);
            (made.StartColour, made.EndColour) = (Palette.Hex("FFE0A0"), Palette.Hex("FF6A20").WithAlpha(0));
        });
        hand.SetActive(false);

        var (way, turns) = (new (float, Vector3)[cut.Length], new (float, Vector3)[cut.Length]);
        for (var i = 0; i < way.Length; i++)
        {
            var time = 0.3f + (seconds - 0.6f) * i / (way.Length - 1);
            // The short way round from the one before.
            var (turn, last) = (Reach(cut[i]), turns[Math.Max(0, i - 1)].Item2);
            (way[i], turns[i]) = ((time, cut[i]), (time, last + new Vector3(Angles.Difference(last.X, turn.X), Angles.Difference(last.Y, turn.Y), Angles.Difference(last.Z, turn.Z))));
        }
        return work.Add<ClipPlayer>().Add(new AnimationClip("Cut")
            .Show("Torch", (0, true), (seconds, false))
            .Move("Torch", AnimationClip.Curves(Curve.Linear, way))
            .Turn("Torch", AnimationClip.Curves(Curve.Linear, turns)));

        Vector3 Reach(Vector3 at)
        {
            var back = Vector3.Normalize(shoulder - at);
            var level = Angles.Look(-back);
            return Angles.ToEuler(Angles.FromTo(Vector3.Transform(TaserModel.UpperArm, level), back) * level
                * Quaternion.CreateFromAxisAngle(-TaserModel.UpperArm, elbowUp * Angles.ToRadians));
        }
    }

    /// <summary>The bottle hangs under the pipe, as one holds it.</summary>
    private static Mesh Torch()
    {
        var build = new MeshBuilder();
        build.Add(Forms.Turned("Bottle", 22, new(0.001f, 0.02f), new(0.022f, 0.015f), new(0.045f, -0.03f), new(0.048f, -0.22f), new(0.03f, -0.25f), new(0.001f, -0.25f)), new(0, -0.02f, -0.26f), Angles.FromEuler(-14, 0, 0));
        build.NextPart();
        build.Add(Forms.Tube(0.009f, new(0, 0, -0.26f), new(0, 0.03f, -0.2f), new(0, 0, -0.05f)), default);
        build.Add(Forms.Ring(0.008f, 0.016f, 0.06f, 18), new(0, 0, -0.03f), Angles.FromEuler(90, 0, 0));
        build.Add(Shapes.Cylinder(0.018f, 0.03f, 14), new(0.03f, 0.01f, -0.25f), Angles.FromEuler(0, 0, 90));
        build.NextPart();
        build.Add(Shapes.BevelledBox(0.03f, 0.05f, 0.05f, 0.01f), new(0, 0, -0.26f));
        return build.Build("Blowtorch", isMeasured: false);
    }
}
