namespace Velorn.Engine.Input;

/// <summary>
/// Which of a row of buttons are down, and which changed in this frame. A button changes at most once a
/// frame, so that a tap shorter than a frame is still seen as a press and then a release.
/// </summary>
internal sealed class ButtonStates(int count)
{
    private readonly bool[] held = new bool[count];
    private readonly long[] changedAt = new long[count];
    private long frame = 1;

    public int Count => held.Length;

    public bool IsHeld(int button) => held[button];

    public bool WasPressed(int button) => held[button] && changedAt[button] == frame;

    public bool WasReleased(int button) => !held[button] && changedAt[button] == frame;

    public bool HasChanged(int button) => changedAt[button] == frame;

    public void BeginFrame() => frame++;

    /// <summary>False when the button has already changed in this frame: the change must wait.</summary>
    public bool TrySet(int button, bool down)
    {
        if (HasChanged(button))
            return false;
        if (held[button] != down)
        {
            held[button] = down;
            changedAt[button] = frame;
        }
        return true;
    }
}
