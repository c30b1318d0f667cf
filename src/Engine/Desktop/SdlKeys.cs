using SDL;

namespace Velorn.Engine.Desktop;

/// <summary>The window's key codes, which follow the player's keyboard layout, as the engine's keys.</summary>
internal static class SdlKeys
{
    private static readonly Dictionary<SDL_Keycode, Key> keys = new()
    {
        [SDL_Keycode.SDLK_SPACE] = Key.Space, [SDL_Keycode.SDLK_TAB] = Key.Tab,
        [SDL_Keycode.SDLK_RETURN] = Key.Return, [SDL_Keycode.SDLK_ESCAPE] = Key.Escape,
        [SDL_Keycode.SDLK_BACKSPACE] = Key.Backspace, [SDL_Keycode.SDLK_DELETE] = Key.Delete,
        [SDL_Keycode.SDLK_INSERT] = Key.Insert, [SDL_Keycode.SDLK_HOME] = Key.Home, [SDL_Keycode.SDLK_END] = Key.End,
        [SDL_Keycode.SDLK_PAGEUP] = Key.PageUp, [SDL_Keycode.SDLK_PAGEDOWN] = Key.PageDown,
        [SDL_Keycode.SDLK_UP] = Key.UpArrow, [SDL_Keycode.SDLK_DOWN] = Key.DownArrow,
        [SDL_Keycode.SDLK_LEFT] = Key.LeftArrow, [SDL_Keycode.SDLK_RIGHT] = Key.RightArrow,
        [SDL_Keycode.SDLK_LSHIFT] = Key.LeftShift, [SDL_Keycode.SDLK_RSHIFT] = Key.RightShift,
        [SDL_Keycode.SDLK_LCTRL] = Key.LeftControl, [SDL_Keycode.SDLK_RCTRL] = Key.RightControl,
        [SDL_Keycode.SDLK_LALT] = Key.LeftAlt, [SDL_Keycode.SDLK_RALT] = Key.RightAlt,
        [SDL_Keycode.SDLK_MODE] = Key.RightAlt,
        [SDL_Keycode.SDLK_LGUI] = Key.LeftCommand, [SDL_Keycode.SDLK_RGUI] = Key.RightCommand,
        [SDL_Keycode.SDLK_CAPSLOCK] = Key.CapsLock, [SDL_Keycode.SDLK_NUMLOCKCLEAR] = Key.NumLock,
        [SDL_Keycode.SDLK_SCROLLLOCK] = Key.ScrollLock, [SDL_Keycode.SDLK_PRINTSCREEN] = Key.PrintScreen,
        [SDL_Keycode.SDLK_PAUSE] = Key.PauseBreak, [SDL_Keycode.SDLK_APPLICATION] = Key.Menu,
        [SDL_Keycode.SDLK_PLUS] = Key.Plus, [SDL_Keycode.SDLK_MINUS] = Key.Minus, [SDL_Keycode.SDLK_EQUALS] = Key.Equals,
        [SDL_Keycode.SDLK_COMMA] = Key.Comma, [SDL_Keycode.SDLK_PERIOD] = Key.Period,
        [SDL_Keycode.SDLK_SLASH] = Key.Slash, [SDL_Keycode.SDLK_BACKSLASH] = Key.Backslash,
        [SDL_Keycode.SDLK_SEMICOLON] = Key.Semicolon, [SDL_Keycode.SDLK_APOSTROPHE] = Key.Quote,
        [SDL_Keycode.SDLK_GRAVE] = Key.Backquote,
        [SDL_Keycode.SDLK_LEFTBRACKET] = Key.LeftBracket, [SDL_Keycode.SDLK_RIGHTBRACKET] = Key.RightBracket,
        [SDL_Keycode.SDLK_LESS] = Key.Less, [SDL_Keycode.SDLK_EXCLAIM] = Key.Exclamation,
        [SDL_Keycode.SDLK_COLON] = Key.Colon, [SDL_Keycode.SDLK_ASTERISK] = Key.Asterisk,
        [SDL_Keycode.SDLK_DOLLAR] = Key.Dollar, [SDL_Keycode.SDLK_CARET] = Key.Caret,
        [SDL_Keycode.SDLK_RIGHTPAREN] = Key.RightParenthesis,
        [SDL_Keycode.SDLK_KP_0] = Key.Pad0, [SDL_Keycode.SDLK_KP_PLUS] = Key.PadPlus,
        [SDL_Keycode.SDLK_KP_MINUS] = Key.PadMinus, [SDL_Keycode.SDLK_KP_MULTIPLY] = Key.PadMultiply,
        [SDL_Keycode.SDLK_KP_DIVIDE] = Key.PadDivide, [SDL_Keycode.SDLK_KP_PERIOD] = Key.PadPeriod,
        [SDL_Keycode.SDLK_KP_ENTER] = Key.PadEnter,
    };

    public static Key? Find(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Key.Key0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        >= SDL_Keycode.SDLK_KP_1 and <= SDL_Keycode.SDLK_KP_9 => Key.Pad1 + (int)(code - SDL_Keycode.SDLK_KP_1),
        _ => keys.TryGetValue(code, out var key) ? key : null,
    };
}
