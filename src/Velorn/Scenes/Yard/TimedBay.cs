namespace Velorn.Scenes.Yard;

/// <summary>A door that stays open for seven seconds, and behind it the great one with its console.</summary>
internal sealed class TimedBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Wall.Build(bay, "Cross wall", new(-Width / 2, 3.5f), new(Width / 2, 3.5f), 0, Height, Palette.Bone, Wall.Thickness, Doorway.Opening(4));
        Doorway.Build(bay, new(0, 0, 3.5f));
        var lever = Switches.Button(bay, new(1.6f, 1.2f, 3.35f), 180, Doors.Sliding(bay, new(0, 0, 3.5f)).Object);
        Timers.Build(bay, new(-2.2f, 2, 3.35f), 180, 7).Limits(lever);

        Wall.Build(bay, "Hall's end", new(-Width / 2, 8.5f), new(Width / 2, 8.5f), 0, Height, Palette.Teal, Wall.Thickness, new Opening(4, 0, 4.4f, 4.6f));
        Doors.Console(bay, new(2.8f, 0, 7), 180, Doors.Great(bay, new(0, 0, 8.5f)).Object);
    }
}
