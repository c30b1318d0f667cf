/*
 * Fires one of two event lists 0.1 seconds after each enabling, chosen by the light's state at
 * that moment; without a flashlight neither fires.
 */
namespace Velorn.Game.Gadgets;

/// <summary>Follows the state in which it finds the flashlight.</summary>
public sealed class ReactToFlashlight : Component
{
    public EventList onFlashlightOn = new(), onFlashlightOff = new();

    protected override void OnEnable() => CallLater(nameof(CheckInitialFlashlightState), 0.1f);

    public void CheckInitialFlashlightState()
    {
        if (FlashlightController.Instance is { } light)
            (light.m_lightState ? onFlashlightOn : onFlashlightOff).Fire();
    }
}
