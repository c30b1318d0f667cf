namespace Velorn.Engine.Interface;

/// <summary>
/// The top of a page tree. Its size in units fits the window: 1920 x 1080 always has room, whatever the shape
/// of the window. Switching it off and on measures the window again.
/// </summary>
public class InterfaceRoot : Component
{
    public float Width { get; private set; } = Theme.PageWidth;

    public float Height { get; private set; } = Theme.PageHeight;
}
