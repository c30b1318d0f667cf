namespace Velorn.Engine.Interface;

/// <summary>
/// The root of a page tree. Its size in units fits the window: at least <see cref="NeededWidth"/> x 1080 units are visible
/// in any window. Its object's position is the page's middle. Re-enabling it measures the window
/// again.
/// </summary>
public sealed class InterfaceRoot : Component
{
    /// <summary>Pages that need less width are scaled up in narrow windows.</summary>
    public float NeededWidth { get; set; } = Theme.PageWidth;

    public float Width { get; private set; } = Theme.PageWidth;

    public float Height { get; private set; } = Theme.PageHeight;

    /// <summary>Pixels of the window for a unit of the page.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>What shows the tree; without one it always shows.</summary>
    [field: NotCopied]
    public InterfaceCamera? Camera { get; internal set; }

    internal bool IsShown => Camera is not { IsGone: false } || Camera.IsActiveAndEnabled;

    internal int Order => Camera is { IsGone: false } camera ? camera.Order : 0;

    /// <summary>Leads from the object's own units to pixels of the window, y downwards.</summary>
    internal Matrix3x2 ToPixels => new(Scale, 0, 0, -Scale, Width * Scale / 2, Height * Scale / 2);

    /// <summary>Fits the page and all anchors to the window.</summary>
    public void Measure()
    {
        var (width, height) = World.Display.WindowSize;
        Scale = MathF.Min(width / NeededWidth, height / Theme.PageHeight);
        if (Width == width / Scale && Height == height / Scale)
            return;
        (Width, Height) = (width / Scale, height / Scale);
        foreach (var anchors in Object.GetAllInChildren<Anchors>(includeInactive: true))
            anchors.Refresh();
    }

    protected internal override void OnEnable()
    {
        World.Interface.Roots.Add(this);
        Measure();
    }

    protected internal override void OnDisable() => World.Interface.Roots.Remove(this);
}
