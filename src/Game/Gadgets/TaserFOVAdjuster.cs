namespace Velorn.Game.Gadgets;

/// <summary>Fits the taser's model to the field of view.</summary>
public sealed class TaserFOVAdjuster : Component
{
    public void RefreshNow() => Controls.RefreshScopeZoomValuesBasedOnFOV();
}
