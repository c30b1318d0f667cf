namespace Velorn.Game.Devices;

/// <summary>The falling floor of the last chapter.</summary>
public sealed class FallingTilesController : Component
{
    private static FallingTilesController? instance;

    /// <summary>Plays once the Pandora box has stopped fleeing.</summary>
    public AudioClip? level1Music;

    public static FallingTilesController? Instance => instance.Exists() ? instance : null;

    protected override void OnCreate() => instance = this;
}
