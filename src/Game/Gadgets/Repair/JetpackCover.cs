namespace Velorn.Game.Gadgets;

/// <summary>The jetpack's cover. It is pushed to the left, by hand or with clicks or key presses, and slides back slowly.</summary>
public sealed class JetpackCover : RepairPiece
{
    /// <summary>How far it must be pushed, in page units.</summary>
    public float amountToRemove = 300;

    /// <summary>Page units for each click or key press.</summary>
    public float continuousValue = 80;

    /// <summary>Page units a second, for pushing and for sliding back.</summary>
    public float removeSpeed = 900, resistance = 70;

    private float toPush;

    public override bool CanBeTaken => game.CanWorkOn(RepairStep.Cover);

    public override bool IsCarried => false;

    private float Pushed => initialPos.X - Object.LocalPosition.X;

    public override void OnMoved(Vector2 motion) => Push(-motion.X);

    protected override void OnEnable()
    {
        base.OnEnable();
        toPush = 0;
    }

    protected override void OnTaken()
    {
        toPush += continuousValue;
        game.sourceToPlayOn?.PlayOnce(game.keySound);
    }

    protected override void OnLateFrame()
    {
        if (!CanBeTaken)
            return;
        if (InputActionsSingleton.Instance.playerActions.Jump.WasPressed)
            OnTaken();
        if (toPush > 0)
        {
            var step = MathF.Min(toPush, removeSpeed * Time.Delta);
            toPush -= step;
            Push(step);
        }
        else if (!IsHeld && Pushed > 0)
        {
            Push(-resistance * Time.Delta);
        }
    }

    private void Push(float units)
    {
        // A hand may still draw at it when it has come off.
        if (!CanBeTaken)
            return;
        Object.LocalPosition = initialPos - new Vector3(MathF.Max(0, Pushed + units), 0, 0);
        if (Pushed < amountToRemove)
            return;
        Vanish();
        game.CoverRemoved();
    }
}
