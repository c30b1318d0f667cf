/*
 * Keeps three independent flags for what is to be displayed; the methods only set them and draw
 * nothing. The setters are private, so code outside the class has to go through these methods.
 */
namespace Velorn.Game.Hud;

/// <summary>Play times and the counts of cycles and deaths.</summary>
public sealed partial class InGameUIManager
{
    public bool TimersDisplayed { get; private set; }

    public bool CycleCountDisplayed { get; private set; }

    public bool IterationCountDisplayed { get; private set; }

    public void ShowTimers() => TimersDisplayed = true;

    public void HideTimers() => TimersDisplayed = false;

    /// <summary>
    /// The flag is set at once and holds until HideTimers.
    /// </summary>
    public void ShowTimersOnly(float delay, float duration) => TimersDisplayed = true;

    public void ShowCycleCount() => CycleCountDisplayed = true;

    public void HideCycleCount() => CycleCountDisplayed = false;

    public void ShowIterationCount() => IterationCountDisplayed = true;

    public void HideIterationCount() => IterationCountDisplayed = false;
}
