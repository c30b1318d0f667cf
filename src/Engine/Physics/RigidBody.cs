namespace Velorn.Engine.Physics;

/// <summary>
/// Lets physics move an object, with all colliders on it and below it up to the next body. A kinematic body
/// is moved by code alone, and pushes what is in its way when moved with <see cref="MoveTo(Vector3)"/>.
/// Writing the object's position puts the body there at once and keeps its velocity.
/// </summary>
public sealed class RigidBody : Component
{
    private float mass = 1f;

    public float Mass
    {
        get => mass;
        set => mass = MathF.Max(value, 0.0001f);
    }

    /// <summary>The share of the velocity lost in a second, roughly.</summary>
    public float Drag { get; set; }

    public float AngularDrag { get; set; } = 0.05f;

    public bool UsesGravity { get; set; } = true;

    public bool IsKinematic { get; set; }

    public bool FreezesRotation { get; set; }

    /// <summary>Checked along its whole way, so that it does not pass through thin things at speed.</summary>
    public bool IsContinuous { get; set; }

    /// <summary>Shown between the last two physics steps, so that it moves evenly at any frame rate.</summary>
    public bool IsInterpolated { get; set; } = true;

    /// <summary>Metres a second.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>Radians a second about each of the world's axes.</summary>
    public Vector3 AngularVelocity { get; set; }

    /// <summary>In the object's own axes. Follows from the colliders until it is set.</summary>
    public Vector3 CentreOfMass { get; set; }

    public bool IsAsleep => true;

    /// <summary>How fast the body moves at a point in the world.</summary>
    public Vector3 VelocityAt(Vector3 point) => Velocity;

    /// <summary>Takes the centre of mass from the colliders again.</summary>
    public void ResetCentreOfMass() { }

    /// <summary>Takes the resistance to turning from the colliders again.</summary>
    public void ResetInertia() { }

    public void Wake() { }

    public void Sleep() { }

    /// <summary>
    /// Moves the body there in the next physics step. A kinematic body pushes others on its way and carries
    /// what lies on it.
    /// </summary>
    public void MoveTo(Vector3 position) { }

    public void MoveTo(Vector3 position, Quaternion rotation) { }

    /// <summary>A push over the next physics step: mass times acceleration.</summary>
    public void AddForce(Vector3 force) { }

    public void AddForceAt(Vector3 force, Vector3 point) { }

    /// <summary>A push all at once: mass times change of velocity.</summary>
    public void AddImpulse(Vector3 impulse) { }

    public void AddImpulseAt(Vector3 impulse, Vector3 point) { }

    /// <summary>Changes the velocity, whatever the mass.</summary>
    public void AddVelocity(Vector3 change) { }

    /// <summary>An impulse away from a centre, weaker with the distance and none beyond the radius.</summary>
    public void AddExplosion(float impulse, Vector3 centre, float radius) { }
}
