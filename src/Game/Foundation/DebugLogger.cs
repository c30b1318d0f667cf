namespace Velorn.Game.Foundation;

/// <summary>Marks an object for developers.</summary>
public sealed class DebugLogger : Component;
