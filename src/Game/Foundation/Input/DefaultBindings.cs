/*
 * Fills an empty set of player actions with its starting controls for keyboard, mouse and gamepad.
 * The public Bind hands the set to one method per group of actions; these mostly go through the
 * private Bind, which gives each control a binding of its own and adds it in argument order.
 * Control is the common type that lets one call mix the three kinds of device. Several actions
 * share a control, such as Space for Jump, Respawn and KeyboardSpace, so this table alone does not
 * decide which of them a press is meant for.
 */
namespace Velorn.Game.Foundation;

/// <summary>The default controls. Order matters: prompts show an action's first binding of each kind.</summary>
internal static class DefaultBindings
{
    /// <param name="actions">A set without any bindings.</param>
    public static void Bind(PlayerActions actions)
    {
        BindNothing(actions.None);
        BindMovement(actions);
        BindAbilities(actions);
        BindView(actions);
        BindMenus(actions);
    }

    private static void BindNothing(InputAction none)
    {
        none.AddDefault(Array.Empty<Key>());
        none.AddDefault(Key.NoneSecondary);
        none.AddDefault(GamepadControl.None);
        none.AddDefault(GamepadControl.NoneSecondary);
    }

    private static void BindMovement(PlayerActions actions)
    {
        Bind(actions.MoveLeft, Key.A, GamepadControl.LeftStickLeft);
        Bind(actions.MoveRight, Key.D, GamepadControl.LeftStickRight);
        Bind(actions.MoveForwards, Key.W, GamepadControl.LeftStickUp);
        Bind(actions.MoveBackwards, Key.S, GamepadControl.LeftStickDown);
        Bind(actions.Jump, Key.Space, GamepadControl.Action1, GamepadControl.RightBumper);
        Bind(actions.Respawn, GamepadControl.Action1, Key.Space, MouseControl.LeftButton);
        // Two keys and two gamepad buttons: prompts show Left Control and Action2, while C and the
        // left bumper work unseen. Swapping two controls of one kind changes the prompt.
        Bind(actions.Crouch, Key.LeftControl, Key.C, GamepadControl.Action2, GamepadControl.LeftBumper);
        Bind(actions.Sprint, GamepadControl.LeftStickButton);
        // Sprint has only a gamepad button and this action only a key, so code that wants
        // sprinting from either device has to read both.
        Bind(actions.SprintKeyboard, Key.LeftShift);
        Bind(actions.KeyboardSpace, Key.Space);
        Bind(actions.DirectionalLeft, GamepadControl.DPadLeft);
        Bind(actions.DirectionalRight, GamepadControl.DPadRight);
        Bind(actions.DirectionalUp, GamepadControl.DPadUp);
        Bind(actions.DirectionalDown, GamepadControl.DPadDown);
    }

    private static void BindAbilities(PlayerActions actions)
    {
        Bind(actions.Interact, GamepadControl.Action3, Key.E);
        Bind(actions.Aim, GamepadControl.LeftTrigger, MouseControl.RightButton);
        Bind(actions.ToggleAim, Key.T);
        Bind(actions.ToggleAimStabilizer, Key.Key2);
        Bind(actions.ToggleHover, Key.Key1);
        Bind(actions.Shoot, GamepadControl.RightTrigger, MouseControl.LeftButton);
        // Same two controls as Shoot, so one press triggers both actions and the reader has to
        // tell them apart by the situation.
        Bind(actions.Dodge, MouseControl.LeftButton, GamepadControl.RightTrigger);
        Bind(actions.ToggleFlashlight, Key.F, GamepadControl.RightStickButton);
        Bind(actions.ToggleConcentration, Key.V, GamepadControl.Action4);
        Bind(actions.ShowStats, GamepadControl.DPadDown, Key.Tab);
        Bind(actions.Heal, Key.H, GamepadControl.DPadLeft);
        Bind(actions.Reload, Key.R, GamepadControl.DPadRight);
    }

    private static void BindView(PlayerActions actions)
    {
        Bind(actions.CameraXLeft, MouseControl.NegativeX, Key.K, GamepadControl.RightStickLeft);
        Bind(actions.CameraXRight, MouseControl.PositiveX, Key.M, GamepadControl.RightStickRight);
        Bind(actions.CameraYUp, MouseControl.PositiveY, Key.O, GamepadControl.RightStickUp);
        Bind(actions.CameraYDown, MouseControl.NegativeY, Key.L, GamepadControl.RightStickDown);
        // The four mouse actions carry mouse movement alone, whereas the camera actions above mix
        // it with keys and the right stick. One movement of the mouse therefore shows up in both
        // groups.
        Bind(actions.MouseXLeft, MouseControl.NegativeX);
        Bind(actions.MouseXRight, MouseControl.PositiveX);
        Bind(actions.MouseYUp, MouseControl.PositiveY);
        Bind(actions.MouseYDown, MouseControl.NegativeY);
        Bind(actions.ZoomIn, GamepadControl.DPadUp, MouseControl.PositiveScrollWheel);
        Bind(actions.ZoomOut, GamepadControl.DPadDown, MouseControl.NegativeScrollWheel);
    }

    private static void BindMenus(PlayerActions actions)
    {
        Bind(actions.Submit, GamepadControl.Action1, Key.Return, Key.PadEnter);
        Bind(actions.Cancel, Key.Escape, GamepadControl.Action2);
        Bind(actions.SetDefaults, Key.F9, GamepadControl.LeftStickButton);
        Bind(actions.Delete, Key.Delete, GamepadControl.Action3);
        Bind(actions.SkipCutscene, Key.Tab, GamepadControl.Action4);
        Bind(actions.Pause, GamepadControl.Options, GamepadControl.Menu, GamepadControl.Back, GamepadControl.Start,
            GamepadControl.Pause, GamepadControl.Select, GamepadControl.Command, GamepadControl.Home,
            GamepadControl.Power, GamepadControl.System, Key.Escape);
        Bind(actions.LeftClick, MouseControl.LeftButton);
        Bind(actions.RightClick, MouseControl.RightButton);
        Bind(actions.TabLeft, GamepadControl.LeftBumper);
        // Both keys go into one call, and so into one binding. Through Bind they would become two
        // bindings, and Tab alone would then trigger TabLeft as well as TabRight.
        actions.TabLeft.AddDefault(Key.Tab, Key.LeftControl);
        Bind(actions.TabRight, GamepadControl.RightBumper, Key.Tab);
        Bind(actions.UIUp, Key.UpArrow, GamepadControl.LeftStickUp);
        Bind(actions.UIDown, Key.DownArrow, GamepadControl.LeftStickDown);
        Bind(actions.UILeft, Key.LeftArrow, GamepadControl.LeftStickLeft);
        Bind(actions.UIRight, Key.RightArrow, GamepadControl.LeftStickRight);
    }

    /// <summary>
    /// Adds to what the action already has and replaces nothing, so binding the same set twice
    /// would repeat its defaults.
    /// </summary>
    private static void Bind(InputAction action, params Control[] controls)
    {
        foreach (var control in controls)
            action.AddDefault(control.Binding);
    }

    /// <summary>Lets controls convert to bindings implicitly.</summary>
    private readonly record struct Control(Binding Binding)
    {
        /// <summary>
        /// The argument's type picks the operator, which wraps the control in the matching kind of
        /// binding. Another kind of device needs an operator of its own before it can be passed to
        /// Bind.
        /// </summary>
        public static implicit operator Control(Key key) => new(new KeyBinding(key));

        public static implicit operator Control(MouseControl control) => new(new MouseBinding(control));

        public static implicit operator Control(GamepadControl control) => new(new GamepadBinding(control));
    }
}
