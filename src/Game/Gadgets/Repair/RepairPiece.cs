namespace Velorn.Game.Gadgets;

/// <summary>
/// A piece on the repair page that can be moved by finger, by mouse, or with the cursor. Only the pieces of the current step
/// can be taken.
/// </summary>
public abstract class RepairPiece : Component
{
    private const float ReturnTime = 0.1f, VanishTime = 0.25f;

    /// <summary>Within this distance, in page units, it snaps to a place.</summary>
    private const float Near = 150;

    /// <summary>How far it moves when it can't be taken yet, in page units.</summary>
    private const float Rattle = 14;

    public ActivateGeneratorMinigame game = null!;

    /// <summary>Its initial position, to which it returns.</summary>
    public Vector3 initialPos;

    protected bool IsHeld { get; private set; }

    public abstract bool CanBeTaken { get; }

    /// <summary>False for pieces that are moved in place.</summary>
    public virtual bool IsCarried => true;

    /// <summary>Resets it if the player left while moving it.</summary>
    protected override void OnEnable()
    {
        IsHeld = false;
        Object.RemoveTween<PositionTween>();
        (Object.LocalPosition, Object.LocalScale) = (initialPos, Vector3.One);
    }

    public void OnPress(bool isPressed)
    {
        if (isPressed == IsHeld)
            return;
        if (isPressed && !CanBeTaken)
        {
            Refuse();
            return;
        }
        IsHeld = isPressed;
        if (isPressed)
            OnTaken();
        else
            OnDropped();
    }

    /// <summary>It rattles: something else has to be done first.</summary>
    private void Refuse()
    {
        if (!game.IsAwaiting(this))
            return;
        game.sourceToPlayOn?.PlayOnce(game.wrongSound);
        Object.LocalPosition = initialPos + new Vector3(Rattle, 0, 0);
        Return();
    }

    /// <param name="delta">The pointer's movement in pixels.</param>
    public void OnDrag(Vector2 delta)
    {
        if (IsHeld && Object.GetInParents<InterfaceRoot>() is { } root)
            OnMoved(delta * new Vector2(root.Width / World.Display.Width, root.Height / World.Display.Height));
    }

    /// <param name="motion">In page units.</param>
    public virtual void OnMoved(Vector2 motion) =>
        Object.LocalPosition = Vector3.Clamp(Object.LocalPosition + new Vector3(motion, 0), -RepairPage.Reach, RepairPage.Reach);

    protected virtual void OnTaken() { }

    protected virtual void OnDropped() { }

    protected bool IsAt(Vector3 place) => Vector3.Distance(Object.LocalPosition, place) < Near;

    protected void Return() => Object.TweenPosition(initialPos, ReturnTime).InGameTime();

    protected void Vanish() => Object.TweenScale(new Vector3(0.01f), VanishTime).InGameTime().Then(() => Object.SetActive(false));
}
