namespace Velorn.Game.Gadgets;

/// <summary>Glass that breaks.</summary>
public sealed class BreakableWindowController : Component;
