namespace Velorn.Scenes.Yard;

/// <summary>Three mirrors that all stand wrong, between a lamp and the receiver that opens a door.</summary>
internal sealed class MirrorsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        bay.Reflect(new(-Width / 2, 0, 0), new(Width / 2, Height, Depth));
        // The buttons are placed so that nobody has to stand in the beam to press them.
        var lamp = LightBeams.Lamp(bay, new(-3.3f, 0, 2.6f), 90);
        lamp.Mirror(bay, new(-0.6f, 0, 2.6f), rises: false);
        lamp.Mirror(bay, new(-0.6f, 0, 6), rises: false, buttonYaw: 270);
        lamp.Mirror(bay, new(2.4f, 0, 6), rises: true, buttonYaw: 0);
        Wall.Build(bay, "Cross wall", new(-Width / 2, 8.4f), new(Width / 2, 8.4f), 0, Height, Palette.Bone, Wall.Thickness, Doorway.Opening(4));
        Doorway.Build(bay, new(0, 0, 8.4f));
        LightBeams.Receiver(bay, new(2.4f, 0, 2), 0, Doors.Sliding(bay, new(0, 0, 8.4f)).Object);
        var lever = Switches.Pedestal(bay, new(-2.4f, 0, 1.2f), 180, lamp.Object);
        lever.Object.Name = "LightLaser";
        Try(lever, () => lamp.activated);
    }
}
