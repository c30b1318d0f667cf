namespace Velorn.Game.Hud;

/// <summary>
/// Displays of upgrades that this edition never gives: backpacks, hover, sprint, scope and the like. The player asks
/// for them all the same.
/// </summary>
public sealed partial class InGameUIManager
{
    public void UpdateHealthPackCounter() { }

    public void PlayHealthpackAnimation() { }

    public void OnHeal() { }

    public void UpdateTaserRechargeCounter() { }

    public bool TaserClipsDisplayed() => false;

    public void ShowTaserClips(float duration, bool updateValueNow) { }

    public void HideTaserClips() { }

    public void HideModuleManagement() { }

    public void ShowSprintFeedback(bool state) { }

    public void SetSprintFeedbackColor(bool useSprintingColor) { }

    public void ShowStabilizing(bool state) { }

    public void ShowHoverGauge() { }

    public void HideHoverGauge() { }

    public void HideHoverGauge(bool instant) { }

    public void ShowHoverFeedback() { }
}
