/*
 * Holds a box as two corners and answers questions about points, segments and other boxes, with
 * changes returned as new boxes. Faces count as inside, so boxes that only touch overlap. Empty
 * has Min above Max, so the first With replaces both corners.
 */
namespace Velorn.Engine.Maths;

/// <summary>An axis-aligned box.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    /// <summary>Contains nothing; grows with what is added.</summary>
    public static readonly Bounds Empty = new(new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));

    public Vector3 Centre => (Min + Max) * 0.5f;

    public Vector3 Size => Max - Min;

    /// <summary>Half the size: from the centre to the faces.</summary>
    public Vector3 Extents => (Max - Min) * 0.5f;

    public static Bounds Around(Vector3 centre, Vector3 extents) => new(centre - extents, centre + extents);

    public Bounds With(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Bounds With(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public Bounds Grown(float margin) => new(Min - new Vector3(margin), Max + new Vector3(margin));

    public bool Contains(Vector3 point) => Vector3.Clamp(point, Min, Max) == point;

    public bool Overlaps(in Bounds other) =>
        Min.X <= other.Max.X && Max.X >= other.Min.X
        && Min.Y <= other.Max.Y && Max.Y >= other.Min.Y
        && Min.Z <= other.Max.Z && Max.Z >= other.Min.Z;

    /// <summary>Whether a line segment crosses it.</summary>
    public bool Crosses(Vector3 from, Vector3 to)
    {
        // Fractions of the segment at which it meets the two planes of each axis. Without movement
        // along an axis they are infinite: of opposite signs between the planes, of the same sign
        // outside.
        Vector3 way = to - from, first = (Min - from) / way, second = (Max - from) / way;
        Vector3 enter = Vector3.Min(first, second), leave = Vector3.Max(first, second);
        return MathF.Max(MathF.Max(enter.X, enter.Y), MathF.Max(enter.Z, 0)) <= MathF.Min(MathF.Min(leave.X, leave.Y), MathF.Min(leave.Z, 1));
    }

    public Vector3 Nearest(Vector3 point) => Vector3.Clamp(point, Min, Max);

    /// <summary>The axis-aligned box around this one after a transformation.</summary>
    public Bounds Transformed(in Matrix4x4 matrix)
    {
        var half = Extents;
        // Each matrix row is the image of one axis; absolute values add up its furthest reach. A
        // cube with half size 0.5, turned 45 degrees about y, reaches about 0.707 in x and z.
        var reach = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * half.X
            + Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * half.Y
            + Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * half.Z;
        return Around(Vector3.Transform(Centre, matrix), reach);
    }
}
