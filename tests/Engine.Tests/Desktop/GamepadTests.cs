/*
 * Plugs a virtual SDL gamepad into a running world, uses it and unplugs it again, following which
 * device counts as active. The local Frame function carries the state from SDL through the window
 * into the world's input, so a change has to be followed by a frame before it is checked.
 */
using SDL;
using Velorn.Engine.Desktop;
using static SDL.SDL3;

namespace Velorn.Engine.Tests.Desktop;

public sealed unsafe class GamepadTests
{
    [Fact]
    public void A_gamepad_can_be_plugged_in_used_and_unplugged_while_the_game_runs()
    {
        using var driver = new VideoDriver("offscreen");
        using var world = new World();
        using var window = Graphics.Open(() => new DesktopWindow(world, "Gamepad test", 64, 64));
        window.LookForGamepads();
        var devices = world.Input.Devices;
        void Frame()
        {
            // The order matters: SDL first turns the virtual state into events, the window then
            // collects them, and the world advances with the result.
            SDL_UpdateJoysticks();
            window.Update();
            world.Advance(1 / 60f);
        }

        SDL_INIT_INTERFACE(out SDL_VirtualJoystickDesc description);
        description.type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD;
        description.naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT;
        description.nbuttons = (ushort)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_COUNT;
        var id = SDL_AttachVirtualJoystick(&description);
        Frame();
        var gamepad = Assert.Single(devices.All.OfType<Gamepad>());
        // Being plugged in does not make it the active device; it takes a pressed control.
        Assert.Equal(devices.Keyboard, devices.Active);

        var joystick = SDL_OpenJoystick(id);
        SDL_SetJoystickVirtualButton(joystick, (int)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH, true);
        // SDL's vertical stick axis grows downwards, so the smallest value is a stick pushed fully
        // up and reads as 1.
        SDL_SetJoystickVirtualAxis(joystick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, short.MinValue);
        SDL_SetJoystickVirtualAxis(joystick, (int)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHT_TRIGGER, short.MaxValue);
        Frame();
        Frame();
        Assert.Equal(gamepad, devices.Active);
        Assert.Equal(
            (1, 1, 1, 0),
            (gamepad[GamepadControl.Action1], gamepad[GamepadControl.LeftStickUp], gamepad[GamepadControl.RightTrigger],
                gamepad[GamepadControl.LeftTrigger]));

        SDL_CloseJoystick(joystick);
        SDL_DetachVirtualJoystick(id);
        Frame();
        Frame();
        Assert.Null(devices.Gamepad);
        Assert.Equal(devices.Keyboard, devices.Active);
    }
}
