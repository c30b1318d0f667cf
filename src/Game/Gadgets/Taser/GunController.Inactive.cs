namespace Velorn.Game.Gadgets;

/// <summary>What other editions' tasers do: this one has no modules to look at or to exchange.</summary>
public sealed partial class GunController
{
    public void RefreshTaserModules() { }

    public void RefreshAimStabilizerAnimationState() { }
}
