/*
 * Holds what is displayed of health, fuel, hover and speed as flags, which callers switch through
 * the Show and Hide methods; nothing is drawn here. Hiding the health bar is the guarded case:
 * ShowHealthBar asks MayHideHealthBar about the player's state first.
 */
namespace Velorn.Game.Hud;

/// <summary>Health, fuel and the counters beside them.</summary>
public sealed partial class InGameUIManager
{
    public bool healthBarDisplayed;
    public bool fuelBarDisplayed;

    /// <summary>The statistics are held on the screen.</summary>
    public bool m_forcingStatsDisplay;

    public bool HoverGaugeDisplayed { get; private set; }

    public bool SpeedDisplayed { get; private set; }

    private bool taserClipsDisplayed;

    /// <summary>Unless forced, the bar stays while health is low.</summary>
    public void ShowHealthBar(bool showHealthBar, bool force) =>
        healthBarDisplayed = showHealthBar || (!force && healthBarDisplayed && !MayHideHealthBar());

    /// <summary>
    /// Asked only when a displayed bar is to go without force. With no player, in a mini-game or in
    /// a kinematic it may go; otherwise health must not be below the threshold and the player must
    /// not be swimming, so a healthy swimmer keeps the bar.
    /// </summary>
    private static bool MayHideHealthBar() => Controls.Instance is not { } player
        || player.inMiniGame || player.inKinematic || (!player.HealthBelowThreshold() && !Controls.IsSwimming());

    public void UpdateHealthPackCounter() { }

    public void UpdateTaserRechargeCounter() { }

    public bool TaserClipsDisplayed() => taserClipsDisplayed;

    public void HideTaserClips() => taserClipsDisplayed = false;

    public void PlayHealthpackAnimation() { }

    public void OnHeal() { }

    public void ShowTaserClips(float duration, bool updateValueNow) { }

    public void HideModuleManagement() { }

    public void ShowSprintFeedback(bool state) { }

    public void ShowStabilizing(bool state) { }

    public void ShowFuelBar(bool showFuelBar, float delay, float duration) => fuelBarDisplayed = showFuelBar;

    /// <summary>
    /// Reads the wish at the moment of the call, so this can also turn the gauge off; a later
    /// change of the wish needs another call.
    /// </summary>
    public void ShowHoverGauge() => HoverGaugeDisplayed = Controls.userDesiredHover;

    public void HideHoverGauge() => HideHoverGauge(false);

    public void HideHoverGauge(bool instant) => HoverGaugeDisplayed = false;

    public void ShowHoverFeedback() { }

    public void SetSprintFeedbackColor(bool sprinting) { }

    public void ShowSpeed(bool state) => SpeedDisplayed = state;

    public void SetSpeed(Vector3 velocity) { }

    public void ShowStats(float delay, float durationDisplay, bool showModuleManagement) { }

    public void CancelShowStats() { }
}
