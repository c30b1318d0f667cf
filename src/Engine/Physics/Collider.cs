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

    /// <summary>Its place in the list of colliders; -1 while it is switched off.</summary>
    [NotCopied] internal int Slot = -1;

    [NotCopied] internal int Leaf = -1;

    /// <summary>Moved or changed since the last query or step.</summary>
    [NotCopied] internal bool IsStale;

    /// <summary>Moved or changed since the last physics step.</summary>
    [NotCopied] internal bool IsChanged;

    /// <summary>Has taken part in a physics step where it stands.</summary>
    [NotCopied] internal bool IsSettled;

    /// <summary>Has moved after it was placed: what carries no body may move all the same.</summary>
    [NotCopied] internal bool HasMoved;

    /// <summary>The body it belongs to, as of the last refresh.</summary>
    [NotCopied] internal RigidBody? Owner;

    [NotCopied] internal Bounds Extent;

    /// <summary>How it sits on what stands for it in the simulation.</summary>
    [NotCopied] internal Mount Mounted;
    [NotCopied] internal bool WasTrigger;

    [NotCopied] internal readonly List<Touch> Touches = [];

    /// <summary>What stands for it in the simulation of bodies while it is a fixed part of the level.</summary>
    [NotCopied] internal Jitter2.Dynamics.RigidBody? Anchor;

    /// <summary>Not solid: raises trigger hooks on both sides instead of contacts.</summary>
    public bool IsTrigger
    {
        get => isTrigger;
        set => Set(ref isTrigger, value);
    }

    /// <summary>
    /// How much of its speed a body keeps when it bounces off: 0 none, 1 all. The bouncier of two things counts.
    /// </summary>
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

    /// <summary>The box along the world's axes that holds it.</summary>
    public Bounds Bounds
    {
        get
        {
            Reshape();
            return Extent;
        }
    }

    internal bool IsTracked => Slot >= 0;

    /// <summary>Something that moves about, by physics or by code.</summary>
    internal virtual bool IsMover => HasMoved || Owner != null;

    /// <summary>The point of the shape that is nearest to a point: the point itself when it lies inside.</summary>
    public abstract Vector3 ClosestPoint(Vector3 point);

    /// <summary>Takes shape and extent from the settings and the object's pose.</summary>
    internal abstract void Reshape();

    internal abstract bool RayCast(Vector3 origin, Vector3 direction, float limit, out float distance, out Vector3 normal);

    /// <summary>The whole of it as one simple shape: itself, or the box around a mesh.</summary>
    internal abstract RoundedBox Bulk { get; }

    /// <summary>The place and rotation from which the simulation sees it when it has no body.</summary>
    internal virtual (Vector3 Position, Quaternion Rotation) Frame => (Bulk.Centre, Object.Rotation);

    /// <summary>Makes what the simulation needs, as seen from a frame. Loose things must be hulls.</summary>
    internal abstract void Simulate(Vector3 position, Quaternion rotation, bool isLoose,
        List<Jitter2.Collision.Shapes.RigidBodyShape> into);

    /// <summary>Adds its solid pieces that reach into a region.</summary>
    internal abstract void Collect(in Bounds region, List<Obstacle> into);

    /// <summary>Looks again at what it meets, also when nothing moves.</summary>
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
