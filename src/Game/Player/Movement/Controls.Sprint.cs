/*
 * Grants and removes the sprint skill, raises the walking speeds and plays the sounds of a sprint.
 * Speed and sound are separate calls, and each checks the skill for itself. The start sound plays
 * on the player's source and the loop on the camera's, and StopSprintRoutine ends the loop shortly
 * after a normal stop.
 */
namespace Velorn.Game.Player;

/// <summary>Running, once the player has the skill.</summary>
public sealed partial class Controls
{
    public static bool m_hasSprintSkill
    {
        get => Skills.Present.HasSprint;
        set => Skills.Present.HasSprint = value;
    }

    public const float m_sprintMultiplier = 1.5f;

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

    /// <summary>
    /// Scales what walk holds and also hides the sprint lesson, since using the skill shows it has
    /// been learnt.
    /// </summary>
    public void SetSprintSpeed()
    {
        if (!m_hasSprintSkill)
            return;
        walk.ScaleSpeeds(m_sprintMultiplier, m_sprintMultiplier);
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.SPRINT))
            lessons.Hide(InGameUIManager.Tutorials.SPRINT);
    }

    public void StartSprintSound()
    {
        if (!m_hasSprintSkill)
            return;
        // Cancels a pending end of the loop, which would otherwise silence the sprint that begins
        // here.
        StopRoutine(nameof(StopSprintRoutine));
        if (m_audioSource is { IsPlaying: false })
            m_audioSource.Play(clips.SprintStart);
        // Without a camera source the start sound still plays, but there is no loop.
        if (gameCamAudioSource == null)
            return;
        gameCamAudioSource.Clip = clips.SprintLoop;
        gameCamAudioSource.Loop = true;
        gameCamAudioSource.PlayAfter(0.12f);
    }

    public void StopSprintSound(bool _force)
    {
        if (!m_hasSprintSkill)
            return;
        StopRoutine(nameof(StopSprintRoutine));
        // A forced stop cuts both sources at once and plays no stop sound.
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
        // The pause is checked after each frame's wait, so a pause holds the countdown where it
        // is.
        for (var waited = 0f; waited < 0.1f;)
        {
            yield return Wait.NextFrame;
            if (!control.IsPaused)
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

    public static void ActivateDodge()
    {
        GameProgress.HasDodge.Value = true;
        AchievementsController.Instance.Unlock("UnlockDodge");
    }
}
