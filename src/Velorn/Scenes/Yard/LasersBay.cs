namespace Velorn.Scenes.Yard;

/// <summary>A fence that blinks in turn, a beam that wanders, and a mine over the way.</summary>
internal sealed class LasersBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        const float Left = -Width / 2 + 0.34f;
        for (var i = 0; i < 3; i++)
            Lasers.Beam(bay, new(Left, 1.2f, 1.6f + i * 0.9f), 90).Blinks(1.5f, 1.5f, i * 0.5f);
        Lasers.Beam(bay, new(Left, 1.2f, 5), 90).Wanders(new(Left, 1.2f, 6.6f), 1, 1);
        var mine = Lasers.Mine(bay, new(0, 1, 8.4f), 1.3f);
        var still = Lasers.Beam(bay, new(Left, 2.4f, 1), 90);
        Try(Switches.Pedestal(bay, new(3, 0, 0.7f), 180, still.Object), () => still.activated);
        Try(Switches.Pedestal(bay, new(2, 0, 0.7f), 180, mine.Object), () => mine.activated);
    }
}
