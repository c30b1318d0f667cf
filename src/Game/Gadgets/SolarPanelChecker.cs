namespace Velorn.Game.Gadgets;

/// <summary>Tests whether a solar panel has its light.</summary>
public sealed class SolarPanelChecker : Component;
