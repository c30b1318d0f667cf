namespace Velorn.Game.Gadgets;

/// <summary>
/// A part on the repair page that a hand can take: a finger, the mouse, or the cursor that stands for them. It can only be
/// taken when it is its turn.
/// </summary>
public abstract class RepairPiece : Component
{
    private const float ReturnTime = 0.1f, VanishTime = 0.25f;

    /// <summary>This near to a place, in units of the page, it lies there.</summary>
    private const float Near = 150;

    public ActivateGeneratorMinigame game = null!;

    /// <summary>Where it belongs, and goes back to.</summary>
    public Vector3 initialPos;

    protected bool IsHeld { get; private set; }

    public abstract bool CanBeTaken { get; }

    /// <summary>Whether it is carried about, rather than moved on the spot.</summary>
    public virtual bool IsCarried => true;

    /// <summary>Whoever left in the middle of a move finds it where it belongs.</summary>
    protected override void OnEnable()
    {
        IsHeld = false;
        Object.RemoveTween<PositionTween>();
        (Object.LocalPosition, Object.LocalScale) = (initialPos, Vector3.One);
    }

    public void OnPress(bool isPressed)
    {
        if (isPressed == IsHeld || isPressed && !CanBeTaken)
            return;
        IsHeld = isPressed;
        if (isPressed)
            OnTaken();
        else
            OnDropped();
    }

    /// <param name="delta">Of the pointer, in pixels.</param>
    public void OnDrag(Vector2 delta)
    {
        if (IsHeld && Object.GetInParents<InterfaceRoot>() is { } root)
            OnMoved(delta * new Vector2(root.Width / World.Display.Width, root.Height / World.Display.Height));
    }

    /// <param name="motion">In units of the page.</param>
    public virtual void OnMoved(Vector2 motion) =>
        Object.LocalPosition = Vector3.Clamp(Object.LocalPosition + new Vector3(motion, 0), -RepairPage.Reach, RepairPage.Reach);

    protected virtual void OnTaken() { }

    protected virtual void OnDropped() { }

    protected bool IsAt(Vector3 place) => Vector3.Distance(Object.LocalPosition, place) < Near;

    protected void Return() => Object.TweenPosition(initialPos, ReturnTime).InGameTime();

    protected void Vanish() => Object.TweenScale(new Vector3(0.01f), VanishTime).InGameTime().Then(() => Object.SetActive(false));
}
