namespace Velorn.Engine.Input;

/// <summary>
/// The controls of a gamepad; sticks are four directions each. The names are part of saved bindings, so none
/// may be renamed.
/// </summary>
public enum GamepadControl
{
    /// <summary>Stands in an emptied first slot of an action; no gamepad has it.</summary>
    None,
    /// <summary>The same for a second slot.</summary>
    NoneSecondary,

    LeftStickUp, LeftStickDown, LeftStickLeft, LeftStickRight, LeftStickButton,
    RightStickUp, RightStickDown, RightStickLeft, RightStickRight, RightStickButton,
    DPadUp, DPadDown, DPadLeft, DPadRight,
    LeftTrigger, RightTrigger, LeftBumper, RightBumper,

    /// <summary>The bottom face button.</summary>
    Action1,
    /// <summary>The right face button.</summary>
    Action2,
    /// <summary>The left face button.</summary>
    Action3,
    /// <summary>The top face button.</summary>
    Action4,

    Back, Start, Select, System, Options, Pause, Menu, Share, Home, View, Power, Command,
    TouchPadButton,
    Paddle1, Paddle2, Paddle3, Paddle4,
}

public static class GamepadControls
{
    public static bool IsStickDirection(this GamepadControl control) =>
        control is >= GamepadControl.LeftStickUp and <= GamepadControl.LeftStickRight
            or >= GamepadControl.RightStickUp and <= GamepadControl.RightStickRight;
}
