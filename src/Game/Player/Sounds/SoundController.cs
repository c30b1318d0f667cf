/*
 * Plays one random step every 0.32 seconds or so while the player runs on the ground. OnFrame
 * schedules a single delayed call and closes canPlayFootstep; PlayFootstepSound plays the step and
 * opens it again, so the next frame can schedule the following one. The indexes of the sounds wait
 * in a list from which the last one played is held back.
 */
namespace Velorn.Game.Player;

/// <summary>A simpler player for steps: one list of sounds at a fixed rhythm while running.</summary>
public sealed class SoundController : Component
{
    private const float Beat = 0.32f;
    private const float RunningSpeed = 5;

    public AudioClip[] Footsteps = [];

    internal AudioSource? footAudio;
    internal AudioSource? footAudio2;
    internal CharacterCapsule? charController;
    internal Controls? controlScript;
    internal bool m_playOnPrimary = true;
    internal bool canPlayFootstep = true;
    internal int m_previousSoundIndex = -1;
    internal readonly List<int> m_validSoundIndexes = [];

    protected override void OnStart()
    {
        m_validSoundIndexes.AddRange(Enumerable.Range(0, Footsteps.Length));
        canPlayFootstep = true;
        controlScript = Get<Controls>();
        charController = Get<CharacterCapsule>();
        footAudio = Object.FindChild("Foot")?.Get<AudioSource>();
        footAudio2 = Object.FindChild("Foot2")?.Get<AudioSource>();
    }

    protected override void OnFrame()
    {
        if (!Runs)
        {
            // A closed flag means that a step is still pending; it is cancelled, so that none
            // sounds after he has stopped.
            if (!canPlayFootstep)
                CancelCalls(nameof(PlayFootstepSound));
            canPlayFootstep = true;
        }
        else if (canPlayFootstep)
        {
            CallLater(nameof(PlayFootstepSound), Beat);
            canPlayFootstep = false;
        }
    }

    /// <summary>
    /// Without a CharacterCapsule the comparison with null is false, so no steps are scheduled.
    /// </summary>
    private bool Runs =>
        controlScript is { control.IsWatching: false, control.IsInMiniGame: false, control.MayAct: true }
        && controlScript.health.Whole > 0 && controlScript.ground.IsGrounded() && charController?.Velocity.Length() > RunningSpeed;

    internal void PlayFootstepSound()
    {
        var source = m_playOnPrimary ? footAudio : footAudio2;
        m_playOnPrimary = !m_playOnPrimary;
        if (GetValidRandomSoundIndex() is var index and >= 0)
            source?.Play(Footsteps[index]);
        // Opened even if nothing could be played, or the rhythm would end here.
        canPlayFootstep = true;
    }

    /// <summary>A random step, but not the last one; -1 without steps.</summary>
    internal int GetValidRandomSoundIndex()
    {
        // With a single sound there is no other to choose.
        if (m_validSoundIndexes.Count == 0)
            return m_previousSoundIndex;
        var picked = Random.Shared.Next(m_validSoundIndexes.Count);
        var index = m_validSoundIndexes[picked];
        m_validSoundIndexes.RemoveAt(picked);
        // The previous index returns only after the draw, so it can't be picked twice running.
        // With three sounds and 1 played last, the draw is between 0 and 2; if it gives 2, the
        // list then holds 0 and 1.
        if (m_previousSoundIndex != -1)
            m_validSoundIndexes.Add(m_previousSoundIndex);
        return m_previousSoundIndex = index;
    }
}
