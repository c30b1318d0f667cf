namespace Velorn.Engine.Interface;

/// <summary>
/// Attaches an edge of a widget to a position on another widget: a fraction of its width or height from its left or
/// bottom edge, plus a distance. Without a target, that is the parent widget or the whole page.
/// </summary>
public sealed class Anchor(float relative, float offset = 0, SceneObject? target = null)
{
    public SceneObject? Target { get; set; } = target;
    public float Relative { get; set; } = relative;
    public float Offset { get; set; } = offset;
}

/// <summary>
/// Keeps its object's widget at its anchors. A side without an anchor is placed by the widget's
/// size. Updated when enabled, when the page's size changes, and on request.
/// </summary>
public sealed class Anchors : Component
{
    /// <summary>The page's size at the last update.</summary>
    [NotCopied] private Vector2 placedOn;

    public Anchor? Left { get; set; }
    public Anchor? Right { get; set; }
    public Anchor? Top { get; set; }
    public Anchor? Bottom { get; set; }

    /// <summary>Where its sides come closer to each other, it reaches beyond its right anchor.</summary>
    public float LeastWidth { get; set; }

    public void Refresh()
    {
        if (Get<Widget>() is not { } widget)
            return;
        placedOn = PageSize;
        // Update the targets' own anchors first.
        foreach (var anchor in (ReadOnlySpan<Anchor?>)[Left, Right, Top, Bottom])
        {
            if (anchor?.Target?.Get<Anchors>() is { } other && other.placedOn != placedOn)
                other.Refresh();
        }
        var (x, width) = Place(Left, Right, widget.Width, widget.Pivot.X, Object.LocalPosition.X, isUpright: false);
        var (y, height) = Place(Bottom, Top, widget.Height, widget.Pivot.Y, Object.LocalPosition.Y, isUpright: true);
        widget.Size = new Vector2(width, height);
        Object.LocalPosition = Object.LocalPosition with { X = x, Y = y };
    }

    protected internal override void OnEnable() => Refresh();

    private Vector2 PageSize => Object.GetInParents<InterfaceRoot>() is { } root ? new(root.Width, root.Height) : Vector2.One;

    private (float Position, float Size) Place(
        Anchor? low, Anchor? high, float size, float pivot, float position, bool isUpright)
    {
        if (low != null && high != null)
        {
            var from = Edge(low, isUpright);
            size = MathF.Max(isUpright ? 0 : LeastWidth, Edge(high, isUpright) - from);
            return (from + size * pivot, size);
        }
        if (low != null)
            return (Edge(low, isUpright) + size * pivot, size);
        return high != null ? (Edge(high, isUpright) - size * (1 - pivot), size) : (position, size);
    }

    /// <summary>Where an anchor is, in the units of the object above.</summary>
    private float Edge(Anchor anchor, bool isUpright)
    {
        var target = anchor.Target ?? Object.Parent;
        while (target != null && target.Get<Widget>() == null && target.Get<InterfaceRoot>() == null && anchor.Target == null)
            target = target.Parent;
        if (!target.Exists())
            return anchor.Offset;
        var (size, pivot) = target.Get<Widget>() is { } widget ? (widget.Size, widget.Pivot)
            : target.Get<InterfaceRoot>() is { } root ? (new Vector2(root.Width, root.Height), new Vector2(0.5f))
            : default;
        var point = -size * pivot + size * anchor.Relative;
        var place = target.ToWorld(new Vector3(point, 0));
        if (Object.Parent is { } parent)
            place = parent.ToLocal(place);
        return (isUpright ? place.Y : place.X) + anchor.Offset;
    }
}
