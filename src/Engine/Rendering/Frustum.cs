using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering;

/// <summary>A camera's visible volume, as planes that face inwards. A box is held against all of them at once.</summary>
internal readonly struct Frustum
{
    // One of the planes in each lane: the four sides, near and far.
    private readonly Vector256<float> x, y, z, away;
    private readonly Vector256<float> alongX, alongY, alongZ;

    public Frustum(in Matrix4x4 toPicture)
    {
        var all = Matrix4x4.Transpose(toPicture);
        Vector4 left = all.W + all.X, right = all.W - all.X, bottom = all.W + all.Y, top = all.W - all.Y, near = all.W + all.Z, far = all.W - all.Z;
        x = Vector256.Create(left.X, right.X, bottom.X, top.X, near.X, far.X, near.X, far.X);
        y = Vector256.Create(left.Y, right.Y, bottom.Y, top.Y, near.Y, far.Y, near.Y, far.Y);
        z = Vector256.Create(left.Z, right.Z, bottom.Z, top.Z, near.Z, far.Z, near.Z, far.Z);
        away = Vector256.Create(left.W, right.W, bottom.W, top.W, near.W, far.W, near.W, far.W);
        (alongX, alongY, alongZ) = (Vector256.Abs(x), Vector256.Abs(y), Vector256.Abs(z));
    }

    public bool Sees(in Bounds bounds)
    {
        Vector3 centre = bounds.Centre, half = bounds.Extents;
        var middle = x * centre.X + y * centre.Y + z * centre.Z + away;
        return !Vector256.LessThanAny(middle + (alongX * half.X + alongY * half.Y + alongZ * half.Z), Vector256<float>.Zero);
    }
}
