namespace Velorn.Game.Devices;

/// <summary>Gives its camera a fixed shape, whatever it draws on.</summary>
public sealed class CameraAspect : Component
{
    /// <summary>Width by height.</summary>
    public float aspect;

    protected override void OnStart() => Get<Camera>()?.Aspect = aspect;
}
