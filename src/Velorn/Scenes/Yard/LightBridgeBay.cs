namespace Velorn.Scenes.Yard;

/// <summary>A bridge of light that carries a cube across while one walks beside it.</summary>
internal sealed class LightBridgeBay : Bay
{
    private const float Edge = 3.2f, Gap = 12;

    public override float Length => Edge + Gap + 3;

    public override void Build(SceneObject bay)
    {
        bay.Block("Floor", new(-Width / 2, -0.4f, 0), new(Width / 2, 0, Edge), Palette.Floor, 0);
        bay.Block("Far floor", new(-Width / 2, -0.4f, Edge + Gap), new(Width / 2, 0, Length), Palette.PaleFloor, 0);
        var bridge = Bridges.Light(bay, new(0, 0, Edge), new(0, 0, Edge + Gap), 2);
        Try(Switches.Pedestal(bay, new(1.8f, 0, 2.4f), 180, bridge.Object), () => bridge.deployed);
        Switches.Pedestal(bay, new(1.8f, 0, Edge + Gap + 0.8f), 0, bridge.Object);
        Cubes.Build(bay, new(-2.4f, 0, 1.6f));
    }
}
