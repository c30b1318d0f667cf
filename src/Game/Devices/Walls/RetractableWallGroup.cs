namespace Velorn.Game.Devices;

/// <summary>Walls that draw back together.</summary>
public sealed class RetractableWallGroup : Component;
