namespace Velorn.Scenes.Yard;

/// <summary>Two gates on both sides of a pit, which lead to each other, and a switch for the near one.</summary>
internal sealed class TeleportersBay : Bay
{
    public override void Build(SceneObject bay)
    {
        bay.Block("Near side", new(-Width / 2, -0.4f, 0), new(Width / 2, 0, 3.6f), Palette.Floor, 0);
        bay.Block("Far side", new(-Width / 2, -0.4f, 7), new(Width / 2, 0, Depth), Palette.Floor, 0);
        // Keeps a player who comes out walking from falling into the pit.
        Walkways.Railing(bay, new(-Width / 2, 0, 7.1f), new(Width / 2, 0, 7.1f));
        var near = Teleporters.Gate(bay, new(0, 0, 3.2f), 180);
        var far = Teleporters.Gate(bay, new(2.6f, 0, 9.4f), 180);
        near.LeadsTo(far);
        far.LeadsTo(near);
        Try(Switches.Pedestal(bay, new(-2.6f, 0, 2.4f), 180, near.Object), () => near.isUsable);
    }
}
