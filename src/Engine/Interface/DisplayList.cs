using SkiaSharp;

namespace Velorn.Engine.Interface;

/// <summary>The state in which a widget was last drawn, to detect changes.</summary>
internal sealed class DrawnState
{
    /// <summary>Counts the widget's own changes.</summary>
    public int Version = 1;

    public DisplayList? List;
    public long Round;
    public int Place;
    public int DrawnVersion;
    public Matrix3x2 Matrix;
    public float Alpha;
    public Rect Clip;
    public Rect Bounds;
}

/// <summary>
/// Everything visible on one surface in drawing order, collected each frame. The comparison with the previous frame
/// gives the regions to redraw: none on a page at rest.
/// </summary>
internal sealed class DisplayList
{
    /// <summary>An area that receives pointer events, in its object's units.</summary>
    private readonly record struct Target(HitArea Area, Rect Reach, Rect Clip, InterfaceCamera? Camera);

    private readonly record struct Later(SceneObject Object, Matrix3x2 Matrix, float Alpha, Rect Clip, int Order);

    private readonly Damage damage = new();
    private readonly List<Later> later = [];
    private readonly List<Target> targets = [];
    private List<Widget> shown = [];
    private List<Widget> before = [];
    private InterfaceCamera? camera;
    private Rect surface;
    private long round;
    private int lastPlace;

    /// <summary>Read-only by convention: iterating over an interface type would allocate.</summary>
    public List<Widget> Shown => shown;

    public Damage Damage => damage;

    public Colour Background { get; set; } = Colour.Clear;

    public void Begin(float width, float height)
    {
        var whole = new Rect(0, 0, width, height);
        if (whole != surface)
        {
            surface = whole;
            damage.Add(whole);
        }
        (shown, before) = (before, shown);
        shown.Clear();
        targets.Clear();
        round++;
        lastPlace = -1;
    }

    /// <summary>Adds a page tree. The matrix leads from the units of its top object to pixels, y downwards.</summary>
    public void Add(SceneObject top, in Matrix3x2 toPixels, InterfaceCamera? by = null)
    {
        camera = by;
        Visit(top, toPixels, 1, surface, order: 0, isTop: true);
        while (later.Count > 0)
        {
            var next = 0;
            for (var i = 1; i < later.Count; i++)
            {
                if (later[i].Order < later[next].Order)
                    next = i;
            }
            var panel = later[next];
            later.RemoveAt(next);
            Visit(panel.Object, panel.Matrix, panel.Alpha, panel.Clip, panel.Order, isTop: true);
        }
    }

    public void End()
    {
        foreach (var widget in before)
        {
            if (widget.Drawn.List == this && widget.Drawn.Round != round)
            {
                damage.Add(widget.Drawn.Bounds);
                widget.Drawn.List = null;
            }
        }
        before.Clear();
    }

    /// <summary>Redraws everything, because the surface was lost.</summary>
    public void Invalidate() => damage.Add(surface);

    /// <summary>Redraws the changed regions of a surface that keeps its content.</summary>
    public void Draw(SKCanvas canvas, Painter painter)
    {
        painter.Canvas = canvas;
        foreach (var part in damage.Parts)
        {
            var region = part.Common(surface);
            if (region.IsEmpty)
                continue;
            canvas.Save();
            canvas.ResetMatrix();
            canvas.ClipRect(Painter.ToSkia(region));
            canvas.Clear(new SKColorF(Background.R, Background.G, Background.B, Background.A));
            foreach (var widget in shown)
            {
                if (widget.Drawn.Bounds.Overlaps(region))
                    Draw(canvas, painter, widget, region);
            }
            canvas.Restore();
        }
        damage.Clear();
    }

    /// <summary>The topmost area at a position, except one that is being dragged.</summary>
    public HitArea? Find(Vector2 pixel, PointerKind kind, SceneObject? except = null)
    {
        for (var i = targets.Count - 1; i >= 0; i--)
        {
            var target = targets[i];
            if (!target.Clip.Contains(pixel) || !target.Area.IsActiveAndEnabled || !Takes(target.Camera, kind)
                || except != null && target.Area.Object.IsWithin(except))
                continue;
            if (Matrix3x2.Invert(target.Area.ToPixels, out var inverse) && target.Reach.Contains(Vector2.Transform(pixel, inverse)))
                return target.Area;
        }
        return null;
    }

    /// <summary>Whether the middle of the area is visible.</summary>
    public bool Shows(HitArea area)
    {
        foreach (var target in targets)
        {
            if (target.Area == area)
                return target.Clip.Contains(Vector2.Transform(target.Reach.Centre, area.ToPixels));
        }
        return false;
    }

    private static bool Takes(InterfaceCamera? camera, PointerKind kind) => camera == null || kind switch
    {
        PointerKind.Mouse => camera.TakesMouse,
        PointerKind.Touch => camera.TakesTouch,
        _ => true,
    };

    private static void Draw(SKCanvas canvas, Painter painter, Widget widget, Rect region)
    {
        var drawn = widget.Drawn;
        var isClipped = drawn.Clip.Common(region) != region;
        if (isClipped)
        {
            canvas.Save();
            canvas.ResetMatrix();
            canvas.ClipRect(Painter.ToSkia(drawn.Clip));
        }
        var m = drawn.Matrix;
        canvas.SetMatrix(new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1));
        painter.Alpha = drawn.Alpha;
        try
        {
            widget.Draw(painter);
        }
        catch (Exception error)
        {
            Log.ErrorAt($"{widget.Path} while drawing", error);
        }
        if (isClipped)
            canvas.Restore();
    }

    private void Visit(SceneObject visited, in Matrix3x2 matrix, float alpha, Rect clip, int order, bool isTop)
    {
        var components = visited.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not Panel panel)
                continue;
            if (!panel.Enabled || panel.Alpha <= 0)
                return;
            if (panel.Order > order)
            {
                later.Add(new Later(visited, matrix, alpha, panel.LeavesClip ? surface : clip, panel.Order));
                return;
            }
            alpha *= MathF.Min(panel.Alpha, 1);
            if (panel.Clip is { } own)
                clip = clip.Common(ToPixels(own, matrix));
        }
        Widget? widget = null;
        HitArea? area = null;
        for (var i = 0; i < components.Count; i++)
        {
            switch (components[i])
            {
                case Widget found:
                    widget ??= found;
                    // Areas draw nothing, and one as large as the page would have all of it laid over each picture.
                    if (found.Enabled && found is not Area)
                        Show(found, matrix, alpha, clip);
                    break;
                case HitArea found:
                    if (found.Enabled)
                        area ??= found;
                    break;
                case InterfaceRoot or WorldPage when !isTop:
                    return;
            }
        }
        if (area != null && area.Reach(widget) is { IsEmpty: false } reach)
        {
            area.ToPixels = matrix;
            if (ToPixels(reach, matrix).Overlaps(clip))
                targets.Add(new Target(area, reach, clip, camera));
        }
        var children = visited.Children;
        for (var i = 0; i < children.Count; i++)
        {
            var child = children[i];
            if (child.ActiveInHierarchy)
                Visit(child, LocalMatrix(child) * matrix, alpha, clip, order, isTop: false);
        }
    }

    private void Show(Widget widget, in Matrix3x2 matrix, float alpha, Rect clip)
    {
        var size = widget.Size;
        var drawn = widget.Drawn;
        widget.Prepare();
        // From the widget's top left corner, y downwards, to its object's position, y upwards.
        var placed = new Matrix3x2(1, 0, 0, -1, -size.X * widget.Pivot.X, size.Y * (1 - widget.Pivot.Y)) * matrix;
        var isNew = drawn.List != this || drawn.Round != round - 1;
        if (isNew || drawn.DrawnVersion != drawn.Version || drawn.Matrix != placed || drawn.Alpha != alpha || drawn.Clip != clip)
        {
            var bounds = ToPixels(widget.Extent, placed).Grown(1).Common(clip);
            if (!isNew)
                damage.Add(drawn.Bounds);
            damage.Add(bounds);
            drawn.List = this;
            drawn.DrawnVersion = drawn.Version;
            drawn.Matrix = placed;
            drawn.Alpha = alpha;
            drawn.Clip = clip;
            drawn.Bounds = bounds;
        }
        else if (drawn.Place < lastPlace)
        {
            // The drawing order has changed.
            damage.Add(drawn.Bounds);
        }
        else
        {
            lastPlace = drawn.Place;
        }
        drawn.Round = round;
        drawn.Place = shown.Count;
        shown.Add(widget);
    }

    private static Matrix3x2 LocalMatrix(SceneObject child)
    {
        var position = child.LocalPosition;
        var scale = child.LocalScale;
        var rotation = child.LocalRotation;
        if (rotation.IsIdentity)
            return new Matrix3x2(scale.X, 0, 0, scale.Y, position.X, position.Y);
        var right = Vector3.Transform(new Vector3(scale.X, 0, 0), rotation);
        var up = Vector3.Transform(new Vector3(0, scale.Y, 0), rotation);
        return new Matrix3x2(right.X, right.Y, up.X, up.Y, position.X, position.Y);
    }

    private static Rect ToPixels(in Rect area, in Matrix3x2 matrix)
    {
        var corner = Vector2.Transform(new Vector2(area.X, area.Y), matrix);
        var x = new Vector2(matrix.M11, matrix.M12) * area.Width;
        var y = new Vector2(matrix.M21, matrix.M22) * area.Height;
        var least = corner + Vector2.Min(x, Vector2.Zero) + Vector2.Min(y, Vector2.Zero);
        var most = corner + Vector2.Max(x, Vector2.Zero) + Vector2.Max(y, Vector2.Zero);
        return new Rect(least.X, least.Y, most.X - least.X, most.Y - least.Y);
    }
}
