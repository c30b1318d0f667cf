namespace Velorn.Game.Hud;

/// <summary>Marks the interface of a computer in the world.</summary>
public sealed class ComputerInterfaceController : Component;
