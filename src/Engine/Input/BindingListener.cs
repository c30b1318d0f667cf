/*
 * Turns the next accepted key, mouse button, wheel notch or gamepad control into a binding for one
 * action. The action's set calls Advance once a frame for as long as it holds this listener. A
 * control the action already has is reported as rejected and waiting goes on; any other ends the
 * listening.
 */
namespace Velorn.Engine.Input;

/// <summary>Waits for the control that the player wants to bind.</summary>
internal sealed class BindingListener(InputAction action, Binding? replaced)
{
    /// <summary>
    /// Filled over the frames and never emptied, so a control seen at rest once stays eligible.
    /// </summary>
    private readonly HashSet<(Gamepad, GamepadControl)> atRest = [];

    public InputAction Action { get; } = action;

    public void Advance(InputSystem input)
    {
        var options = Action.ListenOptions ?? Action.Set.ListenOptions;
        if (Take(input, options) is not { } binding)
            return;
        if (Action.Has(binding))
        {
            options.TellRejected(Action, binding, BindingRejection.DuplicateOnAction);
            return;
        }
        // Cleared before TellAdded, so that whatever it runs finds IsListening false, and a
        // listener set there is not wiped out.
        Action.Set.Listener = null;
        if (replaced != null)
            Action.Replace(replaced, binding);
        else
            Action.Add(binding);
        options.TellAdded(Action, binding);
    }

    /// <summary>
    /// The order decides when several controls are pressed in one frame: a key wins over a mouse
    /// button, then wheel, then gamepad. Null means to ask again next frame.
    /// </summary>
    private Binding? Take(InputSystem input, ListenOptions options)
    {
        if (options.AcceptsKeys)
        {
            foreach (var key in input.Keyboard.Typed)
            {
                if (input.Keyboard.WasPressed(key))
                    return new KeyBinding(key);
            }
        }
        if (options.AcceptsMouseButtons)
        {
            foreach (var button in Enum.GetValues<MouseButton>())
            {
                if (input.Mouse.WasPressed(button))
                    return new MouseBinding((MouseControl)button);
            }
        }
        if (options.AcceptsMouseWheel && input.Mouse.Notches != 0)
        {
            return new MouseBinding(
                input.Mouse.Notches > 0 ? MouseControl.PositiveScrollWheel : MouseControl.NegativeScrollWheel);
        }
        return options.AcceptsControllers ? TakeFromGamepads(input) : null;
    }

    // Sticks and triggers count only after they were seen at rest: one may still be held from the menu.
    private GamepadBinding? TakeFromGamepads(InputSystem input)
    {
        foreach (var gamepad in input.Devices.All.OfType<Gamepad>())
        {
            foreach (var control in Enum.GetValues<GamepadControl>())
            {
                // A trigger held at 1 from the start is skipped, noted once it falls below
                // PressPoint, and taken at the next press.
                if (gamepad[control] < InputAction.PressPoint)
                    atRest.Add((gamepad, control));
                else if (atRest.Contains((gamepad, control)))
                    return new GamepadBinding(control);
            }
        }
        return null;
    }
}
