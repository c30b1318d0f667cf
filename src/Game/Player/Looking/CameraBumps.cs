/*
 * Sets the camera's local position from curves read at one running value, myTime, which walking,
 * landing and jumping share. OnFrame drives it through MoveCamera: a landing shuts out the rest,
 * otherwise the sway is placed first and a jump then replaces its height. Jump and StartReception
 * only set a flag and restart myTime; the motion ends by itself once its duration is reached.
 * ResetEverything and RemoveSoulEffects go back to the default multipliers.
 */
namespace Velorn.Game.Player;

/// <summary>Moves the camera around its rest position: swaying while walking, dipping on landing.</summary>
public sealed partial class CameraBumps : Component
{
    private static CameraBumps? instance;

    public static CameraBumps? Instance => instance.Exists() ? instance : null;

    /// <summary>Sideways and vertical sway over the bob's phase.</summary>
    public Curve movingX = new();
    public Curve movingY = new();
    public Curve receptionY = new();
    public Curve jumpY = new();
    public float multiX;
    public float multiY;
    public float multiTime;
    public Controls controlScript = null!;

    public float cameraLerpTime = 0.5f;
    public float cameraCurrentLerpTime;

    /// <summary>The phase of the bob, or the time into a landing or jump.</summary>
    internal float myTime;
    internal bool receptioning;
    internal bool jumping;
    internal float receptionDuration = 0.6f;
    internal float jumpDuration = 1;
    internal bool previousSign;

    /// <summary>Added to every position: steps lift the player at once, but the camera follows smoothly.</summary>
    internal float currentYOffset;
    internal Vector3 cameraDefaultPosition;
    internal float defaultMultiX;
    internal float defaultMultiY;
    internal float defaultMultiTime;
    /// <summary>
    /// The damping's own speed, carried from frame to frame and cleared together with the offset.
    /// </summary>
    private float stepRate;
    private GunController? gunController;

    protected override void OnCreate()
    {
        instance = this;
        cameraDefaultPosition = Object.LocalPosition;
        (defaultMultiX, defaultMultiY, defaultMultiTime) = (multiX, multiY, multiTime);
        // Must come last: it puts back the rest position and multipliers taken just above.
        ResetEverything();
    }

    protected override void OnStart() => gunController = Object.FindChild("Gun")?.Get<GunController>();

    protected override void OnFrame()
    {
        // The pattern also fails on a null controlScript. While it fails, myTime stands still, so
        // a landing or jump under way pauses and goes on later.
        if (controlScript is { control.IsWatching: false, control.IsInMiniGame: false, control.MayAct: true }
            && controlScript.health.IsAlive)
            MoveCamera();
    }

    private bool StandsOnSomething => controlScript.ground.IsGrounded() || controlScript.ride.IsOn;

    private void MoveCamera()
    {
        // Done before the landing branch, so that a dip fades during a landing too.
        currentYOffset = Smoothing.Damp(currentYOffset, 0, ref stepRate, 0.07f, Time.Delta);
        if (receptioning)
        {
            Land();
            return;
        }
        var speed = controlScript.walk.ReachedSpeed();
        // Walking advances the phase with the speed reached. Otherwise it drifts to the nearest
        // whole number at one a second: 2.3 goes back to 2, 2.7 on to 3.
        if (speed > Walk.SlowestStep && controlScript.movingCharacter && StandsOnSomething)
            myTime += Time.Delta * speed * multiTime;
        else
            myTime = Smoothing.MoveTowards(myTime, MathF.Round(myTime), Time.Delta);
        Sway();
        if (jumping)
            Jumped();
    }

    private void Sway()
    {
        var side = movingX.At(myTime / 2);
        Place(cameraDefaultPosition.X + side * multiX, movingY.At(myTime) * multiY);
        if (!controlScript.movingCharacter)
            return;
        side = MathF.Round(side, 2);
        // One step sound per change of side: with previousSign false, 0.25 sounds and sets it,
        // then nothing sounds until the curve reaches -0.2. The gap around zero keeps small
        // wavering from sounding like steps.
        if (MathF.Abs(side) < 0.2f || side > 0 == previousSign)
            return;
        FootStepController.Instance?.PlayFootstepSound();
        previousSign = side > 0;
    }

    private void Land()
    {
        // At 2.2 a second, a receptionDuration of 0.6 is over in about 0.27 seconds.
        myTime += Time.Delta * 2.2f;
        Place(Object.LocalPosition.X, receptionY.At(myTime));
        if (myTime < receptionDuration)
            return;
        myTime = 0;
        receptioning = previousSign = false;
        gunController?.PlayerIsReceptioning(false);
        gunController?.PlayerIsJumping(false);
    }

    private void Jumped()
    {
        myTime += Time.Delta * 2;
        // Keeps the X that Sway has just set and replaces only the height.
        Place(Object.LocalPosition.X, jumpY.At(myTime));
        if (myTime < jumpDuration)
            return;
        myTime = 0;
        jumping = previousSign = false;
    }

    private void Place(float x, float lift) =>
        Object.LocalPosition = new Vector3(x, cameraDefaultPosition.Y + lift + currentYOffset, Object.LocalPosition.Z);

    /// <summary>
    /// The view drops, and comes back smoothly: when the ground shakes, and by the height of a step that has lifted the player at once.
    /// </summary>
    internal void Dip(float depth) => currentYOffset = Math.Clamp(currentYOffset - depth, -0.4f, 0.4f);

    public void StartReception()
    {
        // Without hasArrived no landing starts, and one under way is broken off.
        receptioning = controlScript.hasArrived;
        gunController?.PlayerIsJumping(false);
        gunController?.PlayerIsReceptioning(receptioning);
        if (!receptioning)
            return;
        myTime = 0;
        FootStepController.Instance?.PlayReceptionSound();
        controlScript.PlayReceptionSound();
    }

    public void Jump()
    {
        myTime = 0;
        jumping = true;
    }

    public void ResetEverything()
    {
        jumping = receptioning = false;
        cameraCurrentLerpTime = currentYOffset = myTime = stepRate = 0;
        (multiX, multiY, multiTime) = (defaultMultiX, defaultMultiY, defaultMultiTime);
        Object.LocalPosition = cameraDefaultPosition;
    }

    /// <summary>
    /// Keeps the present multipliers as defaults before scaling them, so that they can be put back.
    /// With multiTime halved, a bob takes twice the distance walked.
    /// </summary>
    public void SetSoulEffects()
    {
        (defaultMultiX, defaultMultiY, defaultMultiTime) = (multiX, multiY, multiTime);
        multiX *= 1.2f;
        multiY *= 1.5f;
        multiTime *= 0.5f;
    }

    public void RemoveSoulEffects()
    {
        // A default of zero counts as not yet taken: the present multipliers then become the
        // defaults, instead of being overwritten with zeros.
        if (defaultMultiX != 0)
            (multiX, multiY, multiTime) = (defaultMultiX, defaultMultiY, defaultMultiTime);
        else
            (defaultMultiX, defaultMultiY, defaultMultiTime) = (multiX, multiY, multiTime);
    }
}
