namespace Velorn.Templates;

/// <summary>Carved pumpkins. The hidden one unlocks the Halloween level.</summary>
public static class Pumpkins
{
    private static readonly Material rind = new("Pumpkin rind") { Colour = Palette.Hex("C25A1C"), Smoothness = 0.45f };
    private static readonly Material candle = Palette.Glowing("Candle in a pumpkin", Palette.Hex("FF8A1E"), 3.4f);

    /// <summary>Hopping ones are red, to distinguish them from lanterns.</summary>
    private static readonly Material anger = Palette.Glowing("Anger in a pumpkin", Palette.Hex("FF3212"), 5);
    private static readonly Material ripe = new("Ripe rind") { Colour = Palette.Hex("B8200C"), Emission = Palette.Hex("FF2A08") * 0.28f, Smoothness = 0.6f };
    private static readonly Colour candleLight = Palette.Hex("FF8C34"), angryLight = Palette.Hex("FF4A1C");
    private static readonly Lazy<Mesh> rindMesh = new(Rind);
    private static readonly AudioClip[] hops = [.. Enumerable.Range(1, 3).Select(i => AudioClip.Load($"Sounds/Events/PumpkinHop{i}.ogg"))];

    /// <summary>It looks along its z axis.</summary>
    public static SecretPumpkin Build(SceneObject parent, Vector3 at, float yaw)
    {
        var pumpkin = new SceneObject("Pumpkin", parent) { LocalPosition = at, LocalAngles = new Vector3(0, yaw, 0), Tag = "SecretPumpkin", Layer = Layers.IgnoreRaycast };
        pumpkin.Moving("Rind", rindMesh.Value, [rind, Palette.Leaf, Palette.Amber]);
        var light = pumpkin.Shine(new(0, 0.2f, 0.3f), Palette.AmberLight, 0.5f, 1.8f, 0.1f);
        light.IsFixed = false;
        var voice = pumpkin.Add<AudioSource>(source =>
            (source.Clip, source.Is3D, source.MaxDistance) = (AudioClip.Load("Sounds/Events/PumpkinLaugh.ogg"), true, 20));
        pumpkin.Group("Face", new(0, 0.13f, 0)).Add<FaceInTheDark>(face => (face.candle, face.voice) = (light, voice));
        return pumpkin.Add<SecretPumpkin>();
    }

    /// <summary>A decoration without any function.</summary>
    public static SceneObject Lantern(SceneObject parent, Vector3 at, float yaw, float size = 1) =>
        Scaled(parent.Fine("Lantern", rindMesh.Value, [rind, Palette.Leaf, candle], at, new(0, yaw, 0)), new(size));

    /// <summary>The inactive original of the hopping pumpkins.</summary>
    public static SceneObject Hopping(SceneObject parent)
    {
        const float Radius = 0.45f;
        var pumpkin = new SceneObject("Pumpkin", parent) { Tag = "Pumpkin" };
        pumpkin.Add<SphereCollider>(ball => ball.Radius = Radius);
        var body = pumpkin.Add<RigidBody>(ball => (ball.Mass, ball.Drag, ball.FreezesRotation, ball.IsKinematic) = (1, 0, true, true));
        var look = pumpkin.Group("Look");
        var shell = Scaled(look.Moving("Rind", rindMesh.Value, [ripe, Palette.Leaf, anger], new(0, -Radius, 0)), new(2.45f, 3.1f, 2.45f));
        shell.Get<MeshRenderer>()!.CastsShadows = true;
        pumpkin.Group("AutoAimOverridePoint");
        var mark = new SceneObject("AutoAim", pumpkin) { Tag = "AutoAim", Layer = GameLayers.AutoAim };
        mark.Add<BoxCollider>(touch => (touch.Size, touch.IsTrigger) = (new(1.3f, 1.3f, 1.3f), true));
        var light = look.Shine(new(0, 0.1f, 0.75f), angryLight, 3, 6, 0.1f);
        (light.IsFixed, light.Shadows) = (false, LightShadows.None);
        pumpkin.Hum("Events/PumpkinGlow", default, 16, 0.7f, 1.6f);
        var voice = pumpkin.Add<AudioSource>(source => (source.Is3D, source.MinDistance, source.MaxDistance) = (true, 3, 30));
        pumpkin.Add<PumpkinFace>(face => (face.look, face.voice, face.hops) = (look, voice, hops));
        var burst = Burst(pumpkin);
        pumpkin.Add<BoucingPumpkin>(made => (made.rb, made.dynamicLight, made.explosion) = (body, light, burst));
        return pumpkin;
    }

    /// <summary>The remains: pieces of rind, a flash and some smoke.</summary>
    private static SceneObject Burst(SceneObject pumpkin)
    {
        var burst = new SceneObject("Burst", pumpkin, active: false);
        Particles("Rind", made =>
        {
            (made.Burst, made.Capacity, made.Lifetime, made.Speed, made.Pull) = (34, 34, new(0.5f, 1.1f), new(2.5f, 7), new(0, -11, 0));
            (made.StartSize, made.EndSize, made.StartColour, made.EndColour) = (0.13f, 0.05f, Palette.Hex("FF7A1E"), Palette.Hex("8A3208"));
        });
        Particles("Sparks", made =>
        {
            (made.Burst, made.Capacity, made.Lifetime, made.Speed, made.Pull) = (40, 40, new(0.3f, 0.9f), new(3, 9), new(0, -5, 0));
            (made.Stretch, made.StartSize, made.EndSize) = (0.03f, 0.03f, 0.008f);
            (made.StartColour, made.EndColour) = (Palette.Hex("FFE0A0"), candleLight.WithAlpha(0));
        });
        burst.Add<Light>(flash => (flash.Colour, flash.Range, flash.Intensity, flash.Shadows) = (candleLight, 9, 0, LightShadows.None));
        burst.Add<ClipPlayer>(player => player.PlaysOnEnable = true)
            .Add(new AnimationClip("Flash").Set<Light>("", nameof(Light.Intensity), (0, 9), (0.06f, 7), (0.35f, 0)));
        burst.Add<AudioSource>(source =>
        {
            (source.Clip, source.PlaysOnEnable, source.Is3D) = (AudioClip.Load("Sounds/Events/PumpkinBurst.ogg"), true, true);
            (source.MinDistance, source.MaxDistance) = (5, 40);
        });
        burst.Add<Autodestroy>(one => one.delay = 1.6f);
        return burst;

        void Particles(string name, Action<ParticleSystem> setup) => new SceneObject(name, burst).Add<ParticleSystem>(made =>
        {
            (made.Rate, made.Duration, made.Spread, made.Drag) = (0, 0.1f, 180, 1);
            setup(made);
        });
    }

    private static SceneObject Scaled(SceneObject thing, Vector3 scale)
    {
        thing.LocalScale = scale;
        return thing;
    }

    private static Mesh Rind()
    {
        const int Ribs = 9;
        const float Middle = 0.09f, Rib = 0.095f, Front = Middle + Rib;
        var build = new MeshBuilder();
        var rib = Forms.Turned("Pumpkin rib", 14, new(0.005f, 0.24f), new(0.055f, 0.23f), new(0.088f, 0.18f), new(Rib, 0.12f), new(0.085f, 0.05f), new(0.05f, 0.01f), new(0.005f, 0));
        for (var i = 0; i < Ribs; i++)
        {
            // Half of each rib and more lies within its neighbours.
            build.Add(rib, Towards(i + 0.5f) * Middle, null, new Plane(Towards(i + Ribs / 4f), 0), new Plane(Towards(i + 1 - Ribs / 4f), 0));
        }
        build.NextPart();
        build.Add(Shapes.Cylinder(0.02f, 0.1f, 8), new Vector3(0.01f, 0.27f, 0), Angles.FromEuler(0, 0, -14));
        // Two eyes and a crooked mouth.
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            build.Add(Shapes.Box(0.035f, 0.035f, 0.03f), new Vector3(side * 0.06f, 0.155f, Front - 0.022f), Angles.FromEuler(0, side * 18, 45));
            build.Add(Shapes.Box(0.075f, 0.018f, 0.03f), new Vector3(side * 0.035f, 0.08f, Front - 0.016f), Angles.FromEuler(0, side * 12, side * 18));
        }
        return build.Build("Pumpkin");

        static Vector3 Towards(float rib)
        {
            var (sin, cos) = MathF.SinCos(rib * MathF.Tau / Ribs);
            return new Vector3(sin, 0, cos);
        }
    }
}
