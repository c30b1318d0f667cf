namespace Velorn.Game.Gadgets;

/// <summary>A taser clip to pick up.</summary>
public sealed class Ammo : Component;
