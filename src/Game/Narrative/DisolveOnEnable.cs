namespace Velorn.Game.Narrative;

/// <summary>Marks an object that dissolves in.</summary>
public sealed class DisolveOnEnable : Component;
