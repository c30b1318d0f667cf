namespace Velorn.Game.Foundation;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class InputActionsSingleton
{
    /// <summary>The placeholder for an empty binding.</summary>
    public Binding GetInvalidBinding() => playerActions.None.AllBindings[0];

    /// <summary>Makes an attached, active gamepad the device in use.</summary>
    public void CheckDevices()
    {
        if (Devices.Active is not { Class: DeviceClass.Controller } active || !DeviceInUse.IsUsable(active))
            return;
        DeviceInUse.Active = active;
        DeviceInUse.ReplacesTouch = true;
    }

    public bool AnyPlayerActionWasPressedWithController() =>
        playerActions.LastInputKind == BindingKind.Device && playerActions.Actions.Any(action => action.WasPressed);

    public bool AnyPlayerActionWasReleasedWithController() =>
        playerActions.LastInputKind == BindingKind.Device && playerActions.Actions.Any(action => action.WasReleased);

    public bool AnyPlayerActionWasReleasedWithKeyboard() =>
        playerActions.LastInputKind == BindingKind.Key && playerActions.Actions.Any(action => action.WasReleased);

    public static bool AnyMouseButtonUp()
    {
        var mouse = World.Current.Input.Mouse;
        return mouse.WasReleased(MouseButton.Left) || mouse.WasReleased(MouseButton.Right)
            || mouse.WasReleased(MouseButton.Middle);
    }
}
