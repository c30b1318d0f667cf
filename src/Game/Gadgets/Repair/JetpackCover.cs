namespace Velorn.Game.Gadgets;

/// <summary>Slides off to the left, by hand or by pressing a key again and again. It does not like to, and creeps back.</summary>
public sealed class JetpackCover : RepairPiece
{
    /// <summary>So far, in units of the page, it has to be pushed.</summary>
    public float amountToRemove = 300;

    /// <summary>Units for each press of the key.</summary>
    public float continuousValue = 80;

    /// <summary>Units a second.</summary>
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

    protected override void OnLateFrame()
    {
        if (!CanBeTaken)
            return;
        if (InputActionsSingleton.Instance.playerActions.Jump.WasPressed)
            toPush += continuousValue;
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
        Object.LocalPosition = initialPos - new Vector3(MathF.Max(0, Pushed + units), 0, 0);
        if (Pushed < amountToRemove)
            return;
        Vanish();
        game.CoverRemoved();
    }
}
