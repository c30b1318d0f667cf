/*
 * Fires onAllOn once, after all existing panels have stayed lit together for LitSeconds. Panel
 * events lead to CheckAllPanels, which acts only when the joint state changes: it starts the
 * countdown, or cancels it and fires onAtLeastOneOff. The countdown ends in FinallyAllOn, where
 * eventsCalled blocks a second onAllOn but not a later onAtLeastOneOff.
 */
namespace Velorn.Game.Gadgets;

/// <summary>Solar panels that must all be lit at the same time for a moment.</summary>
public sealed partial class SolarPanelGroupController : Component
{
    private const float LitSeconds = 1.5f;

    public SolarPanel[] panels = [];
    public EventList onAllOn = new();
    public EventList onAtLeastOneOff = new();

    /// <summary>All are lit.</summary>
    public bool m_allOn;

    /// <summary>For how long, in real seconds.</summary>
    public float m_allOnDuration;

    /// <summary>Solved, for good.</summary>
    public bool eventsCalled;

    protected override void OnEnable()
    {
        foreach (var panel in Panels)
        {
            panel.onHitByLight += CheckAllPanels;
            panel.onInDarkness += CheckAllPanels;
        }
    }

    protected override void OnDisable()
    {
        foreach (var panel in Panels)
        {
            panel.onHitByLight -= CheckAllPanels;
            panel.onInDarkness -= CheckAllPanels;
        }
    }

    public void CheckAllPanels()
    {
        // All is true for an empty sequence, so an empty array would otherwise count as lit.
        if (panels.Length == 0)
            return;
        var wasOn = m_allOn;
        m_allOn = Panels.All(panel => panel.hasOnMaterials);
        // Of three panels, the third one lit starts the countdown; if two then go dark, only the
        // first fires onAtLeastOneOff.
        if (m_allOn == wasOn)
            return;
        if (m_allOn)
        {
            StartAllOnTimer();
            return;
        }
        StopRoutine(nameof(OnTimerRoutine));
        m_allOnDuration = 0;
        onAtLeastOneOff.Fire();
    }

    public void StartAllOnTimer()
    {
        m_allOnDuration = 0;
        StartRoutine(OnTimerRoutine());
    }

    public void FinallyAllOn()
    {
        StopRoutine(nameof(OnTimerRoutine));
        if (eventsCalled)
            return;
        eventsCalled = true;
        onAllOn.Fire();
    }

    private IEnumerable<SolarPanel> Panels => panels.Where(panel => panel.Exists());

    private IEnumerator<Wait> OnTimerRoutine()
    {
        while (m_allOnDuration < LitSeconds)
        {
            yield return Wait.NextFrame;
            // Frames of 0.5 seconds give 0.5, 1 and 1.5, which ends the loop.
            m_allOnDuration += Time.RealDelta;
        }
        FinallyAllOn();
    }
}
