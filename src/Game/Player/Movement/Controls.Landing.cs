namespace Velorn.Game.Player;

/// <summary>Landing and leaving the ground.</summary>
public sealed partial class Controls
{
    /// <summary>Running downhill faster than this, off a ramp steeper than this, starts further down the fall curve.</summary>
    private const float RampFallSpeed = -3.6f, RampFallSlope = 29f, RampFallRun = 7.9f;

    internal bool ungroundInProgress;
    internal bool groundingInProgress;
    internal float lazyGroundedTime;
    internal const float lazyUngroundLimit = 0.1f;

    /// <summary>Decides at the end of a frame whether the player lands or leaves the ground.</summary>
    private void SettleGrounding()
    {
        var grounded = IsCustomGrounded();
        ungroundInProgress = jump.HasJustBegun || !grounded && !validGroundBelow && groundedValuesAreSet
            && !movingPlatformGoingUp && !movingPlatformGoingDown;
        groundingInProgress = (grounded || validGroundBelow || playerOnMovingPlatform) && !groundedValuesAreSet
            && !jump.HasJustBegun && !jetpack.IsThrusting;

        if (previousGroundedState && !grounded && !validGroundBelow && !currentGround.Exists() && !groundingInProgress)
            lazyGroundedTime = 0;
        else if ((grounded || validGroundBelow) && !previousGroundedState && !groundedValuesAreSet && !jump.IsEarly())
            OnGroundedFirstFrame();

        if (!groundedValuesAreSet && groundingInProgress && jump.IsEarly())
            groundingInProgress = false;
        if (ungroundInProgress && validGroundBelow && currentGround.Exists() && currentGround.Tag == "Destructible")
            ungroundInProgress = false;

        if (!ungroundInProgress && !groundingInProgress)
        {
            lazyGroundedTime = 0;
            return;
        }
        if (groundingInProgress || lazyGroundedTime >= lazyUngroundLimit)
        {
            lazyGroundedTime = 0;
            if (groundingInProgress)
                GroundInstantly();
            else
                UngroundInstantly();
        }
        lazyGroundedTime += Time.Delta;
    }

    public void OnGroundedFirstFrame()
    {
        if (jetpack.IsThrusting)
            return;
        lazyGroundedTime = 0;
        if (jump.IsUnderWay && !jump.HasJustBegun && jump.Seconds > 0.1f)
            jump.Stop();
        jetpack.Movement = Vector3.Zero;
        m_gravityMovement = new Vector3(0, 0.1f * Gravity, 0);
        validGroundBelow = currentFrameGroundedState = true;
        ungroundInProgress = jump.IsUnderWay = false;
        SetGroundedValues(true);
    }

    public void OnUngroundedFirstFrame() => lazyGroundedTime = 0;

    /// <summary>Grounds the player on what he touched last, or on the ground from which a late jump starts.</summary>
    public void GroundInstantly(bool _considerTolerantAsGround = false)
    {
        lazyGroundedTime = 0;
        var ground = _considerTolerantAsGround && jumpKey.GroundBelow.Exists()
            ? jumpKey.GroundBelow
            : m_currentControllerColliderHit?.Object;
        if (!ground.Exists() || ground == currentGround)
            return;
        currentGround = ground;
        m_currentMovingPlatformMovement = m_movingPlatformMomentumMovement = Vector3.Zero;
        SetAsMovingPlatform(ground.Get<MovingPlatformController>() ?? ground.Get<MovingPlatformProxy>()?.movingPlatform);
        SetGroundedValues(true);
    }

    public void UngroundInstantly()
    {
        currentGround = null;
        lazyGroundedTime = 0;
        m_currentMovingPlatformMovement = Vector3.Zero;
        SetAsMovingPlatform(null);
        SetGroundedValues(false);
    }

    /// <summary>Applies or removes the grounded state.</summary>
    public void SetGroundedValues(bool newState)
    {
        if (newState == groundedValuesAreSet)
        {
            if (newState)
            {
                m_timeInAir = 0;
                jump.IsUnderWay = false;
            }
        }
        else if (!newState)
        {
            LeaveGround();
        }
        else if (jetpack.IsThrusting)
        {
            // The ground only pushes a flying player up again.
            currentGround = null;
            lazyGroundedTime = 0;
            if (jetpack.Movement.Y < 11)
                jetpack.Movement = new Vector3(0, 11, 0);
            LeaveGround();
        }
        else
        {
            Land();
        }
    }

    private void Land()
    {
        jump.IsDouble = jump.HasJustDoubled = jump.IsFromCrouch = false;
        groundedValuesAreSet = true;
        m_walkingMovement.Y = 0;
        jump.MayDouble = true;
        jumpKey.IsAccepted = ungroundInProgress = false;
        validGroundBelow = currentFrameGroundedState = true;
        jetpack.WasUnderCeiling = false;
        CancelCalls(nameof(SetTaserFallingAnimation));
        UseGroundResponse();
        jump.Movement = m_movingPlatformMomentumMovement = Vector3.Zero;
        m_currentMovingPlatformMovement = Vector3.Zero;
        gunController?.PlayerIsFalling(false);
        gunController?.PlayerIsJumping(false);
        if (jump.IsUnderWay)
            jump.Stop();
        if (jetpack.IsFlying && !jetpack.IsThrusting)
        {
            jetpack.IsFlying = false;
            jumpKey.MayJump = true;
            jetpack.Movement = Vector3.Zero;
        }
        StartReceptionAfter(0.2f);
        m_timeInAir = 0;
        TakeLandingPosture();
        jumpKey.MayJump = true;
        if (!MenuController.controllerConnected)
            Hud.SetJumpButtonText();
    }

    private void LeaveGround()
    {
        groundedValuesAreSet = false;
        m_timeInAir = 0;
        if (!jetpack.IsThrusting && !jump.IsUnderWay)
        {
            gunController?.PlayerIsFalling(true);
            m_gravityMovement = Vector3.Zero;
            if (m_sprinting && lastGroundSlopeVal >= RampFallSlope && lastGroundedVelocity.Y <= RampFallSpeed
                && CurrentPlayerInducedMovement.Length() > RampFallRun)
                m_timeInAir = 0.4f;
        }
        UseAirResponse();
        m_currentMovingPlatformMovement = Vector3.Zero;
        if (!m_crouched)
            forwardSpeed = airSpeed;
    }

    /// <summary>The camera dips after a long time in the air, unless he used the jetpack.</summary>
    internal void StartReceptionAfter(float secondsInAir)
    {
        if (m_timeInAir > secondsInAir && !jetpack.IsThrusting && (IsCustomGrounded() || playerOnMovingPlatform))
            CameraBumps.Instance?.StartReception();
    }

    private void ResetOnLanding()
    {
        var landed = IsCustomGrounded()
            || (playerOnMovingPlatform || currentMovingPlatform.Exists()) && !previousOnMovingPlatform;
        if (!landed || previousGroundedState)
            return;
        m_globalMovementTime = MathF.Min(m_globalMovementTime, 0.5f);
    }
}
