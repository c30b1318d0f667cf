/*
 * Checks how the input hub binds its actions, names their controls for prompts, and passes key
 * presses to the interface and rumble to the gamepad. The constructor takes the singleton and runs
 * one frame before each test. Tests then press simulated keys or pads and advance frames, since
 * the hub's state is read after a frame has passed. UseGamepad changes the device in use, on which
 * the names returned by Handle and the drawings checked by CheckDrawings depend.
 */
namespace Velorn.Game.Tests;

public sealed class InputHubTests : GameTest
{
    private readonly InputActionsSingleton hub;

    public InputHubTests()
    {
        hub = InputActionsSingleton.Instance;
        PassFrames(1);
    }

    public static TheoryData<string, DeviceStyle> Families => new()
    {
        { "Xbox 360 Controller", DeviceStyle.Xbox360 },
        { "Xbox One Controller", DeviceStyle.XboxOne },
        { "DUALSHOCK 4", DeviceStyle.PlayStation4 },
        { "Steam Controller", DeviceStyle.Steam },
    };

    /// <summary>The two quick-save actions and the touchpad have no control in this edition.</summary>
    [Fact]
    public void EveryActionHasItsControls()
    {
        var actions = hub.playerActions;
        Assert.Equal(54, actions.Actions.Count);
        // The sequences are compared in order, so this also fixes the order in which the three
        // unbound actions stand in the list.
        Assert.Equal([actions.QuickSaveController, actions.QuickLoadController, actions.TouchpadClick],
            actions.Actions.Where(action => action.AllBindings.Count == 0));
        Assert.Equal("HIDDEN_None", actions.Actions[0].Name);
        // With 54 actions the last index is 53, so the two names pin both ends of the list.
        Assert.Equal("HIDDEN_RightBumper", actions.Actions[53].Name);
    }

    [Fact]
    public void EveryKeyAndMouseButtonHasADrawing() => CheckDrawings(BindingKind.Key, BindingKind.Mouse);

    [Theory]
    [MemberData(nameof(Families))]
    public void EveryGamepadButtonHasADrawing(string name, DeviceStyle style)
    {
        // The sprite lookup takes no device style, so the pad has to be in use first: after a
        // DUALSHOCK 4, "Left Trigger" gives PS4_L2.
        UseGamepad(name, style);
        CheckDrawings(BindingKind.Device);
    }

    [Fact]
    public void PromptsNameTheControlsOfTheDeviceInUse()
    {
        var actions = hub.playerActions;
        Assert.Equal("Space", Handle(actions.Respawn, primary: true));
        Assert.Equal("LeftButton", Handle(actions.Respawn, primary: false));
        // An action without a second control answers "[None]", not null or an empty text.
        Assert.Equal("[None]", Handle(actions.Interact, primary: false));
        // Called directly because Handle leaves the last three flags false, and here the fifth
        // argument is true.
        Assert.Equal("Space_Square", hub.GetHandleForAction(actions.Jump, true, true, false, true, false));

        UseGamepad("DUALSHOCK 4", DeviceStyle.PlayStation4);
        Assert.Equal("Cross", Handle(actions.Jump, primary: true));
        Assert.Equal("Right Bumper", Handle(actions.Jump, primary: false));
        Assert.Equal("PS4_L2", InputActionsSingleton.GetSpriteNameForHandle("Left Trigger"));

        // A touch takes over from the pad as the device in use, so Interact becomes "Tap". With
        // the fourth argument true the answer is "Square" all the same.
        Input.BeginTouch(1, new Vector2(10, 10));
        PassFrames(1);
        Assert.Equal("Tap", Handle(actions.Interact, primary: true));
        Assert.Equal("Square", hub.GetHandleForAction(actions.Interact, true, true, true, false, false));
    }

    /// <summary>Keys are meant by their place, and called after what the player's own keyboard has there.</summary>
    [Theory]
    [InlineData("Z", "Q")]
    [InlineData("Ц", "Ф")]
    public void OtherKeyboardsMoveWithTheSameKeysUnderTheirOwnNames(string forwards, string left)
    {
        // Only W and A get other letters. S is left out and keeps its usual name, which the third
        // part of the comparison checks.
        World.Input.Keyboard.Letters = new Dictionary<Key, string> { [Key.W] = forwards, [Key.A] = left };
        var actions = hub.playerActions;
        Assert.Equal((forwards, left, "S"), (Handle(actions.MoveForwards, true), Handle(actions.MoveLeft, true), Handle(actions.MoveBackwards, true)));
        Assert.Equal($"/Keyboard_{forwards}\\", hub.SignOf(actions.MoveForwards));
        // The key is pressed by its place, W, whatever letter the layout puts there, and must
        // still move forwards.
        Input.Press(Key.W);
        PassFrames(1);
        Assert.True(actions.MoveForwards.IsHeld);
    }

    [Fact]
    public void ASecondHubEndsItself()
    {
        var second = new SceneObject("Second").Add<InputActionsSingleton>();
        PassFrames(2);
        Assert.False(second.Exists());
        Assert.Same(hub, InputActionsSingleton.Instance);
        // A press after the second hub has gone shows that its end did not take the first one's
        // actions with it.
        Input.Press(Key.Space);
        PassFrames(1);
        Assert.True(hub.playerActions.Jump.WasPressed);
    }

    [Fact]
    public void OnePushIsOneStepThroughThePages()
    {
        new SceneObject("Feeder").Add<CustomInputCamera>();
        var widget = new SceneObject("Widget");
        var heard = widget.Add<Listener>();
        World.Interface.Hovered = widget;

        // Held for ten frames, the key is heard once. UpArrow adds nothing while RightArrow is
        // still down, and only after both are released does DownArrow count as a new step.
        Input.Press(Key.RightArrow);
        PassFrames(10);
        Input.Press(Key.UpArrow);
        PassFrames(5);
        Input.Release(Key.RightArrow);
        Input.Release(Key.UpArrow);
        PassFrames(3);
        Input.Press(Key.DownArrow);
        PassFrames(3);
        Assert.Equal(["RightArrow", "DownArrow"], heard.Calls);

        Input.Release(Key.DownArrow);
        Tap(Key.Return);
        Assert.Equal("click", heard.Calls[^1]);
        // While the wait message is up the key is swallowed, so the count stays at three: two
        // steps and one click.
        MenuController.PleaseWaitDisplayed = true;
        Tap(Key.Return);
        Assert.Equal(3, heard.Calls.Count);
    }

    [Fact]
    public void AShortShakeLiesOverALongOneAndNothingShakesWhenThePlayerWantsNone()
    {
        UseGamepad("Pad", DeviceStyle.Xbox360);
        var pad = World.Input.Devices.Gamepad!;
        Utils.instance!.Rumble(0, 0, 0.1f, 0, 0, 0);
        // The sequence lasts 0.3 s at 0.5 over the steady 0.1. After 0.4 s it has run out and the
        // weaker shake is felt again.
        Utils.instance.RumbleSequence(0.3f, 0, 0, 0.5f, 0, 0, 0);
        PassFrames(1);
        Assert.Equal(0.5f, pad.Rumble.Slow);
        Pass(0.4f);
        Assert.Equal(0.1f, pad.Rumble.Slow);
        Utils.Vibration.Value = false;
        PassFrames(1);
        Assert.Equal(default, pad.Rumble);
        // Vibration is switched on again so that the zero below comes from StopRumble and not from
        // the setting.
        Utils.Vibration.Value = true;
        PassFrames(1);
        Utils.instance.StopRumble();
        PassFrames(1);
        Assert.Equal(default, pad.Rumble);
    }

    /// <summary>
    /// Two frames down and two frames up let the press and the release both be noticed, so that the
    /// next Tap counts as a new press.
    /// </summary>
    private void Tap(Key key)
    {
        Input.Press(key);
        PassFrames(2);
        Input.Release(key);
        PassFrames(2);
    }

    private string Handle(InputAction action, bool primary) =>
        hub.GetHandleForAction(action, primary, forSprite: true, false, false, false);

    /// <summary>
    /// Attaches a pad and presses a button on it so that it becomes the device in use. The button
    /// is not released, so the rest of the test runs with it held.
    /// </summary>
    private void UseGamepad(string name, DeviceStyle style)
    {
        var gamepad = new Gamepad(name, style);
        Input.Attach(gamepad);
        Input.Press(gamepad, GamepadControl.DPadUp);
        PassFrames(2);
    }

    private void CheckDrawings(params BindingKind[] kinds)
    {
        // All missing names are gathered before the assertion, so one run reports the whole list.
        // The set keeps a control shared by several actions from appearing twice.
        var missing = new SortedSet<string>();
        foreach (var binding in hub.playerActions.Actions.SelectMany(action => action.Bindings))
        {
            if (!kinds.Contains(binding.Kind))
                continue;
            var symbol = InputActionsSingleton.GetSymbolNameForHandle(binding.Name, false);
            var sprite = InputActionsSingleton.GetSpriteNameForHandle(binding.Name);
            // A symbol that has a drawing begins with a slash, like "/Keyboard_Z\". Anything else
            // would appear as plain text in a prompt.
            if (!symbol.StartsWith('/'))
                missing.Add("text: " + symbol);
            if (!Drawings.Has(sprite))
                missing.Add(sprite);
        }
        Assert.True(missing.Count == 0, string.Join(", ", missing));
    }

    /// <summary>
    /// Records what reaches the hovered object. Its private methods are called by name from
    /// outside, so renaming one would leave Calls without its entries.
    /// </summary>
    private sealed class Listener : Component
    {
        public readonly List<string> Calls = [];

        private void OnNavigate(Key key) => Calls.Add(key.ToString());

        private void OnClick() => Calls.Add("click");
    }
}
