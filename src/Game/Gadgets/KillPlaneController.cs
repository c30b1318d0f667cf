namespace Velorn.Game.Gadgets;

/// <summary>Marks a surface that kills.</summary>
public sealed class KillPlaneController : Component;
