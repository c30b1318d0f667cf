namespace Velorn.Scenes.Yard;

/// <summary>A plain door, a glass one, and one that opens by itself.</summary>
internal sealed class DoorsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Wall.Build(bay, "Cross wall", new(-Width / 2, 5), new(Width / 2, 5), 0, Height, Palette.Bone, Wall.Thickness,
            Doorway.Opening(1.4f), Doorway.Opening(4), Doorway.Opening(6.6f));
        for (var i = 0; i < 3; i++)
            Doorway.Build(bay, new((i - 1) * 2.6f, 0, 5));
        Add(-2.6f, Doors.Sliding(bay, new(-2.6f, 0, 5)));
        Add(0, Doors.Glass(bay, new(0, 0, 5)));
        Doors.Automatic(bay, new(2.6f, 0, 5));

        void Add(float x, PorteScript door) => Try(Switches.Button(bay, new(x + 1.3f, 1.2f, 4.85f), 180, door.Object), () => door.open);
    }
}
