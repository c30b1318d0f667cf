namespace Velorn.Game.Gadgets;

/// <summary>Generators that count together.</summary>
public sealed class GeneratorGroupController : Component;
