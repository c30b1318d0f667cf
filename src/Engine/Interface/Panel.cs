namespace Velorn.Engine.Interface;

/// <summary>
/// Groups a part of a page. Disabling it hides the content, but its components, tweens and routines
/// keep running.
/// </summary>
public sealed class Panel : Component, IHasGroupAlpha
{
    /// <summary>Multiplies the alpha of everything below. At 0 nothing there takes the pointer either.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Panels with a higher order are drawn over the others of their page, wherever they hang.</summary>
    public int Order { get; set; }

    /// <summary>Ignores clipping by its parents, for lists that open over a page.</summary>
    public bool LeavesClip { get; set; }

    /// <summary>When set, nothing shows outside this rectangle around the object's position (y upwards from its bottom left).</summary>
    public Rect? Clip { get; set; }
}
