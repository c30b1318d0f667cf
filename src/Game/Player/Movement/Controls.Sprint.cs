namespace Velorn.Game.Player;

/// <summary>Running, once the player has the skill.</summary>
public sealed partial class Controls
{
    public static bool m_hasSprintSkill;

    public const float m_sprintMultiplier = 1.5f;
    public bool m_sprinting;

    /// <summary>The player wants to run, also after the next landing.</summary>
    internal bool sprintDesired;

    public static void ActivateSprint()
    {
        m_hasSprintSkill = true;
        GameProgress.HasSprint.Value = true;
        AchievementsController.Instance.Unlock("Sprint");
    }

    public static void DisableSprint()
    {
        m_hasSprintSkill = false;
        GameProgress.HasSprint.Value = false;
    }

    public bool IsAllowedToSprint() =>
        m_hasSprintSkill && (landing.IsDone || ground.IsGrounded()) && !jump.IsUnderWay && !jetpack.IsThrusting && !m_sprinting;

    public void SetSprintSpeed()
    {
        if (!m_hasSprintSkill)
            return;
        ScaleSpeeds(m_sprintMultiplier, m_sprintMultiplier);
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.SPRINT))
            HideSprintTutorial();
    }

    public void StartSprint(bool _playSprintSound)
    {
        if (!m_hasSprintSkill)
            return;
        if (m_crouched)
            SetCrouch(false, false, false, false);
        if (!m_sprinting && _playSprintSound)
            StartSprintSound();
        sprintDesired = true;
        SetSprintSpeed();
        m_sprinting = true;
        Utils.instance?.Rumble(100, 60, 0.12f, 0, 0.12f, 0);
    }

    public void StartSprintSound()
    {
        if (!m_hasSprintSkill)
            return;
        StopRoutine(nameof(StopSprintRoutine));
        m_sprinting = true;
        if (m_audioSource is { IsPlaying: false })
            m_audioSource.Play(clips.SprintStart);
        if (gameCamAudioSource == null)
            return;
        gameCamAudioSource.Clip = clips.SprintLoop;
        gameCamAudioSource.Loop = true;
        gameCamAudioSource.PlayAfter(0.12f);
    }

    public void StopSprint(bool forcePlayStopSound)
    {
        if (!m_hasSprintSkill)
            return;
        if (m_sprinting || forcePlayStopSound)
            StopSprintSound(false);
        m_sprinting = false;
        if (m_crouched || IsInProcessOfCrouching())
            SetCrouchSpeed();
        else
            SetNormalSpeed();
        Utils.instance?.StopRumble(true, false);
    }

    public void StopSprintSound(bool _force)
    {
        if (!m_hasSprintSkill)
            return;
        StopRoutine(nameof(StopSprintRoutine));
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

    private IEnumerator<Wait> StopSprintRoutine()
    {
        for (var waited = 0f; waited < 0.1f;)
        {
            yield return Wait.NextFrame;
            if (!pause)
                waited += Time.RealDelta;
        }
        StopLoop(gameCamAudioSource);
    }

    private static void Silence(AudioSource? source)
    {
        StopLoop(source);
        if (source != null)
            source.Clip = null;
    }

    public void ResumeSprintIfDesired()
    {
        if (m_hasSprintSkill && sprintDesired)
            StartSprint(true);
    }

    public void CancelAnySprintRequests()
    {
        if (!m_hasSprintSkill)
            return;
        StopSprint(false);
        sprintDesired = false;
    }

    public static void ActivateDodge()
    {
        GameProgress.HasDodge.Value = true;
        AchievementsController.Instance.Unlock("UnlockDodge");
    }
}
