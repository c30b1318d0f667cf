namespace Velorn.Game.FrontEnd;

/// <summary>
/// Forwards changes of input devices to the menu, the HUD and the player. It is on the same object as the input hub,
/// which lives for the whole run.
/// </summary>
public sealed class DeviceFollower : Component
{
    private InputDevices Devices => World.Input.Devices;

    protected override void OnCreate()
    {
        Devices.Attached += MenuController.OnControllerConnectedInputActions;
        Devices.Detached += MenuController.OnControllerDisconnectedInputActions;
        Devices.ActiveChanged += MenuController.OnActiveDeviceChanged;
    }

    protected override void OnDestroy()
    {
        Devices.Attached -= MenuController.OnControllerConnectedInputActions;
        Devices.Detached -= MenuController.OnControllerDisconnectedInputActions;
        Devices.ActiveChanged -= MenuController.OnActiveDeviceChanged;
    }
}
