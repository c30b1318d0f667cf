namespace Velorn.Game.Gadgets;

/// <summary>A slot for a power core or a tablet.</summary>
public sealed class PowerCoreController : Component;
