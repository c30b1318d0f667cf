/*
 * Decides from the capsule's contacts and a downward ray whether the player counts as standing,
 * and switches his movement between ground and air. SampleCapsule reads the raw contacts and must
 * run before CheckGround, whose ray can then raise currentFrameGroundedState to true.
 * SettleGrounding compares the result with groundedValuesAreSet, the state already applied, and
 * starts a landing at once or a departure after a short delay. Both end in SetGroundedValues,
 * which calls Land or LeaveGround only on a change. RememberGroundedMotion keeps the last firm
 * motion, from which LeaveGround picks the start of a fall.
 */
namespace Velorn.Game.Player;

/// <summary>
/// What the player stands on. A ray of our own decides, not the capsule alone: it holds the player on the ground
/// over small gaps, and both landing and leaving the ground pass through here.
/// </summary>
public sealed partial class Controls
{
    /// <summary>Running downhill this fast off a ramp this steep starts further down the fall curve.</summary>
    private const float RampFallSpeed = -3.6f, RampFallSlope = 29f, RampFallRun = 7.9f;
    private const float SteepestStandable = 45f, SteepestStandableInverted = 88f;

    public enum GravityState { DEFAULT, INVERTED, LEFT, RIGHT, FRONT, BACK }

    public static GravityState currentGravityState;

    /// <summary>Everything solid but the player himself.</summary>
    public int m_groundCheckLayerMask = Layers.Hittable;

    /// <summary>
    /// Outlives frames in which the ray misses: it stays until UngroundInstantly, or a landing
    /// under thrust, clears it.
    /// </summary>
    public SceneObject? currentGround;

    /// <summary>The ray down hit something in this frame.</summary>
    internal bool validGroundBelow;

    /// <summary>The grounded state is applied: walking speeds, no jump, no fall.</summary>
    internal bool groundedValuesAreSet;
    internal bool currentFrameGroundedState;
    internal CapsuleSides currentCollisionFlags;

    internal bool ungroundInProgress;
    internal bool groundingInProgress;
    /// <summary>
    /// Seconds that a pending change has lasted. SettleGrounding compares it with one of the two
    /// limits below: a landing needs 0 and happens in the same frame, a departure needs 0.1.
    /// </summary>
    internal float lazyGroundedTime;
    internal float lazyGroundLimit = 0;
    internal float lazyUngroundLimit = 0.1f;

    internal float currentGroundSlopeAngle;

    /// <summary>The last ground point, seen from the capsule's middle.</summary>
    internal Vector3 currentGroundHitPosition;
    internal bool slopeConditionsMet;
    internal bool validgroundForJumpBoost;
    internal bool blockedAboveThisFrame;

    internal bool previousGroundedState;
    internal Vector3 lastGroundedVelocity;
    internal float lastGroundSlopeVal;
    internal Vector3 m_previousCharacterVelocity;

    private static bool IsInverted => currentGravityState == GravityState.INVERTED;

    public bool IsCustomGrounded()
    {
        // Under default gravity the answer is what SampleCapsule read, or true once the ray of
        // CheckGround has hit.
        if (currentGravityState == GravityState.DEFAULT)
            return currentFrameGroundedState;
        // With gravity turned, the capsule's upper side serves as the feet. Without that touch, a
        // known ground and a ray hit are needed together.
        var touches = Touches(currentCollisionFlags, CapsuleSides.Above) || currentGround.Exists() && validGroundBelow;
        // A jump must be more than 0.2 s old before it can count as landed, or the ground it
        // starts from would end it.
        return touches && !m_justJumped && (!m_isJumping || m_jumpTime > 0.2f);
    }

    /// <summary>
    /// The capsule's sides swap roles once gravity is not the default, so the head is then looked
    /// for at the lower side.
    /// </summary>
    public bool IsCustomBlockedAbove() =>
        blockedAboveThisFrame || Touches(currentCollisionFlags,
            currentGravityState == GravityState.DEFAULT ? CapsuleSides.Above : CapsuleSides.Below);

    private static bool Touches(CapsuleSides sides, CapsuleSides asked) => (sides & asked) != 0;

    public bool IsValidSlopeAngle() =>
        (validGroundBelow || currentGround.Exists() || currentMovingPlatform.Exists()) && slopeConditionsMet;

    public bool GetGroundedValues() => groundedValuesAreSet;

    private void SampleCapsule()
    {
        currentCollisionFlags = character.Sides;
        currentFrameGroundedState = character.Grounded;
    }

    /// <summary>
    /// Recording stops as soon as ungroundInProgress is set, so LeaveGround still finds the speed
    /// and slope from before the edge.
    /// </summary>
    private void RememberGroundedMotion()
    {
        if (!IsCustomGrounded() || !groundedValuesAreSet || !currentGround.Exists() || ungroundInProgress)
            return;
        lastGroundedVelocity = m_previousCharacterVelocity;
        lastGroundSlopeVal = currentGroundSlopeAngle;
    }

    /// <summary>Looks for ground below and a ceiling above, once a frame.</summary>
    internal void CheckGround()
    {
        // Cleared first, because a missed ray sets none of them again. currentGroundHitPosition is
        // not cleared and keeps the last hit.
        movingPlatformGoingUp = movingPlatformGoingDown = validGroundBelow = slopeConditionsMet = false;
        groundGap = 0;

        var found = World.Physics.RayCast(Object.Position, -Object.Up, GroundRayLength(), out var hit,
            m_groundCheckLayerMask, hitTriggers: false);
        var ground = found ? hit.Object : null;
        var platform = ground?.Get<MovingPlatformController>();
        if (found)
        {
            ungroundInProgress = false;
            validGroundBelow = true;
            currentFrameGroundedState = true;
            currentGroundHitPosition = FromCapsule(hit.Point);
            // The ray starts at the player's position, so half the capsule is taken off: height 2
            // and distance 1.1 leave a gap of 0.1.
            groundGap = hit.Distance - character.Height / 2;
        }

        // The && terms bind before the ||, so a current moving platform is enough by itself, even
        // during a jump or on a steep slope.
        slopeConditionsMet = GroundIsLowEnough() && StandsOnSlope() && !m_isJumping && !m_justJumped && !m_isUsingJetPack
            || currentMovingPlatform.Exists();
        // Asks the old ground and the new one, so the boost holds while the player crosses over;
        // currentGround may change only further down.
        validgroundForJumpBoost = currentGround?.Tag == "SlopeJumpBoost" || ground?.Tag == "SlopeJumpBoost";
        CheckPlatformDirection(platform, found);
        if (ground != null)
        {
            StepOntoNewGround(ground, platform);
            // Over ground the lift is kept at gravity minus 2 or more: with gravity 20, a lift of
            // 12 becomes 18.
            if (m_isUsingJetPack)
                m_jetpackMovement.Y = MathF.Max(m_jetpackMovement.Y, m_currentGravityAbsValue - 2);
        }
        blockedAboveThisFrame = CheckBlockedAboveRaycast();
    }

    /// <summary>
    /// Later cases win over earlier ones. Sprinting on a slope of 10 degrees gives 1.55 instead of
    /// 1.2, so the ray still reaches ground that drops away; a player who is fully crouched gets
    /// 0.65 whatever the slope.
    /// </summary>
    private float GroundRayLength()
    {
        var length = IsInProcessOfCrouching() || IsInProcessOfStandingUp() && !m_isJumping ? 1.3f : 1.2f;
        if (currentGroundSlopeAngle > 1 || validgroundForJumpBoost)
            length = m_sprinting ? 1.55f : 1.3f;
        return m_crouched && !IsInProcessOfCrouching() && !IsInProcessOfStandingUp() ? 0.65f : length;
    }

    /// <summary>
    /// The hit must lie far enough below the middle in the player's own axes: -0.8 standing, -0.4
    /// crouched or rising. Inverted, these shrink to -0.64 and -0.32. A hit at the side of the body
    /// is too high to pass.
    /// </summary>
    private bool GroundIsLowEnough()
    {
        var depth = m_crouched || IsInProcessOfStandingUp() ? -0.4f : -0.8f;
        return currentGroundHitPosition.Y <= (IsInverted ? 0.8f * depth : depth);
    }

    /// <summary>
    /// The angle alone is not enough: some sign of ground contact, now or in the previous frame, is
    /// needed too.
    /// </summary>
    private bool StandsOnSlope() =>
        MathF.Abs(currentGroundSlopeAngle) <= (IsInverted ? SteepestStandableInverted : SteepestStandable)
        && (currentGround.Exists() || IsCustomGrounded() || groundedValuesAreSet || previousGroundedState);

    /// <summary>
    /// Changes ground under a player who already has one, without a new landing. The first ground
    /// after a fall comes from GroundInstantly, since this returns while currentGround is missing.
    /// </summary>
    private void StepOntoNewGround(SceneObject ground, MovingPlatformController? platform)
    {
        if (!currentGround.Exists() || ground == currentGround || ungroundInProgress || groundingInProgress
            || !IsCustomGrounded() && !groundedValuesAreSet && !previousGroundedState)
            return;
        m_isJumping = false;
        currentGround = ground;
        SetAsMovingPlatform(platform ?? ground.Get<MovingPlatformProxy>()?.movingPlatform);
    }

    /// <summary>Looks for a ceiling close above the head, and whether it is a platform coming down.</summary>
    public bool CheckBlockedAboveRaycast()
    {
        var blocked = World.Physics.RayCast(Object.Position, Object.Up, 1.15f, out var hit,
            m_groundCheckLayerMask, hitTriggers: false);
        if (blocked && hit.Object.Tag == "MovingPlatform")
        {
            currentPlatformPushingPlayerFromHead = hit.Object.Get<MovingPlatformController>();
            if (currentPlatformPushingPlayerFromHead != null)
            {
                headBlockedAboveCollisionNormal = hit.Normal;
                stopPushingPlayerDelayHead = -1;
                return true;
            }
        }
        // The ray no longer finds a moving platform, so a push that began in an earlier frame ends
        // here.
        if (currentPlatformPushingPlayerFromHead != null)
            StopPushingPlayerFromHeadNow();
        return blocked;
    }

    /// <summary>Settles at the end of a frame whether the player lands or leaves the ground.</summary>
    private void SettleGrounding()
    {
        var grounded = IsCustomGrounded();
        // A jump leaves the ground by itself; otherwise capsule and ray must both have lost it,
        // and the platform must not be moving up or down, where contact can break for a moment.
        ungroundInProgress = m_justJumped || !grounded && !validGroundBelow && groundedValuesAreSet
            && !movingPlatformGoingUp && !movingPlatformGoingDown;
        groundingInProgress = (grounded || validGroundBelow || playerOnMovingPlatform) && !groundedValuesAreSet
            && !m_justJumped && !m_isUsingJetPack;

        // This branch restarts the delay when the ground has just been lost; the next one applies
        // a landing in its first frame.
        if (previousGroundedState && !grounded && !validGroundBelow && !currentGround.Exists() && !groundingInProgress)
            lazyGroundedTime = 0;
        else if ((grounded || validGroundBelow) && !previousGroundedState && !groundedValuesAreSet && !IsEarlyJump())
            OnGroundedFirstFrame();

        if (!groundedValuesAreSet && groundingInProgress && IsEarlyJump())
            groundingInProgress = false;
        // With ground below, only a fresh jump can have set ungroundInProgress, because the other
        // route needs the ray to miss. On this tag the departure is dropped.
        if (ungroundInProgress && validGroundBelow && currentGround.Exists() && currentGround.Tag == "Destructible")
            ungroundInProgress = false;

        if (!ungroundInProgress && !groundingInProgress)
        {
            lazyGroundedTime = 0;
            return;
        }
        // Compared before the frame's time is added: at 0.03 s a frame the timer reads 0, 0.03,
        // 0.06, 0.09, 0.12, so the player leaves the ground in the fifth frame. A gap shorter than
        // that goes unnoticed.
        if (lazyGroundedTime >= (ungroundInProgress ? lazyUngroundLimit : lazyGroundLimit))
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
        // Under thrust nothing is reset here, so that touching the ground does not take away the
        // lift.
        if (m_isUsingJetPack)
            return;
        lazyGroundedTime = 0;
        if (m_isJumping && !m_justJumped && m_jumpTime > 0.1f)
            StopJumpProcess();
        m_jetpackMovement = Vector3.Zero;
        m_gravityMovement = new Vector3(0, 0.1f * Gravity, 0);
        validGroundBelow = currentFrameGroundedState = true;
        // m_isJumping is cleared before SetGroundedValues, so Land does not call StopJumpProcess a
        // second time.
        ungroundInProgress = m_isJumping = false;
        SetGroundedValues(true);
    }

    public void OnUngroundedFirstFrame() => lazyGroundedTime = 0;

    /// <summary>Grounds the player on what he touched last, or on the ground that a late jump starts from.</summary>
    public void GroundInstantly(bool _considerTolerantAsGround = false)
    {
        lazyGroundedTime = 0;
        // Falls back to the last collider touched when no tolerant ground exists, even if the
        // caller asked for it.
        var ground = _considerTolerantAsGround && tolerantGroundBelow.Exists()
            ? tolerantGroundBelow
            : m_currentControllerColliderHit?.Object;
        // Returning here leaves the grounded state as it is; only a ground that differs from the
        // current one goes on.
        if (!ground.Exists() || ground == currentGround)
            return;
        currentGround = ground;
        m_currentMovingPlatformMovement = m_movingPlatformMomentumMovement = Vector3.Zero;
        SetAsMovingPlatform(ground.Get<MovingPlatformController>() ?? ground.Get<MovingPlatformProxy>()?.movingPlatform);
        SetGroundedValues(true);
    }

    /// <summary>
    /// Forgets the ground itself as well, so that GroundInstantly accepts the same object as new
    /// when the player comes back to it.
    /// </summary>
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
        // A repeated true still ends the air time and the jump; a repeated false changes nothing.
        if (newState == groundedValuesAreSet)
        {
            if (newState)
            {
                m_timeInAir = 0;
                m_isJumping = false;
            }
        }
        else if (!newState)
        {
            LeaveGround();
        }
        else if (m_isUsingJetPack)
        {
            // The ground only pushes a flying player up again.
            currentGround = null;
            lazyGroundedTime = 0;
            // A lift of 6 is raised to 11 and one of 14 stays, after which the player is treated
            // as airborne.
            if (m_jetpackMovement.Y < 11)
                m_jetpackMovement = new Vector3(0, 11, 0);
            LeaveGround();
        }
        else
        {
            Land();
        }
    }

    private void Land()
    {
        performingDoubleJump = justStartedDoubleJump = isCrouchedJump = false;
        groundedValuesAreSet = true;
        m_walkingMovement.Y = 0;
        touchedGroundSinceLastDodge = true;
        doubleJumpAllowed = true;
        jumpRequested = askedToJump = ungroundInProgress = false;
        validGroundBelow = currentFrameGroundedState = true;
        justCameOutOfHover = wasCollidingUpWhileJetpack = false;
        jumpToleranceDelay = defaultJumpToleranceDelay;
        CancelCalls(nameof(SetTaserFallingAnimation));
        UseGroundResponse();
        m_jumpingMovement = m_movingPlatformMomentumMovement = Vector3.Zero;
        m_currentMovingPlatformMovement = m_lastJumpMovingPlatformAddedVelocity = Vector3.Zero;
        gunController?.PlayerIsFalling(false);
        gunController?.PlayerIsJumping(false);
        if (m_isJumping)
            StopJumpProcess();
        // Touching the ground closes the jetpack sequence, so the next thrust starts afresh and
        // does not count as continued.
        if (m_isInJetpackSequence && !m_isUsingJetPack)
        {
            m_isInJetpackSequence = false;
            canJump = true;
            m_jetpackMovement = Vector3.Zero;
        }
        // Must come before m_timeInAir is set to 0, since the camera dip depends on how long the
        // fall lasted.
        StartReceptionAfter(0.2f);
        m_timeInAir = 0;
        TakeLandingPosture();
        canJump = true;
        if (!MenuController.controllerConnected)
            Hud.SetJumpButtonText();
    }

    private void LeaveGround()
    {
        groundedValuesAreSet = false;
        m_timeInAir = 0;
        // Stepping off an edge starts the fall from zero speed; a jump or thrust brings its own
        // movement and skips this.
        if (!m_isUsingJetPack && !m_isJumping && !askedToJump)
        {
            gunController?.PlayerIsFalling(true);
            m_gravityMovement = Vector3.Zero;
            // All three must hold: a slope of 30, a vertical speed of -4 and a run of 8 start the
            // air time at 0.4 instead of 0.
            if (m_sprinting && lastGroundSlopeVal >= RampFallSlope && lastGroundedVelocity.Y <= RampFallSpeed
                && CurrentPlayerInducedMovement.Length() > RampFallRun)
                m_timeInAir = 0.4f;
        }
        UseAirResponse();
        m_currentMovingPlatformMovement = Vector3.Zero;
        // A crouched player keeps his slower speeds in the air.
        if (!m_crouched)
            UseAirSpeeds();
    }

    /// <summary>Lets the camera dip when the player comes down after that long in the air, unless he flew.</summary>
    private void StartReceptionAfter(float secondsInAir)
    {
        if (m_timeInAir > secondsInAir && !m_isUsingJetPack && (IsCustomGrounded() || playerOnMovingPlatform))
            CameraBumps.Instance?.StartReception();
    }

    private void ResetOnLanding()
    {
        // Stepping onto a platform counts as landing too, but only in the first frame on it.
        var landed = IsCustomGrounded()
            || (playerOnMovingPlatform || currentMovingPlatform.Exists()) && !previousOnMovingPlatform;
        if (!landed || previousGroundedState)
            return;
        m_globalMovementTime = MathF.Min(m_globalMovementTime, 0.5f);
        m_lastJumpMovingPlatformAddedVelocity = Vector3.Zero;
    }

    private Vector3 FromCapsule(Vector3 worldPoint) => Object.DirectionToLocal(worldPoint - Object.Position);
}
