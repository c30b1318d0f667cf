namespace Velorn.Game.Hud;

/// <summary>The dark bands above and below a cinematic.</summary>
public sealed partial class InGameUIManager
{
    public bool KineBandsDisplayed { get; private set; }

    /// <param name="canSkip">The bands say how to skip the cinematic.</param>
    public void ShowKineBands(bool canSkip) => KineBandsDisplayed = true;

    public void RemoveKineBands() => KineBandsDisplayed = false;
}
