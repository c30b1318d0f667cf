/*
 * Translates SDL's scancodes, which name a key's position, into the engine's keys, and asks SDL
 * what the present layout types there. Find answers for one position: unbroken runs of letters,
 * digits and function keys are reckoned by their distance from the first, and the rest are looked
 * up in a table. ReadLetters sends a range of positions through Find and keeps those that type a
 * letter or sign. Its result holds for the layout at the time of the call, so it must be read
 * again when that changes.
 */
using SDL;
using static SDL.SDL3;

namespace Velorn.Engine.Desktop;

/// <summary>Maps SDL's keys by position, and reads the letters of the player's keyboard layout.</summary>
internal static class SdlKeys
{
    /// <summary>
    /// Holds what Find can't reckon. Both zeros are here because SDL puts 0 after 9, outside the
    /// runs from 1 to 9. Two positions share Key.Backslash.
    /// </summary>
    private static readonly Dictionary<SDL_Scancode, Key> keys = new()
    {
        [SDL_Scancode.SDL_SCANCODE_SPACE] = Key.Space, [SDL_Scancode.SDL_SCANCODE_TAB] = Key.Tab,
        [SDL_Scancode.SDL_SCANCODE_RETURN] = Key.Return, [SDL_Scancode.SDL_SCANCODE_ESCAPE] = Key.Escape,
        [SDL_Scancode.SDL_SCANCODE_BACKSPACE] = Key.Backspace, [SDL_Scancode.SDL_SCANCODE_DELETE] = Key.Delete,
        [SDL_Scancode.SDL_SCANCODE_INSERT] = Key.Insert, [SDL_Scancode.SDL_SCANCODE_HOME] = Key.Home,
        [SDL_Scancode.SDL_SCANCODE_END] = Key.End, [SDL_Scancode.SDL_SCANCODE_PAGEUP] = Key.PageUp,
        [SDL_Scancode.SDL_SCANCODE_PAGEDOWN] = Key.PageDown, [SDL_Scancode.SDL_SCANCODE_UP] = Key.UpArrow,
        [SDL_Scancode.SDL_SCANCODE_DOWN] = Key.DownArrow, [SDL_Scancode.SDL_SCANCODE_LEFT] = Key.LeftArrow,
        [SDL_Scancode.SDL_SCANCODE_RIGHT] = Key.RightArrow, [SDL_Scancode.SDL_SCANCODE_LSHIFT] = Key.LeftShift,
        [SDL_Scancode.SDL_SCANCODE_RSHIFT] = Key.RightShift, [SDL_Scancode.SDL_SCANCODE_LCTRL] = Key.LeftControl,
        [SDL_Scancode.SDL_SCANCODE_RCTRL] = Key.RightControl, [SDL_Scancode.SDL_SCANCODE_LALT] = Key.LeftAlt,
        [SDL_Scancode.SDL_SCANCODE_RALT] = Key.RightAlt, [SDL_Scancode.SDL_SCANCODE_LGUI] = Key.LeftCommand,
        [SDL_Scancode.SDL_SCANCODE_RGUI] = Key.RightCommand, [SDL_Scancode.SDL_SCANCODE_CAPSLOCK] = Key.CapsLock,
        [SDL_Scancode.SDL_SCANCODE_NUMLOCKCLEAR] = Key.NumLock, [SDL_Scancode.SDL_SCANCODE_SCROLLLOCK] = Key.ScrollLock,
        [SDL_Scancode.SDL_SCANCODE_PRINTSCREEN] = Key.PrintScreen, [SDL_Scancode.SDL_SCANCODE_PAUSE] = Key.PauseBreak,
        [SDL_Scancode.SDL_SCANCODE_APPLICATION] = Key.Menu,
        [SDL_Scancode.SDL_SCANCODE_MINUS] = Key.Minus, [SDL_Scancode.SDL_SCANCODE_EQUALS] = Key.Equals,
        [SDL_Scancode.SDL_SCANCODE_COMMA] = Key.Comma, [SDL_Scancode.SDL_SCANCODE_PERIOD] = Key.Period,
        [SDL_Scancode.SDL_SCANCODE_SLASH] = Key.Slash, [SDL_Scancode.SDL_SCANCODE_BACKSLASH] = Key.Backslash,
        [SDL_Scancode.SDL_SCANCODE_NONUSHASH] = Key.Backslash, [SDL_Scancode.SDL_SCANCODE_NONUSBACKSLASH] = Key.Less,
        [SDL_Scancode.SDL_SCANCODE_SEMICOLON] = Key.Semicolon, [SDL_Scancode.SDL_SCANCODE_APOSTROPHE] = Key.Quote,
        [SDL_Scancode.SDL_SCANCODE_GRAVE] = Key.Backquote, [SDL_Scancode.SDL_SCANCODE_LEFTBRACKET] = Key.LeftBracket,
        [SDL_Scancode.SDL_SCANCODE_RIGHTBRACKET] = Key.RightBracket,
        [SDL_Scancode.SDL_SCANCODE_0] = Key.Key0, [SDL_Scancode.SDL_SCANCODE_KP_0] = Key.Pad0,
        [SDL_Scancode.SDL_SCANCODE_KP_PLUS] = Key.PadPlus, [SDL_Scancode.SDL_SCANCODE_KP_MINUS] = Key.PadMinus,
        [SDL_Scancode.SDL_SCANCODE_KP_MULTIPLY] = Key.PadMultiply, [SDL_Scancode.SDL_SCANCODE_KP_DIVIDE] = Key.PadDivide,
        [SDL_Scancode.SDL_SCANCODE_KP_PERIOD] = Key.PadPeriod, [SDL_Scancode.SDL_SCANCODE_KP_ENTER] = Key.PadEnter,
    };

    /// <summary>
    /// Null means that the engine has no such key. The sums need Key to list A to Z, 1 to 9, F1 to
    /// F12 and Pad1 to Pad9 in SDL's order without gaps: the position of C lies 2 after that of A,
    /// and so gives Key.A + 2.
    /// </summary>
    public static Key? Find(SDL_Scancode place) => place switch
    {
        >= SDL_Scancode.SDL_SCANCODE_A and <= SDL_Scancode.SDL_SCANCODE_Z => Key.A + (int)(place - SDL_Scancode.SDL_SCANCODE_A),
        >= SDL_Scancode.SDL_SCANCODE_1 and <= SDL_Scancode.SDL_SCANCODE_9 => Key.Key1 + (int)(place - SDL_Scancode.SDL_SCANCODE_1),
        >= SDL_Scancode.SDL_SCANCODE_F1 and <= SDL_Scancode.SDL_SCANCODE_F12 => Key.F1 + (int)(place - SDL_Scancode.SDL_SCANCODE_F1),
        >= SDL_Scancode.SDL_SCANCODE_KP_1 and <= SDL_Scancode.SDL_SCANCODE_KP_9 => Key.Pad1 + (int)(place - SDL_Scancode.SDL_SCANCODE_KP_1),
        _ => keys.TryGetValue(place, out var key) ? key : null,
    };

    /// <summary>The character on each key that types one, in the present layout.</summary>
    public static Dictionary<Key, string> ReadLetters()
    {
        var letters = new Dictionary<Key, string>();
        // The range also covers Return, arrows and the number pad, which the test below leaves
        // out. It ends with the last position that can pass.
        for (var place = SDL_Scancode.SDL_SCANCODE_A; place <= SDL_Scancode.SDL_SCANCODE_NONUSBACKSLASH; place++)
        {
            // Number keys keep their digits, even on layouts that need Shift for them.
            if (Find(place) is not { } key || key is (< Key.A or > Key.Z) and (< Key.Minus or > Key.Less))
                continue;
            // Asked without Shift, so a key gives its plain sign. On a French layout the position
            // Q yields "a", stored as "A" under Key.Q.
            var sign = (uint)SDL_GetKeyFromScancode(place, SDL_Keymod.SDL_KMOD_NONE, false);
            // SDL gives 0 for no key and numbers far above a char for keys without a character;
            // neither gets an entry.
            if (sign is > ' ' and < char.MaxValue && !char.IsControl((char)sign))
                letters[key] = char.ToUpperInvariant((char)sign).ToString();
        }
        return letters;
    }
}
