/*
 * Gives other code the living instance and keeps two states: whether the infrared light is owned
 * and whether it is in use.
 */
namespace Velorn.Game.Gadgets;

/// <summary>The player's flashlight.</summary>
public sealed class FlashlightController : Component
{
    private static FlashlightController? instance;

    public static FlashlightController? Instance => instance.Exists() ? instance : null;

    public bool HasInfraredLight { get; private set; }

    public bool IsInInfraredMode { get; private set; }

    protected override void OnCreate() => instance = this;

    public void SetInfraredLightPosession(bool newState)
    {
        HasInfraredLight = newState;
        // Losing the light also ends its mode; gaining it leaves the mode as it is.
        if (!newState)
            SwitchToFlashlightMode(false);
    }

    public void SwitchToFlashlightMode(bool uv)
    {
        IsInInfraredMode = uv;
        Controls.Instance?.HideInfraredFlashlightTutorial();
    }
}
