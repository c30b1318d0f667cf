namespace Velorn.Tests;

/// <summary>Works pages with one kind of device: "keys", "gamepad", "mouse" or "finger".</summary>
internal sealed class Hands
{
    private readonly World world;
    private readonly string kind;

    public Hands(World world, string kind)
    {
        (this.world, this.kind) = (world, kind);
        if (kind != "gamepad")
            return;
        Pad = new Gamepad("Pad", DeviceStyle.Xbox360);
        Feed.Attach(Pad);
    }

    public Gamepad? Pad { get; }

    /// <summary>The length of a frame, in seconds.</summary>
    public float Frame { get; init; } = 1f / 60;

    /// <summary>On a keyboard, consoles also take the digits that stand on their buttons.</summary>
    public bool HasDigits => kind == "keys";

    public bool Points => kind is "mouse" or "finger";

    private InputFeed Feed => world.Input.Feed;

    /// <summary>Goes to a button, if need be from one to the next, and presses it.</summary>
    public void Click(SceneObject button)
    {
        if (Points)
        {
            Hold(PlaceOf(button));
            Release();
            return;
        }
        GoTo(button);
        Confirm();
    }

    /// <summary>With keys or a gamepad.</summary>
    public void GoTo(SceneObject button)
    {
        for (var steps = 0; world.Interface.Hovered != button; steps++)
        {
            Assert.True(steps < 12, $"{button.Path} is not to be reached, {world.Interface.Hovered?.Path} is hovered");
            var way = PlaceOf(button) - (world.Interface.Hovered is { } at ? PlaceOf(at) : PlaceOf(button));
            Step(MathF.Abs(way.X) > MathF.Abs(way.Y) ? (way.X > 0 ? Key.RightArrow : Key.LeftArrow) : way.Y > 0 ? Key.UpArrow : Key.DownArrow);
        }
    }

    public void Confirm() => Tap(Key.Return, GamepadControl.Action1);

    public void Cancel() => Tap(Key.Escape, GamepadControl.Action2);

    /// <summary>Presses a key, or what stands for it on the gamepad.</summary>
    public void Tap(Key key, GamepadControl control)
    {
        if (Pad != null)
            Feed.Press(Pad, control);
        else
            Feed.Press(key);
        Pass(2);
        if (Pad != null)
            Feed.Release(Pad, control);
        else
            Feed.Release(key);
        Pass(2);
    }

    /// <summary>Holds the stick, or the keys for walking, that way for a frame, and until told otherwise.</summary>
    public void Lean(Vector2 way)
    {
        if (Pad != null)
        {
            Feed.TiltStick(Pad, left: true, way);
        }
        else
        {
            foreach (var (key, isHeld) in (ReadOnlySpan<(Key, bool)>)[(Key.A, way.X < 0), (Key.D, way.X > 0), (Key.S, way.Y < 0), (Key.W, way.Y > 0)])
            {
                if (isHeld)
                    Feed.Press(key);
                else
                    Feed.Release(key);
            }
        }
        Pass(1);
    }

    /// <summary>Puts the pointer down at a place of the screen.</summary>
    public void Hold(Vector2 place)
    {
        if (kind == "finger")
        {
            Feed.BeginTouch(1, place);
        }
        else
        {
            Feed.PointAt(place);
            Pass(2);
            Feed.Press(MouseButton.Left);
        }
        Pass(2);
    }

    public void MoveTo(Vector2 place)
    {
        if (kind == "finger")
            Feed.MoveTouch(1, place);
        else
            Feed.PointAt(place);
        Pass(1);
    }

    public void Release()
    {
        if (kind == "finger")
            Feed.EndTouch(1);
        else
            Feed.Release(MouseButton.Left);
        Pass(2);
    }

    /// <summary>Where a widget shows on the screen.</summary>
    public static Vector2 PlaceOf(SceneObject widget) => widget.GetInParents<InterfaceRoot>()!.Camera!.PageToScreen(widget.Position);

    private void Step(Key arrow) => Tap(arrow, arrow switch
    {
        Key.LeftArrow => GamepadControl.DPadLeft,
        Key.RightArrow => GamepadControl.DPadRight,
        Key.UpArrow => GamepadControl.DPadUp,
        _ => GamepadControl.DPadDown,
    });

    private void Pass(int frames)
    {
        for (var i = 0; i < frames; i++)
            world.Advance(Frame);
    }
}
