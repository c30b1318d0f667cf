using System.Runtime.InteropServices;

namespace Velorn.Engine.Physics;

/// <summary>
/// One move of a character capsule: resolves overlaps, then moves up, sideways and down. It keeps a small distance
/// to everything, so that it does not catch on the joints between floor tiles or walls.
/// </summary>
internal sealed partial class CapsuleWalk(PhysicsWorld physics)
{
    /// <summary>The distance kept to everything.</summary>
    private const float Skin = 0.01f;

    /// <summary>How much closer something may be before the overlap is resolved.</summary>
    private const float Slack = 0.001f;

    private const float Tiny = 1e-5f;

    /// <summary>The capsule slips off an edge when the contact normal's upward part is smaller than this.</summary>
    private const float EdgeHold = 0.5f;

    /// <summary>How far below ground is still followed, in step heights.</summary>
    private const float StepsBelow = 1.5f;

    /// <summary>Longer movements are split, so that stairs work the same at every frame rate.</summary>
    private const float LongestPart = 0.1f;

    private const int MostParts = 20;

    /// <summary>
    /// When it could only sink by less than this part of the movement, it is wedged between steep sides and counts as standing.
    /// </summary>
    private const float Wedged = 0.01f;

    private const int Turns = 6;

    private readonly record struct Hit(float Distance, Vector3 Normal, Vector3 Point, int Obstacle);

    private readonly List<Obstacle> nearby = [];

    /// <summary>The obstacles hit in the present part of the move, with the direction at that moment.</summary>
    private readonly List<(int Obstacle, Vector3 Heading)> touched = [];
    private readonly List<Vector3> sides = [];

    private CharacterCapsule owner = null!;
    private List<CapsuleContact> contacts = null!;
    private Capsule capsule;
    private Vector3 start;
    private float flattest;

    /// <summary>The total movement.</summary>
    public Vector3 Way => capsule.Centre - start;

    public CapsuleSides Sides { get; private set; }

    public Collider? Ground { get; private set; }

    private float Soles => capsule.Centre.Y - capsule.Arm.Y - capsule.Radius;

    public void Run(CharacterCapsule who, List<CapsuleContact> met, float lift, Vector3 displacement, bool wasOnGround)
    {
        owner = who;
        contacts = met;
        who.Reshape();
        Capsule.TryFrom(who.Shape, out capsule);
        start = capsule.Centre;
        capsule = capsule with { Centre = start + new Vector3(0, lift, 0) };
        flattest = MathF.Cos((who.SlopeLimit + 0.1f) * Angles.ToRadians);
        Sides = CapsuleSides.None;

        Survey(displacement);
        if (GiveWay())
            Survey(displacement);
        var sideways = displacement with { Y = 0 };
        var parts = Math.Clamp((int)MathF.Ceiling(sideways.Length() / LongestPart), 1, MostParts);
        for (var i = 0; i < parts; i++)
        {
            Go(displacement / parts, wasOnGround);
            wasOnGround = Ground != null;
        }
        if (wasOnGround)
            Sides |= CapsuleSides.Below;
    }

    /// <summary>Lets go of who moved last, and of what was around him.</summary>
    public void Forget()
    {
        (owner, contacts, Ground) = (null!, null!, null);
        nearby.Clear();
    }

    private void Go(Vector3 displacement, bool wasOnGround)
    {
        Ground = null;
        var before = capsule.Centre;
        var sideways = displacement with { Y = 0 };
        if (displacement.Y > 0)
            Rise(displacement.Y);
        if (sideways.LengthSquared() > Tiny * Tiny)
            Slide(sideways, canStep: displacement.Y <= 0);
        if (displacement.Y > 0)
            return;
        Sink(-displacement.Y);
        if (wasOnGround && Ground == null)
            Follow((before - capsule.Centre) with { Y = 0 });
    }

    /// <summary>Collects all obstacles within reach of this move.</summary>
    private void Survey(Vector3 displacement)
    {
        var reach = owner.StepHeight * StepsBelow + (displacement with { Y = 0 }).Length() + 0.1f;
        var region = PhysicsWorld.Swept(capsule.Bounds, displacement);
        region = new Bounds(region.Min - new Vector3(0.1f, reach, 0.1f), region.Max + new Vector3(0.1f, reach, 0.1f));
        nearby.Clear();
        foreach (ref var obstacle in physics.Gather(region, physics.PartnersOf(owner.Object.Layer), hitTriggers: false))
        {
            if (!obstacle.Collider.Object.IsWithin(owner.Object))
                nearby.Add(obstacle);
        }
    }

    private void Rise(float height)
    {
        var wanted = new Vector3(0, height, 0);
        var left = wanted;
        touched.Clear();
        for (var turn = 0; turn < Turns && left.Y > Tiny; turn++)
        {
            if (!Advance(ref left, out var hit, ref wanted))
                return;
            Report(hit, hit.Normal, Vector3.UnitY);
            if (hit.Normal.Y < -flattest)
            {
                Sides |= CapsuleSides.Above;
                return;
            }
            // The rounded top slides past edges and along sloping ceilings.
            Sides |= CapsuleSides.Sides;
            left = Deflect(wanted, hit);
        }
    }

    private void Slide(Vector3 displacement, bool canStep)
    {
        var wanted = displacement;
        var left = displacement;
        var floor = Vector3.UnitY;
        touched.Clear();
        for (var turn = 0; turn < Turns && left.LengthSquared() > Tiny * Tiny; turn++)
        {
            // Uphill, the horizontal speed is kept.
            var climb = MathF.Max(0, -Vector3.Dot(left, floor) / floor.Y);
            var path = left with { Y = climb };
            if (!Advance(ref path, out var hit, ref wanted))
                return;
            left = path with { Y = 0 };
            if (hit.Normal.Y >= flattest)
            {
                floor = hit.Normal;
                continue;
            }
            var before = left.Length();
            if (canStep && StepOnto(hit, ref left))
            {
                wanted *= left.Length() / before;
                floor = Vector3.UnitY;
                continue;
            }
            Sides |= CapsuleSides.Sides;
            Report(hit, hit.Normal, Vector3.Normalize(left));
            left = Deflect(wanted, hit, left, floor);
        }
    }

    /// <summary>Climbs a step: up, forward, and down onto it.</summary>
    private bool StepOnto(in Hit hit, ref Vector3 left)
    {
        if (!FindTop(hit, out var top))
            return false;
        var before = capsule;
        var rise = new Vector3(0, top - Soles + Skin * 2, 0);
        if (Advance(ref rise, out _))
        {
            capsule = before;
            return false;
        }
        var lifted = capsule.Centre.Y;
        var on = left;
        Advance(ref on, out _);
        if (Vector3.DistanceSquared(on, left) < Tiny * Tiny)
        {
            capsule = before;
            return false;
        }
        var down = new Vector3(0, before.Centre.Y - lifted, 0);
        Advance(ref down, out _);
        left = on;
        return true;
    }

    /// <summary>Looks for ground to stand on, no higher than a step, just behind what was met.</summary>
    private bool FindTop(in Hit hit, out float top)
    {
        top = 0;
        var inwards = -hit.Normal with { Y = 0 };
        if (inwards.LengthSquared() < 1e-6f)
            return false;
        inwards = Vector3.Normalize(inwards);
        // A sloping edge may be in front of the step itself.
        for (var depth = 0.02f; depth < 0.2f; depth += 0.1f)
        {
            var from = (hit.Point + inwards * depth) with { Y = Soles + owner.StepHeight + Skin };
            if (!Probe(from, owner.StepHeight, out var distance, out var normal) || normal.Y < flattest)
                continue;
            top = from.Y - distance;
            return true;
        }
        return false;
    }

    private void Sink(float depth)
    {
        // When standing, it is kept close enough to touch the ground.
        var wanted = new Vector3(0, -MathF.Max(depth, Skin), 0);
        var left = wanted;
        touched.Clear();
        for (var turn = 0; turn < Turns && left.Y < -Tiny; turn++)
        {
            var before = capsule;
            if (!Advance(ref left, out var hit, ref wanted))
            {
                if (depth < Skin)
                    capsule = before with { Centre = before.Centre - new Vector3(0, depth, 0) };
                break;
            }
            var surface = Surface(hit);
            if (Holds(hit, surface))
            {
                Land(hit, surface);
                return;
            }
            left = Deflect(wanted, hit);
            if (left.Y > wanted.Y * Wedged)
            {
                Land(hit, surface);
                return;
            }
            Report(hit, surface, -Vector3.UnitY);
            Sides |= CapsuleSides.Sides;
        }
    }

    /// <summary>Follows the ground down slopes and stairs, but not over ledges.</summary>
    private void Follow(Vector3 back)
    {
        // Just past the edge of a steep stair the next but one lies below, as far down as under a ledge. The one
        // that the capsule comes to rest on begins a little behind.
        var behind = back == Vector3.Zero ? back : Vector3.Normalize(back) * LongestPart;
        if (!IsFloorBelow(Vector3.Zero) && !IsFloorBelow(behind))
            return;
        var before = capsule;
        var left = new Vector3(0, -owner.StepHeight, 0);
        if (Advance(ref left, out var hit))
        {
            var surface = Surface(hit);
            if (surface.Y >= flattest)
            {
                Land(hit, surface);
                return;
            }
        }
        capsule = before;
    }

    private void Land(in Hit hit, Vector3 surface)
    {
        Ground = nearby[hit.Obstacle].Collider;
        Report(hit, surface, -Vector3.UnitY);
    }

    /// <summary>Whether the capsule rests on what is below, instead of slipping off.</summary>
    private bool Holds(in Hit hit, Vector3 surface) =>
        hit.Normal.Y >= flattest || (surface.Y >= flattest && (hit.Normal.Y >= EdgeHold || IsFloorBelow(Vector3.Zero)));

    /// <summary>
    /// Whether there is ground under the middle of the capsule. On stairs that may be more than one step down,
    /// when the capsule still rests on an edge behind it.
    /// </summary>
    private bool IsFloorBelow(Vector3 aside) =>
        Probe(capsule.Centre - capsule.Arm + aside, capsule.Radius + owner.StepHeight * StepsBelow, out _, out var normal)
        && normal.Y >= flattest;

    /// <summary>The normal of the ground itself, also when the capsule rests on an edge.</summary>
    private Vector3 Surface(in Hit hit)
    {
        var inwards = -hit.Normal with { Y = 0 };
        if (inwards.LengthSquared() < 1e-8f)
            return hit.Normal;
        var from = hit.Point + Vector3.Normalize(inwards) * 0.01f + new Vector3(0, 0.05f, 0);
        return Probe(from, 0.1f, out _, out var normal) && normal.Y > hit.Normal.Y ? normal : hit.Normal;
    }

    private void Report(in Hit hit, Vector3 surface, Vector3 direction)
    {
        var collider = nearby[hit.Obstacle].Collider;
        foreach (var earlier in contacts)
        {
            if (earlier.Collider == collider && Vector3.Dot(earlier.MoveDirection, direction) > 0.9f
                && Vector3.Dot(earlier.Normal, surface) > 0.9f)
                return;
        }
        contacts.Add(new CapsuleContact(owner, collider, hit.Point, surface, direction));
    }

    /// <summary>The same, and reduces the wanted movement accordingly.</summary>
    private bool Advance(ref Vector3 path, out Hit hit, ref Vector3 wanted)
    {
        var length = path.Length();
        var isHit = Advance(ref path, out hit);
        wanted *= path.Length() / length;
        return isHit;
    }

    /// <summary>Moves until an obstacle is hit. Returns the hit and the remaining movement.</summary>
    private bool Advance(ref Vector3 path, out Hit hit)
    {
        hit = default;
        var length = path.Length();
        if (length < Tiny)
            return false;
        var direction = path / length;
        var first = new Hit(length, default, default, -1);
        var region = PhysicsWorld.Swept(capsule.Bounds, path).Grown(Skin);
        var around = CollectionsMarshal.AsSpan(nearby);
        for (var i = 0; i < around.Length; i++)
        {
            if (around[i].Bounds.Overlaps(region)
                && capsule.Sweep(around[i], direction, first.Distance, Skin, out var distance, out var gap))
                first = new Hit(distance, gap.Normal, gap.Point, i);
        }
        capsule = capsule with { Centre = capsule.Centre + direction * first.Distance };
        path = direction * (length - first.Distance);
        hit = first;
        return first.Obstacle >= 0;
    }

    /// <summary>A ray straight down.</summary>
    private bool Probe(Vector3 from, float depth, out float distance, out Vector3 normal) =>
        Probe(from, -Vector3.UnitY, depth, out distance, out normal);

    private bool Probe(Vector3 from, Vector3 way, float depth, out float distance, out Vector3 normal)
    {
        distance = depth;
        normal = default;
        var isHit = false;
        foreach (ref var obstacle in CollectionsMarshal.AsSpan(nearby))
        {
            if (!obstacle.RayCast(from, way, distance, out var reach, out var facing))
                continue;
            (distance, normal, isHit) = (reach, facing, true);
        }
        return isHit;
    }
}
