using System.Runtime.InteropServices;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>The parts of a picture that are to be drawn anew: a few rectangles that each hold what has changed nearby.</summary>
internal sealed class ChangedParts
{
    /// <summary>Each has its own start, so with more of them little is spared.</summary>
    private const int Most = 6;

    /// <summary>Once they are so much of the whole together, all of it is drawn.</summary>
    private const float Much = 0.6f;

    private readonly List<Rect> parts = [];

    public ReadOnlySpan<Rect> Parts => CollectionsMarshal.AsSpan(parts);

    public void Clear() => parts.Clear();

    /// <summary>Adds one, together with the one that grows least by it where that spares something or there are many.</summary>
    public void Add(Rect added)
    {
        var (nearest, least) = (-1, float.MaxValue);
        for (var i = 0; i < parts.Count; i++)
        {
            var growth = SizeOf(parts[i].Union(added)) - SizeOf(parts[i]);
            if (growth < least)
                (nearest, least) = (i, growth);
        }
        if (nearest < 0 || parts.Count < Most && least > SizeOf(added))
        {
            parts.Add(added);
            return;
        }
        var both = parts[nearest].Union(added);
        parts.RemoveAt(nearest);
        Add(both);
    }

    /// <summary>Keeps what lies within the whole.</summary>
    public void Limit(in Rect whole)
    {
        var size = 0f;
        for (var i = parts.Count - 1; i >= 0; i--)
        {
            parts[i] = parts[i].Common(whole);
            size += SizeOf(parts[i]);
            if (parts[i].IsEmpty)
                parts.RemoveAt(i);
        }
        if (size <= SizeOf(whole) * Much)
            return;
        parts.Clear();
        parts.Add(whole);
    }

    private static float SizeOf(in Rect part) => part.Width * part.Height;
}
