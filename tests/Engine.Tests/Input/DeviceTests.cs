namespace Velorn.Engine.Tests.Input;

public sealed class DeviceTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> told = [];
    private InputFeed Feed => world.Input.Feed;

    public void Dispose() => world.Dispose();

    private void Listen()
    {
        world.Input.Devices.Attached += device => told.Add("+" + device.Name);
        world.Input.Devices.Detached += device => told.Add("-" + device.Name);
        world.Input.Devices.ActiveChanged += device => told.Add(device.Name);
    }

    private string[] Frame()
    {
        told.Clear();
        world.Advance(1 / 60f);
        return [.. told];
    }

    [Fact]
    public void The_active_device_is_the_one_in_use_and_is_told_only_when_it_changes()
    {
        const string keyboard = "Keyboard and Mouse";
        var pad = new Gamepad("Pad");
        Feed.Attach(pad);
        Frame();
        Listen();
        Assert.Equal(["+" + keyboard, "+Pad", keyboard], Frame());
        Feed.Press(Key.W);
        Assert.Empty(Frame());

        Feed.Press(pad, GamepadControl.Action1);
        Assert.Equal(["Pad"], Frame());
        Feed.MoveMouse(new Vector2(1, 0));
        Feed.TiltStick(pad, left: true, new Vector2(0.1f, 0.1f));
        Assert.Empty(Frame());
        Feed.MoveMouse(new Vector2(20, 0));
        Assert.Equal([keyboard], Frame());

        Feed.BeginTouch(77, new Vector2(10, 10));
        Assert.Equal(["None"], Frame());
        Feed.Press(MouseButton.Left);
        Assert.Equal([keyboard], Frame());

        // Unplugging makes listeners drop their device, so the one in use is told again.
        Feed.Detach(pad);
        Assert.Equal(["-Pad", keyboard], Frame());
        Feed.Attach(pad);
        Assert.Equal(["+Pad"], Frame());
    }

    [Fact]
    public void Ignored_devices_never_appear()
    {
        Listen();
        Frame();
        world.Input.Devices.Ignore(device => device.Name.Contains("Remote"));
        Feed.Attach(new Gamepad("TV Remote"));
        Assert.Empty(Frame());
        Assert.Null(world.Input.Devices.Gamepad);
    }

    [Fact]
    public void Prompts_follow_the_make_of_the_gamepad()
    {
        var cross = new GamepadBinding(GamepadControl.Action1);
        var options = new GamepadBinding(GamepadControl.Options);
        Assert.Equal(("A", true), (cross.Name, options.IsValid));
        var generic = new Gamepad("Pad");
        var sony = new Gamepad("Wireless Controller", DeviceStyle.PlayStation4);
        Feed.Attach(generic);
        Feed.Attach(sony);
        Assert.Equal(("A", false), (cross.Name, options.IsValid));
        Feed.Press(sony, GamepadControl.Action3);
        Frame();
        Assert.Equal(("Cross", true), (cross.Name, options.IsValid));
    }

    [Fact]
    public void Fingers_have_small_numbers_phases_and_movement()
    {
        Feed.BeginTouch(9000, new Vector2(100, 50));
        Feed.BeginTouch(9001, new Vector2(5, 5));
        Feed.EndTouch(9001);
        Frame();
        Feed.MoveTouch(9000, new Vector2(110, 40));
        Frame();
        Assert.Equal(
            [
                new Touch(0, TouchPhase.Moved, new Vector2(110, 40), new Vector2(10, -10)),
                new Touch(1, TouchPhase.Ended, new Vector2(5, 5), default),
            ],
            world.Input.Touches);
        Feed.CancelTouch(9000);
        Frame();
        Assert.Equal(TouchPhase.Cancelled, Assert.Single(world.Input.Touches).Phase);
        Frame();
        Assert.Empty(world.Input.Touches);
    }

    /// <summary>In a slow frame a finger may be lifted, tap again and be gone; or the news that it was lifted is lost.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void No_finger_stays_down_when_it_comes_again_at_once(bool isLifted)
    {
        Feed.BeginTouch(7, new Vector2(10, 10));
        Frame();
        if (isLifted)
            Feed.EndTouch(7);
        Feed.BeginTouch(7, new Vector2(500, 10));
        Feed.EndTouch(7);
        var seen = new List<(TouchPhase, float)>();
        for (var i = 0; i < 4; i++)
        {
            Frame();
            seen.AddRange(world.Input.Touches.Select(touch => (touch.Phase, touch.Position.X)));
        }
        Assert.Equal([(isLifted ? TouchPhase.Ended : TouchPhase.Cancelled, 10), (TouchPhase.Began, 500), (TouchPhase.Ended, 500)], seen);
    }

    [Fact]
    public void A_click_belongs_to_the_place_where_it_was_made()
    {
        Feed.PointAt(new Vector2(10, 10));
        Feed.Press(MouseButton.Left);
        Feed.Release(MouseButton.Left);
        Feed.PointAt(new Vector2(500, 10));
        Frame();
        Assert.Equal((true, 10f), (world.Input.Mouse.WasPressed(MouseButton.Left), world.Input.Mouse.Position.X));
        Frame();
        Assert.True(world.Input.Mouse.WasReleased(MouseButton.Left));
    }
}
