namespace Velorn.Engine.Interface;

/// <summary>Shows the page tree that contains it, and controls its input. While disabled, the tree is hidden.</summary>
public sealed class InterfaceCamera : Component
{
    public bool TakesMouse { get; set; } = true;
    public bool TakesTouch { get; set; } = true;
    public bool TakesController { get; set; } = true;

    /// <summary>Trees with a higher order lie over the others.</summary>
    public int Order { get; set; }

    public InterfaceRoot? Root => Object.GetInParents<InterfaceRoot>();

    /// <summary>Where a point of the screen (pixels from its bottom left corner) lies on the page, as a world position.</summary>
    public Vector3 ScreenToPage(Vector2 point)
    {
        if (Root is not { } root)
            return Object.Position;
        var fromMiddle = point / new Vector2(World.Display.Width, World.Display.Height) - new Vector2(0.5f);
        return root.Object.ToWorld(new Vector3(fromMiddle * new Vector2(root.Width, root.Height), 0));
    }

    /// <summary>Where a world position on the page shows on the screen, in pixels from its bottom left corner.</summary>
    public Vector2 PageToScreen(Vector3 position)
    {
        if (Root is not { } root)
            return Vector2.Zero;
        var local = root.Object.ToLocal(position);
        return (new Vector2(local.X / root.Width, local.Y / root.Height) + new Vector2(0.5f))
            * new Vector2(World.Display.Width, World.Display.Height);
    }

    protected internal override void OnCreate()
    {
        if (Root is { } root)
            root.Camera = this;
    }
}
