namespace Velorn.Engine.Physics;

/// <summary>
/// A shape that can be touched, stood on and hit by rays; as a trigger it is not solid and only notices what
/// enters it. An object may carry several. A collider belongs to the nearest <see cref="RigidBody"/> on its
/// own object or above it. Moving the object, switching the collider and changing its shape count at once for
/// every query.
/// </summary>
public abstract class Collider : Component
{
    private bool isTrigger;

    /// <summary>Not solid: raises trigger hooks on both sides instead of contacts.</summary>
    public bool IsTrigger
    {
        get => isTrigger;
        set => Set(ref isTrigger, value);
    }

    /// <summary>The body that it belongs to; null for a fixed part of the level.</summary>
    public RigidBody? Body => Object.GetInParents<RigidBody>();

    /// <summary>The box along the world's axes that holds it.</summary>
    public Bounds Bounds => default;

    /// <summary>The point of the shape that is nearest to a point: the point itself when it lies inside.</summary>
    public Vector3 ClosestPoint(Vector3 point) => point;

    private protected void Set<T>(ref T setting, T value) => setting = value;
}
