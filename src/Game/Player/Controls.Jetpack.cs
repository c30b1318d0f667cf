/*
 * Turns a held or repeated jump press into thrust, and runs fuel, lift, sound and feedback for it.
 * TryToAskForJetpack and CheckForJetpackAndHoverWhileJumping only set askToUseJetPack;
 * ProcessJetpackMovement serves it through UseJetPack, burns fuel and changes m_jetpackMovement.Y.
 * Thrust ends by release or by an empty tank, both through StopJetPack, and what is left of the
 * lift then fades. m_isUsingJetPack means thrust now, while m_isInJetpackSequence lasts until
 * landing and makes a second burst start differently. Refilling waits until neither thrust nor a
 * request for it is present.
 */
namespace Velorn.Game.Player;

/// <summary>The jetpack: held jump in the air lifts the player until the fuel is gone.</summary>
public sealed partial class Controls
{
    public bool hasJetPack;

    /// <summary>Thrust is on.</summary>
    public bool m_isUsingJetPack;

    /// <summary>The jetpack was used since the last landing or jump.</summary>
    public bool m_isInJetpackSequence;

    public float m_defaultJetpackDuration = 4.5f;
    public float jetpackRechargeCooldown = 0.5f;

    /// <summary>The fastest lift and its growth; gravity is taken off it.</summary>
    public float m_jetPackSpeed = 25;
    public float m_jetpackAcceleration = 1;

    public SceneObject? jetPackObject;
    public Light? jetpackLight;
    public ParticleSystem? jetpackParticles;
    public ParticleSystem? jetpackSparks;
    public AudioClip? jetPackPickupSound;
    public AudioClip? jetPackUseSound;
    public AudioClip? jetPackUseInSequenceSound;
    public AudioClip? jetPackStopUseSound;
    public AudioClip? jetPackStopOverheatedSound;
    public AudioClip? jetpackLoopSound;
    public AudioClip? jetPackLowFuelSound;

    /// <summary>Thrust is asked for; the next step starts it.</summary>
    internal bool askToUseJetPack;
    /// <summary>
    /// Set by StopJetPack and used up once by EnsureJetpackValueConsistentWithGravity.
    /// </summary>
    internal bool justStoppedUsingJetpack;
    internal bool wasCollidingUpWhileJetpack;
    internal bool canPlayJetPackWarningSound = true;
    /// <summary>
    /// Outlasts the thrust: the lift fades over later frames instead of stopping dead.
    /// </summary>
    internal Vector3 m_jetpackMovement;
    internal readonly JetpackTank tank = new();

    /// <summary>
    /// This and the next two properties pass straight through to the tank, so fuel has one source
    /// of truth.
    /// </summary>
    public float currentJetpackRemainingDuration
    {
        get => tank.Remaining;
        set => tank.Remaining = value;
    }

    public float currentMaxJetpackDuration
    {
        get => tank.Capacity;
        set => tank.Capacity = value;
    }

    public float currentJetpackRechargeCooldown
    {
        get => tank.Cooldown;
        set => tank.Cooldown = value;
    }

    /// <summary>
    /// saveIt only decides whether the possession is written to the save; the player gets the
    /// jetpack either way.
    /// </summary>
    public void ActivateJetPack(bool sound, bool saveIt)
    {
        if (saveIt)
            VelornSave.SaveKey("Has_JetPack", "Yes", true);
        hasJetPack = true;
        jetPackObject?.SetActive(true);
        if (sound)
            m_audioSource?.Play(jetPackPickupSound);
    }

    /// <summary>
    /// Writes the save only: hasJetPack stays as it is, and BreakJetPack clears it in addition.
    /// </summary>
    public void DeactivateJetPack() => VelornSave.SaveKey("Has_JetPack", "No", true);

    public void BreakJetPack()
    {
        DeactivateJetPack();
        hasJetPack = false;
    }

    /// <summary>
    /// Records the loss under a level key and leaves Has_JetPack in the save untouched.
    /// </summary>
    public void BreakJetpackPC()
    {
        VelornSave.SaveLevelKey("JetpackBroken", true, true);
        hasJetPack = false;
        Hud.CancelNotifications();
        ShowBrokenJetpack(4);
    }

    private static void ShowBrokenJetpack(float duration) => Hud.ShowNotification(
        InGameUIManager.NotificationType.JetpackIsBroken, InGameUIManager.NotificationColor.Red, 0, duration, false);

    /// <summary>A press that cannot become a jump asks for thrust.</summary>
    private void TryToAskForJetpack()
    {
        if (askToUseJetPack || m_isUsingJetPack)
            return;
        var offGround = !IsCustomGrounded() && !playerOnMovingPlatform && !groundedValuesAreSet;
        // A player who stands upright, can jump and is not jumping gets an ordinary jump from this
        // press, so no thrust is asked for.
        if (!m_crouched && !offGround && jumpSpeed != 0 && !m_isJumping)
            return;
        if (!hasJetPack || justStartedDoubleJump)
        {
            if (currentLevel == MenuController.memoriesChapterNumber)
                ShowBrokenJetpack(2);
        }
        else if ((!groundedValuesAreSet || !IsCustomGrounded() || m_isInJetpackSequence) && !TolerantJumpCheck())
        {
            // Reached when a sign of ground is missing or a sequence is running, and
            // TolerantJumpCheck does not claim the press for a late jump.
            askToUseJetPack = true;
        }
    }

    /// <summary>At the top of a jump a key that is still held goes over into thrust.</summary>
    public void CheckForJetpackAndHoverWhileJumping()
    {
        // Thrust may begin 0.1 s before the peak: with the peak at 0.5 s, from 0.4 s on. A running
        // sequence is excluded, so this covers only the first burst after a jump.
        if (hasJetPack && m_isJumping && m_jumpTime >= m_jumpHighestTime - 0.1f && !m_isUsingJetPack
            && !m_isInJetpackSequence && !IsCustomGrounded() && !groundedValuesAreSet && !dodgeInProgress
            && (Actions.Jump.IsHeld || fingerWithinJumpButton))
            askToUseJetPack = true;
    }

    /// <summary>The key was let go: thrust ends and the tank soon fills again.</summary>
    private void ReleaseJetpack()
    {
        if (!m_isUsingJetPack)
        {
            askToUseJetPack = false;
            return;
        }
        StopJetPack();
        // Half the usual wait: 0.25 s with the default 0.5, while Overheat sets the full time.
        tank.Cooldown = jetpackRechargeCooldown / 2;
    }

    public void UseJetPack()
    {
        if (inCameraTransition || inKinematic)
            return;
        // Read before the flag is set below; otherwise every start would look like a continued
        // one.
        var continues = m_isInJetpackSequence;
        jumpRequested = askedToJump = false;
        m_isInJetpackSequence = true;
        // Skipped on firm ground, in a dodge or when thrust is already on; the lift then goes on
        // from its present value.
        if (!m_isUsingJetPack && !(IsCustomGrounded() && groundedValuesAreSet) && !dodgeInProgress)
            LiftOff(continues);

        m_isUsingJetPack = true;
        lazyGroundedTime = 0;
        if (guiController?.IsActiveTutorial("JetPack") == true)
            RemoveTutorialNow("JetPack");
        // A stop routine still waiting from the last burst would silence the new loop after its
        // 0.2 s.
        StopRoutine(nameof(StopJetpackSoundRoutine));
        jetPackObject?.Get<AudioSource>()?.Play(continues ? jetPackUseInSequenceSound : jetPackUseSound);
        PlayLoop(m_audioSourceAdditional2, jetpackLoopSound);
    }

    private void LiftOff(bool continues)
    {
        currentHoverRechargeCooldownVal = hoverRechargeCooldownTime;
        CancelCalls(nameof(SetTaserFallingAnimation));
        if (m_crouched)
        {
            m_requestToStandUp = true;
            SetCrouch(false, false, false, false);
        }
        // Speed gained from a platform is dropped together with the old lift, so StartingLift
        // below begins from 0.
        if (m_lastJumpMovingPlatformAddedVelocity != Vector3.Zero)
        {
            m_lastJumpMovingPlatformAddedVelocity = m_jetpackMovement = Vector3.Zero;
        }

        // From a hover the lift almost cancels gravity: 19.8 against 20, so the player hardly
        // moves at the change.
        m_jetpackMovement.Y = isHovering && !justStartedDoubleJump
            ? m_currentGravityAbsValue - 0.2f
            : StartingLift(continues);
        // Gravity acts at full strength from the first moment, so the net speed is simply lift
        // minus gravity. The sign turns with inverted gravity.
        m_gravityMovement.Y = IsInverted ? m_currentGravityAbsValue : -m_currentGravityAbsValue;

        Hud.ShowFuelBar(true, 0, 0);
        gunController?.IsUsingJetpack(true);
        if (tank.Remaining < JetpackTank.Low)
            Utils.instance?.Rumble(120, 110, 0.16f, 0, 0.16f, 0);
        else
            Utils.instance?.Rumble(190, 150, 0.3f, 0, 0.3f, 0);
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.JETPACK))
            HideJetpackTutorial();
        ShowThrust(true);
        jumpRequestConsumed = true;
    }

    /// <summary>The lift that thrust begins with, so that it takes over smoothly from a jump or a fall.</summary>
    private float StartingLift(bool continues)
    {
        var gravity = m_currentGravityAbsValue;
        var lift = m_jetpackMovement.Y;
        if (continues)
        {
            // A weak lift is raised near gravity. With gravity 20, a lift of 10 becomes 15; with
            // gravity 25 it becomes 16, because 20 is above 15 and the larger cut applies.
            if (lift < gravity - 5)
                return gravity - 5 > 15 ? gravity - 9 : gravity - 5;
            // Strong lift loses 4, so that tapping the key does not add up speed: 18 becomes 14,
            // while 15 stays.
            return lift > 15 ? lift - 4 : lift;
        }
        // From a plain fall the lift begins 4 short of gravity: 16 with gravity 20.
        if (!m_isJumping)
            return MathF.Abs(gravity - 4);
        var jump = m_jumpingMovement.Y;
        // The first case that fits wins. With gravity 20, a jump speed of 20 loses 3 and gives 17,
        // and 10 loses 2 and gives 8. A speed of 0 or less cancels itself out, and the minimum of
        // 6 applies.
        var loss = jump > 15 ? 0.15f * jump : jump > gravity ? 0.2f * jump : jump > 0 ? 2 : jump;
        return MathF.Max(6, jump - loss);
    }

    internal void ProcessJetpackMovement()
    {
        // Fuel burns before requests are served, so a tank that runs dry here also drops a pending
        // request.
        if (m_isUsingJetPack)
            BurnFuel();
        else if (m_isInJetpackSequence && !IsCustomGrounded() && !playerOnMovingPlatform && m_timeInAir > 0.2f
            && (crouchCurrentLerpTime == 0 || crouchCurrentLerpTime == crouchLerpTime))
        {
            gunController?.PlayerIsFalling(true);
            gunController?.PlayerIsJumping(false);
        }

        if (askToUseJetPack && !m_isUsingJetPack)
        {
            // Cleared before the call: if UseJetPack refuses during a cinematic or camera
            // transition, the request is gone and must be made again.
            askToUseJetPack = false;
            UseJetPack();
        }
        // A reference to the field itself, so the changes below reach m_jetpackMovement directly.
        ref var lift = ref m_jetpackMovement.Y;
        if (m_isUsingJetPack)
        {
            // Under a ceiling the lift stops growing but is not reduced here;
            // LimitJetpackUnderCeiling does that when the ceiling ends.
            if (!IsCustomBlockedAbove())
                lift += Time.Delta * m_jetpackAcceleration;
            lift = Math.Clamp(lift, 0, m_jetPackSpeed);
        }
        else if (m_jetpackMovement != Vector3.Zero)
        {
            // Strong lift fades faster: in 0.1 s, 17 drops to 15 and 10 to 8.5. It ends at 0 and
            // never pulls the player down.
            lift = MathF.Max(0, lift - Time.Delta * (lift > 13 ? 20 : 15));
        }
    }

    private void BurnFuel()
    {
        if (!tank.IsEmpty)
        {
            tank.Burn(Time.Delta);
            if (tank.Remaining < JetpackTank.Low)
                PlayJetPackWarningSound();
        }
        // Asked again after burning, so thrust ends in the same frame that uses up the last fuel.
        if (tank.IsEmpty)
            Overheat();
    }

    private void Overheat()
    {
        StopJetPack();
        // StopJetPack has just started this routine; left running, it would cut off the
        // overheating sound 0.2 s later.
        StopRoutine(nameof(StopJetpackSoundRoutine));
        if (m_audioSourceAdditional2 != null)
        {
            m_audioSourceAdditional2.Loop = false;
            m_audioSourceAdditional2.Play(jetPackStopOverheatedSound);
        }
        askToUseJetPack = false;
        tank.Cooldown = jetpackRechargeCooldown;
        if (!m_zeroGBoost)
            return;
        // The zero-gravity boost cannot outlast the fuel, so its pending request and its display
        // go too.
        m_zeroGBoost = m_zeroGBoostPending = false;
        Hud.ShowSprintFeedback(false);
    }

    /// <summary>A ceiling takes the speed out of the lift; it must not shoot up once the ceiling ends.</summary>
    private void LimitJetpackUnderCeiling()
    {
        if (!m_isUsingJetPack)
            return;
        if (IsCustomBlockedAbove())
        {
            wasCollidingUpWhileJetpack = true;
        }
        else if (wasCollidingUpWhileJetpack)
        {
            wasCollidingUpWhileJetpack = false;
            // Capped at gravity, so the net rise restarts from zero: a lift of 22 against gravity
            // 20 becomes 20.
            m_jetpackMovement.Y = MathF.Min(m_jetpackMovement.Y, m_currentGravityAbsValue);
        }
    }

    public void StopJetPack()
    {
        // Must be cleared before SetGroundedValues at the end, which would otherwise push the
        // player up again instead of landing him.
        m_isUsingJetPack = false;
        justStoppedUsingJetpack = true;
        jetPackObject?.Get<AudioSource>()?.Play(jetPackStopUseSound);
        StopRoutine(nameof(StopJetpackSoundRoutine));
        // A routine needs an active object to run on, so an inactive player has his loop stopped
        // at once.
        if (Object.ActiveInHierarchy)
            StartRoutine(StopJetpackSoundRoutine());
        else
            StopLoop(m_audioSourceAdditional2);
        Utils.instance?.StopRumble(false, true);
        gunController?.IsUsingJetpack(false);
        // Under a ceiling no more than 2 above gravity is kept, or the rest would carry him up
        // after the stop.
        if (IsCustomBlockedAbove())
            m_jetpackMovement.Y = MathF.Min(m_jetpackMovement.Y, m_currentGravityAbsValue + 2);
        ShowThrust(false);
        if (!groundedValuesAreSet && (currentGround.Exists() || validGroundBelow))
            SetGroundedValues(true);
    }

    private IEnumerator<Wait> StopJetpackSoundRoutine()
    {
        yield return Wait.RealSeconds(0.2f);
        StopLoop(m_audioSourceAdditional2);
    }

    private void ShowThrust(bool state)
    {
        // The light and particles are skipped on mobile; the flight itself does not depend on
        // them.
        if (Utils.isMobilePlatform)
            return;
        if (jetpackLight != null)
            jetpackLight.Enabled = state;
        foreach (var particles in new[] { jetpackParticles, jetpackSparks })
        {
            if (state)
                particles?.Play();
            else
                particles?.Stop();
        }
    }

    public void ResetJetpack()
    {
        StopJetPack();
        m_isUsingJetPack = m_isInJetpackSequence = false;
    }

    /// <summary>
    /// Leaves m_isInJetpackSequence alone, unlike ResetJetpack, and marks the jump press as used so
    /// that it cannot start anything more.
    /// </summary>
    public void CancelAnyJetpack()
    {
        if (m_isUsingJetPack)
            StopJetPack();
        jumpRequested = false;
        jumpRequestConsumed = true;
    }

    /// <summary>After thrust, a player who hardly falls yet must not go on rising.</summary>
    public void EnsureJetpackValueConsistentWithGravity()
    {
        if (m_jetpackMovement == Vector3.Zero || m_isUsingJetPack || !justStoppedUsingJetpack)
            return;
        justStoppedUsingJetpack = false;
        // After a hover the fall starts as if already 1 s old, with gravity at full strength
        // instead of building up.
        if (justCameOutOfHover)
        {
            m_timeInAir = 1;
            m_gravityMovement.Y = m_defaultGravityToUse.Y * originalGravityMultiplier;
        }
        else if (m_gravityMovement.Y > -0.8f * m_currentGravityAbsValue)
        {
            // Applies while the fall is slower than 0.8 of gravity, such as -10 against 20. The
            // remaining lift is then held to 1.2 times the default gravity.
            m_jetpackMovement.Y = MathF.Min(m_jetpackMovement.Y, MathF.Abs(m_defaultGravityToUse.Y * 1.2f));
        }
    }

    private void RechargeJetpack()
    {
        // The refill happens inside this condition. Recharge stands last, so it runs only when
        // nothing before it forbids filling, and its result decides whether the fuel bar may be
        // hidden.
        if (!hasJetPack || m_isUsingJetPack || askToUseJetPack || isHovering || waitingForHoverConditions
            || inKinematic || inCameraTransition || !tank.Recharge(Time.Delta))
            return;
        if (!Hud.m_forcingStatsDisplay && !Actions.Jump.IsHeld)
            Hud.ShowFuelBar(false, 0.5f, 0);
    }

    private void CoolJetpack()
    {
        if (!m_isUsingJetPack && !askToUseJetPack)
            tank.Cool(Time.Delta);
    }

    public void PlayJetPackWarningSound()
    {
        if (!canPlayJetPackWarningSound)
            return;
        if (gameCamAudioSource != null)
        {
            gameCamAudioSource.Loop = false;
            gameCamAudioSource.Play(jetPackLowFuelSound);
        }
        Hud.ShowNotification(InGameUIManager.NotificationType.LowFuel, InGameUIManager.NotificationColor.Red, 0, 1.5f, false);
        canPlayJetPackWarningSound = false;
        // The warning is silenced for 6.5 s, since BurnFuel asks for it in each frame with low
        // fuel.
        CallLater(nameof(AuthorizeJetPackWarningSound), 6.5f);
    }

    internal void AuthorizeJetPackWarningSound() => canPlayJetPackWarningSound = true;

    public bool JetpackFuelIsLow() => tank.IsLow;

    public float GetJetPackFuel() => tank.Remaining;

    public float GetMaxJetPackFuel() => tank.Capacity;

    public bool GetJetPackPosession() => hasJetPack;

    public bool IsInJetpackSequence() => m_isInJetpackSequence;

    /// <summary>
    /// Gives 0 when there is no player or he has no jetpack, so the display can ask at any time.
    /// </summary>
    public static float GetJetpackFuelSliderValue() => Instance is { hasJetPack: true } player ? player.tank.Level : 0;

    public void ShowJetPackTutorial() => Hud.ShowTutorial(InGameUIManager.Tutorials.JETPACK);

    public void HideJetpackTutorial() => Hud.HideTutorial(InGameUIManager.Tutorials.JETPACK, true);

    public void StartJetpackVFX() { }

    public void StopJetpackVFX() { }

    public void StopJetPackAnim() { }
}
