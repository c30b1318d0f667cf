namespace Velorn.Game.Gadgets;

/// <summary>Power-core slots that count together.</summary>
public sealed class PowerCoreSlotsGroup : Component;
