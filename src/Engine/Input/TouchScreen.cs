namespace Velorn.Engine.Input;

/// <summary>The fingers on the screen. The platform's own finger ids are turned into small numbers.</summary>
internal sealed class TouchScreen
{
    private readonly List<Touch> touches = [];
    private readonly List<(long Id, int Finger)> fingers = [];

    public IReadOnlyList<Touch> Touches => touches;

    public void BeginFrame()
    {
        for (var i = touches.Count - 1; i >= 0; i--)
        {
            var touch = touches[i];
            if (touch.IsOver)
            {
                touches.RemoveAt(i);
                Forget(touch.Finger);
            }
            else
            {
                touches[i] = touch with { Phase = TouchPhase.Stationary, Motion = default };
            }
        }
    }

    /// <summary>
    /// False when this finger is still in the list: its new touch must wait for the next frame. If nobody told that the
    /// old one has ended, it ends now.
    /// </summary>
    public bool TryBegin(long id, Vector2 position)
    {
        if (IndexOf(id) >= 0)
        {
            TryEnd(id, TouchPhase.Cancelled);
            return false;
        }
        var finger = 0;
        while (fingers.Exists(known => known.Finger == finger))
            finger++;
        fingers.Add((id, finger));
        touches.Add(new Touch(finger, TouchPhase.Began, position, default));
        return true;
    }

    public void Move(long id, Vector2 position)
    {
        var index = IndexOf(id);
        if (index < 0 || touches[index].IsOver)
            return;
        var touch = touches[index];
        touches[index] = touch with
        {
            Phase = touch.Phase == TouchPhase.Began ? TouchPhase.Began : TouchPhase.Moved,
            Position = position,
            Motion = touch.Motion + position - touch.Position,
        };
    }

    /// <summary>False when the touch began in this frame: its end must wait for the next one.</summary>
    public bool TryEnd(long id, TouchPhase how)
    {
        var index = IndexOf(id);
        if (index < 0 || touches[index].IsOver)
            return true;
        if (touches[index].Phase == TouchPhase.Began)
            return false;
        touches[index] = touches[index] with { Phase = how };
        return true;
    }

    private void Forget(int finger) => fingers.RemoveAll(known => known.Finger == finger);

    private int IndexOf(long id)
    {
        for (var i = 0; i < touches.Count; i++)
        {
            if (fingers.Contains((id, touches[i].Finger)))
                return i;
        }
        return -1;
    }
}
