namespace Velorn.Game.Player;

/// <summary>
/// Gravity is a vertical speed that depends on the time in the air, not an acceleration.
/// </summary>
public sealed partial class Controls
{
    /// <summary>How fast the feet follow ground that drops away, at least.</summary>
    private const float SteppingDown = 2;

    /// <summary>The value of <see cref="m_gravityMultiplier"/> under normal gravity.</summary>
    internal const float originalGravityMultiplier = 1.2f;

    public float m_gravityMultiplier = originalGravityMultiplier;

    /// <summary>The fall's share of the full speed over the seconds in the air.</summary>
    public Curve m_fallAcceleration = new();

    private const float WorldGravity = -9.81f;

    /// <summary>The speed of a full fall under normal gravity.</summary>
    internal const float FullGravity = -WorldGravity * originalGravityMultiplier;

    internal Vector3 m_gravityMovement;

    /// <summary>The speed of a full fall, negative.</summary>
    internal float Gravity => WorldGravity * m_gravityMultiplier;

    public float GetOriginalGravityMultiplier() => originalGravityMultiplier;

    public float GetVerticalMovementMultiplier() => originalGravityMultiplier;

    internal void ApplyGravity()
    {
        if (!PlayerAtFinalSavedPos || !QuickloadFinished)
            return;
        if (Time.SinceLevelLoad < 0.4f || m_initializing)
        {
            m_gravityMovement = jump.Movement = jetpack.Movement = Vector3.Zero;
            jetpack.IsAskedFor = false;
            return;
        }

        ride.GoesUp = false;
        if (jump.IsUnderWay)
        {
            if (landing.SecondsInAir > 0)
                SetGravitySpeed(Gravity);
        }
        else if (IsSupported())
        {
            if (!jetpack.IsThrusting && (ground.IsGrounded() || ground.IsNear || ride.IsOn
                || landing.IsDone || landing.SecondsInAir < 0.1f))
                SetGravitySpeed(0.1f * Gravity);
            else if (landing.SecondsInAir > 0)
                SetGravitySpeed(Gravity);
        }
        else
        {
            // Using the middle of the frame makes a fall the same at any frame rate.
            SetGravitySpeed(Gravity * m_fallAcceleration.At(landing.SecondsInAir + Time.Delta / 2));
            ground.Slope = 0;
        }

        if (jump.IsUnderWay || jetpack.IsThrusting || !ground.IsNear)
            return;
        if (ground.Slope is > 15 and < 70 || ground.IsJumpRamp)
            SetGravitySpeed(0.9f * Gravity);
        else
            FollowGround();
    }

    private bool IsSupported() =>
        ground.IsGrounded() || ground.IsNear || landing.IsDone || ride.IsOn
        || jetpack.IsThrusting || jetpack.HasJustStopped || jetpack.Movement.Y > 0 || hover.IsOn
        || jetpack.IsFlying;

    /// <summary>
    /// Ground that drops away by less than the ray reaches does not end the standing: the feet follow it, as fast
    /// as they would fall.
    /// </summary>
    private void FollowGround()
    {
        if (ground.Gap <= GroundCheck.TouchingGap || character.Grounded || Time.Delta <= 0)
            return;
        var fall = MathF.Max(SteppingDown, -character.Velocity.Y - Gravity * Time.Delta);
        SetGravitySpeed(-MathF.Min(ground.Gap / Time.Delta, fall));
    }

    private void SetGravitySpeed(float speed) => m_gravityMovement = new Vector3(0, speed, 0);

    public bool ShouldIgnoreGravityInInvertedGrav() =>
        ground.IsGrounded() && !jump.HasJustBegun && !jetpack.IsThrusting && !jetpack.IsAskedFor && !hover.IsOn
        && !PlayerIsRequestingMovement() && walk.IsStopping();
}
