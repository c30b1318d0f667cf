namespace Velorn.Engine.Interface;

/// <summary>
/// Shows the page tree it stands in, and decides which input reaches it. While it is disabled the tree is neither
/// seen nor touched.
/// </summary>
public sealed class InterfaceCamera : Component
{
    public bool TakesMouse { get; set; } = true;
    public bool TakesTouch { get; set; } = true;
    public bool TakesController { get; set; } = true;

    /// <summary>Trees with a higher order lie over the others.</summary>
    public int Order { get; set; }
}
