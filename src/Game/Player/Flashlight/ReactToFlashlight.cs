/*
 * Fires one of two event lists shortly after being enabled, depending on whether the flashlight is
 * on; it doesn't follow later switching.
 */
namespace Velorn.Game.Player;

/// <summary>Takes over the flashlight's state when it is enabled.</summary>
public sealed class ReactToFlashlight : Component
{
    public EventList onFlashlightOn = new(), onFlashlightOff = new();

    protected override void OnEnable() => CallLater(nameof(CheckInitialFlashlightState), 0.1f);

    public void CheckInitialFlashlightState()
    {
        // Without a flashlight, neither list fires.
        if (FlashlightController.Instance is { } light)
            (light.m_lightState ? onFlashlightOn : onFlashlightOff).Fire();
    }
}
