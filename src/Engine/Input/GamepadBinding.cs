/*
 * Reads one control from all attached gamepads and lets the strongest value win, while its name
 * and validity follow the single gamepad that prompts are drawn for.
 */
namespace Velorn.Engine.Input;

/// <summary>A control of whichever gamepad the player uses.</summary>
public sealed class GamepadBinding(GamepadControl control) : Binding
{
    public GamepadControl Control { get; } = control;

    public override BindingKind Kind => BindingKind.Device;

    public override string Name => GamepadNames.NameOf(Control, Shown?.Style ?? DeviceStyle.Unknown);

    /// <summary>
    /// With no gamepad the lookup gives null, and null != false holds, so the binding stays valid
    /// until a gamepad without the control is shown.
    /// </summary>
    public override bool IsValid =>
        Control is not (GamepadControl.None or GamepadControl.NoneSecondary) && Shown?.Has(Control) != false;

    internal override string Text { get; } = "gamepad " + control;

    private static Gamepad? Shown => World.Current.Input.Devices.Gamepad;

    internal override Reading Read(InputSystem input, float frameTime)
    {
        var strongest = 0f;
        var devices = input.Devices.All;
        for (var i = 0; i < devices.Count; i++)
        {
            if (devices[i] is Gamepad gamepad)
                strongest = Math.Max(strongest, gamepad[Control]);
        }
        return new Reading(strongest);
    }
}
