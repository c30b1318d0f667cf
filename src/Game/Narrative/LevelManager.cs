namespace Velorn.Game.Narrative;

/// <summary>The sky of a level.</summary>
public sealed class LevelManager : Component;
