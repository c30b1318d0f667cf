namespace Velorn.Scenes.Yard;

/// <summary>A console with gauges, which opens a door.</summary>
internal sealed class GaugesBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Wall.Build(bay, "Cross wall", new(-Width / 2, 5), new(Width / 2, 5), 0, Height, Palette.Bone, Wall.Thickness, Doorway.Opening(4));
        Doorway.Build(bay, new(0, 0, 5));
        Consoles.Gauges(bay, new(1.8f, 0, 3.6f), 180, Doors.Sliding(bay, new(0, 0, 5)).Object);
    }
}
