namespace Velorn.Game.FrontEnd;

/// <summary>
/// Stands beside the input hub, which lives for the whole run: tells the menu, the HUD and the player of every gamepad that comes or
/// goes, and of every change between devices.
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
