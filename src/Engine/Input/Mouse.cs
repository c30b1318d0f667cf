namespace Velorn.Engine.Input;

public enum MouseButton { Left, Right, Middle, Button4, Button5 }

public sealed class Mouse
{
    private readonly ButtonStates buttons = new(Enum.GetValues<MouseButton>().Length);
    private float wheelRest;

    /// <summary>
    /// The pointer, in pixels of the screen from its bottom left corner. It means nothing while the pointer is
    /// captured.
    /// </summary>
    public Vector2 Position { get; private set; }

    /// <summary>Movement in this frame, in pixels of the window; x to the right, y upwards.</summary>
    public Vector2 Motion { get; private set; }

    /// <summary>Wheel movement in this frame, in notches; y upwards. Touch pads give fractions.</summary>
    public Vector2 Wheel { get; private set; }

    /// <summary>Whole notches of the wheel in this frame, positive upwards.</summary>
    public int Notches { get; private set; }

    public bool IsHeld(MouseButton button) => buttons.IsHeld((int)button);

    public bool WasPressed(MouseButton button) => buttons.WasPressed((int)button);

    public bool WasReleased(MouseButton button) => buttons.WasReleased((int)button);

    internal bool HasButtonChanged
    {
        get
        {
            for (var button = 0; button < buttons.Count; button++)
            {
                if (buttons.HasChanged(button))
                    return true;
            }
            return false;
        }
    }

    internal void BeginFrame()
    {
        buttons.BeginFrame();
        Motion = default;
        Wheel = default;
        Notches = 0;
    }

    internal bool TrySet(MouseButton button, bool down) => buttons.TrySet((int)button, down);

    internal void MoveTo(Vector2 position) => Position = position;

    internal void Move(Vector2 motion) => Motion += motion;

    internal void Turn(Vector2 wheel)
    {
        Wheel += wheel;
        wheelRest += wheel.Y;
        var whole = (int)wheelRest;
        wheelRest -= whole;
        Notches += whole;
    }
}
