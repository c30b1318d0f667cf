namespace Velorn.Engine.Maths;

/// <summary>A rectangle by its left and top edges and its size.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;

    public float Bottom => Y + Height;

    public Vector2 Centre => new(X + Width / 2, Y + Height / 2);

    public bool IsEmpty => Width <= 0 || Height <= 0;

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Bottom;

    public bool Overlaps(in Rect other) =>
        X < other.Right && other.X < Right && Y < other.Bottom && other.Y < Bottom;

    public Rect Grown(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);

    /// <summary>The part that both cover; empty when they lie apart.</summary>
    public Rect Common(in Rect other) => Between(MathF.Max(X, other.X), MathF.Max(Y, other.Y),
        MathF.Min(Right, other.Right), MathF.Min(Bottom, other.Bottom));

    /// <summary>The smallest rectangle around both.</summary>
    public Rect Union(in Rect other) => Between(MathF.Min(X, other.X), MathF.Min(Y, other.Y),
        MathF.Max(Right, other.Right), MathF.Max(Bottom, other.Bottom));

    private static Rect Between(float left, float top, float right, float bottom) =>
        new(left, top, MathF.Max(0, right - left), MathF.Max(0, bottom - top));
}
