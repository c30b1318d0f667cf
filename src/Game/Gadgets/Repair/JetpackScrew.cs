namespace Velorn.Game.Gadgets;

/// <summary>
/// The screw of the jetpack's cover. It is turned to the left with strokes, in circles, by holding it, or by clicks or key
/// presses, and turns back slowly when released. Once loose, it is dragged away.
/// </summary>
public sealed class JetpackScrew : RepairPiece
{
    /// <summary>How much larger it is drawn when it is loose.</summary>
    private const float Rise = 0.3f;

    /// <summary>Degrees a second, for turning and for turning back.</summary>
    public float rotationSpeed = 420, resistance = -40;

    /// <summary>Degrees until it is loose.</summary>
    public float requiredRotation = 360;

    /// <summary>Degrees a second while it is only held.</summary>
    public float heldSpeed = 150;

    /// <summary>Degrees for each click or press of the key.</summary>
    public float continuousValue = 75;
    public float rotationDone;
    public bool screwLoosened;
    public AudioClip? grabScrewSound;

    /// <summary>Degrees that one movement of the hand turns it at most.</summary>
    private const float MostAtOnce = 25;

    private float toTurn;
    private bool isTurned;

    public override bool CanBeTaken => game.CanWorkOn(RepairStep.Screw);

    public override bool IsCarried => screwLoosened;

    protected override void OnEnable()
    {
        base.OnEnable();
        toTurn = 0;
        Show();
    }

    public override void OnMoved(Vector2 motion)
    {
        if (screwLoosened)
        {
            base.OnMoved(motion);
            return;
        }
        // Measures the angle around the screw: strokes to the left loosen it, and so does a circle, whichever way it goes.
        var arm = HandAt();
        var around = MathF.Abs(arm.X * motion.Y - arm.Y * motion.X);
        var isCircle = around > 0.7f * arm.Length() * motion.Length();
        var swept = isCircle ? MathF.Min(MostAtOnce, around / MathF.Max(1, arm.LengthSquared()) * Angles.ToDegrees) : 0;
        Turn(MathF.Max((isCircle || motion.X < 0 ? 1 : -1) * rotationSpeed * Time.Delta, swept));
        isTurned = true;
    }

    protected override void OnTaken()
    {
        game.sourceToPlayOn?.PlayOnce(grabScrewSound);
        if (!screwLoosened)
            toTurn += continuousValue;
    }

    protected override void OnDropped()
    {
        if (!screwLoosened)
            return;
        if (IsAt(initialPos))
        {
            Return();
            return;
        }
        Vanish();
        game.ScrewRemoved();
    }

    protected override void OnLateFrame()
    {
        if (screwLoosened || !CanBeTaken)
            return;
        if (InputActionsSingleton.Instance.playerActions.Jump.WasPressed)
        {
            toTurn += continuousValue;
            game.sourceToPlayOn?.PlayOnce(grabScrewSound);
        }
        if (toTurn > 0)
        {
            var step = MathF.Min(toTurn, rotationSpeed * Time.Delta);
            toTurn -= step;
            Turn(step);
        }
        else if (!isTurned)
        {
            Turn((IsHeld ? heldSpeed : resistance) * Time.Delta);
        }
        isTurned = false;
    }

    private void Turn(float degrees)
    {
        rotationDone = MathF.Max(0, rotationDone + degrees);
        if (rotationDone >= requiredRotation)
            RemoveScrew();
        Show();
    }

    public void RemoveScrew()
    {
        (screwLoosened, rotationDone, toTurn) = (true, requiredRotation, 0);
        game.ScrewLoosened();
        // End the drag, so that the loose screw is not pulled out with the same stroke.
        OnPress(false);
        Return();
    }

    private void Show()
    {
        Object.LocalAngles = new Vector3(0, 0, rotationDone);
        Object.LocalScale = new Vector3(1 + Rise * rotationDone / requiredRotation);
    }

    /// <summary>The pointer's position relative to the screw.</summary>
    private Vector2 HandAt()
    {
        var at = Object.GetInParents<InterfaceRoot>()!.Camera!.PageToScreen(Object.Position);
        return World.Interface.CurrentPointer.Position - at;
    }
}
