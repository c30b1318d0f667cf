namespace Velorn.Engine.Input;

/// <summary>
/// Where input comes in: from the window, or from a test. What is put in here takes effect at the start of the
/// next frame. Two changes of one button take two frames, so no tap is too short to be seen.
/// </summary>
public sealed class InputFeed
{
    private enum Kind
    {
        Key, Repeat, Text, MouseButton, MousePosition, MouseMotion, Wheel,
        TouchBegin, TouchMove, TouchEnd, TouchCancel, PadButton, PadTrigger, PadStick,
    }

    private readonly record struct Change(
        Kind Kind, long Code = 0, bool Down = false, Vector2 At = default, string Text = "", Gamepad? Gamepad = null);

    /// <summary>Smaller movements don't count as using the mouse.</summary>
    private const float MouseUse = 4;

    private readonly InputSystem input;
    private List<Change> waiting = [];
    private List<Change> postponed = [];
    private float mouseTravel;

    internal InputFeed(InputSystem input) => this.input = input;

    public void Press(Key key) => Add(new Change(Kind.Key, (int)key, Down: true));

    public void Release(Key key) => Add(new Change(Kind.Key, (int)key));

    /// <summary>A held key that types again.</summary>
    public void Repeat(Key key) => Add(new Change(Kind.Repeat, (int)key));

    public void Type(string text) => Add(new Change(Kind.Text, Text: text));

    public void Press(MouseButton button) => Add(new Change(Kind.MouseButton, (int)button, Down: true));

    public void Release(MouseButton button) => Add(new Change(Kind.MouseButton, (int)button));

    /// <summary>The pointer's new place, in pixels of the screen from its bottom left corner.</summary>
    public void PointAt(Vector2 position) => Add(new Change(Kind.MousePosition, At: position));

    /// <summary>Mouse movement in pixels, y upwards.</summary>
    public void MoveMouse(Vector2 motion) => Add(new Change(Kind.MouseMotion, At: motion));

    public void TurnWheel(Vector2 notches) => Add(new Change(Kind.Wheel, At: notches));

    public void BeginTouch(long finger, Vector2 position) => Add(new Change(Kind.TouchBegin, finger, At: position));

    public void MoveTouch(long finger, Vector2 position) => Add(new Change(Kind.TouchMove, finger, At: position));

    public void EndTouch(long finger) => Add(new Change(Kind.TouchEnd, finger));

    public void CancelTouch(long finger) => Add(new Change(Kind.TouchCancel, finger));

    public void Attach(Gamepad gamepad) => input.Devices.Attach(gamepad);

    public void Detach(Gamepad gamepad)
    {
        waiting.RemoveAll(change => change.Gamepad == gamepad);
        input.Devices.Detach(gamepad);
    }

    public void Press(Gamepad gamepad, GamepadControl button) =>
        Add(new Change(Kind.PadButton, (int)button, Down: true, Gamepad: gamepad));

    public void Release(Gamepad gamepad, GamepadControl button) =>
        Add(new Change(Kind.PadButton, (int)button, Gamepad: gamepad));

    /// <summary>How far the left or right trigger is pulled, 0 to 1.</summary>
    public void PullTrigger(Gamepad gamepad, bool left, float value) => Add(new Change(
        Kind.PadTrigger, (int)(left ? GamepadControl.LeftTrigger : GamepadControl.RightTrigger),
        At: new Vector2(value, 0), Gamepad: gamepad));

    /// <summary>Where the left or right stick is: -1 to 1, x to the right, y upwards.</summary>
    public void TiltStick(Gamepad gamepad, bool left, Vector2 position) => Add(new Change(
        Kind.PadStick, (int)(left ? GamepadControl.LeftStickUp : GamepadControl.RightStickUp),
        At: position, Gamepad: gamepad));

    /// <summary>Lets go of every key and mouse button, as when the window loses the focus.</summary>
    public void ReleaseAll()
    {
        foreach (var key in Enum.GetValues<Key>())
        {
            if (input.Keyboard.IsHeld(key) || IsWaiting(Kind.Key, (int)key))
                Release(key);
        }
        foreach (var button in Enum.GetValues<MouseButton>())
        {
            if (input.Mouse.IsHeld(button) || IsWaiting(Kind.MouseButton, (int)button))
                Release(button);
        }
    }

    private bool IsWaiting(Kind kind, int code) =>
        waiting.Exists(change => change.Kind == kind && change.Code == code);

    /// <summary>
    /// An earlier change has to wait, and this one must not overtake it: a finger's end its beginning, or a digit
    /// the one that was typed before it.
    /// </summary>
    private bool IsBehindAnother(in Change change)
    {
        foreach (var earlier in waiting)
        {
            var isSame = earlier.Code == change.Code;
            if (IsTouch(change.Kind) && IsTouch(earlier.Kind) && isSame)
                return true;
            if (change.Kind == Kind.Key && earlier.Kind == Kind.Key && (isSame || (change.Down && earlier.Down)))
                return true;
        }
        return false;
    }

    private static bool IsTouch(Kind kind) => kind is Kind.TouchBegin or Kind.TouchMove or Kind.TouchEnd or Kind.TouchCancel;

    private void Add(Change change) => waiting.Add(change);

    internal void Apply()
    {
        (waiting, postponed) = (postponed, waiting);
        foreach (var change in postponed)
        {
            if (IsBehindAnother(change) || !TryApply(change))
                waiting.Add(change);
        }
        postponed.Clear();
    }

    private bool TryApply(in Change change)
    {
        switch (change.Kind)
        {
            case Kind.Key:
                return input.Keyboard.TrySet((Key)change.Code, change.Down) && UseKeyboard(change.Down);
            case Kind.Repeat:
                input.Keyboard.Repeat((Key)change.Code);
                return true;
            case Kind.Text:
                input.Keyboard.Type(change.Text);
                return true;
            case Kind.MouseButton:
                return input.Mouse.TrySet((MouseButton)change.Code, change.Down) && UseKeyboard(change.Down);
            case Kind.MousePosition:
                // A click belongs to the place where it was made: the pointer moves on in the next frame.
                if (input.Mouse.HasButtonChanged)
                    return false;
                input.Mouse.MoveTo(change.At);
                return true;
            case Kind.MouseMotion:
                input.Mouse.Move(change.At);
                mouseTravel += change.At.Length();
                return UseKeyboard(mouseTravel >= MouseUse);
            case Kind.Wheel:
                input.Mouse.Turn(change.At);
                return UseKeyboard(true);
            case Kind.TouchBegin:
                if (!input.TouchScreen.TryBegin(change.Code, change.At))
                    return false;
                mouseTravel = 0;
                input.Devices.Use(InputDevice.None);
                return true;
            case Kind.TouchMove:
                input.TouchScreen.Move(change.Code, change.At);
                return true;
            case Kind.TouchEnd:
                return input.TouchScreen.TryEnd(change.Code, TouchPhase.Ended);
            case Kind.TouchCancel:
                return input.TouchScreen.TryEnd(change.Code, TouchPhase.Cancelled);
            default:
                return TryApplyToGamepad(change, change.Gamepad!);
        }
    }

    private bool TryApplyToGamepad(in Change change, Gamepad gamepad)
    {
        var control = (GamepadControl)change.Code;
        var isUsed = change.Down;
        if (change.Kind == Kind.PadButton)
        {
            if (!gamepad.TrySet(control, change.Down))
                return false;
        }
        else if (change.Kind == Kind.PadTrigger)
        {
            gamepad.SetTrigger(control, change.At.X);
            isUsed = gamepad[control] >= InputAction.PressPoint;
        }
        else
        {
            gamepad.SetStick(control, change.At);
            isUsed = change.At.Length() >= 0.5f;
        }
        if (isUsed)
        {
            mouseTravel = 0;
            input.Devices.Use(gamepad);
        }
        return true;
    }

    private bool UseKeyboard(bool isUsed)
    {
        if (isUsed)
            input.Devices.Use(input.Devices.Keyboard);
        return true;
    }
}
