/*
 * Sets its object active or inactive by Seasons.IsHalloween when enabled, at the start, and
 * whenever RefreshHalloweenState is called.
 */
namespace Velorn.Game.Gadgets;

/// <summary>Only active during Halloween.</summary>
public sealed class EnableOnHalloweenOnly : Component
{
    protected override void OnEnable() => RefreshHalloweenState();

    protected override void OnStart() => RefreshHalloweenState();

    public void RefreshHalloweenState() => Object.SetActive(Seasons.IsHalloween);
}
