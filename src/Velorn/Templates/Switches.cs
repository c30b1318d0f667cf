namespace Velorn.Templates;

/// <summary>
/// Switches for the player's hand. Cyan: usable; green: on; dark: disabled. Targets are
/// given as parameters; everything else can be set on the returned switch.
/// </summary>
public static class Switches
{
    private const float Ready = 0.6f;
    private const string NearName = "AdditionalInteractionCollider";

    /// <summary>A pedestal's head is tilted towards whoever stands before it, and would mirror any light from above into his eyes.</summary>
    private static readonly Material head = Unpolished(Palette.Casing), rim = Unpolished(Palette.Brass);

    private static readonly AudioClip click = AudioClip.Load("Sounds/Devices/Switch.ogg");

    /// <summary>A round wall button, best mounted 1.2 m high. Its z axis points away from the wall.</summary>
    public static InterrupteurController Button(SceneObject parent, Vector3 at, float yaw = 0, params SceneObject[] targets)
    {
        var place = parent.Group("Button", at, yaw);
        place.Detail("Plate", Shapes.BevelledBox(0.42f, 0.54f, 0.06f, 0.015f), Palette.Casing, new Vector3(0, 0, 0.03f));
        place.Detail("Trim", Shapes.BevelledBox(0.3f, 0.025f, 0.02f, 0.006f), Palette.Brass, new Vector3(0, -0.21f, 0.06f));
        AddButton(place, new Vector3(0, 0.03f, 0.06f), new Vector3(90, 0, 0), Palette.Casing, Palette.Brass);
        return Make(place, new Vector3(0, 0, 0.06f), new Vector3(0.42f, 0.54f, 0.12f), targets);
    }

    /// <summary>The same on a stand. Its front is at the negative z side.</summary>
    public static InterrupteurController Pedestal(SceneObject parent, Vector3 at, float yaw = 0, params SceneObject[] targets)
    {
        const float Height = 1.02f;
        // A switch's position is where the hand reaches.
        var place = parent.Group("Pedestal", at + new Vector3(0, Height, 0), yaw);
        place.Detail("Foot", Forms.Disc(0.3f, 0.05f, 28), Palette.Casing, new Vector3(0, 0.05f - Height, 0));
        place.Detail("Post", Shapes.BevelledBox(0.16f, Height - 0.1f, 0.12f, 0.03f), Palette.Casing, new Vector3(0, -Height / 2, -0.02f));
        // Sharp and dull: a polished strip mirrors the dark, and is a dashed black line from afar.
        place.Detail("Edge", Shapes.Box(0.024f, Height - 0.2f, 0.125f), Palette.WornBrass, new Vector3(0, -Height / 2 - 0.03f, -0.02f));
        place.Detail("Head", Shapes.BevelledBox(0.4f, 0.1f, 0.4f, 0.03f), head, default, new Vector3(32, 0, 0));
        AddButton(place, Vector3.Transform(new Vector3(0, 0.05f, 0), Angles.FromEuler(32, 0, 0)), new Vector3(32, 0, 0), head, rim);
        place.Barrier("Stand", new Vector3(-0.2f, -Height, -0.2f), new Vector3(0.2f, -0.1f, 0.2f));
        return Make(place, default, new Vector3(0.42f, 0.34f, 0.42f), targets);
    }

    /// <summary>A large ring for shots from a distance. Its z axis points away from the wall.</summary>
    public static InterrupteurController Target(SceneObject parent, Vector3 at, float yaw = 0, params SceneObject[] targets)
    {
        var place = parent.Group("Target", at, yaw);
        var facing = new Vector3(90, 0, 0);
        place.Detail("Plate", Forms.Disc(0.46f, 0.08f, 40), Palette.Casing, new Vector3(0, 0, 0.08f), facing);
        place.Detail("Rim", Forms.Ring(0.38f, 0.43f, 0.06f), Palette.Brass, new Vector3(0, 0, 0.09f), facing);
        var eye = new SceneObject("ButtonMesh", place) { LocalPosition = new Vector3(0, 0, 0.1f), LocalAngles = facing };
        eye.Add<MeshRenderer>(middle => (middle.Mesh, middle.Material) = (Forms.Disc(0.1f, 0.04f, 28), Palette.Steel));
        foreach (var (name, glow) in planes)
            eye.Moving(name, Forms.Ring(0.24f, 0.36f, 0.03f), glow);
        return Make(place, new Vector3(0, 0, 0.06f), new Vector3(0.9f, 0.9f, 0.12f), targets);
    }

    /// <summary>A wall lever: up is off, down is on. Its z axis points away from the wall.</summary>
    public static InterrupteurController Lever(SceneObject parent, Vector3 at, float yaw = 0, params SceneObject[] targets)
    {
        const float Throw = 48;
        var place = parent.Group("Lever", at, yaw);
        place.Detail("Plate", Shapes.BevelledBox(0.34f, 0.8f, 0.06f, 0.015f), Palette.Casing, new Vector3(0, 0, 0.03f));
        // Without baked light: its thin edge would leave a dark line on the plate and the wall.
        place.Fine("Slot", Shapes.Box(0.07f, 0.5f, 0.012f), [Palette.Dark], new Vector3(0, 0, 0.06f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            place.Detail("Cheek", Shapes.BevelledBox(0.025f, 0.56f, 0.05f, 0.01f), Palette.Brass, new Vector3(side * 0.06f, 0, 0.075f));

        var arm = new SceneObject("Arm", place) { LocalPosition = new Vector3(0, 0, 0.05f), LocalAngles = new Vector3(-Throw, 0, 0) };
        arm.Moving("Rod", Shapes.BevelledBox(0.035f, 0.035f, 0.3f, 0.01f), Palette.Steel, new Vector3(0, 0, 0.15f));
        arm.Moving("Grip", Shapes.BevelledBox(0.22f, 0.055f, 0.055f, 0.025f), Palette.Brass, new Vector3(0, 0, 0.31f));
        var swing = arm.Add<ClipPlayer>()
            .Add(new AnimationClip("On").Turn("", (0, new Vector3(-Throw, 0, 0)), (0.28f, new Vector3(Throw, 0, 0))))
            .Add(new AnimationClip("Off").Turn("", (0, new Vector3(Throw, 0, 0)), (0.28f, new Vector3(-Throw, 0, 0))));

        // A strip of light beside the slot stands for the button's ring.
        var lamp = new SceneObject("ButtonMesh", place) { LocalPosition = new Vector3(0, 0.33f, 0.065f) };
        lamp.Add<MeshRenderer>(rim => (rim.Mesh, rim.Material) = (Shapes.BevelledBox(0.2f, 0.05f, 0.02f, 0.008f), Palette.Steel));
        foreach (var (name, glow) in planes)
            lamp.Moving(name, Shapes.Box(0.17f, 0.025f, 0.024f), glow);

        var lever = Make(place, new Vector3(0, 0, 0.1f), new Vector3(0.34f, 0.8f, 0.2f), targets);
        lever.m_onActivate.Add(swing, nameof(ClipPlayer.Play), "On");
        lever.m_onDeactivate.Add(swing, nameof(ClipPlayer.Play), "Off");
        return lever;
    }

    /// <summary>A valve's wheel on a wall: each press turns it. Its z axis points away from the wall.</summary>
    public static InterrupteurController Wheel(SceneObject parent, Vector3 at, float yaw = 0, params SceneObject[] targets)
    {
        const float Out = 0.22f;
        var place = parent.Group("Valve", at, yaw);
        place.Detail("Body", Shapes.BevelledBox(0.2f, 0.26f, 0.2f, 0.03f), Palette.Casing);
        place.Detail("Stem", Shapes.Cylinder(0.03f, Out, 12), Palette.Steel, new Vector3(0, 0, Out / 2), new Vector3(90, 0, 0));
        var rim = new MeshBuilder().Add(Forms.Ring(0.19f, 0.225f, 0.035f, 32), default);
        for (var spoke = 0; spoke < 3; spoke++)
            rim.Add(Shapes.Box(0.4f, 0.018f, 0.025f), default, Angles.FromEuler(0, spoke * 60, 0));
        var wheel = new SceneObject("Wheel", place) { LocalPosition = new Vector3(0, 0, Out) };
        wheel.Moving("Rim", rim.Build("Valve wheel", isMeasured: false), Palette.Brass, default, new Vector3(90, 0, 0));
        var turn = wheel.Add<ClipPlayer>()
            .Add(new AnimationClip("On").Turn("", (0, default), (0.3f, new Vector3(0, 0, -75)), (0.6f, new Vector3(0, 0, -150))))
            .Add(new AnimationClip("Off").Turn("", (0, new Vector3(0, 0, -150)), (0.3f, new Vector3(0, 0, -75)), (0.6f, default)));
        var hub = new SceneObject("ButtonMesh", place) { LocalPosition = new Vector3(0, 0, Out), LocalAngles = new Vector3(90, 0, 0) };
        hub.Add<MeshRenderer>(cap => (cap.Mesh, cap.Material) = (Forms.Disc(0.045f, 0.05f, 20), Palette.Casing));
        foreach (var (name, glow) in planes)
            hub.Moving(name, Forms.Ring(0.046f, 0.064f, 0.04f, 24), glow);

        var valve = Make(place, new Vector3(0, 0, Out / 2), new Vector3(0.45f, 0.45f, Out), targets);
        valve.m_onActivate.Add(turn, nameof(ClipPlayer.Play), "On");
        valve.m_onDeactivate.Add(turn, nameof(ClipPlayer.Play), "Off");
        return valve;
    }

    /// <summary>As it is after it was used once and for all. Nothing is activated.</summary>
    public static void LeaveUsed(InterrupteurController used)
    {
        used.IsNowUnusable();
        used.activated = true;
        used.SetOnMaterials();
        // Levers have one.
        if (used.Object.FindChild("Arm")?.Get<ClipPlayer>() is not { } arm)
            return;
        arm.Play("On");
        arm.Finish();
    }

    /// <summary>For switches that need no exact aim, also from the side.</summary>
    internal static InterrupteurController NeedsNoExactAim(this InterrupteurController lever)
    {
        var near = lever.Object.FindChild(NearName)!.Get<BoxCollider>()!;
        (near.Centre, near.Size) = (new Vector3(0, 0, 0.2f), near.Size + new Vector3(0.5f, 0.5f, 0.4f));
        return lever;
    }

    /// <summary>Everything in that box counts as the switch, for large ones that are used from all sides.</summary>
    internal static void Reach(InterrupteurController lever, Vector3 middle, Vector3 size)
    {
        var near = lever.Object.FindChild(NearName)!;
        near.LocalPosition = middle;
        lever.isUsedFromAllSides = true;
        near.Get<BoxCollider>()!.Size = size;
    }

    /// <summary>
    /// Gives it a solid body that counts as a whole, for those that stand side by side: whoever looks at any part of it means it. So it
    /// needs no margin, which would reach over its neighbour.
    /// </summary>
    internal static void Embody(this InterrupteurController lever, Vector3 from, Vector3 to)
    {
        lever.Object.Barrier("Body", from, to);
        lever.Object.FindChild(NearName)!.DestroyNow();
    }

    /// <summary>Fires its events with every press.</summary>
    public static InterrupteurController Each(this InterrupteurController button, Action<Controls> happens)
    {
        button.m_onActivate.ToPlayer(happens);
        button.m_onDeactivate.ToPlayer(happens);
        return button;
    }

    /// <summary>For one under a plate with words: its prompt stands beside it.</summary>
    public static InterrupteurController WithWordsAbove(this InterrupteurController button)
    {
        button.hasWordsAbove = true;
        return button;
    }

    private static readonly (string, Material)[] planes = [("CyanPlaneButton", Palette.Cyan), ("GreenPlaneButton", Palette.Green)];

    private static Material Unpolished(Material polished)
    {
        var copy = polished.Copy();
        copy.HasHighlights = false;
        return copy;
    }

    private static void AddButton(SceneObject place, Vector3 at, Vector3 angles, Material middle, Material edge)
    {
        var seat = new SceneObject("Seat", place) { LocalPosition = at, LocalAngles = angles };
        seat.Detail("Rim", Forms.Ring(0.125f, 0.155f, 0.05f, 32), edge, new Vector3(0, 0.01f, 0));
        // The code finds it by this name.
        var button = new SceneObject("ButtonMesh", place) { LocalPosition = at, LocalAngles = angles };
        button.Add<MeshRenderer>(cap => (cap.Mesh, cap.Material) = (Forms.Disc(0.085f, 0.06f, 28), middle));
        foreach (var (name, glow) in planes)
            button.Moving(name, Forms.Ring(0.088f, 0.118f, 0.03f, 32), glow, new Vector3(0, 0.008f, 0));

        var rest = button.LocalPosition + Vector3.Transform(new Vector3(0, 0.04f, 0), button.LocalRotation);
        button.LocalPosition = rest;
        button.Add<ClipPlayer>().Add(new AnimationClip("Press")
            .Move("", (0, rest), (0.07f, at), (0.12f, at), (0.3f, rest)));
    }

    /// <summary>Makes a thing a switch: its collider, light and sound.</summary>
    internal static InterrupteurController Make(SceneObject place, Vector3 middle, Vector3 size, SceneObject[] targets)
    {
        place.Tag = "Interrupteur";
        place.Add<BoxCollider>(touch => (touch.Centre, touch.Size) = (middle, size));
        // Aiming near it is enough.
        var near = new SceneObject(NearName, place) { LocalPosition = middle };
        near.Add<BoxCollider>(touch => (touch.Size, touch.IsTrigger) = (size + new Vector3(0.3f, 0.3f, 0.05f), true));
        // The aim assist starts slightly outside the switch.
        var mark = new SceneObject("AutoAim", place) { LocalPosition = middle, Tag = "AutoAim", Layer = GameLayers.AutoAim };
        mark.Add<BoxCollider>(touch => (touch.Size, touch.IsTrigger) = (size + new Vector3(0.5f, 0.5f, 0.1f), true));
        var light = place.Shine(middle + new Vector3(0, 0, size.Z / 2 + 0.35f), Palette.CyanLight, 0.18f, 1.6f, 0.2f);
        var sound = place.Add<AudioSource>(source => (source.Clip, source.Is3D, source.MaxDistance) = (click, true, 14));
        var press = place.FindChild("ButtonMesh")?.Get<ClipPlayer>();
        return place.Add<InterrupteurController>(made =>
        {
            (made.offColor, made.onColor) = (InterrupteurController.ColorType.CYAN, InterrupteurController.ColorType.GREEN);
            (made.delayBetween, made.m_pointLight, made.ActivateButtonSound) = (Ready, light, click);
            made.objectsToActivate = targets;
            foreach (var change in (ReadOnlySpan<EventList>)[made.m_onActivate, made.m_onDeactivate])
            {
                change.Add(sound, nameof(AudioSource.Play));
                if (press != null)
                    change.Add(press, nameof(ClipPlayer.Play));
            }
        });
    }
}
