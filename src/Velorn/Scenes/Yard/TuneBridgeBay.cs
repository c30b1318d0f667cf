/*
 * Lays two floors with a gap of 16 between them and has TuneBridge span it, handing over a lamp
 * that starts switched off.
 */
namespace Velorn.Scenes.Yard;

/// <summary>Three buttons, ten plates, one tune.</summary>
internal sealed class TuneBridgeBay : Bay
{
    private const float Edge = 3.4f, Gap = 16;

    /// <summary>
    /// 3.4 + 16 + 3 = 22.4, so the far floor is 3 long.
    /// </summary>
    public override float Length => Edge + Gap + 3;

    public override void Build(SceneObject bay)
    {
        bay.Block("Floor", new(-Width / 2, -0.4f, 0), new(Width / 2, 0, Edge), Palette.Floor, 0);
        bay.Block("Far floor", new(-Width / 2, -0.4f, Edge + Gap), new(Width / 2, 0, Length), Palette.PaleFloor, 0);
        var lamp = Lamps.Pendant(bay, new(0, 2.8f, Edge + Gap + 1.5f), Height - 2.8f);
        lamp.Loosen();
        lamp.SetActive(false);
        TuneBridge.Build(bay, new(0, 0, Edge), new(0, 0, Edge + Gap), new(2, 0, 2.5f), 180, 3, comes: lamp);
    }
}
