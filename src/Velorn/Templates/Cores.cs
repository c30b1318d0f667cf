namespace Velorn.Templates;

/// <summary>Power cores and their sockets. Cyan while the core is free, green while it is inserted, dark once it is used up.</summary>
public static class Cores
{
    private const float Radius = 0.12f, Height = 0.44f;

    internal static readonly AudioClip In = Sound("CoreIn"), Out = Sound("CoreOut");
    private static readonly AudioClip take = Sound("CubeTake");
    private static readonly AudioClip[] hits = [Sound("CubeHit1"), Sound("CubeHit2"), Sound("CubeHit3")];

    /// <summary>Of what is transparent while it is carried.</summary>
    internal static readonly Colour HeldColour = Palette.Hex("6FE3F2").WithAlpha(0.3f);

    private static readonly Colour wrongColour = Palette.Hex("FF5434").WithAlpha(0.4f);
    private static readonly Mesh core = Canister();

    /// <summary>A core that stands on the floor at that place.</summary>
    public static BlocScript Core(SceneObject parent, Vector3 at, float lostBelow = 6)
    {
        var made = Carried(parent, "Power core", at + new Vector3(0, Height / 2, 0), new Vector3(2 * Radius + 0.04f, Height, 2 * Radius + 0.04f),
            core, lostBelow);
        made.isPowerCore = true;
        // The core is slim, so aiming near it is enough to pick it up.
        var near = made.Object.Group("Near");
        near.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(0.65f, 0.75f, 0.65f), true));
        made.moreDisableWhenInHands = [near];
        var mesh = made.m_defaultObject!.Moving("Canister", core, [Palette.Casing, Palette.Brass, Palette.Cyan]).Get<MeshRenderer>()!;
        made.Object.Add<PowerCoreBlocController>(look =>
        {
            (look.blocScript, look.m_mesh1, look.m_light1) = (made, mesh, made.m_light);
            (look.m_defaultMats, look.m_activatedMats) = ([Palette.Casing, Palette.Brass, Palette.Cyan], [Palette.Casing, Palette.Brass, Palette.Green]);
            look.usedUpMaterials = [Palette.Casing, Palette.Brass, Palette.Dark];
        });
        return made;
    }

    /// <summary>
    /// A wall socket. Its z axis points away from the wall. Its targets are activated each time a
    /// core is inserted or removed.
    /// </summary>
    public static PowerCoreController Socket(SceneObject parent, Vector3 at, float yaw = 0, params SceneObject[] targets)
    {
        const float Out = 0.2f;
        var socket = parent.Group("Core socket", at, yaw);
        socket.Tag = "PowerCoreSlot";
        socket.Detail("Plate", Shapes.BevelledBox(0.46f, 0.78f, 0.06f, 0.02f), Palette.Casing, new Vector3(0, 0, 0.03f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            socket.Detail("Jaw", Forms.Disc(0.165f, 0.07f, 28), Palette.Casing, new Vector3(0, side * (Height / 2 + 0.045f) + 0.035f, Out));
            socket.Detail("Arm", Shapes.BevelledBox(0.14f, 0.07f, Out, 0.015f), Palette.Casing, new Vector3(0, side * (Height / 2 + 0.045f), Out / 2));
            socket.Detail("Trim", Shapes.BevelledBox(0.02f, 0.6f, 0.02f, 0.006f), Palette.Brass, new Vector3(side * 0.19f, 0, 0.062f));
        }
        var rings = socket.Moving("Rings", Rings(Out), Palette.Cyan).Get<MeshRenderer>()!;
        var slot = AddSlot(socket, new Vector3(0, 0, Out), new Vector3(1.1f, 1.3f, 0.45f));
        (slot.m_mesh1, slot.m_defaultMats, slot.m_activatedMats) = (rings, [Palette.Cyan], [Palette.Green]);
        slot.objectsToActivate = targets;
        return slot;
    }

    /// <summary>Contains a core from the start. Its targets are already active, and stop when the core is removed.</summary>
    public static PowerCoreController Holds(this PowerCoreController socket, BlocScript core)
    {
        (socket.m_activePowerCore, socket.m_activateOnFirstInsert) = (core, false);
        core.Object.SetPose(socket.m_powerCoreHolder!.Position, socket.m_powerCoreHolder.Rotation);
        return socket;
    }

    /// <summary>A cable from a socket to what it powers, along the points. Green while a core is inserted.</summary>
    public static void Line(SceneObject parent, PowerCoreController socket, params ReadOnlySpan<Vector3> points)
    {
        var line = parent.Fine("Line", Plates.LineMesh(points), [Palette.Cyan]);
        socket.wires = line.Add<MaterialSwitchController>(wire =>
            (wire.offMaterials, wire.onMaterials, wire.stateAtStart) = ([Palette.Cyan], [Palette.Green], socket.m_activePowerCore != null));
    }

    /// <summary>Makes a thing that can be carried and inserted into slots. Its model goes below the default object.</summary>
    /// <param name="outline">The transparent look while it is carried; null for things that are read.</param>
    internal static BlocScript Carried(SceneObject parent, string name, Vector3 at, Vector3 size, Mesh? outline, float lostBelow)
    {
        var thing = parent.Group(name, at);
        thing.Tag = "Bloc";
        var look = thing.Group("Look");
        // A material of its own, because its colour shows where this one can be put down.
        var clear = new Material("Held " + name) { Shading = Shading.Decal, IsTwoSided = true };
        SceneObject? held = null;
        if (outline != null)
        {
            held = thing.Moving("Held", outline, [clear, clear, clear]);
            held.Get<MeshRenderer>()!.CastsShadows = false;
            held.SetActive(false);
        }
        var light = thing.Shine(default, Palette.CyanLight, 0.6f, 3, 0.25f);
        light.IsFixed = false;
        foreach (var voice in (ReadOnlySpan<string>)["Audio", "Audio2"])
            thing.Group(voice).Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 20));
        var shape = thing.Add<BoxCollider>(box => box.Size = size);
        var weight = thing.Add<RigidBody>(body => (body.Mass, body.AngularDrag) = (8, 2));
        thing.Add<MovingPlatformProxy>(link => link.dynamicProxy = true);
        return thing.Add<BlocScript>(made =>
        {
            (made.m_rigidbody, made.m_boxCollider, made.m_light) = (weight, shape, light);
            (made.m_defaultObject, made.m_transparentObject, made.transparentMaterial) = (look, held, clear);
            (made.defaultTransparentColor, made.redTransparentColor) = (HeldColour, wrongColour);
            (made.normalLightColor, made.invalidLightColor) = (Palette.CyanLight, Palette.VermilionLight);
            (made.cubePickupSound, made.m_collisionSounds) = (take, hits);
            made.respawnHeight = thing.Position.Y - lostBelow;
        });
    }

    /// <summary>Makes a slot on a wall: the position of the inserted thing, and the area to aim at.</summary>
    internal static PowerCoreController AddSlot(SceneObject place, Vector3 holder, Vector3 reach)
    {
        var hold = place.Group("Holder", holder);
        var look = place.Group("Reach", new Vector3(0, 0, reach.Z / 2));
        var area = look.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (reach, true));
        var sound = place.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 20));
        return place.Add<PowerCoreController>(slot =>
        {
            (slot.m_powerCoreHolder, slot.interactionColliders) = (hold, [area]);
            (slot.m_audioSource, slot.m_insertSound, slot.m_removeSound) = (sound, In, Out);
        });
    }

    /// <summary>Casing, brass, and the light between its ribs.</summary>
    private static Mesh Canister()
    {
        var build = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Shapes.Cylinder(Radius, 0.08f, 24), new Vector3(0, side * (Height / 2 - 0.04f), 0));
        for (var i = 0; i < 6; i++)
        {
            var turn = Angles.FromEuler(0, i * 60, 0);
            build.Add(Shapes.BevelledBox(0.022f, Height - 0.1f, 0.022f, 0.006f), Vector3.Transform(new Vector3(0, 0, Radius - 0.016f), turn), turn);
        }
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Forms.Ring(Radius - 0.03f, Radius + 0.008f, 0.018f, 24), new Vector3(0, side * (Height / 2 - 0.09f), 0));
        build.NextPart().Add(Shapes.Cylinder(Radius - 0.04f, Height - 0.14f, 20), default);
        return build.Build("Power core", isMeasured: false);
    }

    private static Mesh Rings(float outwards)
    {
        var build = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Forms.Ring(0.135f, 0.158f, 0.012f, 28), new Vector3(0, side * (Height / 2 + 0.012f), outwards));
        return build.Build("Socket rings", isMeasured: false);
    }

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Devices/{name}.ogg");
}
