/*
 * Keeps the jetpack's lift as a vertical speed in m_jetpackMovement, big enough to outweigh the
 * constant pull of gravity: a lift equal to FullGravity balances a full fall. UseJetPack starts
 * thrust, with LiftOff choosing the first lift in the air. ProcessJetpackMovement then raises or
 * fades it using the frame time, and StopJetPack ends thrust. Two flags remember a ceiling and a
 * recent stop, so that leftover lift can be cut later. Lift outlives thrust, so test
 * m_isUsingJetPack and m_jetpackMovement separately.
 */
namespace Velorn.Game.Player;

/// <summary>The jetpack's lift: how it starts from a jump or a fall, grows, and fades.</summary>
public sealed partial class Controls
{
    /// <summary>Thrust slows a fall to this speed at once.</summary>
    private const float FastestCaughtFall = 4;

    /// <summary>The greatest lift and its growth, before gravity is subtracted.</summary>
    public float m_jetPackSpeed = 25;
    public float m_jetpackAcceleration = 1;
    /// <summary>
    /// Set by StopJetPack and used up by EnsureJetpackValueConsistentWithGravity, so that the cut
    /// is made once per stop.
    /// </summary>
    internal bool justStoppedUsingJetpack;
    internal bool wasCollidingUpWhileJetpack;
    internal Vector3 m_jetpackMovement;

    public void UseJetPack()
    {
        if (inCameraTransition || inKinematic)
            return;
        // Read before the flag is set below, because it decides between the start and the restart
        // sound.
        var continues = m_isInJetpackSequence;
        jumpRequested = false;
        m_isInJetpackSequence = true;
        // Skipped when thrust is already on, which would reset the lift, and when he stands with
        // his grounded values set.
        if (!m_isUsingJetPack && !(IsCustomGrounded() && groundedValuesAreSet))
            LiftOff();

        m_isUsingJetPack = true;
        lazyGroundedTime = 0;
        if (guiController?.IsActiveTutorial("JetPack") == true)
            RemoveTutorialNow("JetPack");
        // The routine left by the last stop would otherwise end the loop that starts here.
        StopRoutine(nameof(StopJetpackSoundRoutine));
        jetPackObject?.Get<AudioSource>()?.Play(continues ? clips.JetPackRestart : clips.JetPackStart);
        PlayLoop(m_audioSourceAdditional2, clips.JetPackLoop);
    }

    private void LiftOff()
    {
        CancelCalls(nameof(SetTaserFallingAnimation));
        if (m_crouched)
        {
            SetCrouch(false, false, false, false);
        }
        // A hovering player begins 0.2 below balance and so sinks slightly; a double jump just
        // started takes the speed of its movement instead.
        m_jetpackMovement.Y = isHovering && !justStartedDoubleJump
            ? FullGravity - 0.2f
            : StartingLift();
        // Full pull from the first frame, since the lift chosen above already includes FullGravity
        // to offset it.
        m_gravityMovement.Y = IsInverted ? FullGravity : -FullGravity;

        Hud.ShowFuelBar(true, 0, 0);
        gunController?.IsUsingJetpack(true);
        if (tank.IsLow)
            Utils.instance?.Rumble(120, 110, 0.16f, 0, 0.16f, 0);
        else
            Utils.instance?.Rumble(190, 150, 0.3f, 0, 0.3f, 0);
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.JETPACK))
            HideJetpackTutorial();
        ShowThrust(true);
        jumpRequestConsumed = true;
    }

    /// <summary>
    /// The initial lift. It starts from the speed of the jump or fall, so that the movement is smooth. Only a fast
    /// fall is slowed at once.
    /// </summary>
    private float StartingLift()
    {
        // The sum of the three vertical speeds. A rise of 3 gives FullGravity + 3, which keeps him
        // rising at 3; a fall of -9 is limited to -4 and gives FullGravity - 4.
        var rise = m_gravityMovement.Y + m_jumpingMovement.Y + m_jetpackMovement.Y;
        return FullGravity + MathF.Max(rise, -FastestCaughtFall);
    }

    internal void ProcessJetpackMovement()
    {
        if (m_isUsingJetPack)
            BurnFuel();
        else if (m_isInJetpackSequence && !IsCustomGrounded() && !playerOnMovingPlatform && m_timeInAir > 0.2f
            && (crouchCurrentLerpTime == 0 || crouchCurrentLerpTime == crouchLerpTime))
        {
            gunController?.PlayerIsFalling(true);
            gunController?.PlayerIsJumping(false);
        }

        // The request is cleared before the call, so one that UseJetPack turns down isn't tried
        // again in the next frame.
        if (askToUseJetPack && !m_isUsingJetPack)
        {
            askToUseJetPack = false;
            UseJetPack();
        }
        ref var lift = ref m_jetpackMovement.Y;
        if (m_isUsingJetPack)
        {
            // Under a ceiling the lift stops growing but isn't lowered. In the open it gains
            // m_jetpackAcceleration per second, up to m_jetPackSpeed.
            if (!IsCustomBlockedAbove())
                lift += Time.Delta * m_jetpackAcceleration;
            lift = Math.Clamp(lift, 0, m_jetPackSpeed);
        }
        else if (m_jetpackMovement != Vector3.Zero)
        {
            // Strong lift fades faster: in 0.1 s, 15 falls by 2 to 13, and 10 falls by 1.5 to 8.5.
            // It ends at 0 and doesn't turn into a downward push.
            lift = MathF.Max(0, lift - Time.Delta * (lift > 13 ? 20 : 15));
        }
    }

    /// <summary>A ceiling stops the lift, so that the player doesn't shoot up where it ends.</summary>
    private void LimitJetpackUnderCeiling()
    {
        if (!m_isUsingJetPack)
            return;
        // While blocked, the contact is just remembered. The cut to FullGravity comes in the first
        // frame without a ceiling, when the stored lift would take effect.
        if (IsCustomBlockedAbove())
        {
            wasCollidingUpWhileJetpack = true;
        }
        else if (wasCollidingUpWhileJetpack)
        {
            wasCollidingUpWhileJetpack = false;
            m_jetpackMovement.Y = MathF.Min(m_jetpackMovement.Y, FullGravity);
        }
    }

    public void StopJetPack()
    {
        m_isUsingJetPack = false;
        justStoppedUsingJetpack = true;
        jetPackObject?.Get<AudioSource>()?.Play(clips.JetPackStop);
        StopRoutine(nameof(StopJetpackSoundRoutine));
        // An inactive object ends the loop at once instead of by routine.
        if (Object.ActiveInHierarchy)
            StartRoutine(StopJetpackSoundRoutine());
        else
            StopLoop(m_audioSourceAdditional2);
        Utils.instance?.StopRumble(false, true);
        gunController?.IsUsingJetpack(false);
        // Leaves at most 2 above balance, so he doesn't keep pressing against the ceiling while
        // the lift fades.
        if (IsCustomBlockedAbove())
            m_jetpackMovement.Y = MathF.Min(m_jetpackMovement.Y, FullGravity + 2);
        ShowThrust(false);
        // If thrust ends with ground already below him, no landing may follow, so the grounded
        // values are set here.
        if (!groundedValuesAreSet && (currentGround.Exists() || validGroundBelow))
            SetGroundedValues(true);
    }

    private IEnumerator<Wait> StopJetpackSoundRoutine()
    {
        // Real seconds, so the loop's tail is the same length when game time is slowed.
        yield return Wait.RealSeconds(0.2f);
        StopLoop(m_audioSourceAdditional2);
    }

    private void ShowThrust(bool state)
    {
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

    /// <summary>Stops the rise after thrust has ended.</summary>
    public void EnsureJetpackValueConsistentWithGravity()
    {
        // Waits for thrust to be off with some lift left; until then the flag stays set.
        if (m_jetpackMovement == Vector3.Zero || m_isUsingJetPack || !justStoppedUsingJetpack)
            return;
        justStoppedUsingJetpack = false;
        // Cuts the lift just while the fall is still weak. With a FullGravity of 10, a gravity
        // movement of -5 leads to the cut, and -9 doesn't, as it already outweighs more of the
        // lift.
        if (m_gravityMovement.Y > -0.8f * FullGravity)
            m_jetpackMovement.Y = MathF.Min(m_jetpackMovement.Y, FullGravity);
    }
}
