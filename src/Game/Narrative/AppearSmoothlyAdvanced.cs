namespace Velorn.Game.Narrative;

/// <summary>Grows in when activated.</summary>
public sealed class AppearSmoothlyAdvanced : Component;
