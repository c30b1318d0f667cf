namespace Velorn.Scenes.Yard;

/// <summary>Four walls across the way, which a switch draws in one after the other.</summary>
internal sealed class WallsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        var row = SlidingWalls.Row(bay, 0, Width - 0.3f, 2.2f, isGlazed: false, new(0, 0, 3.5f), new(0, 0, 4.7f), new(0, 0, 5.9f), new(0, 0, 7.1f));
        Try(Switches.Pedestal(bay, new(2.6f, 0, 2), 180, row.Object), () => !row.walls[^1].IsDeployed(), 3);
    }
}
