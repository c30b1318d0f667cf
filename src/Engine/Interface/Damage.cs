using System.Runtime.InteropServices;

namespace Velorn.Engine.Interface;

/// <summary>The regions of a surface that must be redrawn, in whole pixels.</summary>
internal sealed class Damage
{
    private const int MostParts = 40;

    private readonly List<Rect> parts = [];

    /// <summary>Whether no two parts may overlap.</summary>
    public bool KeepsApart { get; init; }

    public ReadOnlySpan<Rect> Parts => CollectionsMarshal.AsSpan(parts);

    public bool IsEmpty => parts.Count == 0;

    public void Clear() => parts.Clear();

    public void Add(Rect area)
    {
        if (area.IsEmpty)
            return;
        var (left, top) = (MathF.Floor(area.X), MathF.Floor(area.Y));
        area = new Rect(left, top, MathF.Ceiling(area.Right) - left, MathF.Ceiling(area.Bottom) - top);
        // Merge two regions if that adds little area.
        for (var i = 0; i < parts.Count; i++)
        {
            var union = parts[i].Union(area);
            if (parts.Count < MostParts && !(KeepsApart && parts[i].Overlaps(area)) && Size(union) > 1.2f * (Size(parts[i]) + Size(area)))
                continue;
            if (union == parts[i])
                return;
            parts.RemoveAt(i);
            area = union;
            i = -1;
        }
        parts.Add(area);
    }

    private static float Size(in Rect area) => area.Width * area.Height;
}
