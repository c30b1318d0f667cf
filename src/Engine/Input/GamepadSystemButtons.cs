/*
 * Maps a style to its left, right and middle system buttons, and tells from that whether gamepads
 * of the style have a given control.
 */
namespace Velorn.Engine.Input;

/// <summary>What the two small buttons and the one with the maker's sign are called on each make.</summary>
public static class GamepadSystemButtons
{
    public static (GamepadControl Left, GamepadControl Right, GamepadControl Middle) On(DeviceStyle style) => style switch
    {
        DeviceStyle.XboxOne => (GamepadControl.View, GamepadControl.Menu, GamepadControl.System),
        DeviceStyle.PlayStation4 or DeviceStyle.PlayStation5 =>
            (GamepadControl.Share, GamepadControl.Options, GamepadControl.System),
        DeviceStyle.PlayStation2 or DeviceStyle.PlayStation3 =>
            (GamepadControl.Select, GamepadControl.Start, GamepadControl.System),
        _ => (GamepadControl.Back, GamepadControl.Start, GamepadControl.System),
    };

    internal static bool AreOn(DeviceStyle style, GamepadControl control)
    {
        if (control == GamepadControl.TouchPadButton)
            return style is DeviceStyle.PlayStation4 or DeviceStyle.PlayStation5;
        // What is not one of the three counts as missing: Back is on Xbox360 but not on XboxOne,
        // where View takes its place, and Home or a paddle is on none.
        var (left, right, middle) = On(style);
        return control == left || control == right || control == middle;
    }
}
