namespace Velorn.Game.Gadgets;

/// <summary>A panel that wants light.</summary>
public sealed class SolarPanel : Component;
