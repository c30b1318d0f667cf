/*
 * Keeps the device state that the menu and its prompts read in step with the input devices, and
 * raises events so that others can follow. The handlers for a connected or lost gamepad skip
 * keyboards and whatever IsUsable rejects. OnActiveDeviceChanged takes every device, derives the
 * shared static flags from it and passes the change on to the player, if there is one.
 */
namespace Velorn.Game.FrontEnd;

/// <summary>Follows the device that the player uses.</summary>
public sealed partial class MenuController
{
    /// <summary>The device that prompts are drawn for.</summary>
    public static InputDevice? activeInputController;

    public static Action? onUsingKeyboard;
    public static Action? onUsingController;
    public static Action? onUsingMouse;

    /// <summary>A gamepad or a keyboard, as opposed to a remote control or the touch screen.</summary>
    public static bool IsUsable(InputDevice? device) =>
        device is { Class: DeviceClass.Controller or DeviceClass.Keyboard, Name: not "None" }
        && !device.Name.Contains("Remote");

    /// <summary>
    /// Sets the prompts' device and raises the event, but leaves controllerConnected alone;
    /// OnControllerConnected and OnActiveDeviceChanged set that.
    /// </summary>
    public static void OnControllerConnectedInputActions(InputDevice device)
    {
        if (!IsUsable(device) || device.Class != DeviceClass.Controller)
            return;
        activeInputController = device;
        onUsingController?.Invoke();
    }

    public static void OnControllerDisconnectedInputActions(InputDevice device)
    {
        if (!IsUsable(device) || device.Class != DeviceClass.Controller)
            return;
        controllerConnected = m_usingAttachedController = false;
        activeInputController = null;
        onUsingKeyboard?.Invoke();
    }

    /// <summary>The keyboard counts as a gamepad here: both replace the touch screen.</summary>
    public static void OnActiveDeviceChanged(InputDevice device)
    {
        activeInputController = device;
        // Must be read before the next line overwrites it, or TellPlayer could not tell a change
        // from a repeat.
        var wasConnected = controllerConnected;
        controllerConnected = m_usingAttachedController = UsingKeyboardOrController = IsUsable(device);
        usingKeyboard = device.Class == DeviceClass.Keyboard;
        m_platformSuffixString = suffixes[(int)(controllerConnected ? PlatformSuffix.MOBILE_WITH_CONTROLLER : PlatformSuffix.MOBILE)];
        if (Controls.Instance is { } player)
            TellPlayer(player, wasConnected);
        if (controllerConnected)
            onUsingController?.Invoke();
    }

    /// <summary>
    /// Connected or disconnected is reported only when usability flips, the present state each
    /// time. From gamepad to keyboard both values are true, so only the last call is made.
    /// </summary>
    private static void TellPlayer(Controls player, bool wasConnected)
    {
        if (controllerConnected && !wasConnected)
            player.OnControllerConnected();
        else if (!controllerConnected && wasConnected)
            player.OnControllerDisconnected();
        player.NowUsingKeyboardOrController(controllerConnected);
    }

    public static void OnControllerConnected(InputDevice device)
    {
        if (device.Class == DeviceClass.Controller && IsUsable(device))
            controllerConnected = true;
    }
}
