namespace Velorn.Engine.Physics;

/// <summary>The sides on which a character capsule met something.</summary>
[Flags]
public enum CapsuleSides { None = 0, Sides = 1, Above = 2, Below = 4 }

/// <summary>
/// The body of a walking character: an upright capsule that is moved by displacements, slides along walls,
/// climbs steps and slopes, and holds still where it stands. It is not subject to forces. Writing the
/// object's position puts it there at once, through everything.
/// </summary>
public sealed class CharacterCapsule : SimpleCollider
{
    private float radius = 0.4f;
    private float height = 2f;

    [NotCopied] private List<CapsuleContact>? spareContacts;
    [NotCopied] private Vector3 lastPosition;
    [NotCopied] private Collider? ground;
    [NotCopied] private Vector3 placeOnGround;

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
    [field: NotCopied]
    public CapsuleSides Sides { get; private set; }

    /// <summary>Whether the last move ended on ground.</summary>
    public bool Grounded => (Sides & CapsuleSides.Below) != 0;

    /// <summary>How far the last move really came, per second of its frame.</summary>
    [field: NotCopied]
    public Vector3 Velocity { get; private set; }

    internal override bool IsMover => true;

    internal override (Vector3 Position, Quaternion Rotation) Frame => (Shape.Centre, Quaternion.Identity);

    /// <summary>
    /// Moves as far as the surroundings allow. Each thing met is told to the components of this object
    /// (<see cref="Component.OnCapsuleContact"/>) before this returns. A capsule that is switched off stays.
    /// </summary>
    public CapsuleSides Move(Vector3 displacement)
    {
        if (!IsTracked)
        {
            Sides = CapsuleSides.None;
            Velocity = Vector3.Zero;
            return Sides;
        }

        var start = Object.Position;
        var wasPutElsewhere = start != lastPosition;
        var carried = RidesGround ? Ride(start) : Vector3.Zero;
        displacement += carried with { Y = 0 };

        var walk = World.Physics.Walk;
        // Contacts may make the character move again, so each move has its own list of them.
        var met = spareContacts ?? [];
        spareContacts = null;
        walk.Run(this, met, carried.Y, displacement, wasOnGround: Grounded && !wasPutElsewhere);

        Object.Position = start + walk.Way;
        lastPosition = Object.Position;
        var time = World.Time.Delta;
        Velocity = time > 0 ? (lastPosition - start) / time : Vector3.Zero;
        Sides = walk.Sides;
        var result = Sides;
        Remember(walk.Ground);
        Tell(met);
        met.Clear();
        spareContacts = met;
        return result;
    }

    private protected override RoundedBox MakeShape() => RoundedBox.Upright(Object.ToWorld(Centre), height, radius);

    private Vector3 Ride(Vector3 position)
    {
        if (!Grounded || !ground.Exists() || !ground.IsTracked)
            return Vector3.Zero;
        return ground.Object.ToWorld(placeOnGround) - position;
    }

    private void Remember(Collider? newGround)
    {
        ground = newGround;
        if (RidesGround && ground != null)
            placeOnGround = ground.Object.ToLocal(Object.Position);
    }

    private void Tell(List<CapsuleContact> met)
    {
        foreach (var contact in met)
            Object.Tell(contact, static (component, told) => component.OnCapsuleContact(told));
    }
}
