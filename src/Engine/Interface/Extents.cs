namespace Velorn.Engine.Interface;

/// <summary>Computes the size of a tree of widgets.</summary>
internal static class Extents
{
    /// <summary>Around all active widgets at and below an object, in the units of another one above it (y upwards).</summary>
    public static Rect Of(SceneObject top, SceneObject inUnitsOf)
    {
        Rect? found = null;
        Add(top, inUnitsOf, ref found);
        return found ?? default;
    }

    private static void Add(SceneObject at, SceneObject inUnitsOf, ref Rect? found)
    {
        if (at.Get<Widget>() is { Enabled: true } widget)
        {
            var corner = -widget.Size * widget.Pivot;
            var a = inUnitsOf.ToLocal(at.ToWorld(new Vector3(corner, 0)));
            var b = inUnitsOf.ToLocal(at.ToWorld(new Vector3(corner + widget.Size, 0)));
            var area = new Rect(MathF.Min(a.X, b.X), MathF.Min(a.Y, b.Y), MathF.Abs(a.X - b.X), MathF.Abs(a.Y - b.Y));
            found = found?.Union(area) ?? area;
        }
        foreach (var child in at.Children)
        {
            if (child.Active)
                Add(child, inUnitsOf, ref found);
        }
    }
}
