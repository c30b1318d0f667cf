namespace Velorn.Engine.Rendering;

/// <summary>A camera's visible volume, as planes that face inwards.</summary>
internal readonly struct Frustum
{
    private readonly Plane left, right, bottom, top, near, far;

    public Frustum(in Matrix4x4 toPicture)
    {
        Vector4 x = Column(toPicture.M11, toPicture.M21, toPicture.M31, toPicture.M41);
        Vector4 y = Column(toPicture.M12, toPicture.M22, toPicture.M32, toPicture.M42);
        Vector4 z = Column(toPicture.M13, toPicture.M23, toPicture.M33, toPicture.M43);
        Vector4 w = Column(toPicture.M14, toPicture.M24, toPicture.M34, toPicture.M44);
        (left, right) = (new Plane(w + x), new Plane(w - x));
        (bottom, top) = (new Plane(w + y), new Plane(w - y));
        (near, far) = (new Plane(w + z), new Plane(w - z));

        static Vector4 Column(float a, float b, float c, float d) => new(a, b, c, d);
    }

    public bool Sees(in Bounds bounds)
    {
        Vector3 centre = bounds.Centre, half = bounds.Extents;
        return !IsBehind(left, centre, half) && !IsBehind(right, centre, half) && !IsBehind(near, centre, half)
            && !IsBehind(bottom, centre, half) && !IsBehind(top, centre, half) && !IsBehind(far, centre, half);
    }

    private static bool IsBehind(in Plane plane, Vector3 centre, Vector3 half) =>
        Plane.DotCoordinate(plane, centre) + Vector3.Dot(Vector3.Abs(plane.Normal), half) < 0;
}
