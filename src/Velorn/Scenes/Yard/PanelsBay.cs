namespace Velorn.Scenes.Yard;

/// <summary>
/// Two panels slide aside for whoever comes, also for a cube, and a sign beside them shows what the button says. Behind them, a ball
/// only mirrors the room while somebody is there.
/// </summary>
internal sealed class PanelsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        const float Across = 5;
        Floor(bay);
        Wall.Build(bay, "Cross wall", new(-Width / 2, Across), new(Width / 2, Across), 0, Height, Palette.Bone, Wall.Thickness, Doorway.Opening(4));
        Doorway.Build(bay, new(0, 0, Across));
        var volume = bay.Trigger("Panels", "Untagged", new(-0.8f, 0, Across - 1.4f), new(0.8f, 2, Across + 1.4f));
        volume.Add<DoorManager>(doors => (doors.door1, doors.door2) = (Panel(-1), Panel(1)));
        Cubes.Build(bay, new(-2.6f, 0, 2.5f));

        var sign = BuildSign(bay, new(1.7f, 2.1f, Across - 0.16f));
        var button = Switches.Button(bay, new(1.7f, 1.2f, Across - 0.15f), 180);
        button.m_onActivate.Add(sign, nameof(DoorLock.Activate));
        button.m_onDeactivate.Add(sign, nameof(DoorLock.Deactivate));

        var mirror = bay.Moving("Mirror", Shapes.Sphere(0.45f, 40), new Material("Mirror ball") { Colour = Palette.Steel.Colour, Smoothness = 1, Metal = 1 }, new(0, 1.3f, 7.6f));
        mirror.SetActive(false);
        bay.Add<ActivateOnStart>(start => start.objects = [mirror]);
        bay.Detail("Stand", Shapes.Cylinder(0.06f, 0.86f), Palette.Brass, new(0, 0.43f, 7.6f));
        var room = bay.Trigger("Mirrored", "Untagged", new(-Width / 2, 0, Across), new(Width / 2, Height, Depth));
        room.Add<ReflectionProbe>(probe => probe.Size = new(Width, Height, Depth - Across));
        room.Add<ReflectionProbeController>(made => (made.useTrigger, made.importance) = (true, ReflectionProbeController.Importance.MANDATORY));

        Door Panel(int side)
        {
            const float Half = (Doorway.Width - 0.28f) / 2, Clear = Doorway.Height - 0.14f;
            var panel = bay.Moving("Panel", Shapes.BevelledBox(Half, Clear, 0.07f), Palette.Plates, new(side * Half / 2, Clear / 2, Across));
            panel.Add<BoxCollider>(box => box.Size = new(Half, Clear, 0.07f));
            panel.Add<AudioSource>(sound => (sound.Clip, sound.Is3D, sound.MaxDistance) = (AudioClip.Load("Sounds/Devices/DoorOpen.ogg"), true, 16));
            return panel.Add<Door>(door => (door.translateValue, door.easeTime, door.waitTime) = (-side * (Half - 0.04f), 0.5f, 2));
        }
    }

    private static DoorLock BuildSign(SceneObject bay, Vector3 at)
    {
        const float Units = 1000, Side = 240;
        var place = bay.Group("Lock", at, 180);
        var page = new SceneObject("Page", place) { LocalPosition = new(0, 0, 0.01f), LocalAngles = new(0, 180, 0), LocalScale = new(1 / Units) };
        page.Add<WorldPage>(made => (made.Width, made.Height, made.Background) = (Side, Side, Theme.Ink));
        page.AddSprite("Lamp", "Square", new(Side * 0.7f), Theme.Deep);
        return place.Add<DoorLock>();
    }
}
