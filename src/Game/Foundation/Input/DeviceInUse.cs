namespace Velorn.Game.Foundation;

/// <summary>
/// The input device in use. Keyboard with mouse counts as a gamepad here, because both replace the touch screen.
/// </summary>
public static class DeviceInUse
{
    /// <summary>The device that prompts are drawn for.</summary>
    public static InputDevice? Active;

    /// <summary>A gamepad or keyboard is in use, and not only the touch screen.</summary>
    public static bool ReplacesTouch;

    /// <summary>The player steers by touch.</summary>
    public static bool IsTouch => Utils.isMobilePlatform && !ReplacesTouch;

    public static bool IsAttached;
    public static bool IsKeyboard;
    public static bool IsKeyboardOrController;

    /// <summary>A gamepad or keyboard is used from now on.</summary>
    public static Action? TouchReplaced;

    /// <summary>The last gamepad is gone.</summary>
    public static Action? TouchIsBack;

    /// <summary>The ending of the keys of texts about controls.</summary>
    public static string TextEnding => ReplacesTouch ? "_Mobile_WithController" : "_Mobile";

    public static bool IsAttachedController =>
        Utils.isMobilePlatform ? ReplacesTouch : Utils.isConsolePlatform || (ReplacesTouch && IsAttached);

    /// <summary>A gamepad or a keyboard, as opposed to a remote control or the touch screen.</summary>
    public static bool IsUsable(InputDevice? device) =>
        device is { Class: DeviceClass.Controller or DeviceClass.Keyboard, Name: not "None" }
        && !device.Name.Contains("Remote");
}
