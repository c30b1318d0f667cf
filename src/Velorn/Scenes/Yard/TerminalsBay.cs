namespace Velorn.Scenes.Yard;

/// <summary>Two terminals with a door each: one needs the beginning of the tune, the other all of it.</summary>
internal sealed class TerminalsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        const float Back = 6;
        Floor(bay);
        Wall.Build(bay, "Inner wall", new(-Width / 2, Back), new(Width / 2, Back), 0, Height, Palette.Bone, Wall.Thickness, Doorway.Opening(2), Doorway.Opening(6));
        for (var i = 0; i < 2; i++)
        {
            var x = i * 4 - 2;
            Doorway.Build(bay, new(x, 0, Back));
            Terminals.Build(bay, new(x, 0, 3.6f), 180, isWhole: i == 1, Doors.Sliding(bay, new(x, 0, Back)).Object);
        }
    }
}
