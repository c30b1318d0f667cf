namespace Velorn.Game.Narrative;

/// <summary>Shows one of two meshes.</summary>
public sealed class MeshSwapController : Component;
