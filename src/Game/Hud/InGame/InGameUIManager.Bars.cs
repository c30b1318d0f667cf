namespace Velorn.Game.Hud;

/// <summary>The bars for health, jetpack fuel and hovering, shown only when needed.</summary>
public sealed partial class InGameUIManager
{
    private static readonly Vector3 flat = new(1, 0, 1);

    public bool healthBarDisplayed;
    public bool fuelBarDisplayed;

    /// <summary>Its height is animated when it opens and closes.</summary>
    public SceneObject healthObject = null!;
    public ProgressBar healthSlider = null!;
    public Sprite healthSign = null!;
    public Sprite healthGround = null!;
    public SceneObject fuelObject = null!;
    public Sprite fuelGround = null!;
    public ProgressBar fuelSlider = null!;
    public SceneObject hoverGaugeObj = null!;
    public Sprite hoverGround = null!;
    public ProgressBar hoverGaugeSlider = null!;

    private Routine? m_currentShowFuelBarRoutine;
    private Routine? m_currentHideFuelBarRoutine;

    /// <summary>Real time, but 0 while the game is paused.</summary>
    private float PlayedDelta => PlayerControl.Instance is { IsPaused: true } ? 0 : Time.RealDelta;

    public static bool EnoughHealthForHS() => PlayerHealth.Instance is not { } health || health.Whole > health.Low;

    /// <summary>Low health and the statistics keep the bar visible, unless forced.</summary>
    public void ShowHealthBar(bool showHealthBar, bool force)
    {
        if (showHealthBar)
        {
            if (!healthBarDisplayed)
                Open(healthObject);
            healthBarDisplayed = true;
        }
        else if (force || healthBarDisplayed && MayHideHealthBar())
        {
            healthBarDisplayed = false;
            Close(healthObject).Then(HealthBarIsClosed);
        }
    }

    public void ShowFuelBar(bool showFuelBar, float delay, float duration)
    {
        if (Controls.Instance is not { } player)
            return;
        if (showFuelBar && !player.control.IsWatching && !Session.IsChangingLevel)
        {
            if (!player.belongings.HasJetPack)
                return;
            StopRoutine(m_currentHideFuelBarRoutine);
            if (fuelBarDisplayed)
                return;
            StopRoutine(m_currentShowFuelBarRoutine);
            m_currentShowFuelBarRoutine = StartRoutine(ShowFuelBarRoutine(delay));
            if (duration > 0)
                m_currentHideFuelBarRoutine = StartRoutine(HideFuelBarRoutine(duration));
        }
        else if (fuelBarDisplayed && (!m_forcingStatsDisplay || player.control.IsInMiniGame || player.control.IsWatching))
        {
            StopRoutine(m_currentShowFuelBarRoutine);
            StopRoutine(m_currentHideFuelBarRoutine);
            m_currentHideFuelBarRoutine = StartRoutine(HideFuelBarRoutine(delay));
        }
    }

    /// <summary>Only for whoever wants to hover.</summary>
    public void ShowHoverGauge()
    {
        CancelCalls(nameof(HideHoverGauge));
        if (Controls.Instance.Exists() && Skills.Present.WantsHover)
            Open(hoverGaugeObj);
    }

    public void HideHoverGauge() => Close(hoverGaugeObj).Then(() => hoverGaugeObj.SetActive(false));

    /// <summary>Hides them at once, without an animation.</summary>
    public void ResetBars()
    {
        StopRoutine(m_currentShowFuelBarRoutine);
        StopRoutine(m_currentHideFuelBarRoutine);
        healthBarDisplayed = fuelBarDisplayed = false;
        healthObject.Disappear(0);
        fuelObject.Disappear(0);
        hoverGaugeObj.Disappear(0);
    }

    private void StepBars()
    {
        if (Controls.Instance is not { } player)
            return;
        if (healthObject.Active)
        {
            healthGround.Colour = HudTemplate.BarGround(whitePlace.Exists());
            healthSlider.Value = player.health.Shown / player.health.Full;
            healthSign.Colour = healthSlider.Foreground!.Colour = player.health.IsLow() ? Theme.Vermilion : Theme.Bone;
        }
        if (hoverGaugeObj.Active)
            hoverGaugeSlider.Value = player.hover.Left;
        if (!fuelBarDisplayed)
            return;
        fuelSlider.Value = Controls.GetJetpackFuelSliderValue();
        var colour = player.jetpack.Tank.IsLow ? Theme.Vermilion : Theme.Cyan;
        fuelSlider.Foreground!.Colour = colour.WithAlpha(player.jetpack.IsThrusting ? 1 : 0.75f);
    }

    private bool MayHideHealthBar() => PlayerControl.Instance is not { } control || control.IsInMiniGame || control.IsInCinematic
        || !m_forcingStatsDisplay && EnoughHealthForHS();

    /// <summary>With low health, a bar that was hidden by force comes back.</summary>
    private void HealthBarIsClosed()
    {
        healthObject.SetActive(false);
        if (PlayerHealth.Instance is not { } health || !health.MustShowBar() || World.Scenes.Active.Index < FirstLevelScene
            || Session.IsChangingLevel || Session.IsLeaving)
            return;
        health.ShowBar(true);
        health.KeepBar();
    }

    private IEnumerator<Wait> ShowFuelBarRoutine(float delay)
    {
        for (var left = delay; left > 0; left -= PlayedDelta)
            yield return Wait.NextFrame;
        fuelBarDisplayed = true;
        Open(fuelObject);
    }

    private IEnumerator<Wait> HideFuelBarRoutine(float delay)
    {
        for (var left = delay; left > 0; left -= PlayedDelta)
            yield return Wait.NextFrame;
        fuelBarDisplayed = false;
        Close(fuelObject).Then(() => fuelObject.SetActive(false));
    }

    private static void Open(SceneObject bar)
    {
        if (!bar.Active)
            bar.LocalScale = flat;
        bar.SetActive(true);
        bar.TweenScale(Vector3.One, Theme.Moment).Eased(Ease.Out);
    }

    private static ScaleTween Close(SceneObject bar) => bar.TweenScale(flat, Theme.Moment);
}
