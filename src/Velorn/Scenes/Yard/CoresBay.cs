namespace Velorn.Scenes.Yard;

/// <summary>A core that powers a lamp, and a door that needs one.</summary>
internal sealed class CoresBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Wall.Build(bay, "Wall", new(-Width / 2, 6), new(Width / 2, 6), 0, 3.4f, Palette.Bone, Wall.Thickness,
            [new Opening(Width / 2, 0, Doorway.Width, Doorway.Height)]);
        Doorway.Build(bay, new(0, 0, 6));
        var door = Doors.Sliding(bay, new(0, 0, 6));
        var lamp = Lamps.Switched(Lamps.Sconce(bay, new(-2.6f, 2.4f, 5.85f), 180), isOn: true);
        var lit = Cores.Socket(bay, new(-2.6f, 1.15f, 5.85f), 180, lamp.Object).Holds(Cores.Core(bay, new(-2.6f, 0, 5)));
        Cores.Line(bay, lit, new(-2.6f, 1.54f, 5.83f), new(-2.6f, 2.2f, 5.83f));
        var wanting = Cores.Socket(bay, new(2, 1.15f, 5.85f), 180, door.Object);
        Cores.Line(bay, wanting, new(1.77f, 1.15f, 5.83f), new(0.9f, 1.15f, 5.83f));
    }
}
