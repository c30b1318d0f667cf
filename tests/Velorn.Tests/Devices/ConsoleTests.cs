namespace Velorn.Tests;

/// <summary>The consoles of the yard, worked with everything a player may have in his hands.</summary>
public sealed class ConsoleTests : YardTest
{
    private static readonly DateTime ninthOfMarch = new(2026, 3, 9, 15, 4, 0);

    private SceneObject Keypads => World.Find("Yard/KeypadsBay")!;

    [Theory]
    [InlineData("keys")]
    [InlineData("arrows")]
    [InlineData("mouse")]
    [InlineData("gamepad")]
    [InlineData("finger")]
    public void TheDateOpensADoor(string with)
    {
        var clock = Keypads.FindChild("Clock")!.Get<ClockController>()!;
        clock.Now = () => ninthOfMarch;
        clock.Refresh();
        Assert.Equal("03/09", clock.clockDateLabel!.Text);
        var keypad = clock.keycode!;
        var pad = Attach(with);
        Use(keypad.attachedSwitch!, 1);
        Assert.True(keypad.Object.Active && Player.inMiniGame);

        foreach (var digit in "0309")
            Type(keypad, digit.ToString(), with, pad);
        Pass(2);
        Assert.False(keypad.Exists() || Player.inMiniGame);
        var doors = Keypads.Children.Where(child => child.Name == "Door").Select(door => door.Get<PorteScript>()!.open);
        Assert.Equal([false, true], doors);
    }

    [Fact]
    public void AWrongCodeIsWipedAndTheWayBackIsOpen()
    {
        var keypad = Keypads.FindChild("Clock")!.Get<ClockController>()!.keycode!;
        var lever = keypad.attachedSwitch!.Get<InterrupteurController>()!;
        Use(lever.Object, 1);
        foreach (var key in (ReadOnlySpan<Key>)[Key.Key9, Key.Key9, Key.Key9, Key.Key9, Key.Key1])
            Tap(key);
        Assert.Equal("9999", lever.currentInGameInputWidgetLabel!.Text);
        // Whoever wipes it himself need not wait, and loses nothing to the wiping that was due.
        Tap(Key.Backspace);
        Tap(Key.Key5);
        Pass(1.2f);
        Assert.Equal(("5---", "5---"), (keypad.label!.Text, lever.currentInGameInputWidgetLabel.Text));

        // The last digit comes too late, and does no harm.
        Tap(Key.Escape);
        Tap(Key.Key1);
        Pass(1);
        Assert.False(keypad.Object.Active || Player.inMiniGame || Player.GetPause());
        Use(lever.Object, 1);
        Assert.Equal((true, "----"), (keypad.Object.Active, keypad.label.Text));
    }

    [Fact]
    public void AnyYearOfBirthIsBelieved()
    {
        var keypad = World.All<KeycodeController>(includeInactive: true).Single(one => one.keycode.birthdayInput);
        var lever = keypad.attachedSwitch!;
        Use(lever, 1);
        foreach (var key in (ReadOnlySpan<Key>)[Key.Key1, Key.Pad9, Key.Key8, Key.Key4])
            Tap(key);
        Pass(2);
        Assert.Equal("1984", VelornSave.GetString("Player_Birth_Year", "", true));
        Assert.Equal("1984", lever.Get<InterrupteurController>()!.currentInGameInputWidgetLabel!.Text);
        Assert.True(Keypads.FindChild("Door")!.Get<PorteScript>()!.open);
    }

    [Theory]
    [InlineData("keys")]
    [InlineData("gamepad")]
    [InlineData("mouse")]
    [InlineData("finger")]
    public void GaugesAreCaughtAtTheRightMoment(string with)
    {
        var bay = World.Find("Yard/GaugesBay")!;
        var console = World.All<ActivateButtonQTController>(includeInactive: true).Single();
        var pad = Attach(with);
        Use(bay.FindChild("Pedestal")!, 1);
        (console.gauge2!.Value, console.connector!.Value) = (0.7f, 0.3f);
        console.gauge1!.Value = 0.1f;
        Press();
        Assert.False(console.won);
        Assert.True(console.Refusal > 0, "Nobody sees that it was wrong");

        switch (with)
        {
            case "keys":
                Input.Press(Key.D);
                Pass(0.8f);
                Input.Release(Key.D);
                break;
            case "gamepad":
                Input.TiltStick(pad!, left: true, new Vector2(1, 0));
                Pass(0.8f);
                Input.TiltStick(pad!, left: true, default);
                break;
            case "mouse":
                Input.PointAt(PlaceOf(console.connector.Thumb!.Object));
                PassFrames(2);
                Input.Press(MouseButton.Left);
                PassFrames(2);
                Input.PointAt(PlaceOf(console.gauge2.Thumb!.Object) with { Y = PlaceOf(console.connector.Object).Y });
                PassFrames(2);
                Input.Release(MouseButton.Left);
                break;
            default:
                Input.BeginTouch(1, PlaceOf(console.connector.Thumb!.Object));
                PassFrames(2);
                Input.MoveTouch(1, PlaceOf(console.gauge2.Thumb!.Object) with { Y = PlaceOf(console.connector.Object).Y });
                PassFrames(2);
                Input.EndTouch(1);
                break;
        }
        Pass(0.1f);
        Assert.Equal(0.7f, console.connector.Value, 0.05f);
        PassUntil(() => console.valuesAreOk);
        Press();
        Pass(2.5f);
        Assert.True(bay.FindChild("Door")!.Get<PorteScript>()!.open);
        Assert.False(console.Exists() || Player.inMiniGame);

        void Press()
        {
            var ok = console.Object.FindChild("Camera/Panel/OK")!;
            if (with == "keys")
                Tap(Key.Return);
            else if (with == "gamepad")
                Tap(pad!, GamepadControl.Action1);
            else
                Click(ok, with);
        }
    }

    private Gamepad? Attach(string with)
    {
        if (with != "gamepad")
            return null;
        var pad = new Gamepad("Pad", DeviceStyle.Xbox360);
        Input.Attach(pad);
        return pad;
    }

    private void Type(KeycodeController keypad, string digit, string with, Gamepad? pad)
    {
        var button = keypad.buttons.Single(one => one.Object.Name == digit).Object;
        switch (with)
        {
            case "keys":
                Tap(Key.Key0 + (digit[0] - '0'));
                break;
            case "arrows":
                GoTo(digit, Tap);
                Tap(Key.Return);
                break;
            case "gamepad":
                GoTo(digit, arrow => Tap(pad!, arrow switch
                {
                    Key.LeftArrow => GamepadControl.DPadLeft, Key.RightArrow => GamepadControl.DPadRight,
                    Key.UpArrow => GamepadControl.DPadUp, _ => GamepadControl.DPadDown,
                }));
                Tap(pad!, GamepadControl.Action1);
                break;
            default:
                Click(button, with);
                break;
        }
    }

    private void Click(SceneObject button, string with)
    {
        if (with == "finger")
        {
            Input.BeginTouch(1, PlaceOf(button));
            PassFrames(2);
            Input.EndTouch(1);
        }
        else
        {
            Input.PointAt(PlaceOf(button));
            PassFrames(2);
            Input.Press(MouseButton.Left);
            PassFrames(2);
            Input.Release(MouseButton.Left);
        }
        PassFrames(2);
    }

    /// <summary>By way of the middle column.</summary>
    private void GoTo(string digit, Action<Key> step)
    {
        var rows = "0 123456789";
        for (var steps = 0; World.Interface.Hovered?.Name != digit; steps++)
        {
            Assert.True(steps < 8, $"{digit} is not to be reached, {World.Interface.Hovered?.Name} is hovered");
            var (at, to) = (RowOf(World.Interface.Hovered?.Name ?? "5"), RowOf(digit));
            step(at < to ? Key.UpArrow : at > to ? Key.DownArrow
                : string.CompareOrdinal(World.Interface.Hovered!.Name, digit) < 0 ? Key.RightArrow : Key.LeftArrow);
        }

        int RowOf(string name) => name.Length > 1 ? 0 : (rows.IndexOf(name[0]) + 1) / 3;
    }

    private static Vector2 PlaceOf(SceneObject widget) => widget.GetInParents<InterfaceRoot>()!.Camera!.PageToScreen(widget.Position);

    private void Tap(Key key)
    {
        Input.Press(key);
        PassFrames(2);
        Input.Release(key);
        PassFrames(2);
    }

    private void Tap(Gamepad pad, GamepadControl button)
    {
        Input.Press(pad, button);
        PassFrames(2);
        Input.Release(pad, button);
        PassFrames(2);
    }
}
