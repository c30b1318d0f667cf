using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>A small picture of large things, drawn by the processor, that serves to find out what is worth drawing, and when.</summary>
internal abstract class TriangleSketch(int width, int height)
{
    /// <summary>Nothing nearer than this is drawn, in metres.</summary>
    protected const float Nearest = 0.06f;

    private readonly float halfWidth = width / 2f, halfHeight = height / 2f;
    private Vector4[] corners = new Vector4[512];

    protected int Width { get; } = width;

    protected int Height { get; } = height;

    protected Matrix4x4 ToPicture { get; private set; }

    /// <summary>Whether a thing hides what is behind it, and is large enough to be worth drawing.</summary>
    /// <param name="least">The least size, relative to its distance.</param>
    public static bool IsSolid(MeshRenderer renderer, float least, Vector3 eye)
    {
        if (!renderer.IsRunning || renderer.Mesh is not { Gap: 0 } mesh || renderer.Sway != 0 || renderer.Flutter != 0)
            return false;
        ref readonly var bounds = ref renderer.LastBounds;
        if (bounds.Size.LengthSquared() < least * least * Vector3.DistanceSquared(bounds.Nearest(eye), eye))
            return false;
        for (var part = 0; part < mesh.Parts.Count; part++)
        {
            if (renderer.MaterialOf(part) is not { IsTransparent: false })
                return false;
        }
        return true;
    }

    public virtual void Begin(in Matrix4x4 toPicture) => ToPicture = toPicture;

    /// <summary>Draws a solid thing's front faces.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public virtual void Add(Mesh mesh, in Matrix4x4 place)
    {
        var shape = HidingShape.Of(mesh);
        var places = shape.Corners;
        if (corners.Length < places.Length)
            corners = new Vector4[places.Length];
        var whole = place * ToPicture;
        for (var i = 0; i < places.Length; i++)
            corners[i] = Vector4.Transform(places[i], whole);
        var triangles = shape.Triangles;
        for (var i = 0; i < triangles.Length; i += 3)
            AddTriangle(corners[triangles[i]], corners[triangles[i + 1]], corners[triangles[i + 2]]);
    }

    /// <summary>Fills pixels that lie side by side.</summary>
    /// <param name="near">1 / distance of the first one's middle, which is linear on the picture.</param>
    /// <param name="step">How it changes from one pixel to the next.</param>
    protected abstract void FillRow(int first, int count, float near, float step);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    protected (float X, float Y) OnPicture(in Vector4 corner, float near) =>
        ((corner.X * near + 1) * halfWidth, (corner.Y * near + 1) * halfHeight);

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
            FillRow((firstY + row) * Width + start, end - start,
                first.Z + (start + 0.5f - first.X) * right + (firstY + row + 0.5f - first.Y) * up, right);
        }
    }
}
