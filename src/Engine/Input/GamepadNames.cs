/*
 * Turns a control and a gamepad's style into the text shown for it: NameOf picks face buttons from
 * a table by their distance from Action1, spells out most others, and falls back on the enum name.
 */
namespace Velorn.Engine.Input;

/// <summary>The names of gamepad controls as players read them; the face buttons follow the make.</summary>
public static class GamepadNames
{
    /// <summary>
    /// Each table runs bottom, right, left, top, as Action1 to Action4 do; another order here or in
    /// the enum would name the wrong button.
    /// </summary>
    private static readonly string[] letters = ["A", "B", "X", "Y"];
    private static readonly string[] shapes = ["Cross", "Circle", "Square", "Triangle"];
    private static readonly string[] swappedLetters = ["B", "A", "Y", "X"];

    /// <summary>
    /// Action3 lies 2 past Action1, so it reads X by default, Square on PlayStation styles and Y on
    /// Nintendo; Paddle1 lies 0 past itself, hence the added 1.
    /// </summary>
    public static string NameOf(GamepadControl control, DeviceStyle style) => control switch
    {
        >= GamepadControl.Action1 and <= GamepadControl.Action4 => FaceButtons(style)[control - GamepadControl.Action1],
        GamepadControl.LeftStickUp => "Left Stick Up",
        GamepadControl.LeftStickDown => "Left Stick Down",
        GamepadControl.LeftStickLeft => "Left Stick Left",
        GamepadControl.LeftStickRight => "Left Stick Right",
        GamepadControl.LeftStickButton => "Left Stick Button",
        GamepadControl.RightStickUp => "Right Stick Up",
        GamepadControl.RightStickDown => "Right Stick Down",
        GamepadControl.RightStickLeft => "Right Stick Left",
        GamepadControl.RightStickRight => "Right Stick Right",
        GamepadControl.RightStickButton => "Right Stick Button",
        GamepadControl.DPadUp => "DPad Up",
        GamepadControl.DPadDown => "DPad Down",
        GamepadControl.DPadLeft => "DPad Left",
        GamepadControl.DPadRight => "DPad Right",
        GamepadControl.LeftTrigger => "Left Trigger",
        GamepadControl.RightTrigger => "Right Trigger",
        GamepadControl.LeftBumper => "Left Bumper",
        GamepadControl.RightBumper => "Right Bumper",
        GamepadControl.TouchPadButton => "TouchPad Button",
        >= GamepadControl.Paddle1 and <= GamepadControl.Paddle4 => $"Paddle {control - GamepadControl.Paddle1 + 1}",
        _ => control.ToString(),
    };

    /// <summary>
    /// Unknown, Xbox and Steam styles end at the letters, so there is a name even without a
    /// gamepad.
    /// </summary>
    private static string[] FaceButtons(DeviceStyle style) => style switch
    {
        DeviceStyle.PlayStation2 or DeviceStyle.PlayStation3 or DeviceStyle.PlayStation4
            or DeviceStyle.PlayStation5 => shapes,
        DeviceStyle.Nintendo => swappedLetters,
        _ => letters,
    };
}
