namespace Velorn.Engine.Interface;

/// <summary>A progress bar that the player sets, by pointer or, while it is hovered or selected, by keys.</summary>
public sealed class Slider : ProgressBar
{
    private const float KeyStep = 0.05f;

    /// <summary>A pointer or finger is on it, even if it rests.</summary>
    public bool IsHeld { get; private set; }

    /// <summary>Moves the value by one step of the keys.</summary>
    public void Step(int direction) => Value += direction * (Steps > 1 ? 1f / (Steps - 1) : KeyStep);

    /// <summary>Reset, because a hidden slider gets no messages.</summary>
    protected internal override void OnEnable()
    {
        base.OnEnable();
        IsHeld = false;
        Light(World.Interface.Hovered == Object);
    }

    private void OnPress(bool pressed)
    {
        IsHeld = pressed;
        if (pressed && IsActiveAndEnabled)
            Follow();
        Light(pressed || World.Interface.Hovered == Object);
    }

    private void OnDrag(Vector2 motion)
    {
        if (IsActiveAndEnabled)
            Follow();
    }

    private void OnHover(bool hovered) => Light(hovered);

    private void Follow()
    {
        var track = Body;
        var point = LocalPoint(World.Interface.CurrentPointer);
        var part = IsUpright ? (point.Y - track.Y) / track.Height : (point.X - track.X) / track.Width;
        Value = IsReversed ? 1 - part : part;
    }

    private void Light(bool lit)
    {
        if (Thumb is Sprite sprite)
            sprite.Highlight = lit ? 1 : 0;
    }
}
