namespace Velorn.Engine.Physics;

/// <summary>One face of a mesh. It faces the side from which its corners run clockwise.</summary>
internal readonly struct Triangle(Vector3 a, Vector3 b, Vector3 c)
{
    private const float Overhang = RoundedBox.Overhang;

    public readonly Vector3 A = a, B = b, C = c;
    public readonly Vector3 Normal = Face(a, b, c);

    public Bounds Bounds => new(Vector3.Min(A, Vector3.Min(B, C)), Vector3.Max(A, Vector3.Max(B, C)));

    private static Vector3 Face(Vector3 a, Vector3 b, Vector3 c)
    {
        var across = Vector3.Cross(b - a, c - a);
        var size = across.Length();
        return size > 1e-12f ? across / size : Vector3.UnitY;
    }

    public Vector3 ClosestPoint(Vector3 point)
    {
        // Which corner, edge or the face itself is nearest follows from where the point lies beside each edge.
        Vector3 ab = B - A, ac = C - A, ap = point - A;
        float d1 = Vector3.Dot(ab, ap), d2 = Vector3.Dot(ac, ap);
        if (d1 <= 0 && d2 <= 0)
            return A;
        var bp = point - B;
        float d3 = Vector3.Dot(ab, bp), d4 = Vector3.Dot(ac, bp);
        if (d3 >= 0 && d4 <= d3)
            return B;
        var besideC = d1 * d4 - d3 * d2;
        if (besideC <= 0 && d1 >= 0 && d3 <= 0)
            return A + ab * (d1 / (d1 - d3));
        var cp = point - C;
        float d5 = Vector3.Dot(ab, cp), d6 = Vector3.Dot(ac, cp);
        if (d6 >= 0 && d5 <= d6)
            return C;
        var besideB = d5 * d2 - d1 * d6;
        if (besideB <= 0 && d2 >= 0 && d6 <= 0)
            return A + ac * (d2 / (d2 - d6));
        var besideA = d3 * d6 - d5 * d4;
        if (besideA <= 0 && d4 - d3 >= 0 && d5 - d6 >= 0)
            return B + (C - B) * ((d4 - d3) / (d4 - d3 + (d5 - d6)));
        var sum = besideA + besideB + besideC;
        return A + ab * (besideB / sum) + ac * (besideC / sum);
    }

    /// <summary>Where a ray meets the front of the face.</summary>
    public bool RayCast(Vector3 origin, Vector3 direction, float limit, out float distance)
    {
        distance = 0;
        Vector3 ab = B - A, ac = C - A;
        var across = Vector3.Cross(direction, ac);
        var facing = Vector3.Dot(ab, across);
        if (facing <= 1e-12f)
            return false;
        var from = origin - A;
        // Seen along the ray, faces reach a little over their edges, or rays would slip through their joints.
        var u = Vector3.Dot(from, across);
        var q = Vector3.Cross(from, ab);
        var v = Vector3.Dot(direction, q);
        if ((u < 0 || v < 0 || u + v > facing)
            && (u < -Overhang * ac.Length() || v < -Overhang * ab.Length() || u + v > facing + Overhang * (C - B).Length()))
            return false;
        distance = Vector3.Dot(ac, q) / facing;
        return distance >= 0 && distance <= limit;
    }
}
