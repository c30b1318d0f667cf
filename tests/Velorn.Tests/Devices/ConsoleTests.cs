namespace Velorn.Tests;

/// <summary>The consoles of the yard, worked with everything a player may have in his hands.</summary>
public sealed class ConsoleTests : YardTest
{
    private static readonly DateTime ninthOfMarch = new(2026, 3, 9, 15, 4, 0);

    private SceneObject Keypads => World.Find("Yard/KeypadsBay")!;

    /// <summary>As the clock writes it, or with the day before the month.</summary>
    [Theory]
    [InlineData("keys", "0309")]
    [InlineData("arrows", "0309")]
    [InlineData("mouse", "0903")]
    [InlineData("gamepad", "0309")]
    [InlineData("finger", "0903")]
    public void TheDateOpensADoor(string with, string typed)
    {
        var clock = Keypads.FindChild("Clock")!.Get<ClockController>()!;
        clock.Now = () => ninthOfMarch;
        clock.Refresh();
        Assert.Equal("03/09", clock.clockDateLabel!.Text);
        var keypad = clock.keycode!;
        var hands = new Hands(World, with == "arrows" ? "keys" : with);
        Use(keypad.attachedSwitch!, 1);
        Assert.True(keypad.Object.Active && Player.control.IsInMiniGame);

        if (with == "arrows")
        {
            foreach (var digit in typed)
                hands.Click(keypad.buttons.Single(one => one.Object.Name == digit.ToString()).Object);
        }
        else
        {
            new Operator(World, hands).Type(keypad, typed);
        }
        Pass(2);
        Assert.False(keypad.Exists() || Player.control.IsInMiniGame);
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
        Assert.False(keypad.Object.Active || Player.control.IsInMiniGame || Player.control.IsPaused);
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
        var hands = new Hands(World, with);
        Use(bay.FindChild("Pedestal")!, 1);
        (console.gauge2!.Value, console.connector!.Value) = (0.7f, 0.3f);
        console.gauge1!.Value = 0.1f;
        if (hands.Points)
            hands.Click(console.Object.FindChild("Camera/Panel/OK")!);
        else
            hands.Confirm();
        Assert.False(console.won);
        Assert.True(console.Refusal > 0, "Nobody sees that it was wrong");

        // Left unsolved, its switch looks as before.
        var lever = console.attachedSwitch!.Get<InterrupteurController>()!;
        console.OnLeaveButton();
        Pass(1);
        Assert.Equal((false, InterrupteurController.ColorState.OFF), (lever.activated, lever.m_colorState));
        Use(lever.Object, 1);

        new Operator(World, hands).Catch(console);
        Pass(2.5f);
        Assert.Equal(InterrupteurController.ColorState.ON, lever.m_colorState);
        Assert.True(bay.FindChild("Door")!.Get<PorteScript>()!.open);
        Assert.False(console.Exists() || Player.control.IsInMiniGame);
    }

    /// <summary>Half of it would look solved, or broken.</summary>
    [Fact]
    public void TheRestingGaugeIsNeverCaughtAtFirst()
    {
        var console = World.All<ActivateButtonQTController>(includeInactive: true).Single();
        for (var i = 0; i < 200; i++)
        {
            console.Initialize();
            Assert.InRange(console.connector!.Value, 0.05f, 0.95f);
            Assert.True(MathF.Abs(console.connector.Value - console.gauge2!.Value) > 1.5f * console.tolerance);
        }
    }

    [Fact]
    public void WhoTurnsAwayWhileThePageClosesIsFollowed()
    {
        Use(World.Find("Yard/GaugesBay")!.FindChild("Pedestal")!, 1);
        Assert.Equal(0, Turned());
        Tap(Key.Escape);
        Pass(0.3f);
        Assert.True(Player.control.IsInMiniGame);
        var atOnce = Turned();
        Assert.True(atOnce > 3);
        Pass(1);
        Assert.False(Player.control.IsInMiniGame);
        Assert.Equal(atOnce, Turned(), 0.1f);

        float Turned()
        {
            var before = Player.Object.WorldAngles.Y;
            Input.MoveMouse(new Vector2(100, 0));
            PassFrames(3);
            return MathF.Abs(Angles.Difference(before, Player.Object.WorldAngles.Y));
        }
    }

    private void Tap(Key key)
    {
        Input.Press(key);
        PassFrames(2);
        Input.Release(key);
        PassFrames(2);
    }
}
