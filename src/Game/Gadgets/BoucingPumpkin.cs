namespace Velorn.Game.Gadgets;

/// <summary>A taser target of the Halloween level.</summary>
public sealed class BoucingPumpkin : Component;
