namespace Velorn.Game.Gadgets;

/// <summary>Solar panels that count together.</summary>
public sealed class SolarPanelGroupController : Component;
