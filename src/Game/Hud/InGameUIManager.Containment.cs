/*
 * Keeps the state of the warning as two independent values, its visibility and the remaining time:
 * hiding the warning leaves the last time standing until the next update.
 */
namespace Velorn.Game.Hud;

/// <summary>The warning for a player who leaves the allowed area.</summary>
public sealed partial class InGameUIManager
{
    public bool ContainmentWarningDisplayed { get; private set; }

    public int ContainmentTime { get; private set; }

    public void ShowContainmentWarning(ContainmentBox box) => ContainmentWarningDisplayed = true;

    public void UpdateContainmentTime(int newRemainingTime, bool isFirstUpdate) => ContainmentTime = newRemainingTime;

    public void ContainmentCancelled() { }

    public void HideContainmentWarning() => ContainmentWarningDisplayed = false;
}
