namespace Velorn.Game.Devices;

/// <summary>Sends out a light beam for mirrors and receivers.</summary>
public sealed class LightLaserController : Component
{
    public bool activated;

    public void Activate() => activated = !activated;
}
