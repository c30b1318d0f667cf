namespace Velorn.Game.Devices;

/// <summary>Turns to the player around the vertical axis.</summary>
public sealed class BillboardLaub : Component
{
    protected override void OnFrame()
    {
        if (PlayerView.Instance is not { } view)
            return;
        var way = (view.Camera.Object.Position - Object.Position) with { Y = 0 };
        if (way.LengthSquared() > 1e-6f)
            Object.Rotation = Angles.Look(way);
    }
}
