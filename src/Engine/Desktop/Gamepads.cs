/*
 * Passes what SDL reports about gamepads on to the world's input feed. Once StartLooking has
 * started SDL's gamepad part, events come in through Handle: an added device is opened and
 * announced by Attach, its buttons and axes are translated for the feed, and a removed one is
 * closed by Detach. The dictionary of open devices links SDL's id to the native handle and to the
 * Gamepad that the game sees, and events of ids that are not in it have no effect. Dispose
 * detaches whatever is left before it stops SDL's part.
 */
using SDL;
using static SDL.SDL3;

namespace Velorn.Engine.Desktop;

/// <summary>Gamepads, which may come and go while the game runs.</summary>
internal sealed unsafe class Gamepads(World world) : IDisposable
{
    private const float FullAxis = 32767;
    private const int SteamMaker = 0x28de;

    /// <summary>
    /// The handle is kept as nint because a pointer type cannot be a type argument. An entry owns
    /// its handle from Attach until Detach closes it.
    /// </summary>
    private readonly Dictionary<SDL_JoystickID, (nint Handle, Gamepad Gamepad)> open = [];
    private bool isLooking;

    public void StartLooking()
    {
        // SDL also reports gamepads that are already plugged in as added, so they need no search
        // of their own. If this fails, the game goes on without gamepads.
        isLooking = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
        if (!isLooking)
            Log.Warn($"No gamepads: {SDL_GetError()}");
    }

    public void Handle(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                Attach(happened.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                Detach(happened.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN:
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                // The style is needed because the back, start and guide buttons stand for
                // different controls on different makes. Buttons without a control are ignored.
                if (open.TryGetValue(happened.gbutton.which, out var pressed)
                    && ToControl(happened.gbutton.Button, pressed.Gamepad.Style) is { } control)
                {
                    if (happened.gbutton.down)
                        world.Input.Feed.Press(pressed.Gamepad, control);
                    else
                        world.Input.Feed.Release(pressed.Gamepad, control);
                }
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                // Only the axis is taken from the event. Move asks SDL for the present values,
                // since a stick needs both of its axes.
                if (open.TryGetValue(happened.gaxis.which, out var moved))
                    Move((SDL_Gamepad*)moved.Handle, moved.Gamepad, happened.gaxis.Axis);
                break;
        }
    }

    public void Dispose()
    {
        // Detach removes entries from the dictionary, so this goes through a copy of the keys. The
        // handles must be closed before SDL's gamepad part stops.
        foreach (var id in open.Keys.ToArray())
            Detach(id);
        // SDL counts starts and stops, so only a start that succeeded is undone.
        if (isLooking)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);
    }

    private void Attach(SDL_JoystickID id)
    {
        // A repeated report would otherwise replace the entry, and the first Gamepad would stay in
        // the feed with nobody to detach it.
        if (open.ContainsKey(id))
            return;
        var handle = SDL_OpenGamepad(id);
        if (handle == null)
        {
            Log.Warn($"A gamepad cannot be opened: {SDL_GetError()}");
            return;
        }
        var style = StyleOf(handle);
        var gamepad = new Gamepad(SDL_GetGamepadName(handle) ?? "Gamepad", style, ControlsOf(handle, style));
        // The delegate holds the native handle, so it must not outlive it: Detach clears it before
        // closing the device.
        gamepad.Motors = rumble => Shake(handle, rumble);
        open[id] = ((nint)handle, gamepad);
        // The feed is told last, when the motors are connected and events can already find the
        // entry.
        world.Input.Feed.Attach(gamepad);
    }

    private void Detach(SDL_JoystickID id)
    {
        if (!open.Remove(id, out var gone))
            return;
        world.Input.Feed.Detach(gone.Gamepad);
        gone.Gamepad.Motors = null;
        SDL_CloseGamepad((SDL_Gamepad*)gone.Handle);
    }

    /// <summary>Fails on gamepads without such motors, which is fine.</summary>
    private static void Shake(SDL_Gamepad* handle, Rumble rumble)
    {
        // With the longest duration, a rumble is not timed here: it lasts until the next call
        // replaces it, and strengths of 0 stop it.
        SDL_RumbleGamepad(handle, Strength(rumble.Slow), Strength(rumble.Fast), uint.MaxValue);
        SDL_RumbleGamepadTriggers(handle, Strength(rumble.LeftTrigger), Strength(rumble.RightTrigger), uint.MaxValue);

        // Clamped first, so that the cast cannot overflow. 0.5 gives 32767, as the fraction is cut
        // off, and 1.5 gives 65535 like 1.
        static ushort Strength(float part) => (ushort)(Math.Clamp(part, 0, 1) * ushort.MaxValue);
    }

    private void Move(SDL_Gamepad* handle, Gamepad gamepad, SDL_GamepadAxis axis)
    {
        // SDL's axes go from -32768 to 32767, and triggers start at 0. A trigger thus gives 0 to
        // 1, while a stick can go a hair beyond -1.
        float Read(SDL_GamepadAxis which) => SDL_GetGamepadAxis(handle, which) / FullAxis;
        var feed = world.Input.Feed;
        switch (axis)
        {
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER:
                feed.PullTrigger(gamepad, left: true, Read(axis));
                break;
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER:
                feed.PullTrigger(gamepad, left: false, Read(axis));
                break;
            // Either axis sends the whole stick, so the feed gets a complete direction each time.
            // Y is negated because SDL counts downwards: a stick pushed up reads negative there
            // and arrives as positive.
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX or SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY:
                feed.TiltStick(gamepad, left: true, new Vector2(
                    Read(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX), -Read(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY)));
                break;
            case SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX or SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY:
                feed.TiltStick(gamepad, left: false, new Vector2(
                    Read(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX), -Read(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY)));
                break;
        }
    }

    private static DeviceStyle StyleOf(SDL_Gamepad* handle)
    {
        // The maker is asked first, because no type below leads to the Steam style.
        if (SDL_GetGamepadVendor(handle) == SteamMaker)
            return DeviceStyle.Steam;
        // The real type disregards a mapping that makes the gamepad pose as another one, so the
        // style fits the device in the player's hands.
        return SDL_GetRealGamepadType(handle) switch
        {
            SDL_GamepadType.SDL_GAMEPAD_TYPE_XBOX360 => DeviceStyle.Xbox360,
            SDL_GamepadType.SDL_GAMEPAD_TYPE_XBOXONE => DeviceStyle.XboxOne,
            SDL_GamepadType.SDL_GAMEPAD_TYPE_PS3 => DeviceStyle.PlayStation3,
            SDL_GamepadType.SDL_GAMEPAD_TYPE_PS4 => DeviceStyle.PlayStation4,
            SDL_GamepadType.SDL_GAMEPAD_TYPE_PS5 => DeviceStyle.PlayStation5,
            SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_PRO
                or SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_PAIR
                or SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_LEFT
                or SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_RIGHT => DeviceStyle.Nintendo,
            _ => DeviceStyle.Unknown,
        };
    }

    /// <summary>
    /// Lists what this device really has. Buttons go through ToControl with the same style as in
    /// Handle, so the list agrees with the controls that are later pressed.
    /// </summary>
    private static GamepadControl[] ControlsOf(SDL_Gamepad* handle, DeviceStyle style)
    {
        var controls = new List<GamepadControl>();
        foreach (var button in Enum.GetValues<SDL_GamepadButton>())
        {
            // Values without a control, such as SDL's invalid button, drop out before SDL is asked
            // about them.
            if (ToControl(button, style) is { } control && SDL_GamepadHasButton(handle, button))
                controls.Add(control);
        }
        void AddAxis(SDL_GamepadAxis axis, GamepadControl first, int count)
        {
            // Takes count controls in the order of the enum, beginning with first. The four
            // directions of a stick must therefore stay next to each other in GamepadControl, with
            // up in front.
            if (SDL_GamepadHasAxis(handle, axis))
                controls.AddRange(Enumerable.Range((int)first, count).Cast<GamepadControl>());
        }
        // The X axis answers for the whole stick, so one test adds all four directions.
        AddAxis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX, GamepadControl.LeftStickUp, 4);
        AddAxis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTX, GamepadControl.RightStickUp, 4);
        AddAxis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFT_TRIGGER, GamepadControl.LeftTrigger, 1);
        AddAxis(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, GamepadControl.RightTrigger, 1);
        return [.. controls];
    }

    /// <summary>
    /// The four action buttons go by their place and not by their label: the lowest is Action1 on
    /// every make. Paddles alternate between the sides, with odd numbers on the right. Null means
    /// that the game has no control for the button.
    /// </summary>
    private static GamepadControl? ToControl(SDL_GamepadButton button, DeviceStyle style) => button switch
    {
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH => GamepadControl.Action1,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST => GamepadControl.Action2,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST => GamepadControl.Action3,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH => GamepadControl.Action4,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_BACK => GamepadSystemButtons.On(style).Left,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START => GamepadSystemButtons.On(style).Right,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_GUIDE => GamepadSystemButtons.On(style).Middle,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_STICK => GamepadControl.LeftStickButton,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_STICK => GamepadControl.RightStickButton,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER => GamepadControl.LeftBumper,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER => GamepadControl.RightBumper,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP => GamepadControl.DPadUp,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN => GamepadControl.DPadDown,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT => GamepadControl.DPadLeft,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT => GamepadControl.DPadRight,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_TOUCHPAD => GamepadControl.TouchPadButton,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_PADDLE1 => GamepadControl.Paddle1,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_PADDLE1 => GamepadControl.Paddle2,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_PADDLE2 => GamepadControl.Paddle3,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_PADDLE2 => GamepadControl.Paddle4,
        _ => null,
    };
}
