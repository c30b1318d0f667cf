namespace Velorn.Game.Devices;

/// <summary>A belt that pulls cubes towards its middle.</summary>
public sealed class GathersCubes : Component
{
    /// <summary>Metres a second.</summary>
    private const float Sideways = 1.5f;

    /// <summary>It slows down within this distance from the middle.</summary>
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
