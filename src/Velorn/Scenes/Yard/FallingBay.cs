namespace Velorn.Scenes.Yard;

/// <summary>Tiles over a pit, which fall once the switch is pressed.</summary>
internal sealed class FallingBay : Bay
{
    private const float Start = 3;

    public override float Length => Start + 26;

    public override void Build(SceneObject bay)
    {
        bay.Block("Near side", new(-Width / 2, -0.4f, 0), new(Width / 2, 0, Start), Palette.Floor, 0);
        bay.Block("Far side", new(-Width / 2, -0.4f, Length - 4), new(Width / 2, 0, Length), Palette.Floor, 0);
        var floor = FallingFloor.Build(bay, new(0, 0, Start), 0, 4, 0, 0, 2, 0, 0);
        Switches.Pedestal(bay, new(2.8f, 0, 2), 180, floor.Object).usableOnce = true;
    }
}
