namespace Velorn.Engine.Physics;

/// <summary>
/// A shape that can be touched, stood on and hit by rays; as a trigger it is not solid and only notices what
/// enters it. An object may carry several. A collider belongs to the nearest <see cref="RigidBody"/> on its
/// own object or above it. Moving the object, switching the collider and changing its shape count at once for
/// every query.
/// </summary>
public abstract class Collider : Component, IMoveWatcher
{
    private bool isTrigger;
    private float bounciness;

    /// <summary>The index in the list of colliders, or -1 while disabled.</summary>
    [NotCopied] internal int Slot = -1;

    [NotCopied] internal int Leaf = -1;

    /// <summary>Changed since the last query or step.</summary>
    [NotCopied] internal bool IsStale;

    /// <summary>Changed since the last physics step.</summary>
    [NotCopied] internal bool IsChanged;

    /// <summary>Was part of a physics step at its present place.</summary>
    [NotCopied] internal bool IsSettled;

    /// <summary>Has moved since it was created, although it has no body.</summary>
    [NotCopied] internal bool HasMoved;

    /// <summary>The body it belongs to, as of the last update.</summary>
    [NotCopied] internal RigidBody? Owner;

    [NotCopied] internal Bounds Extent;

    /// <summary>Its pose relative to the simulated body.</summary>
    [NotCopied] internal Mount Mounted;
    [NotCopied] internal bool WasTrigger;

    [NotCopied] internal readonly List<ColliderPair> Touches = [];

    /// <summary>Its representation in the simulation while it has no body.</summary>
    [NotCopied] internal Jitter2.Dynamics.RigidBody? Anchor;

    /// <summary>Not solid: raises trigger hooks on both sides instead of contacts.</summary>
    public bool IsTrigger
    {
        get => isTrigger;
        set => Set(ref isTrigger, value);
    }

    /// <summary>The part of the speed that is kept in a bounce, 0 to 1. The larger value of both things counts.</summary>
    public float Bounciness
    {
        get => bounciness;
        set
        {
            Set(ref bounciness, Math.Clamp(value, 0, 1));
            Owner?.ResetInertia();
        }
    }

    /// <summary>The body that it belongs to; null for a fixed part of the level.</summary>
    public RigidBody? Body
    {
        get
        {
            for (var at = Object; at != null; at = at.Parent)
            {
                if (at.Get<RigidBody>() is { Enabled: true, IsGone: false } body)
                    return body;
            }
            return null;
        }
    }

    /// <summary>Its axis-aligned bounding box.</summary>
    public Bounds Bounds
    {
        get
        {
            Reshape();
            return Extent;
        }
    }

    internal bool IsTracked => Slot >= 0;

    /// <summary>Something that moves, by physics or by code.</summary>
    internal virtual bool IsMover => HasMoved || Owner != null;

    /// <summary>The point of the shape that is nearest to a point: the point itself when it lies inside.</summary>
    public abstract Vector3 ClosestPoint(Vector3 point);

    /// <summary>Computes shape and bounds from the settings and the object's pose.</summary>
    internal abstract void Reshape();

    internal abstract bool RayCast(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal);

    /// <summary>A simple shape that contains it: the shape itself, or the box around a mesh.</summary>
    internal abstract RoundedBox Bulk { get; }

    /// <summary>Its pose in the simulation when it has no body.</summary>
    internal virtual (Vector3 Position, Quaternion Rotation) Frame => (Bulk.Centre, Object.Rotation);

    /// <summary>Creates its representation in the simulation. Moving things must be convex.</summary>
    internal abstract void Simulate(Vector3 position, Quaternion rotation, bool isLoose,
        List<Jitter2.Collision.Shapes.RigidBodyShape> into);

    /// <summary>Adds its solid parts that overlap a region.</summary>
    internal abstract void Collect(in Bounds region, List<Obstacle> into);

    /// <summary>Checks again what it touches, even if nothing has moved.</summary>
    internal void MeetAnew()
    {
        if (IsTracked)
            World.Physics.MeetAnew(this);
    }

    protected internal sealed override void OnEnable()
    {
        Object.Watch(this);
        World.Physics.Add(this);
    }

    protected internal sealed override void OnDisable()
    {
        Object.Unwatch(this);
        World.Physics.Remove(this);
    }

    void IMoveWatcher.Moved(SceneObject moved)
    {
        HasMoved |= IsSettled;
        World.Physics.Refresh(this);
    }

    private protected void Set<T>(ref T setting, T value)
    {
        if (EqualityComparer<T>.Default.Equals(setting, value))
            return;
        setting = value;
        if (IsTracked)
            World.Physics.Refresh(this);
    }
}
