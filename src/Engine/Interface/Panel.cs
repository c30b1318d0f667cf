using Velorn.Engine.Animation;

namespace Velorn.Engine.Interface;

/// <summary>
/// Holds a part of a page together. Disabling it hides what is in it, while everything there goes on: its
/// components, tweens and routines.
/// </summary>
public sealed class Panel : Component, IHasGroupAlpha
{
    /// <summary>Multiplies the alpha of everything below. At 0 nothing there takes the pointer either.</summary>
    public float Alpha { get; set; } = 1;

    /// <summary>Panels with a higher order are drawn over the others of their page, wherever they hang.</summary>
    public int Order { get; set; }

    /// <summary>Shows whole with its higher order, though what it hangs in is cut off: for lists that open over a page.</summary>
    public bool LeavesClip { get; set; }

    /// <summary>When set, nothing shows outside this rectangle around the object's position (y upwards from its bottom left).</summary>
    public Rect? Clip { get; set; }
}
