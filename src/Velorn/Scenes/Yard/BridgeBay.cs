namespace Velorn.Scenes.Yard;

/// <summary>A bridge over a drop, called from both sides.</summary>
internal sealed class BridgeBay : Bay
{
    private const float Edge = 3.2f, Gap = 10;

    public override float Length => Edge + Gap + 3;

    public override void Build(SceneObject bay)
    {
        bay.Block("Floor", new(-Width / 2, -0.4f, 0), new(Width / 2, 0, Edge), Palette.Floor, 0);
        bay.Block("Far floor", new(-Width / 2, -0.4f, Edge + Gap), new(Width / 2, 0, Length), Palette.PaleFloor, 0);
        var bridge = Bridges.Folding(bay, new(0, 0, Edge), new(0, 0, Edge + Gap));
        Try(Switches.Pedestal(bay, new(1.8f, 0, 2.4f), 180, bridge.Object), () => bridge.deployed, 3.2f);
        Switches.Pedestal(bay, new(1.8f, 0, Edge + Gap + 0.8f), 0, bridge.Object);
    }
}
