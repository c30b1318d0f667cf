namespace Velorn.Game.Player;

/// <summary>A jump in the air: its start, its rise and its end.</summary>
public sealed partial class Controls
{
    /// <summary>The jump's upward speed over its time, as a factor of the force; gravity is taken off it.</summary>
    public Curve m_jumpRise = new();

    /// <summary>When the jump reaches its highest point. From then on, a held key starts the jetpack.</summary>
    public float m_jumpHighestTime;
    public float m_jumpForce = 2;

    internal float m_originalJumpForce = 2;

    internal bool m_isJumping;

    /// <summary>The jump started in this frame.</summary>
    internal bool m_justJumped;
    internal float m_jumpTime;
    internal float m_timeInAir;
    internal Vector3 m_jumpingMovement;
    internal bool isCrouchedJump;

    public static bool m_hasDoubleJumpSkill;
    internal bool doubleJumpAllowed = true;
    internal bool performingDoubleJump;
    internal bool justStartedDoubleJump;

    private void PlayJumpSounds()
    {
        if (Hud.dialogController is { IsPlaying: true })
            return;
        m_jumpSoundsAudioSource?.Play(GetRandomJumpSound());
        gameCamAudioSource?.PlayOnce(clips.JumpAir);
    }

    public AudioClip? GetRandomJumpSound() => PickRandom(clips.Jump);

    internal void HandleJumpRequest()
    {
        if (Time.SinceLevelLoad < 0.4f)
            return;
        if (jetpack.IsThrusting || jetpack.IsFlying)
            jetpack.End();
        m_jumpTime = 0;
        m_jumpingMovement = Vector3.Zero;
        gunController?.PlayerIsJumping(true);
        CallLater(nameof(SetTaserFallingAnimation), 0.3f);
        // Read first: leaving the ground clears the slope and the ground.
        var force = JumpForce();
        var momentum = TakePlatformSpeed();

        m_justJumped = m_isJumping = true;
        jumpRequested = ungroundInProgress = groundingInProgress = false;
        m_gravityMovement = new Vector3(0, Gravity, 0);
        var startsLate = !validGroundBelow && !currentGround.Exists() && m_timeInAir < LateJumpTime;
        if (groundedValuesAreSet)
            UngroundInstantly();
        m_currentMovingPlatformMovement = Vector3.Zero;
        m_movingPlatformMomentumMovement = momentum;
        if (startsLate)
            m_timeInAir = m_jumpTime = 0;
        m_jumpForce = force;
        currentGroundSlopeAngle = 0;
        jumpRequestConsumed = true;
        justStartedDoubleJump = false;
        lazyGroundedTime = 0;
    }

    /// <summary>The speed that a moving platform gives to the jump.</summary>
    private Vector3 TakePlatformSpeed()
    {
        var platform = currentMovingPlatform;
        if (!playerOnMovingPlatform || platform is not { currentlyMoving: true, playerOnThisPlatform: true }
            || platform.currentWaypoint?.Get<Waypoint>() is not { } waypoint)
            return Vector3.Zero;
        var speed = Unit(CurrentPlatformVelocity) * platform.movingSpeed * waypoint.speedMultiplier;
        if (OptionsController.speedRunMode)
            speed *= platform.speedrunModeMultiplier;

        var goesAlong = Angles.Between(CurrentPlayerInducedMovement with { Y = 0 }, speed with { Y = 0 }) <= 120;
        if (movingCharacter)
            speed = goesAlong ? new Vector3(speed.X / 2, speed.Y, speed.Z / 2) : new Vector3(0, speed.Y, 0);

        var lift = MathF.Max(speed.Y, 0) * platform.verticalBoostMultiplier;
        if (platform.maxVerticalJumpPositiveBoost > -1)
            lift = MathF.Min(lift, platform.maxVerticalJumpPositiveBoost);
        // At the end of its way the platform doesn't lift any more.
        speed.Y = platform.GetRemainingDistance() < 0.2f ? 0 : 1.2f * MathF.Max(lift, 0);
        return speed;
    }

    /// <summary>The jump's force. It is greater when running up a ramp made for jumping.</summary>
    private float JumpForce()
    {
        var force = m_originalJumpForce;
        var hasGround = groundedValuesAreSet || validGroundBelow || currentGround.Exists();
        if (hasGround && validgroundForJumpBoost && currentGroundSlopeAngle > 15 && CurrentPlayerInducedMovement.Length() > 0.5f)
        {
            var (rise, speed) = IsInProcessOfStandingUp() ? (0.02f, 0.02f) : m_crouched ? (0.6f, 0.6f) : (0.9f, 1f);
            var motion = character.Velocity;
            var rises = IsInverted ? motion.Y < -rise : motion.Y > rise;
            if (rises && motion.Length() > speed)
            {
                var run = Math.Clamp(0.2f * m_walkingMovement.Length(), 0, 1.8f);
                force *= 1 + run * currentGroundSlopeAngle * 0.005f;
            }
        }
        return performingDoubleJump || justStartedDoubleJump ? m_originalJumpForce * 1.05f : force;
    }

    internal void ProcessJumpingMovement()
    {
        if (!m_isJumping)
            return;
        var frameTime = OwnDelta;
        if (IsCustomBlockedAbove())
            InterruptJump();
        // Using the middle of the frame makes a jump the same height at any frame rate.
        m_jumpingMovement.Y = m_jumpRise.At(m_jumpTime + frameTime / 2) * m_jumpForce * (isCrouchedJump ? 1.058f : 1);
        if (!m_justJumped && (jetpack.IsThrusting || jetpack.IsFlying))
            m_jumpingMovement.Y = Smoothing.MoveTowards(m_jumpingMovement.Y, 0, 1500 * frameTime);
        m_jumpTime += frameTime;
        jetpack.AskInJump();
    }

    /// <summary>A ceiling stops the rise: the jump continues from its highest point.</summary>
    internal void InterruptJump()
    {
        m_jumpTime = MathF.Max(m_jumpTime, m_jumpHighestTime);
        CancelCalls(nameof(AuthorizeJumpSafety));
        CallRepeatedly(nameof(AuthorizeJumpSafety), 0.2f, 1);
    }

    /// <summary>Frees a player who is stuck between floor and ceiling during a jump.</summary>
    internal void AuthorizeJumpSafety()
    {
        if (!currentGround.Exists() || !IsCustomGrounded() || !groundedValuesAreSet || jetpack.IsFlying || jetpack.IsThrusting)
            return;
        if (m_isJumping)
            StopJumpProcess();
        m_justJumped = false;
        canJump = true;
    }

    public void StopJumpProcess()
    {
        m_isJumping = false;
        m_jumpingMovement = Vector3.Zero;
        m_jumpTime = 0;
        StartReceptionAfter(0.2f);
        m_timeInAir = 0;
    }

    /// <summary>The player is still taking off, so close ground doesn't count as a landing.</summary>
    public bool IsEarlyJump()
    {
        if (m_justJumped)
            return true;
        if (!m_isJumping || m_jumpTime > 0.2f)
            return false;
        var rises = IsInverted ? character.Velocity.Y < -0.1f : character.Velocity.Y > 0.1f;
        return rises || m_jumpTime < 0.1f;
    }

    internal void HandleTimeInAir()
    {
        if (!IsCustomGrounded() && !playerOnMovingPlatform)
        {
            m_timeInAir += Time.Delta;
            return;
        }
        if (!jetpack.IsThrusting && !groundedValuesAreSet)
        {
            StartReceptionAfter(0.25f);
            jetpack.Movement = Vector3.Zero;
        }
        m_timeInAir = 0;
    }

    internal void SetTaserFallingAnimation() => gunController?.PlayerIsFalling(true);

    public bool CanPerformDoubleJump()
    {
        if (!m_hasDoubleJumpSkill || !doubleJumpAllowed || jetpack.IsAskedFor || jetpack.IsThrusting)
            return false;
        performingDoubleJump = justStartedDoubleJump = true;
        doubleJumpAllowed = false;
        jetpack.Movement.Y = m_jumpingMovement.Y = 0;
        return true;
    }
}
