namespace Velorn.Engine.Rendering;

/// <summary>Marks a passage that can hide the rooms behind it. The renderer does not use it at present.</summary>
public sealed class OcclusionPortal : Component
{
    public bool IsOpen { get; set; }
}
