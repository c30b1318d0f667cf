namespace Velorn.Game.Gadgets;

/// <summary>Makes a panel flicker during the last seconds of the timer that ends its light.</summary>
public sealed class SolarPanelWarning : Component
{
    private const float Warned = 5, Flicker = 0.25f;

    private SolarPanel panel = null!;
    private TimerScript clock = null!;
    private bool isDimmed;
    private float left;

    public static SolarPanelWarning Add(SolarPanel panel, TimerScript clock) =>
        panel.Object.Add<SolarPanelWarning>(made => (made.panel, made.clock) = (panel, clock));

    protected override void OnFrame()
    {
        var isEnding = clock.activated && clock.currentTime <= Warned && panel.hasOnMaterials;
        left -= Time.Delta;
        if (isEnding ? left > 0 : !isDimmed)
            return;
        left = Flicker;
        isDimmed = isEnding && !isDimmed;
        // Only the look: the panel stays lit.
        if (panel.hasOnMaterials)
            panel.m_meshRenderer?.Materials = isDimmed ? panel.offMaterials : panel.onMaterials;
    }
}
