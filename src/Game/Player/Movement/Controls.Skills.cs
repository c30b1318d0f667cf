/*
 * Connects jump, jetpack, hover, sprint and dodge with the objects that carry them out, such as
 * jump, jetpack, hover and walk. Whether a skill is owned is read from Skills.Present, while the
 * activating methods also record it in GameProgress and unlock an achievement. The sprint methods
 * do nothing without the skill. Starting and stopping the sprint sound share one delayed routine,
 * which each of them cancels before doing anything else with the sound.
 */
namespace Velorn.Game.Player;

/// <summary>How he can move: jumping, running, flying and hovering, for others to ask and to change. The classes beside it do the work.</summary>
public sealed partial class Controls
{
    public const float m_crouchedHeight = 1;

    /// <summary>The value of <see cref="Gravity.Multiplier"/> under normal gravity.</summary>
    internal const float originalGravityMultiplier = 1.2f;

    public const float m_defaultJetpackDuration = 4.5f;
    public const float jetpackRechargeCooldown = 0.5f;
    public const float m_hoverAcceleration_1 = 0.3f;
    public const float m_hoverAcceleration_2 = 0.6f;
    public const float m_hoverAcceleration_3 = 0.3f;
    public const float m_hoverDeceleration_1 = 5;
    public const float m_hoverDeceleration_2 = 5;
    public const float m_hoverDeceleration_3 = 5;
    public const float m_hoverModeTargetGravityMultiplier = 0.025f;
    public const float m_sprintMultiplier = 1.5f;

    /// <summary>All solid layers but the player's.</summary>
    public int m_groundCheckLayerMask = Layers.Hittable;

    /// <summary>The player can jump in the air.</summary>
    public bool gravityBoost;

    public enum GravityState { DEFAULT, INVERTED, LEFT, RIGHT, FRONT, BACK }

    /// <summary>
    /// The state is static and lives in Skills.Present, so setting it here changes what IsInverted
    /// and the ground check see at their next read.
    /// </summary>
    public static GravityState currentGravityState
    {
        get => Skills.Present.Gravity;
        set => Skills.Present.Gravity = value;
    }

    internal static bool IsInverted => currentGravityState == GravityState.INVERTED;

    /// <summary>Applies a response curve to an input value above the tolerance.</summary>
    public static float GetJoystickValueWithTolerance(float _inputValue, float _tolerance, Curve _curveToUse) =>
        MathF.Abs(_inputValue) >= _tolerance
            ? _curveToUse.At(MathF.Abs(_inputValue)) * MathF.Sign(_inputValue)
            : _inputValue;

    public static bool m_hasDoubleJumpSkill
    {
        get => Skills.Present.HasDoubleJump;
        set => Skills.Present.HasDoubleJump = value;
    }

    /// <summary>The on-screen jump button was pressed.</summary>
    public void JumpRequestedByUIButton()
    {
        if (!DeviceInUse.IsTouch)
            return;
        // The held state is set as well as the press, because the release arrives separately
        // through JumpUIButtonReleased.
        buttons.IsJumpHeld = true;
        jumpKey.PressOnScreen();
    }

    /// <summary>
    /// Clears the held state in any case on touch devices. The jetpack is told to forget and cut
    /// off just when he owns one, since the same button serves both.
    /// </summary>
    public void JumpUIButtonReleased()
    {
        if (!DeviceInUse.IsTouch)
            return;
        buttons.IsJumpHeld = false;
        if (!belongings.HasJetPack)
            return;
        jetpack.Forget();
        jetpack.CutOff();
    }

    public AudioClip? GetRandomJumpSound() => PickRandom(clips.Jump);

    /// <summary>Frees a player who is stuck between floor and ceiling during a jump.</summary>
    internal void AuthorizeJumpSafety()
    {
        // Applies just to a player who has ground under him, has finished landing and gets no help
        // from the jetpack. In a real jump through the air these tests fail and nothing is
        // changed.
        if (!ground.Object.Exists() || !ground.IsGrounded() || !landing.IsDone || jetpack.IsFlying || jetpack.IsThrusting)
            return;
        if (jump.IsUnderWay)
            jump.Stop();
        // The old jump is stopped first, so that the new jump frame and the key's permission start
        // from an ended jump.
        jump.BeginFrame();
        jumpKey.Allow(true);
    }

    internal void SetTaserFallingAnimation() => gunController?.PlayerIsFalling(true);

    internal static void ShowBrokenJetpack(float duration) => Hud.ShowNotification(InGameUIManager.NotificationType.JetpackIsBroken,
        InGameUIManager.NotificationColor.Red, 0, duration);

    internal void AuthorizeJetPackWarningSound() => jetpack.AllowWarning();

    /// <summary>
    /// Without a player or a jetpack the slider shows 0, so the HUD can ask at any time.
    /// </summary>
    public static float GetJetpackFuelSliderValue() => Instance is { belongings.HasJetPack: true } player ? player.jetpack.Tank.Level : 0;

    /// <summary>
    /// Levels 2 and 3 have their own values; any other level, 0 included, gets the first: level 3
    /// gives 0.3, level 2 gives 0.6.
    /// </summary>
    public float GetHoverAccel() => m_currentHoverUpgradeLevel switch
    {
        2 => m_hoverAcceleration_2,
        3 => m_hoverAcceleration_3,
        _ => m_hoverAcceleration_1,
    };

    /// <summary>
    /// The three constants are all 5, so the level makes no difference here until one of them is
    /// changed.
    /// </summary>
    public float GetHoverDecel() => m_currentHoverUpgradeLevel switch
    {
        2 => m_hoverDeceleration_2,
        3 => m_hoverDeceleration_3,
        _ => m_hoverDeceleration_1,
    };

    /// <summary>
    /// Ends the boost in hover and the thrust in jetpack together, because the boost uses both.
    /// </summary>
    public void StopZeroGBoost()
    {
        hover.EndBoost();
        jetpack.Forget();
        jetpack.Stop();
        // Half the usual cooldown: 0.5 / 2 = 0.25.
        jetpack.Tank.Cooldown = jetpackRechargeCooldown / 2;
    }

    /// <summary>
    /// May be called at any time, as it does nothing unless a boost is running.
    /// </summary>
    public void CancelAnyZeroGMovements()
    {
        if (hover.IsBoosting)
            StopZeroGBoost();
    }

    public static bool m_hasSprintSkill
    {
        get => Skills.Present.HasSprint;
        set => Skills.Present.HasSprint = value;
    }

    /// <summary>
    /// Sets the skill for play now and in the saved progress; both must agree, or the skill would
    /// differ after loading.
    /// </summary>
    public static void ActivateSprint()
    {
        m_hasSprintSkill = true;
        GameProgress.HasSprint.Value = true;
        AchievementsController.Instance.Unlock("Sprint");
    }

    /// <summary>
    /// Takes back the skill and the progress entry, but leaves the achievement unlocked.
    /// </summary>
    public static void DisableSprint()
    {
        m_hasSprintSkill = false;
        GameProgress.HasSprint.Value = false;
    }

    public void SetSprintSpeed()
    {
        if (!m_hasSprintSkill)
            return;
        // Both speeds grow by the same factor, so a speed of 4 becomes 6.
        walk.ScaleSpeeds(m_sprintMultiplier, m_sprintMultiplier);
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.SPRINT))
            lessons.Hide(InGameUIManager.Tutorials.SPRINT);
    }

    public void StartSprintSound()
    {
        if (!m_hasSprintSkill)
            return;
        // A stop routine still waiting from the last sprint would otherwise end the new loop
        // within moments.
        StopRoutine(nameof(StopSprintRoutine));
        // Plays the start sound just on an idle source, so that it doesn't cut off another sound.
        if (m_audioSource is { IsPlaying: false })
            m_audioSource.Play(clips.SprintStart);
        if (gameCamAudioSource == null)
            return;
        gameCamAudioSource.Clip = clips.SprintLoop;
        gameCamAudioSource.Loop = true;
        // The loop comes in 0.12 s late, leaving room for the start sound.
        gameCamAudioSource.PlayAfter(0.12f);
    }

    public void StopSprintSound(bool _force)
    {
        if (!m_hasSprintSkill)
            return;
        StopRoutine(nameof(StopSprintRoutine));
        // An inactive object is silenced at once like a forced stop, as the fade-out by routine
        // needs it active.
        if (_force || !Object.ActiveInHierarchy)
        {
            Silence(m_audioSource);
            Silence(gameCamAudioSource);
        }
        else
        {
            if (m_audioSource is { IsPlaying: false })
                m_audioSource.Play(clips.SprintStop);
            StartRoutine(StopSprintRoutine());
        }
    }

    /// <summary>
    /// Lets the loop run on for 0.1 s under the stop sound. Paused frames don't count, and the time
    /// is real time, so slow motion doesn't stretch it. With frames of 0.04 s it ends after the
    /// third, at 0.12.
    /// </summary>
    private IEnumerator<Wait> StopSprintRoutine()
    {
        for (var waited = 0f; waited < 0.1f;)
        {
            yield return Wait.NextFrame;
            if (!control.IsPaused)
                waited += Time.RealDelta;
        }
        StopLoop(gameCamAudioSource);
    }

    /// <summary>
    /// Also takes the clip away, so whoever plays the source next must set one, as StartSprintSound
    /// does for the camera's source.
    /// </summary>
    private static void Silence(AudioSource? source)
    {
        StopLoop(source);
        if (source != null)
            source.Clip = null;
    }

    /// <summary>Leaping aside. No level teaches it yet.</summary>
    public static bool m_hasDodgeSkill
    {
        get => Skills.Present.HasDodge;
        set => Skills.Present.HasDodge = value;
    }

    /// <summary>What is seen of it.</summary>
    public SceneObject? dodgeParticlesGO;

    /// <summary>
    /// Skills.Present makes the dodge usable now, and GameProgress keeps it for later.
    /// </summary>
    public static void ActivateDodge()
    {
        m_hasDodgeSkill = true;
        GameProgress.HasDodge.Value = true;
        AchievementsController.Instance.Unlock("UnlockDodge");
    }

    /// <summary>Only for now: the save remembers that he has learnt it.</summary>
    public static void DisableDodge() => m_hasDodgeSkill = false;

    /// <summary>
    /// Hides the particles and does no more; without a particle object it does nothing.
    /// </summary>
    public void CancelAnyDodge() => dodgeParticlesGO?.SetActive(false);
}
