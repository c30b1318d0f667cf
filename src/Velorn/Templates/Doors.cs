namespace Velorn.Templates;

/// <summary>
/// Doors of two panels that slide into the wall, with a line of light: white while
/// locked, green when the door can be passed. They are opened by a switch, plate or volume; <see cref="Automatic"/> ones open by themselves.
/// </summary>
public static class Doors
{
    private const float Inner = Doorway.Width - 0.28f, Clear = Doorway.Height - 0.14f;

    private static readonly Material shutLine = Palette.Glowing("Shut line", Palette.SkyLight, 0.7f);
    private static readonly Material shaded = new("Shaded casing") { Colour = Palette.Casing.Colour, Emission = Palette.Hex("6A5C3C") * 0.5f, Smoothness = 0.1f, HasReflections = false };
    private static readonly AudioClip opening = AudioClip.Load("Sounds/Devices/DoorOpen.ogg");
    private static readonly AudioClip closing = AudioClip.Load("Sounds/Devices/DoorClose.ogg");

    /// <summary>Fits a <see cref="Doorway"/> at the same place. The way leads along its z axis.</summary>
    public static PorteScript Sliding(SceneObject parent, Vector3 at, float yaw = 0, string name = "Door") =>
        Build(parent, name, at, yaw, Inner, Clear, isGlass: false);

    /// <summary>A door of bars, of any size.</summary>
    /// <param name="meeting">How far from the middle its panels meet, so that their line hides nothing behind it.</param>
    public static PorteScript Glass(SceneObject parent, Vector3 at, float yaw = 0, float width = Inner, float height = Clear, string name = "Glass door", float meeting = 0) =>
        Build(parent, name, at, yaw, width, height, isGlass: true, meeting);

    /// <summary>A very large door, slow and loud.</summary>
    public static PorteScript Great(SceneObject parent, Vector3 at, float yaw = 0, float width = 4.4f, float height = 4.6f)
    {
        var door = Build(parent, "Great door", at, yaw, width, height, isGlass: false);
        door.animationSpeed = 0.22f;
        const float Post = 0.3f, Depth = Wall.Thickness / 2 + 0.12f;
        var frame = parent.Group("Great frame", at, yaw);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            frame.Block("Post", new(side * (width / 2 - 0.012f), 0, -Depth), new(side * (width / 2 + Post), height + Post, Depth), Palette.Casing, 0.03f);
            // So narrow a side would be black in the room's light.
            frame.Fine("Side", Shapes.Panel(2 * Depth, height + Post), [shaded], new(side * (width / 2 + Post + 0.003f), (height + Post) / 2, 0), new(0, -side * 90, 0));
            foreach (var face in (ReadOnlySpan<int>)[-1, 1])
                frame.Detail("Line", Shapes.Box(0.05f, height, 0.01f), Palette.Amber, new(side * (width / 2 + 0.06f), height / 2, face * (Depth + 0.004f)));
        }
        frame.Block("Lintel", new(-width / 2, height - 0.012f, -Depth), new(width / 2, height + Post, Depth), Palette.Casing, 0);
        // No lamp reaches its underside, which would look like a gap over the door.
        frame.Fine("Underside", Shapes.Box(width, 0.005f, 2 * Depth + 0.004f), [shaded], new(0, height - 0.0125f, 0));
        return door;
    }

    /// <summary>The console for a great door: two gauges that must be raised together.</summary>
    public static OpenBigDoorController Console(SceneObject parent, Vector3 at, float yaw, params SceneObject[] opens)
    {
        var console = OpenBigDoorPage.Build(parent).Sounding();
        var desk = Switches.Pedestal(parent, at, yaw, console.Object);
        desk.Object.Name = "BigDoor";
        desk.usableOnce = true;
        (console.attachedSwitch, console.onWin) = (desk.Object, opens);
        return console;
    }

    /// <summary>A hatch over a hole in a roof, with its middle at the place.</summary>
    public static PorteScript Shutter(SceneObject parent, Vector3 at, float width, float length, string name = "Shutter")
    {
        var shutter = Build(parent, name, at - new Vector3(0, 0, length / 2), 0, width, length, isGlass: false);
        shutter.Object.LocalAngles = new Vector3(90, 0, 0);
        return shutter;
    }

    /// <summary>Opens for the player and closes behind him.</summary>
    public static PorteScript Automatic(SceneObject parent, Vector3 at, float yaw = 0, string name = "Door")
    {
        var door = Build(parent, name, at, yaw, Inner, Clear, isGlass: false);
        door.isAutomatic = true;
        // Without the tag that marks locked doors it is green from the start.
        door.Object.Tag = "Untagged";
        door.activationTrigger = door.Object.Trigger(Device.ActivateTrigger, "Untagged", new(-Inner / 2, 0, -1.8f), new(Inner / 2, 2, 1.8f));
        door.activationTriggerCollider = door.activationTrigger.Get<BoxCollider>();
        return door;
    }

    private static PorteScript Build(SceneObject parent, string name, Vector3 at, float yaw, float width, float height, bool isGlass, float meeting = 0)
    {
        var door = parent.Group(name, at, yaw);
        door.Tag = "Porte";
        var mesh = new SceneObject("Mesh", door);
        var panels = new SceneObject("porte1", mesh);
        var clip = new AnimationClip("Open");
        AddPanel("droite", 1);
        AddPanel("gauche", -1);
        mesh.Add<ClipPlayer>().Add(clip);

        // Thin, so that a player in the way is pushed to one side of the door and not into the wall.
        var bar = door.Add<BoxCollider>(box => (box.Centre, box.Size) = (new Vector3(0, height / 2, 0), new Vector3(width + 0.1f, height, 0.1f)));
        var sound = door.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 22));
        return door.Add<PorteScript>(made =>
        {
            (made.instantCollider, made.useInstantCollider) = (bar, true);
            (made.m_audioSource, made.openSound, made.closeSound) = (sound, opening, closing);
        });

        void AddPanel(string side, int direction)
        {
            const float Line = 0.022f, Over = 0.004f;
            var wide = width / 2 - direction * meeting;
            var shut = new Vector3((direction * width / 2 + meeting) / 2, height / 2, 0);
            var panel = new SceneObject(side, panels) { LocalPosition = shut };
            if (isGlass)
                AddGlass(panel, new Vector3(wide, height, 0.04f));
            else
                AddPlates(panel, new Vector3(wide, height, 0.08f), direction);
            // Only the line is visible when the door is open. Shut, both lines meet: a gap between them would be a row of dots.
            var edge = new Vector3(-direction * (wide - Line + Over) / 2, 0, 0);
            // The lines light nothing: their baked light would jump when the door stops.
            panel.Add<MeshRenderer>(line => (line.Mesh, line.Material, line.CastsShadows) = (Edge(edge, Line + Over, height), Palette.Green, false));
            panel.Moving(side + "Red", Edge(edge, Line + Over, height), shutLine).Get<MeshRenderer>()!.CastsShadows = false;
            clip.Move($"porte1/{side}", (0, shut), (0.6f, shut + new Vector3(direction * (wide - Line), 0, 0)));
        }
    }

    private static Mesh Edge(Vector3 at, float width, float height)
    {
        // Flat: the narrow side of a bar would break into dashes beside an open door.
        var face = Shapes.Panel(width, height - 0.08f);
        // Close to the panel and a little over its edge: a gap between them would be dashed as well.
        var front = new Vector3(0, 0, 0.043f);
        return new MeshBuilder().Add(face, at - front).Add(face, at + front, Angles.FromEuler(0, 180, 0)).Build("Door line");
    }

    private static void AddPlates(SceneObject panel, Vector3 size, int direction)
    {
        // Sharp edges and flat strips: bevels and narrow sides would break into dashes.
        panel.Moving("Panel", Shapes.Box(size), Palette.Plates);
        // Wider on a tall door, which is seen from afar: there a strip of usual width would waver between one pixel and two.
        var trim = Shapes.Panel(size.X - 0.12f, 0.024f + 0.02f * MathF.Max(0, size.Y - Clear));
        foreach (var height in (ReadOnlySpan<float>)[-0.32f, 0.04f, 0.4f])
            foreach (var face in (ReadOnlySpan<int>)[-1, 1])
                panel.Moving("Trim", trim, Palette.Brass, new Vector3(direction * 0.03f, height * size.Y, face * (size.Z / 2 + 0.003f)), new Vector3(0, face > 0 ? 180 : 0, 0));
    }

    private static void AddGlass(SceneObject panel, Vector3 size)
    {
        panel.Moving("Pane", Shapes.Box(size), Palette.Glass);
        // One is near its middle: without it the door would look open, and people would walk into it. All are flat: their narrow sides
        // would be a broken fringe from afar.
        foreach (var height in (ReadOnlySpan<float>)[0.03f - size.Y / 2, -0.24f * size.Y, size.Y / 2 - 0.03f])
            foreach (var face in (ReadOnlySpan<int>)[-1, 1])
                panel.Moving("Rail", Shapes.Panel(size.X, 0.06f), Palette.WornBrass, new Vector3(0, height, face * (size.Z / 2 + 0.003f)), new Vector3(0, face > 0 ? 180 : 0, 0));
    }
}
