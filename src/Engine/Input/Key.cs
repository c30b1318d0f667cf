namespace Velorn.Engine.Input;

/// <summary>
/// Keys by their place on the keyboard, each called after what stands there on an American one. What the player's own
/// has there is told by <see cref="Keyboard.NameOf"/>. The names are part of saved bindings, so none may be renamed.
/// </summary>
public enum Key
{
    /// <summary>Stands in an emptied first slot of an action; no key ever presses it.</summary>
    None,
    /// <summary>The same for a second slot.</summary>
    NoneSecondary,

    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Key0, Key1, Key2, Key3, Key4, Key5, Key6, Key7, Key8, Key9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,

    Space, Tab, Return, Escape, Backspace, Delete, Insert, Home, End, PageUp, PageDown,
    UpArrow, DownArrow, LeftArrow, RightArrow,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt, LeftCommand, RightCommand,
    CapsLock, NumLock, ScrollLock, PrintScreen, PauseBreak, Menu,

    Minus, Equals, Comma, Period, Slash, Backslash, Semicolon, Quote, Backquote, LeftBracket, RightBracket,
    /// <summary>Between the left Shift and Z, on keyboards that have a key more.</summary>
    Less,

    Pad0, Pad1, Pad2, Pad3, Pad4, Pad5, Pad6, Pad7, Pad8, Pad9,
    PadPlus, PadMinus, PadMultiply, PadDivide, PadPeriod, PadEnter,
}
