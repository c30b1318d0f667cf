namespace Velorn.Engine.Physics;

/// <summary>
/// Lets physics move an object with all colliders on it and below it, down to the next body. A kinematic body
/// is only moved by code, and pushes other things when moved with <see cref="MoveTo(Vector3)"/>.
/// Setting the object's position moves the body there at once and keeps its velocity.
/// </summary>
public sealed class RigidBody : Component, IMoveWatcher
{
    private float mass = 1f;
    private float drag;
    private float angularDrag = 0.05f;
    private bool usesGravity = true;
    private bool isKinematic;
    private bool freezesRotation;
    private Vector3 velocity;
    private Vector3 angularVelocity;
    private Vector3? centreOfMass;

    /// <summary>Its colliders, including triggers.</summary>
    [NotCopied] internal readonly List<Collider> Parts = [];

    /// <summary>Its representation in the simulation.</summary>
    [NotCopied] internal Jitter2.Dynamics.RigidBody? Simulated;

    [NotCopied] internal MassProperties? Masses;
    [NotCopied] internal bool HasNewParts = true;
    [NotCopied] internal bool HasNewSettings = true;
    [NotCopied] internal bool HasNewVelocity = true;

    /// <summary>Moved by code since the last step.</summary>
    [NotCopied] internal bool WasPlaced = true;

    [NotCopied] internal (Vector3 Position, Quaternion Rotation)? Target;
    [NotCopied] internal Vector3 Force, Torque;

    /// <summary>Moving to a target during the present step.</summary>
    [NotCopied] internal bool IsAiming;

    /// <summary>The object's poses after the last two steps.</summary>
    [NotCopied] internal Vector3 LastPosition, StepPosition;
    [NotCopied] internal Quaternion LastRotation, StepRotation;

    /// <summary>The object is at an interpolated pose, not at the simulated one.</summary>
    [NotCopied] internal bool IsShownBetween;

    public float Mass
    {
        get => mass;
        set
        {
            mass = MathF.Max(value, 0.0001f);
            ResetInertia();
        }
    }

    /// <summary>The share of the velocity lost in a second, roughly.</summary>
    public float Drag
    {
        get => drag;
        set => Set(ref drag, value);
    }

    public float AngularDrag
    {
        get => angularDrag;
        set => Set(ref angularDrag, value);
    }

    public bool UsesGravity
    {
        get => usesGravity;
        set => Set(ref usesGravity, value);
    }

    /// <summary>Switching it on stops the body.</summary>
    public bool IsKinematic
    {
        get => isKinematic;
        set
        {
            if (isKinematic == value)
                return;
            Set(ref isKinematic, value);
            Velocity = AngularVelocity = Vector3.Zero;
            // Contacts depend on it.
            foreach (var part in Parts)
                World.Physics.Refresh(part);
        }
    }

    public bool FreezesRotation
    {
        get => freezesRotation;
        set => Set(ref freezesRotation, value);
    }

    /// <summary>Shows it interpolated between physics steps, for smooth movement at any frame rate.</summary>
    public bool IsInterpolated { get; set; } = true;

    /// <summary>Metres a second.</summary>
    public Vector3 Velocity
    {
        get => velocity;
        set
        {
            velocity = value;
            HasNewVelocity = true;
        }
    }

    /// <summary>Radians a second about each of the world's axes.</summary>
    public Vector3 AngularVelocity
    {
        get => angularVelocity;
        set
        {
            angularVelocity = value;
            HasNewVelocity = true;
        }
    }

    /// <summary>In metres along the object's own axes. Follows from the colliders until it is set.</summary>
    public Vector3 CentreOfMass
    {
        get => centreOfMass ?? MassShape.Centre;
        set
        {
            centreOfMass = value;
            HasNewParts = true;
        }
    }

    public bool IsAsleep => Simulated is not { IsActive: true } && !HasNewVelocity && !WasPlaced;

    private Vector3 WorldCentre => Object.Position + Object.DirectionToWorld(CentreOfMass);

    /// <summary>Its mass distribution, updated if necessary.</summary>
    internal MassProperties MassShape
    {
        get
        {
            if (Masses == null)
            {
                World.Physics.CatchUp();
                Masses = MassProperties.Of(this);
            }
            return Masses.Value;
        }
    }

    /// <summary>How fast the body moves at a point in the world.</summary>
    public Vector3 VelocityAt(Vector3 point) => velocity + Vector3.Cross(angularVelocity, point - WorldCentre);

    /// <summary>Computes the inertia from the colliders again.</summary>
    public void ResetInertia()
    {
        Masses = null;
        HasNewParts = true;
    }

    public void Wake() => HasNewVelocity = true;

    /// <summary>Stops the body until something touches it.</summary>
    public void Sleep()
    {
        velocity = angularVelocity = Vector3.Zero;
        HasNewVelocity = false;
        Simulated?.SetActivationState(false);
    }

    /// <summary>
    /// Moves the body there in the next physics step. A kinematic body pushes others on its way and carries
    /// what lies on it.
    /// </summary>
    public void MoveTo(Vector3 position) => MoveTo(position, Target?.Rotation ?? Object.Rotation);

    public void MoveTo(Vector3 position, Quaternion rotation) => Target = (position, rotation);

    /// <summary>A push over the next physics step: mass times acceleration.</summary>
    public void AddForce(Vector3 force) => Force += force;

    public void AddForceAt(Vector3 force, Vector3 point)
    {
        Force += force;
        Torque += Vector3.Cross(point - WorldCentre, force);
    }

    /// <summary>A push all at once: mass times change of velocity.</summary>
    public void AddImpulse(Vector3 impulse) => AddVelocity(impulse / mass);

    public void AddImpulseAt(Vector3 impulse, Vector3 point)
    {
        AddImpulse(impulse);
        AddSpin(Vector3.Cross(point - WorldCentre, impulse));
    }

    /// <summary>Changes the velocity, whatever the mass.</summary>
    public void AddVelocity(Vector3 change)
    {
        if (!isKinematic)
            Velocity += change;
    }

    /// <summary>An impulse away from a centre, weaker with the distance and none beyond the radius.</summary>
    public void AddExplosion(float impulse, Vector3 centre, float radius)
    {
        var nearest = WorldCentre;
        var distance = Vector3.Distance(nearest, centre);
        foreach (var part in Parts)
        {
            if (part.IsTrigger)
                continue;
            var point = part.ClosestPoint(centre);
            if (Vector3.Distance(point, centre) < distance)
                (nearest, distance) = (point, Vector3.Distance(point, centre));
        }
        if (distance >= radius)
            return;
        var way = distance > 1e-4f ? nearest - centre : WorldCentre - centre;
        if (way.LengthSquared() < 1e-8f)
            way = Vector3.UnitY;
        AddImpulseAt(Vector3.Normalize(way) * impulse * (1 - distance / radius), nearest);
    }

    internal void AddSpin(Vector3 turningImpulse)
    {
        if (isKinematic || freezesRotation)
            return;
        var local = Object.DirectionToLocal(turningImpulse);
        AngularVelocity += Object.DirectionToWorld(Vector3.TransformNormal(local, MassShape.InverseInertia));
    }

    /// <summary>Takes over the velocities from the simulation.</summary>
    internal void SetSimulatedVelocity(Vector3 linear, Vector3 angular) => (velocity, angularVelocity) = (linear, angular);

    protected internal override void OnEnable()
    {
        Object.Watch(this);
        WasPlaced = HasNewVelocity = HasNewParts = HasNewSettings = true;
        IsShownBetween = false;
        World.Physics.Add(this);
    }

    protected internal override void OnDisable()
    {
        Object.Unwatch(this);
        World.Physics.Remove(this);
    }

    void IMoveWatcher.Moved(SceneObject moved)
    {
        if (!World.Physics.IsPlacing)
            WasPlaced = true;
    }

    private void Set<T>(ref T setting, T value)
    {
        if (EqualityComparer<T>.Default.Equals(setting, value))
            return;
        setting = value;
        HasNewSettings = true;
    }
}
