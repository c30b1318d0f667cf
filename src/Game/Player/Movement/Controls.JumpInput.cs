namespace Velorn.Game.Player;

/// <summary>Handles the jump key. A press also counts shortly before landing and shortly after leaving the ground.</summary>
public sealed partial class Controls
{
    /// <summary>Seconds for which a press waits for the ground.</summary>
    private const float RequestLifetime = 0.2f;

    /// <summary>A press shorter than this that started the jetpack near the ground was meant as a jump.</summary>
    private const float TapTime = 0.25f;

    /// <summary>For so many seconds after leaving the ground, a jump still starts.</summary>
    private const float LateJumpTime = 0.1f;

    /// <summary>The player can jump in the air.</summary>
    public bool gravityBoost;

    /// <summary>The player has jumped in this level. Before that, landings make no sound.</summary>
    public bool jumpRequestedAtLeastOnce;

    internal float lastJumpButtonPressedTimeStamp;
    internal bool jumpRequestConsumed = true;
    internal bool jumpRequested;
    internal bool canJump;

    internal bool validTolerantJumpRequest;
    internal SceneObject? tolerantGroundBelow;

    private void ExpireJumpRequest()
    {
        m_justJumped = false;
        if (!jumpRequestConsumed && Time.Now - lastJumpButtonPressedTimeStamp > RequestLifetime)
            jumpRequestConsumed = true;
    }

    /// <summary>Drops an earlier press.</summary>
    internal void ForgetJump()
    {
        jumpRequested = false;
        jumpRequestConsumed = true;
    }

    private void TakeJumpInput()
    {
        if (Actions.Jump.WasPressed)
            RememberPress();
        if (!hasJetPack || !Actions.Jump.WasReleased || !jetpack.IsFlying && !jetpack.IsThrusting)
            return;
        var held = Time.Now - lastJumpButtonPressedTimeStamp;
        var nearGround = groundedValuesAreSet || currentGround.Exists() || IsCustomGrounded() || validTolerantJumpRequest;
        if (lastJumpButtonPressedTimeStamp <= 0 || held is < 0 or > TapTime || !nearGround)
            return;
        jetpack.End();
        jetpack.IsAskedFor = false;
        jetpack.Movement = Vector3.Zero;
        jumpRequested = true;
    }

    private void RememberPress()
    {
        lastJumpButtonPressedTimeStamp = Time.Now;
        jumpRequestConsumed = false;
    }

    private void HandleJumpInput()
    {
        if (Actions.Jump.WasPressed || !jumpRequestConsumed)
        {
            TryToJump();
            jetpack.Ask();
        }
        if (Actions.Jump.WasReleased)
            jetpack.Release();
    }

    /// <summary>
    /// The ground is detected before the feet touch it. A jump waits until they do, or repeated jumps would get higher
    /// and higher.
    /// </summary>
    private bool IsAboutToLand =>
        !character.Grounded && character.Velocity.Y < -0.5f
        && (validGroundBelow ? groundGap > TouchingGap : !groundedValuesAreSet && m_timeInAir >= LateJumpTime);

    private void TryToJump()
    {
        if (jetpack.IsAskedFor || jetpack.IsThrusting || isWeakened || IsAboutToLand
            || !IsCustomGrounded() && !playerOnMovingPlatform && !TolerantJumpCheck())
            return;
        isCrouchedJump = m_crouched;
        if (m_crouched)
            SetCrouch(false, false, false, false);
        if (IsCustomBlockedAbove())
            return;
        JumpNow();
    }

    /// <summary>Accepts a press: the jump starts later in this frame.</summary>
    internal void JumpNow()
    {
        if (inCameraTransition || inKinematic)
            return;
        if (jetpack.IsThrusting || jetpack.IsFlying)
            jetpack.End();
        canJump = false;
        jetpack.Movement = Vector3.Zero;
        lazyGroundedTime = 0;
        jumpRequestedAtLeastOnce = true;
        PlayJumpSounds();
        Utils.instance?.RumbleSequence(0.2f, 150, 100, 0.18f, 0, 0.18f, 0);
        // For a late jump, use the ground the player has just left.
        if (!groundedValuesAreSet)
            GroundInstantly(true);
        // Landing clears the requests, so set it last.
        jumpRequested = true;
    }

    /// <summary>Whether a jump may start although the player does not stand: just over the ground or just off it.</summary>
    internal bool TolerantJumpCheck()
    {
        tolerantGroundBelow = null;
        validTolerantJumpRequest = World.Physics.BoxCast(Object.Position, new Vector3(0.3f, 0.02f, 0.3f), Object.Rotation,
            -Object.Up, TolerantReach(), out var hit, m_groundCheckLayerMask, hitTriggers: false);
        if (validTolerantJumpRequest)
            tolerantGroundBelow = hit.Object;
        if (hover.IsOn || m_justJumped)
            return false;
        return validTolerantJumpRequest
            ? !m_isJumping || m_jumpTime > 0.3f
            : !m_isJumping && m_timeInAir < LateJumpTime;
    }

    private float TolerantReach()
    {
        if (IsInProcessOfCrouching() || IsInProcessOfStandingUp() && !m_isJumping)
            return 1.35f;
        if (m_crouched)
            return 0.8f;
        if (currentGroundSlopeAngle > 1 || validgroundForJumpBoost)
            return m_sprinting ? 1.6f : 1.4f;
        return m_sprinting ? 1.4f : 1.3f;
    }

    private void StartRequestedJump()
    {
        if (jumpRequested && !jetpack.IsThrusting && !jetpack.IsAskedFor && !IsAboutToLand && CanControlCharacter()
            && (IsCustomGrounded() || playerOnMovingPlatform || groundedValuesAreSet || previousGroundedState
                || TolerantJumpCheck() || justStartedDoubleJump))
            HandleJumpRequest();
    }

    private void UpdateJumpAvailability()
    {
        canJump = (IsCustomGrounded() || playerOnMovingPlatform || gravityBoost) && !m_isJumping && !m_justJumped
            && !(hasJetPack && (jetpack.IsThrusting || jetpack.IsAskedFor));
        if (MenuController.controllerConnected)
            return;
        if (canJump)
            Hud.SetJumpButtonText();
        else
            Hud.SetJetpackButtonText();
    }

    /// <summary>The on-screen jump button was pressed.</summary>
    public void JumpRequestedByUIButton()
    {
        if (!UsesTouchControls)
            return;
        jumpRequestedAtLeastOnce = fingerWithinJumpButton = true;
        if (jumpRequested || m_justJumped || m_isJumping || !canJump)
        {
            if (hasJetPack)
                jetpack.IsAskedFor = true;
            else
                RememberPress();
            return;
        }
        jumpRequested = true;
        PlayJumpSounds();
    }

    public void JumpUIButtonReleased()
    {
        if (!UsesTouchControls)
            return;
        fingerWithinJumpButton = false;
        if (!hasJetPack)
            return;
        jetpack.IsAskedFor = false;
        if (jetpack.IsThrusting)
            jetpack.Stop();
    }

    public void SetJumpRequestConsumed(bool _state) => jumpRequestConsumed = _state;
}
