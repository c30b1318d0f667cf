/*
 * Brings up health, fuel, objectives and play times through one routine, holds them, then hides
 * those with no other reason to stay. HideStats only clears m_forcingStatsDisplay, which the
 * routine's hold loop tests each frame, so the routine itself does the hiding. CancelShowStats
 * stops the routine outright and leaves the elements as they are.
 */
namespace Velorn.Game.Hud;

/// <summary>Shows health, fuel, objectives and play times together for a few seconds.</summary>
public sealed partial class InGameUIManager
{
    public AudioClip? showHUDSound;
    public AudioClip? hideHUDSound;

    /// <summary>The statistics keep these elements visible.</summary>
    public bool m_forcingStatsDisplay;

    private Routine? m_currentShowStatsRoutine;
    private bool isHidingStats;

    /// <summary>Requested again while visible, they close.</summary>
    public void ShowStats(float delay, float durationDisplay, bool showModuleManagement)
    {
        if (isHidingStats || m_currentShowStatsRoutine == null && !m_forcingStatsDisplay)
            m_currentShowStatsRoutine = StartRoutine(ShowStatsRoutine(delay, durationDisplay));
        else
            HideStats();
    }

    /// <summary>For a player who wants to read them: what is visible already stays, for as long as if it had just come.</summary>
    public void ShowStatsAnew(float duration)
    {
        // Comes first: with routine and flags cleared, ShowStats starts anew instead of taking the
        // request as a wish to close.
        CancelShowStats();
        ShowStats(0, duration, false);
    }

    public void HideStats() => m_forcingStatsDisplay = false;

    /// <summary>Releases the elements without hiding them.</summary>
    public void CancelShowStats()
    {
        m_forcingStatsDisplay = isHidingStats = false;
        StopRoutine(m_currentShowStatsRoutine);
        m_currentShowStatsRoutine = null;
    }

    public void ShowCurrentObjective(bool newState)
    {
        if (!newState)
        {
            tasks.Hide(atOnce: false);
            return;
        }
        tasks.ShowWhole(10);
        placeTask.ShowWhole(10);
    }

    private IEnumerator<Wait> ShowStatsRoutine(float delay, float duration)
    {
        m_forcingStatsDisplay = true;
        isHidingStats = false;
        // A HideTimers call still pending from ShowTimersOnly would take the play times away in
        // the middle of this display.
        CancelCalls(nameof(HideTimers));
        for (var left = delay; left > 0; left -= PlayedDelta)
            yield return Wait.NextFrame;
        // A cinematic may have begun during the delay. Nothing is shown yet, so nothing needs
        // hiding.
        if (PlayerControl.Instance is { IsInCinematic: true })
        {
            CancelShowStats();
            yield break;
        }

        m_uiAudioSource.Play(showHUDSound);
        ShowHealthBar(true, false);
        ShowFuelBar(true, 0, 0);
        ShowCurrentObjective(true);
        ShowTimers();
        // With a duration of 5 the hold lasts 5.2 seconds, unless the flag is cleared first.
        for (var left = duration + 0.2f; left > 0 && m_forcingStatsDisplay; left -= PlayedDelta)
            yield return Wait.NextFrame;

        m_uiAudioSource.Play(hideHUDSound);
        m_forcingStatsDisplay = false;
        // The bar stays while time manipulation runs or BarSeconds is above zero; without a
        // PlayerHealth it is hidden.
        if (!TimeManipulator.IsRunning && PlayerHealth.Instance is not { BarSeconds: > 0 })
            ShowHealthBar(false, false);
        // A tank at 80 of 100 keeps its bar, and so does flight.
        if (JetpackFlight.Instance is { IsFlying: false } jetpack
            && jetpack.Tank.Remaining >= jetpack.Tank.Capacity)
            ShowFuelBar(false, 0, 0);
        if (!tasks.HasNews)
            tasks.Hide(atOnce: false);
        HideTimers();

        isHidingStats = true;
        for (var left = 0.21f; left > 0; left -= PlayedDelta)
            yield return Wait.NextFrame;
        isHidingStats = false;
        m_currentShowStatsRoutine = null;
    }
}
