namespace Velorn.Engine.Rendering;

/// <summary>A gate between rooms that hides what lies behind it while it is shut. Drawing needs no such help yet.</summary>
public sealed class OcclusionPortal : Component
{
    public bool IsOpen { get; set; }
}
