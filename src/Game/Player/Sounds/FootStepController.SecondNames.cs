/*
 * Repeats PlayFootstepSound in a routine, with a wait after each step that follows from the
 * walking pace. StartFootsteps ends a running routine first, so two don't overlap.
 */
namespace Velorn.Game.Player;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class FootStepController
{
    public float m_minimumInterval = 0.2f;
    public float m_maximumInterval = 1;
    internal Routine? m_playFootstepRoutine;

    public void StartFootsteps()
    {
        if (m_playFootstepRoutine != null)
            StopFootsteps();
        m_playFootstepRoutine = StartRoutine(PlayFootsteps());
    }

    public void StopFootsteps()
    {
        StopRoutine(m_playFootstepRoutine);
        m_playFootstepRoutine = null;
        // PlayFootstepSound turns this flag before it uses it, so the next step comes from
        // footAudioSource.
        isRightFootstep = true;
        m_currentFootstepInterval = m_baseInterval;
    }

    private IEnumerator<Wait> PlayFootsteps()
    {
        yield return Wait.Seconds(m_baseInterval);
        while (true)
        {
            PlayFootstepSound();
            yield return Wait.Seconds(GetCurrentFoostepInterval());
        }
    }

    public float GetCurrentFoostepInterval()
    {
        // Without a player, or with a walking speed of 0, the pace is 0; this also avoids a
        // division by zero.
        var pace = controlScript.Exists() && controlScript.walk.Speed > 0
            ? controlScript.walk.ReachedSpeed() / controlScript.walk.Speed
            : 0;
        return m_currentFootstepInterval = Math.Clamp(pace * m_maximumInterval, m_minimumInterval, m_maximumInterval);
    }
}
