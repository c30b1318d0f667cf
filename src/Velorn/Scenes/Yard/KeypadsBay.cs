namespace Velorn.Scenes.Yard;

/// <summary>A keypad that accepts any year, and one whose code is the date on the clock beside it.</summary>
internal sealed class KeypadsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Wall.Build(bay, "Cross wall", new(-Width / 2, 5), new(Width / 2, 5), 0, Height, Palette.Bone, Wall.Thickness, Doorway.Opening(2), Doorway.Opening(6));
        for (var side = -1; side <= 1; side += 2)
            Doorway.Build(bay, new(side * 2, 0, 5));
        Keypads.Build(bay, new(-0.75f, 1.35f, 4.85f), 180).Opens(Doors.Sliding(bay, new(-2, 0, 5)));
        var dated = Keypads.Build(bay, new(0.6f, 1.35f, 4.85f), 180, 0, 0, 0, 0).Opens(Doors.Sliding(bay, new(2, 0, 5)));
        Keypads.Clock(bay, new(0, 3.3f, 4.85f), 180, dated);
    }
}
