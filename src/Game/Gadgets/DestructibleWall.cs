namespace Velorn.Game.Gadgets;

/// <summary>A wall that can be brought down.</summary>
public sealed class DestructibleWall : Component;
