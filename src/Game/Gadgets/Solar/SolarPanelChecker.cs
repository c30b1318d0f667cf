namespace Velorn.Game.Gadgets;

/// <summary>What belongs to a solar panel. It only marks the object.</summary>
public sealed class SolarPanelChecker : Component;
