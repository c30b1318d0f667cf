namespace Velorn.Game.Devices;

/// <summary>A belt that draws the cubes on it to its middle line, so that nobody has to aim when he puts one down.</summary>
public sealed class GathersCubes : Component
{
    /// <summary>Metres a second, towards the middle.</summary>
    private const float Sideways = 1.5f;

    /// <summary>How near to the middle it slows down.</summary>
    private const float Soft = 0.25f;

    private MovePlayer belt = null!;

    protected override void OnStart() => belt = Get<MovePlayer>()!;

    protected override void OnFixedStep()
    {
        foreach (var thing in belt.Load)
        {
            if (!thing.Exists() || thing.Get<BlocScript>() is not { } cube || cube.currentAdditionalForceObject != Object)
                continue;
            var aside = Object.ToLocal(thing.Position).X;
            cube.currentAdditionalForce = belt.moveSpeed - Object.Right * (Sideways * Math.Clamp(aside / Soft, -1, 1));
        }
    }
}
