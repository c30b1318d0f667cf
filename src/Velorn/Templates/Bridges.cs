namespace Velorn.Templates;

/// <summary>
/// Bridges that extend when activated. Folded, their plates stand upright at the edge and block the way; two beams extend
/// over the gap, and the plates unfold behind them in pairs.
/// </summary>
public static class Bridges
{
    private const float Thickness = 0.06f, Folded = 0.1f;

    /// <summary>Too high to jump over.</summary>
    private const float GuardHeight = 1.8f;

    /// <summary>Holds whoever walks at an angle, not those who jump off.</summary>
    private const float CurbHeight = 0.5f;

    /// <summary>Seconds for a pair of plates to unfold, and the delay of the next pair.</summary>
    private const float Lying = 0.8f, Between = 0.48f;

    private static readonly Material sheet = new("Light sheet") { Shading = Shading.Glow, Colour = Palette.CyanLight * 0.13f, IsTwoSided = true };

    private static readonly AudioClip clack = AudioClip.Load("Sounds/Devices/Joint.ogg");

    /// <summary>
    /// From one edge to the other; both are the middles of the floors' edges, at the same height. The beams retract into the first
    /// floor, which must be at least 0.3 m thick and 2.8 m deep.
    /// </summary>
    public static BridgeController Folding(SceneObject parent, Vector3 from, Vector3 to, float width = 1.8f, bool deployed = false)
    {
        var way = to - from;
        var fold = new Fold(way.Length());
        var place = new SceneObject("Bridge", parent) { LocalPosition = from, LocalRotation = Angles.Look(way), Tag = "Bridge" };
        var leaf = Leaf(width, fold.Leaf);
        for (var i = 0; i < fold.Leaves; i++)
            place.Moving($"Leaf{i}", leaf, [Palette.Plates, Palette.Casing, Palette.Amber]);
        var beams = (int)MathF.Ceiling(way.Length() / 2.5f);
        for (var i = 0; i < beams; i++)
            place.Moving($"Beam{i}", BeamPair(width - 0.3f - i * 0.06f, way.Length() / beams + 0.15f, 0.17f - i * 0.025f), Palette.Steel);
        place.Barrier("Deck", new(-width / 2, -Thickness, 0), new(width / 2, 0, 1)).LocalPosition = new Vector3(0, -Thickness / 2, 0);
        // Blocks the gap while the plates are folded.
        place.Barrier("Stack", new(-width / 2, 0, 0), new(width / 2, fold.Leaf, Folded * fold.Leaves));
        // Nobody climbs over the plates into the gap, nor runs ahead of them while they unfold.
        place.Barrier("Guard", new(-width / 2 - 0.03f, 0, -0.1f), new(width / 2 + 0.03f, GuardHeight, 0)).Layer = GameLayers.PlayerCollisionOnly;
        var curbs = place.Group("Curbs");
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            curbs.Barrier("Curb", new(side * width / 2, 0, -0.05f), new(side * (width / 2 + 0.08f), CurbHeight, way.Length())).Layer = GameLayers.PlayerCollisionOnly;
        AddPosts(place, width);
        var motor = place.Hum("Devices/Ride", new Vector3(0, -0.2f, 0.5f), 22, 0.9f).Object;
        motor.Name = "Motor";
        motor.SetActive(false);

        place.Add<BridgeJoints>(joints => (joints.source, joints.clack) =
            (place.Add<AudioSource>(source => (source.Is3D, source.MinDistance, source.MaxDistance) = (true, 4, 35)), clack));
        place.Add<ClipPlayer>().Add(fold.Clip("BridgeDeploy", beams, false)).Add(fold.Clip("BridgeRetract", beams, true));
        return place.Add<BridgeController>(bridge => (bridge.deployed, bridge.instantAtStart) = (deployed, true));
    }

    /// <summary>
    /// A bridge of light that extends from one edge to the other, and moves what is on it at
    /// that speed. Both places are the middles of the floors' edges, at the same height.
    /// </summary>
    public static BridgeController Light(SceneObject parent, Vector3 from, Vector3 to, float speed, float width = 2, bool deployed = false)
    {
        const float Time = 1.2f, Pitch = 2;
        var way = to - from;
        var length = way.Length();
        var place = new SceneObject("Light bridge", parent) { LocalPosition = from, LocalRotation = Angles.Look(way), Tag = "Bridge" };
        foreach (var end in (ReadOnlySpan<int>)[0, 1])
        {
            var at = new Vector3(0, -0.1f, end * length + (end == 0 ? -0.03f : 0.03f));
            place.Detail("Slit", Shapes.BevelledBox(width + 0.24f, 0.16f, 0.12f, 0.02f), Palette.Casing, at);
            place.Detail("Glow", Shapes.Box(width, 0.04f, 0.13f), Palette.Cyan, at);
        }
        var light = new SceneObject("Light", place);
        // Light throws no shadows.
        light.Fine("Sheet", Shapes.Box(width, 0.02f, length), [sheet], new Vector3(0, -0.012f, length / 2));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            light.Fine("Edge", Shapes.Box(0.04f, 0.03f, length), [Palette.Cyan], new Vector3(side * width / 2, -0.01f, length / 2));
        // The animation repeats after this distance.
        var marks = new SceneObject("Marks", light);
        for (var z = Pitch / 2; z < length - Pitch; z += Pitch)
            marks.Fine("Mark", Mark(), [Palette.Cyan], new Vector3(0, 0.002f, z));
        var flow = marks.Add<ClipPlayer>().Add(new AnimationClip("Flow", loops: true)
            .Move("", AnimationClip.Curves(Curve.Linear, (0, Vector3.Zero), (Pitch / MathF.Max(0.1f, MathF.Abs(speed)), new Vector3(0, 0, Pitch * MathF.Sign(speed))))));

        // The belt is enabled and disabled as a whole, so that its end pushes nothing.
        var belt = new SceneObject("Belt", place) { Tag = "MovePlayer" };
        belt.Add<BoxCollider>(box => (box.Centre, box.Size) = (new Vector3(0, -0.05f, length / 2), new Vector3(width, 0.1f, length)));
        var ahead = place.Forward;
        var carries = belt.Add<MovePlayer>(made => (made.moveSpeed, made.useZ) = (ahead * speed, MathF.Abs(ahead.Z) > MathF.Abs(ahead.X)));
        place.Hum("Devices/Laser", new Vector3(0, 0, 0.5f), 16, 0.5f);

        Vector3 none = new(1, 1, 0.001f), all = Vector3.One;
        place.Add<ClipPlayer>()
            .Add(new AnimationClip("BridgeDeploy").Scale("Light", (0, none), (Time, all)).Show("Light", (0, true)).Show("Belt", (0, false), (Time * 0.8f, true)))
            .Add(new AnimationClip("BridgeRetract").Scale("Light", (0, all), (Time, none)).Show("Light", (0, true), (Time - 0.02f, false)).Show("Belt", (0, true), (Time * 0.2f, false)));
        return place.Add<BridgeController>(bridge =>
        {
            (bridge.deployed, bridge.instantAtStart, bridge.isLightBridge) = (deployed, true, true);
            (bridge.movePlayerComp, bridge.m_lightBridgeComp) = (carries, flow);
        });
    }

    /// <summary>An arrowhead.</summary>
    private static Mesh Mark()
    {
        var build = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Shapes.Box(0.09f, 0.01f, 0.55f), new Vector3(side * 0.17f, 0, 0), Angles.FromEuler(0, side * -45, 0));
        return build.Build("Light mark", isMeasured: false);
    }

    /// <summary>Two posts with lamps, between which the beams run.</summary>
    private static void AddPosts(SceneObject place, float width)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var at = new Vector3(side * (width / 2 + 0.13f), 0, -0.12f);
            place.Block("Post", at + new Vector3(-0.1f, -0.3f, -0.1f), at + new Vector3(0.1f, 1.1f, 0.1f), Palette.Casing, 0.03f);
            place.Detail("Cap", Shapes.BevelledBox(0.22f, 0.03f, 0.22f, 0.01f), Palette.Brass, at + new Vector3(0, 1.11f, 0));
            place.Detail("Lamp", Shapes.Box(0.04f, 0.5f, 0.21f), Palette.Amber, at + new Vector3(0, 0.7f, 0));
        }
    }

    private static Mesh Leaf(float width, float length)
    {
        const float Rim = 0.07f;
        var build = new MeshBuilder();
        build.Add(Shapes.Box(width - 2 * Rim, Thickness, length - 0.02f), default);
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Shapes.Box(Rim, Thickness + 0.03f, length), new Vector3(side * (width - Rim) / 2, 0, 0));
        build.NextPart();
        // Over the rim's upper edge: on its side it would be a row of dashes for whoever looks along the bridge.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Shapes.Box(0.03f, 0.03f, length), new Vector3(side * (width / 2 - 0.013f), 0.032f, 0));
        return build.Build("Bridge leaf", isMeasured: false);
    }

    private static Mesh BeamPair(float apart, float length, float height)
    {
        var build = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Shapes.BevelledBox(0.05f, height, length, 0.01f), new Vector3(side * apart / 2, 0, 0));
        return build.Build("Bridge beams", isMeasured: false);
    }

    /// <summary>The plates' positions during the animation, which is played backward for retracting.</summary>
    private sealed class Fold(float length)
    {
        private const float Step = 0.05f;

        public int Leaves { get; } = 2 * Math.Max(1, (int)MathF.Round(length / 2));

        public float Leaf => length / Leaves;

        private float Duration => Lying + Between * (Leaves / 2 - 1);

        public AnimationClip Clip(string name, int beams, bool isBack)
        {
            var steps = (int)MathF.Round(Duration / Step);
            float At(int i) => isBack ? Duration - Duration * i / steps : Duration * i / steps;
            var clip = new AnimationClip(name);
            for (var leaf = 0; leaf < Leaves; leaf++)
            {
                var n = leaf;
                clip.Move($"Leaf{leaf}", Keys(moment => Middle(n, moment)));
                clip.Turn($"Leaf{leaf}", Keys(moment => new Vector3(Tilt(n, moment) * (n % 2 == 0 ? -1 : 1), 0, 0)));
            }
            for (var beam = 0; beam < beams; beam++)
            {
                var (part, half) = ((beam + 1f) / beams, (length / beams + 0.15f) / 2);
                clip.Move($"Beam{beam}", Keys(moment => new Vector3(0, -0.17f, Reach(Leaves, moment) * part - half)));
            }
            clip.Scale("Deck", Keys(moment => new Vector3(1, 1, MathF.Max(0.01f, Laid(moment)))));
            clip.Move("Deck", Keys(moment => new Vector3(0, -Thickness / 2, MathF.Max(0.01f, Laid(moment)) / 2)));
            for (var pair = 0; pair < Leaves / 2; pair++)
            {
                var closed = pair * Between + Lying * 0.9f;
                clip.Call(isBack ? Duration - closed : closed, nameof(BridgeJoints.Clack));
            }
            clip.Show("Stack", (0, false), (Duration - 0.02f, isBack));
            clip.Move("Guard", Keys(moment => new Vector3(0, GuardHeight / 2, Laid(moment) - 0.05f)));
            clip.Show("Guard", (0, !isBack), (Duration - 0.02f, isBack));
            clip.Show("Curbs", (0, !isBack));
            return clip.Show("Motor", (0, true), (Duration - 0.02f, false));

            Curve[] Keys(Func<float, Vector3> value)
            {
                var keys = new (float, Vector3)[steps + 1];
                for (var i = 0; i <= steps; i++)
                    keys[i] = (Duration * i / steps, value(At(i)));
                return AnimationClip.Curves(Curve.Linear, keys);
            }
        }

        /// <summary>1 for a leaf that lies, 0 for one that stands.</summary>
        private static float Lies(int leaf, float moment) => Smoothing.SmoothStep(0, 1, (moment - leaf / 2 * Between) / Lying);

        private float Tilt(int leaf, float moment) =>
            MathF.Acos(Folded / Leaf) * Angles.ToDegrees * (1 - Lies(leaf, moment));

        /// <summary>How far so many leaves reach.</summary>
        private float Reach(int leaves, float moment)
        {
            var reach = 0f;
            for (var i = 0; i < leaves; i++)
                reach += Leaf * MathF.Cos(Tilt(i, moment) * Angles.ToRadians);
            return reach;
        }

        private Vector3 Middle(int leaf, float moment) => new(0,
            Leaf / 2 * MathF.Sin(Tilt(leaf, moment) * Angles.ToRadians) - Thickness / 2,
            (Reach(leaf, moment) + Reach(leaf + 1, moment)) / 2);

        /// <summary>Up to where it can be walked on.</summary>
        private float Laid(float moment) =>
            Math.Clamp((moment - Lying * 0.9f) / Between + 1, 0, Leaves / 2) * 2 * Leaf;
    }
}
