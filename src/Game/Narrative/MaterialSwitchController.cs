namespace Velorn.Game.Narrative;

/// <summary>Shows one of two materials.</summary>
public sealed class MaterialSwitchController : Component;
