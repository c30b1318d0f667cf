namespace Velorn.Engine.Physics;

/// <summary>Two colliders that overlap or touch, for as long as they do.</summary>
internal sealed class ColliderPair
{
    public Collider A = null!, B = null!;
    public bool IsTrigger;

    /// <summary>The step in which it was last seen.</summary>
    public long Seen;

    public Vector3 Point;

    /// <summary>From B towards A.</summary>
    public Vector3 Normal;

    public Collider Other(Collider one) => one == A ? B : A;
}
