using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Velorn.Engine.Physics;

/// <summary>
/// Simulates the bodies with the physics library: keeps the library's copy of all solid things up to date, and moves
/// the objects to the results. Everything is prepared while a scene loads, so that the first body is no slower
/// than others.
/// </summary>
internal sealed class Simulation : IBroadPhaseFilter, IDisposable
{
    private const float Friction = 0.5f;

    /// <summary>Larger movements in one step count as teleports and push nothing.</summary>
    private const float LongestPush = 0.5f;

    private readonly PhysicsWorld physics;
    private readonly List<RigidBody> bodies = [];
    private readonly List<RigidBodyShape> shapes = [];
    private readonly Jitter2.World space;

    public Simulation(PhysicsWorld physics)
    {
        this.physics = physics;
        space = new Jitter2.World { SubstepCount = 2, BroadPhaseFilter = this };
        space.DynamicTree.Filter = MayMeet;
    }

    public void Add(RigidBody body) => bodies.Add(body);

    public void Remove(RigidBody body)
    {
        bodies.Remove(body);
        Take(ref body.Simulated);
    }

    public void Remove(Collider collider) => Take(ref collider.Anchor);

    /// <summary>
    /// Makes it and what touches it check their contacts again. The library caches them for each pair
    /// of shapes, so the shapes are recreated.
    /// </summary>
    public void MeetAnew(Collider collider)
    {
        Take(ref collider.Anchor);
        if (collider.Owner is not { } body)
            return;
        Wake(body.Simulated);
        body.HasNewParts = true;
        body.Wake();
    }

    public void Step(float time, List<Collider> changed)
    {
        Fix(changed);
        space.Gravity = physics.Gravity;
        foreach (var body in bodies)
            Prepare(body, time);
        space.Step(time, multiThread: false);
        foreach (var body in bodies)
            TakeOver(body);
    }

    /// <summary>Shows the bodies between the last two steps.</summary>
    public void Show(float fraction)
    {
        foreach (var body in bodies)
        {
            if (!body.IsInterpolated || body.WasPlaced || body.Simulated is not { IsActive: true })
                continue;
            if (body.LastPosition == body.StepPosition && body.LastRotation == body.StepRotation)
                continue;
            physics.Place(body, Vector3.Lerp(body.LastPosition, body.StepPosition, fraction),
                Quaternion.Slerp(body.LastRotation, body.StepRotation, fraction));
            body.IsShownBetween = true;
        }
    }

    /// <summary>Resets interpolated objects to the simulated poses, before a step.</summary>
    public void Unshow()
    {
        foreach (var body in bodies)
        {
            if (!body.IsShownBetween)
                continue;
            body.IsShownBetween = false;
            if (!body.WasPlaced)
                physics.Place(body, body.StepPosition, body.StepRotation);
        }
    }

    public void Dispose() => space.Dispose();

    /// <summary>
    /// The library goes through all pairs of things that are close together in each step. After a level is loaded, nearly all of them
    /// would be fixed parts that touch each other, whose bodies are fixed for good.
    /// </summary>
    private static bool MayMeet(IDynamicTreeProxy a, IDynamicTreeProxy b) =>
        a is not RigidBodyShape { RigidBody: var one } || b is not RigidBodyShape { RigidBody: var other }
        || one != other && (one.MotionType != MotionType.Static || other.MotionType != MotionType.Static);

    bool IBroadPhaseFilter.Filter(IDynamicTreeProxy a, IDynamicTreeProxy b) =>
        a is not SimulatedShape one || b is not SimulatedShape other
        || physics.Meet(one.Layer, other.Layer);

    /// <summary>Adds and updates the changed colliders.</summary>
    public void Fix(List<Collider> changed)
    {
        foreach (var collider in changed)
            Fix(collider);
    }

    /// <summary>Updates a collider without a body.</summary>
    private void Fix(Collider collider)
    {
        if (!collider.IsTracked || collider.IsTrigger || collider.Owner != null)
        {
            Take(ref collider.Anchor);
            return;
        }
        var (position, rotation) = collider.Frame;
        var mount = Mount.Of(collider, position, rotation);
        if (collider.Anchor != null)
            collider.Anchor.Restitution = collider.Bounciness;
        if (collider.Anchor != null && !mount.IsLike(collider.Mounted))
            Take(ref collider.Anchor);
        if (collider.Anchor == null)
        {
            collider.Anchor = space.CreateRigidBody();
            collider.Anchor.MotionType = MotionType.Static;
            (collider.Anchor.Friction, collider.Anchor.Restitution) = (Friction, collider.Bounciness);
            collider.Anchor.Position = position;
            collider.Anchor.Orientation = rotation;
            collider.Mounted = mount;
            collider.Simulate(position, rotation, isLoose: false, shapes);
            collider.Anchor.AddShapes(shapes, MassInertiaUpdateMode.Preserve);
            shapes.Clear();
            return;
        }
        var way = position - (Vector3)collider.Anchor.Position;
        if (way != Vector3.Zero)
        {
            collider.Anchor.Position = position;
            Displace(collider, way);
        }
        if ((Quaternion)collider.Anchor.Orientation != rotation)
            collider.Anchor.Orientation = rotation;
    }

    /// <summary>
    /// Moves bodies out of a moved part of the level at once, instead of letting the solver push them out
    /// gradually. Those that code has moved along are left alone.
    /// </summary>
    private static void Displace(Collider mover, Vector3 way)
    {
        if (way.LengthSquared() > LongestPush * LongestPush)
            return;
        foreach (var touch in mover.Touches)
        {
            var other = touch.Other(mover);
            if (touch.IsTrigger || other.Owner is not { IsKinematic: false, WasPlaced: false, Simulated: { } pushed })
                continue;
            var outwards = touch.A == other ? touch.Normal : -touch.Normal;
            var push = Vector3.Dot(way, outwards);
            // Things on a platform that goes down are moved with it; otherwise they would fall in small hops.
            if (push > 0 || outwards.Y > 0.7f)
                pushed.Position = (Vector3)pushed.Position + outwards * push;
        }
    }

    private void Prepare(RigidBody body, float time)
    {
        var simulated = body.Simulated;
        if (simulated == null)
        {
            body.Simulated = simulated = space.CreateRigidBody();
            simulated.Friction = Friction;
            body.HasNewParts = body.HasNewSettings = body.HasNewVelocity = body.WasPlaced = true;
        }
        if (body.HasNewSettings)
            Set(body, simulated, time);
        if (body.HasNewParts)
            Build(body, simulated);
        if (body.WasPlaced)
        {
            var (position, rotation) = (body.Object.Position, body.Object.Rotation);
            Put(body, simulated, position, rotation);
            (body.StepPosition, body.StepRotation) = (position, rotation);
            body.WasPlaced = false;
        }
        (body.LastPosition, body.LastRotation) = (body.StepPosition, body.StepRotation);
        if (body.Target is { } target)
            Aim(body, simulated, target.Position, target.Rotation, time);
        if (!body.IsKinematic)
            Push(body, simulated, time);
    }

    private static void Set(RigidBody body, Jitter2.Dynamics.RigidBody simulated, float time)
    {
        body.HasNewSettings = false;
        var type = body.IsKinematic ? MotionType.Kinematic : MotionType.Dynamic;
        if (simulated.MotionType != type)
            simulated.MotionType = type;
        simulated.AffectedByGravity = body.UsesGravity;
        simulated.Damping = (Math.Clamp(body.Drag * time, 0, 1), Math.Clamp(body.AngularDrag * time, 0, 1));
        var motion = body.FreezesRotation ? MotionAxes.Linear : MotionAxes.All;
        if (simulated.AllowedMotion != motion)
            simulated.AllowedMotion = motion;
        body.HasNewVelocity = true;
    }

    private void Build(RigidBody body, Jitter2.Dynamics.RigidBody simulated)
    {
        body.HasNewParts = false;
        body.WasPlaced = true;
        simulated.ClearShapes(MassInertiaUpdateMode.Preserve);
        var rotation = body.Object.Rotation;
        var centre = body.Object.Position + Vector3.Transform(body.CentreOfMass, rotation);
        foreach (var part in body.Parts)
        {
            if (!part.IsTrigger)
                part.Simulate(centre, rotation, isLoose: !body.IsKinematic, shapes);
        }
        simulated.AddShapes(shapes, MassInertiaUpdateMode.Preserve);
        shapes.Clear();
        simulated.Restitution = body.Parts.Where(part => !part.IsTrigger).Select(part => part.Bounciness).DefaultIfEmpty().Max();
        var inertia = body.MassShape.Inertia;
        simulated.SetMassInertia(new JSymmetricMatrix
        {
            M11 = inertia.M11, M12 = inertia.M12, M13 = inertia.M13, M22 = inertia.M22, M23 = inertia.M23, M33 = inertia.M33,
        }, body.Mass);
    }

    private static void Put(RigidBody body, Jitter2.Dynamics.RigidBody simulated, Vector3 position, Quaternion rotation)
    {
        simulated.Position = position + Vector3.Transform(body.CentreOfMass, rotation);
        simulated.Orientation = rotation;
    }

    private static void Aim(RigidBody body, Jitter2.Dynamics.RigidBody simulated, Vector3 position, Quaternion rotation, float time)
    {
        body.Target = null;
        if (!body.IsKinematic)
        {
            Put(body, simulated, position, rotation);
            return;
        }
        // A kinematic body gets the velocity that leads to its target, so that it pushes and carries others.
        var centre = position + Vector3.Transform(body.CentreOfMass, rotation);
        var turn = rotation * Quaternion.Conjugate(body.StepRotation);
        if (turn.W < 0)
            turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        var angle = 2 * MathF.Atan2(axis.Length(), turn.W);
        var velocity = (centre - (Vector3)simulated.Position) / time;
        var spin = angle < 1e-6f ? Vector3.Zero : Vector3.Normalize(axis) * (angle / time);
        simulated.Velocity = velocity;
        simulated.AngularVelocity = spin;
        body.SetSimulatedVelocity(velocity, spin);
        body.IsAiming = true;
    }

    private static void Push(RigidBody body, Jitter2.Dynamics.RigidBody simulated, float time)
    {
        if (body.Force != Vector3.Zero)
            body.AddImpulse(body.Force * time);
        if (body.Torque != Vector3.Zero)
            body.AddSpin(body.Torque * time);
        body.Force = body.Torque = Vector3.Zero;
        if (!body.HasNewVelocity)
            return;
        body.HasNewVelocity = false;
        simulated.SetActivationState(true);
        simulated.Velocity = body.Velocity;
        simulated.AngularVelocity = body.AngularVelocity;
    }

    private void TakeOver(RigidBody body)
    {
        var simulated = body.Simulated!;
        if (body.IsKinematic && !body.IsAiming)
            return;
        var wasMoving = body.Velocity != Vector3.Zero || body.AngularVelocity != Vector3.Zero;
        if (!simulated.IsActive && !wasMoving)
            return;
        if (!body.IsKinematic)
            HoldBack(body, simulated);
        Quaternion rotation = simulated.Orientation;
        var position = (Vector3)simulated.Position - Vector3.Transform(body.CentreOfMass, rotation);
        physics.Place(body, position, rotation);
        (body.StepPosition, body.StepRotation) = (position, rotation);
        if (body.IsAiming)
        {
            body.IsAiming = false;
            simulated.Velocity = simulated.AngularVelocity = JVector.Zero;
            body.SetSimulatedVelocity(Vector3.Zero, Vector3.Zero);
            return;
        }
        body.SetSimulatedVelocity(simulated.IsActive ? simulated.Velocity : Vector3.Zero,
            simulated.IsActive ? simulated.AngularVelocity : Vector3.Zero);
    }

    /// <summary>
    /// A body whose centre has passed through a surface is moved back to touch it, keeping its speed, and the next step stops
    /// it or lets it bounce. This keeps small, fast things from falling through thin floors.
    /// </summary>
    private void HoldBack(RigidBody body, Jitter2.Dynamics.RigidBody simulated)
    {
        var from = body.LastPosition + Vector3.Transform(body.CentreOfMass, body.LastRotation);
        var way = (Vector3)simulated.Position - from;
        foreach (var part in body.Parts)
        {
            // The centre is outside the shape, as in a ring, which may pass over a post.
            if (part.IsTrigger || part.Bulk.ClosestPoint(from) != from)
                continue;
            if (physics.FindBarrier(from, way, physics.PartnersOf(part.Object.Layer), out var hit))
                simulated.Position = hit.Point + hit.Normal * part.Bulk.Slimness;
            return;
        }
    }

    private void Take(ref Jitter2.Dynamics.RigidBody? simulated)
    {
        if (simulated == null)
            return;
        // Wake the things that were lying on it.
        Wake(simulated);
        space.Remove(simulated);
        simulated = null;
    }

    private static void Wake(Jitter2.Dynamics.RigidBody? simulated)
    {
        if (simulated == null)
            return;
        foreach (var contact in simulated.Contacts)
        {
            contact.Body1.SetActivationState(true);
            contact.Body2.SetActivationState(true);
        }
    }
}
