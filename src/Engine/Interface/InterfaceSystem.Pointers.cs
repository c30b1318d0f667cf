namespace Velorn.Engine.Interface;

public sealed partial class InterfaceSystem
{
    /// <summary>The largest movement of a click, as a part of the screen's height.</summary>
    private const float MouseSlack = 0.008f;
    private const float FingerSlack = 0.025f;

    /// <summary>Ignore the mouse for a moment after the window has opened or the pointer was released, when its position jumps.</summary>
    private const float SettlingTime = 0.2f;

    /// <summary>How long a new page ignores clicks of a mouse at rest, and the longest part of it that one slow frame counts for.</summary>
    private const float OpeningTime = 0.5f, SlowFrame = 0.05f;

    private readonly Pointer mouse = new() { Kind = PointerKind.Mouse };
    private readonly List<Pointer> fingers = [];
    private float untilMouseCounts = SettlingTime;
    private float untilClicksCount;
    private float movedSinceOpening;

    /// <summary>What is under the pointer; null while keys or a gamepad are in use.</summary>
    public SceneObject? LastHit { get; private set; }

    /// <summary>The pointer whose event is being handled, or the last one.</summary>
    public Pointer CurrentPointer { get; private set; } = new();

    /// <summary>
    /// The topmost thing that takes a pointer at a point of the screen, in pixels from its bottom left corner. Pages
    /// count as they were last laid out.
    /// </summary>
    public SceneObject? ObjectAt(Vector2 point, PointerKind kind = PointerKind.Mouse) => Screen.Find(ToPixel(point), kind)?.Object;

    /// <summary>
    /// To be called when a page opens. A click that follows at once was meant for what lay there before; it counts again
    /// when the mouse has moved, or after half a second without one.
    /// </summary>
    public void IgnoreHastyClicks() => (untilClicksCount, movedSinceOpening) = (OpeningTime, 0);

    /// <summary>
    /// The mouse is in use and has rested since the last page opened. However late it comes, its click may be meant for what lay there
    /// before.
    /// </summary>
    public bool HasMouseRested => Scheme == ControlScheme.Mouse && !HasMouseMoved;

    private bool HasMouseMoved => movedSinceOpening > MouseSlack * world.Display.Height;

    private Vector2 ToPixel(Vector2 position)
    {
        var (width, height) = world.Display.WindowSize;
        return new Vector2(position.X * width / world.Display.Width, height - position.Y * height / world.Display.Height);
    }

    /// <summary>Converts the mouse's position after a change of resolution.</summary>
    private void KeepMouseInPlace(Vector2 scale)
    {
        world.Input.Mouse.MoveTo(world.Input.Mouse.Position * scale);
        mouse.Position *= scale;
    }

    private void ReadPointers()
    {
        untilClicksCount -= MathF.Min(world.Time.RealDelta, SlowFrame);
        if (world.Input.CapturesPointer)
        {
            Cancel(mouse);
            untilMouseCounts = SettlingTime;
        }
        else
        {
            ReadMouse();
        }
        for (var i = 0; i < world.Input.Touches.Count; i++)
            ReadFinger(world.Input.Touches[i]);
        if (Scheme == ControlScheme.Controller)
            LastHit = null;
    }

    private void ReadMouse()
    {
        var source = world.Input.Mouse;
        if (untilMouseCounts > 0)
        {
            untilMouseCounts -= world.Time.RealDelta;
            mouse.Position = source.Position;
        }
        var moved = source.Position - mouse.Position;
        // Letting go counts too: a key may have been used since the press.
        if (moved != Vector2.Zero || source.WasPressed(MouseButton.Left) || source.WasReleased(MouseButton.Left)
            || source.Wheel != Vector2.Zero)
            Scheme = ControlScheme.Mouse;
        if (Scheme != ControlScheme.Mouse)
            return;
        var wasOver = mouse.Over;
        MoveTo(mouse, source.Position);
        // Only a pointer that moves, or under which something else appears, changes the hovered object.
        if (mouse.Pressed == null && (moved != Vector2.Zero || wasOver != mouse.Over))
            Hovered = mouse.Over is { } over && IsHighlighted(over) ? over : null;
        if (moved != Vector2.Zero)
            Drag(mouse, moved, MouseSlack);
        movedSinceOpening += moved.Length();
        if (HasMouseMoved)
            untilClicksCount = 0;
        if (source.WasPressed(MouseButton.Left) && untilClicksCount <= 0)
            Press(mouse);
        else if (source.WasPressed(MouseButton.Left))
            untilClicksCount = OpeningTime;
        if (source.WasReleased(MouseButton.Left))
            Release(mouse);
        if (source.Wheel.Y != 0)
            Turn(source.Wheel.Y);
    }

    /// <summary>
    /// Not what only covers the page below, or scrolls it: keys would find nothing to do there, and go nowhere else.
    /// </summary>
    private static bool IsHighlighted(SceneObject over) => over.Get<KeyNavigation>() != null || over.Receives("OnHover");

    /// <summary>The wheel moves the innermost view under the mouse. While a list is open, the page beneath it stays where it is.</summary>
    private void Turn(float turns)
    {
        if (mouse.Over?.GetInParents<ScrollView>() is { } view && (OpenList is not { } list || view.Object.IsWithin(list.Object)))
            view.Object.Send("OnScroll", turns);
    }

    private void ReadFinger(Touch touch)
    {
        var pointer = fingers.Find(known => known.Finger == touch.Finger);
        if (touch.Phase == TouchPhase.Began)
        {
            Scheme = ControlScheme.Touch;
            if (pointer != null)
            {
                Cancel(pointer);
                fingers.Remove(pointer);
            }
            fingers.Add(pointer = new Pointer { Kind = PointerKind.Touch, Finger = touch.Finger });
            MoveTo(pointer, touch.Before);
            Hovered = null;
            Press(pointer);
        }
        if (pointer == null)
            return;
        MoveTo(pointer, touch.Position);
        if (touch.Motion != Vector2.Zero)
            Drag(pointer, touch.Motion, FingerSlack);
        if (!touch.IsOver)
            return;
        if (touch.Phase == TouchPhase.Cancelled)
            Cancel(pointer);
        else
            Release(pointer);
        fingers.Remove(pointer);
    }

    private void MoveTo(Pointer pointer, Vector2 position)
    {
        pointer.Position = position;
        pointer.Pixel = ToPixel(position);
        var looksThrough = pointer.IsDragging ? pointer.Dragged : null;
        var over = Screen.Find(pointer.Pixel, pointer.Kind, looksThrough)?.Object;
        if (over != pointer.Over && looksThrough.Exists())
        {
            if (pointer.Over.Exists())
                pointer.Over.Send("OnDragOut", looksThrough);
            if (over.Exists())
                over.Send("OnDragOver", looksThrough);
        }
        pointer.Over = over;
        CurrentPointer = pointer;
        LastHit = over;
    }

    private void Press(Pointer pointer)
    {
        var over = pointer.Over;
        if (OpenList is { } list && (over == null || !list.Holds(over)))
        {
            // A press beside an open list only closes it.
            list.Close();
            return;
        }
        pointer.Pressed = over;
        pointer.Dragged = over == null ? null : DragTargetOf(over);
        pointer.IsDragging = false;
        pointer.Travel = Vector2.Zero;
        if (Selected != over)
            Selected = null;
        if (over.Exists())
            over.Send("OnPress", true);
    }

    /// <summary>The object that receives drags: the pressed one, or the scroll view around it.</summary>
    private static SceneObject? DragTargetOf(SceneObject pressed) =>
        pressed.Receives("OnDrag") ? pressed : pressed.GetInParents<ScrollView>()?.Object;

    private void Drag(Pointer pointer, Vector2 motion, float slack)
    {
        if (pointer.Pressed == null || !pointer.Dragged.Exists())
            return;
        pointer.Travel += motion;
        if (!pointer.IsDragging)
        {
            if (pointer.Travel.Length() < slack * world.Display.Height)
                return;
            pointer.IsDragging = true;
            pointer.Dragged.Send("OnDragStart");
        }
        var travel = pointer.Travel;
        pointer.Travel = Vector2.Zero;
        pointer.Dragged.Send("OnDrag", travel);
    }

    private void Release(Pointer pointer)
    {
        var pressed = pointer.Pressed;
        var wasSelected = Selected;
        if (pressed.Exists())
        {
            pressed.Send("OnPress", false);
            if (pointer.IsDragging && pointer.Dragged.Exists())
                pointer.Dragged.Send("OnDragEnd");
            if (pressed == pointer.Over && !pointer.IsDragging)
                Click(pressed, wasSelected);
        }
        LetGo(pointer);
    }

    private void Click(SceneObject clicked, SceneObject? wasSelected)
    {
        clicked.Send("OnClick");
        if (clicked.Get<TextInput>() is { IsActiveAndEnabled: true } && Selected == wasSelected)
            Selected = clicked;
    }

    private void Cancel(Pointer pointer)
    {
        if (pointer.Pressed.Exists())
        {
            pointer.Pressed.Send("OnPress", false);
            if (pointer.IsDragging && pointer.Dragged.Exists())
                pointer.Dragged.Send("OnDragEnd");
        }
        LetGo(pointer);
    }

    private static void LetGo(Pointer pointer)
    {
        pointer.Pressed = null;
        pointer.Dragged = null;
        pointer.IsDragging = false;
    }
}
