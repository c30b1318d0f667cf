namespace Velorn.Engine.Interface;

public enum NavigationConstraint
{
    /// <summary>Where no neighbour is given, the nearest one in that direction is taken.</summary>
    None,
    Vertical,
    Horizontal,
    /// <summary>Only the neighbours that are given.</summary>
    Explicit,
}

/// <summary>Where arrows, stick and d-pad lead from here. Hidden neighbours are passed over.</summary>
public sealed class KeyNavigation : Component
{
    public SceneObject? Up { get; set; }
    public SceneObject? Down { get; set; }
    public SceneObject? Left { get; set; }
    public SceneObject? Right { get; set; }

    /// <summary>Where a click leads.</summary>
    public SceneObject? OnClickGoTo { get; set; }

    public NavigationConstraint Constraint { get; set; }

    /// <summary>Hovered when the page appears and keys or a gamepad are in use.</summary>
    public bool StartsHovered { get; set; }
}
