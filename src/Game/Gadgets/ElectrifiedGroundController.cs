namespace Velorn.Game.Gadgets;

/// <summary>A floor under current.</summary>
public sealed class ElectrifiedGroundController : Component;
