using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// A small depth buffer, drawn by the processor, for occlusion culling. It is conservative: a pixel only hides what is
/// behind all of its neighbours too.
/// </summary>
internal sealed class DepthSketch
{
    private const int Width = 256;
    private const int Height = 144;

    /// <summary>Nothing nearer than this hides or is hidden, in metres.</summary>
    private const float Nearest = 0.06f;

    /// <summary>Tolerance for things directly on a wall.</summary>
    private const float Slack = 1.002f;

    // Stores 1 / distance, which is linear on the picture; 0 is infinitely far.
    private readonly float[] drawn = new float[Width * Height];
    private readonly float[] nearness = new float[Width * Height];
    private readonly float[] rowFurthest = new float[Width * Height];

    private Vector4[] corners = new Vector4[512];
    private Matrix4x4 toPicture;

    public void Begin(in Matrix4x4 toPicture)
    {
        this.toPicture = toPicture;
        Array.Clear(drawn);
    }

    /// <summary>Draws a solid thing's front faces.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Add(Mesh mesh, in Matrix4x4 place)
    {
        var shape = HidingShape.Of(mesh);
        var places = shape.Corners;
        if (corners.Length < places.Length)
            corners = new Vector4[places.Length];
        var whole = place * toPicture;
        for (var i = 0; i < places.Length; i++)
            corners[i] = Vector4.Transform(places[i], whole);
        var triangles = shape.Triangles;
        for (var i = 0; i < triangles.Length; i += 3)
            AddTriangle(corners[triangles[i]], corners[triangles[i + 1]], corners[triangles[i + 2]]);
    }

    /// <summary>Call after the last <see cref="Add"/>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Finish()
    {
        // The furthest of each pixel and its eight neighbours, first along the rows, then across them.
        for (var y = 0; y < Height; y++)
        {
            var row = drawn.AsSpan(y * Width, Width);
            var least = rowFurthest.AsSpan(y * Width, Width);
            Least(row[..^2], row[1..^1], row[2..], least[1..^1]);
            (least[0], least[^1]) = (MathF.Min(row[0], row[1]), MathF.Min(row[^1], row[^2]));
        }
        for (var y = 0; y < Height; y++)
        {
            Least(rowFurthest.AsSpan(Math.Max(y - 1, 0) * Width, Width), rowFurthest.AsSpan(y * Width, Width),
                rowFurthest.AsSpan(Math.Min(y + 1, Height - 1) * Width, Width), nearness.AsSpan(y * Width, Width));
        }
    }

    /// <summary>The least of three rows at each place.</summary>
    private static void Least(ReadOnlySpan<float> a, ReadOnlySpan<float> b, ReadOnlySpan<float> c, Span<float> least)
    {
        var i = 0;
        for (; i <= least.Length - Vector<float>.Count; i += Vector<float>.Count)
            Vector.Min(new Vector<float>(a[i..]), Vector.Min(new Vector<float>(b[i..]), new Vector<float>(c[i..]))).CopyTo(least[i..]);
        for (; i < least.Length; i++)
            least[i] = MathF.Min(a[i], MathF.Min(b[i], c[i]));
    }

    /// <summary>Whether all of a box lies behind what was drawn.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public bool Hides(in Bounds bounds)
    {
        float left = float.MaxValue, right = float.MinValue, bottom = float.MaxValue, top = float.MinValue, nearest = 0;
        var (first, size) = (Vector4.Transform(bounds.Min, toPicture), bounds.Size);
        Vector4 wide = toPicture.X * size.X, high = toPicture.Y * size.Y, deep = toPicture.Z * size.Z;
        for (var i = 0; i < 8; i++)
        {
            var corner = first + wide * (i & 1) + high * (i >> 1 & 1) + deep * (i >> 2);
            if (corner.W < Nearest)
                return false;
            var near = 1 / corner.W;
            var (x, y) = OnPicture(corner, near);
            (left, right) = (float.MinNative(left, x), float.MaxNative(right, x));
            (bottom, top) = (float.MinNative(bottom, y), float.MaxNative(top, y));
            nearest = float.MaxNative(nearest, near);
        }
        nearest *= Slack;
        int firstX = Math.Clamp((int)left, 0, Width - 1), lastX = Math.Clamp((int)right, 0, Width - 1);
        int firstY = Math.Clamp((int)bottom, 0, Height - 1), lastY = Math.Clamp((int)top, 0, Height - 1);
        for (var y = firstY; y <= lastY; y++)
        {
            foreach (var wall in nearness.AsSpan(y * Width + firstX, lastX - firstX + 1))
            {
                if (wall <= nearest)
                    return false;
            }
        }
        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static (float X, float Y) OnPicture(in Vector4 corner, float near) =>
        ((corner.X * near + 1) * (Width / 2f), (corner.Y * near + 1) * (Height / 2f));

    private void AddTriangle(in Vector4 a, in Vector4 b, in Vector4 c)
    {
        if (a.W >= Nearest && b.W >= Nearest && c.W >= Nearest)
        {
            Fill([a, b, c]);
            return;
        }
        if (a.W < Nearest && b.W < Nearest && c.W < Nearest)
            return;
        // Clips triangles at the near plane.
        Span<Vector4> whole = [a, b, c], cut = stackalloc Vector4[4];
        var count = 0;
        for (var i = 0; i < 3; i++)
        {
            Vector4 from = whole[i], to = whole[(i + 1) % 3];
            if (from.W >= Nearest)
                cut[count++] = from;
            if (from.W >= Nearest != to.W >= Nearest)
                cut[count++] = Vector4.Lerp(from, to, (Nearest - from.W) / (to.W - from.W));
        }
        Fill(cut[..count]);
    }

    /// <summary>Fills a piece with straight edges, if it is seen from its front.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Fill(ReadOnlySpan<Vector4> piece)
    {
        Span<Vector3> points = stackalloc Vector3[4];
        float bottom = float.MaxValue, top = float.MinValue;
        for (var i = 0; i < piece.Length; i++)
        {
            var near = 1 / piece[i].W;
            var (x, y) = OnPicture(piece[i], near);
            points[i] = new Vector3(x, y, near);
            (bottom, top) = (MathF.Min(bottom, y), MathF.Max(top, y));
        }
        // How nearness changes to the right and upwards. Where a corner was cut off, the first three points may lie in a line.
        var first = points[0];
        Vector3 ab = points[1] - first, ac = points[2] - first;
        var area = ab.X * ac.Y - ab.Y * ac.X;
        if (piece.Length == 4 && MathF.Abs(area) < 1e-2f)
        {
            (ab, ac) = (ac, points[3] - first);
            area = ab.X * ac.Y - ab.Y * ac.X;
        }
        // Corners run clockwise as seen from outside, and y grows upwards here.
        if (area >= -1e-3f)
            return;
        var right = (ab.Z * ac.Y - ac.Z * ab.Y) / area;
        var up = (ac.Z * ab.X - ab.Z * ac.X) / area;
        var firstY = Math.Max((int)MathF.Ceiling(bottom - 0.5f), 0);
        var count = Math.Min((int)MathF.Ceiling(top - 0.5f), Height) - firstY;
        if (count <= 0)
            return;
        // The left and right end of each row, at its middle.
        Span<Vector2> rows = stackalloc Vector2[count];
        rows.Fill(new Vector2(float.MaxValue, float.MinValue));
        for (var i = 0; i < piece.Length; i++)
        {
            Vector3 from = points[i], to = points[i + 1 == piece.Length ? 0 : i + 1];
            // Adjacent triangles must compute the same position on their common edge.
            if (from.Y > to.Y)
                (from, to) = (to, from);
            var slope = (to.X - from.X) / (to.Y - from.Y);
            var end = Math.Min((int)MathF.Ceiling(to.Y - 0.5f) - firstY, count);
            for (var row = Math.Max((int)MathF.Ceiling(from.Y - 0.5f) - firstY, 0); row < end; row++)
            {
                var x = from.X + (firstY + row + 0.5f - from.Y) * slope;
                rows[row] = new Vector2(float.MinNative(rows[row].X, x), float.MaxNative(rows[row].Y, x));
            }
        }
        for (var row = 0; row < count; row++)
        {
            var (enter, leave) = (rows[row].X, rows[row].Y);
            var start = Math.Max((int)MathF.Ceiling(MathF.Max(enter, -1) - 0.5f), 0);
            var end = Math.Min((int)MathF.Ceiling(MathF.Min(leave, Width + 1) - 0.5f), Width);
            if (end <= start)
                continue;
            FillRow(drawn.AsSpan((firstY + row) * Width + start, end - start),
                first.Z + (start + 0.5f - first.X) * right + (firstY + row + 0.5f - first.Y) * up, right);
        }
    }

    private static void FillRow(Span<float> row, float near, float step)
    {
        var steps = Vector<float>.Indices * step;
        var several = MemoryMarshal.Cast<float, Vector<float>>(row);
        for (var i = 0; i < several.Length; i++)
            several[i] = Vector.Max(several[i], steps + new Vector<float>(near + i * Vector<float>.Count * step));
        for (var i = several.Length * Vector<float>.Count; i < row.Length; i++)
            row[i] = MathF.Max(row[i], near + i * step);
    }
}
