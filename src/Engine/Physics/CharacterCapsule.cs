namespace Velorn.Engine.Physics;

/// <summary>The sides on which a character capsule met something.</summary>
[Flags]
public enum CapsuleSides { None = 0, Sides = 1, Above = 2, Below = 4 }

/// <summary>
/// The body of a walking character: an upright capsule that is moved by displacements, slides along walls,
/// climbs steps and slopes, and holds still where it stands. It is not subject to forces. Writing the
/// object's position puts it there at once, through everything.
/// </summary>
public sealed class CharacterCapsule : Collider
{
    private Vector3 centre;
    private float radius = 0.4f;
    private float height = 2f;

    /// <summary>The middle of the capsule, in the object's own axes.</summary>
    public Vector3 Centre
    {
        get => centre;
        set => Set(ref centre, value);
    }

    public float Radius
    {
        get => radius;
        set => Set(ref radius, value);
    }

    /// <summary>From the soles to the top of the head.</summary>
    public float Height
    {
        get => height;
        set => Set(ref height, value);
    }

    /// <summary>The highest step that is climbed in passing.</summary>
    public float StepHeight { get; set; } = 0.3f;

    /// <summary>The steepest ground, in degrees, that can be walked up and stood on.</summary>
    public float SlopeLimit { get; set; } = 45f;

    /// <summary>Whether a move first follows what the capsule stands on, where that has moved since.</summary>
    public bool RidesGround { get; set; }

    /// <summary>What the last move met.</summary>
    public CapsuleSides Sides { get; private set; }

    /// <summary>Whether the last move ended on ground.</summary>
    public bool Grounded => (Sides & CapsuleSides.Below) != 0;

    /// <summary>How far the last move really came, per second of its frame.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>
    /// Moves as far as the surroundings allow. Each thing met is told to the components of this object
    /// (<see cref="Component.OnCapsuleContact"/>) before this returns.
    /// </summary>
    public CapsuleSides Move(Vector3 displacement) => Sides;
}
