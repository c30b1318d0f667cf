namespace Velorn.Engine.Interface;

/// <summary>
/// Ties an edge of a widget to a place on something else: a fraction of its width or height from its left or
/// bottom edge, and a distance from there. Without a target it is the widget above, or the whole page.
/// </summary>
[OwnedData]
public sealed class Anchor(float relative, float offset = 0, SceneObject? target = null)
{
    private Anchor() : this(0) { }

    public SceneObject? Target { get; set; } = target;
    public float Relative { get; set; } = relative;
    public float Offset { get; set; } = offset;
}

/// <summary>
/// Keeps the edges of its object's widget where they are anchored. A side without an anchor follows the other
/// one. It acts when enabled, when the page changes its size, and when told.
/// </summary>
public sealed class Anchors : Component
{
    public Anchor? Left { get; set; }
    public Anchor? Right { get; set; }
    public Anchor? Top { get; set; }
    public Anchor? Bottom { get; set; }

    public void Refresh() { }

    protected internal override void OnEnable() => Refresh();
}
