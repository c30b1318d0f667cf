/*
 * Gives queries one form for simple shapes and single mesh faces: IsTriangle decides whether
 * Triangle or Box is read, and the other stays unset. A new value counts as a box.
 */
namespace Velorn.Engine.Physics;

/// <summary>A solid part near a query: a simple shape or a triangle.</summary>
internal struct Obstacle
{
    public Collider Collider;
    public Bounds Bounds;
    public bool IsTriangle;
    public RoundedBox Box;
    public Triangle Triangle;

    public readonly Vector3 ClosestPoint(Vector3 point) =>
        IsTriangle ? Triangle.ClosestPoint(point) : Box.ClosestPoint(point);

    public readonly bool RayCast(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal)
    {
        if (!IsTriangle)
            return Box.RayCast(origin, direction, limit, out distance, out normal);
        // Set even on a miss, so it only means something when the result is true.
        normal = Triangle.Normal;
        return Triangle.RayCast(origin, direction, limit, out distance);
    }
}
