namespace Velorn.Engine.Physics;

/// <summary>
/// The physics of a world: layers, gravity, queries, and the simulation of bodies. Queries always see the present
/// state, including changes of the same frame.
/// </summary>
public sealed partial class PhysicsWorld
{
    private static bool isRehearsed;

    private readonly int[] partners = new int[32];
    private readonly Touches touches;
    private readonly Simulation simulation;

    internal PhysicsWorld()
    {
        Array.Fill(partners, Layers.All);
        touches = new Touches(this);
        simulation = new Simulation(this);
        Walk = new CapsuleWalk(this);
    }

    public Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>Moves the character capsules, one at a time.</summary>
    internal CapsuleWalk Walk { get; }

    /// <summary>The simulation is moving an object, so its body was not moved by code.</summary>
    internal bool IsPlacing { get; private set; }

    /// <summary>Disables collisions between two layers, including triggers, or enables them again.</summary>
    public void IgnoreLayers(int a, int b, bool ignore = true)
    {
        if (Meet(a, b) == !ignore)
            return;
        partners[a] = ignore ? partners[a] & ~(1 << b) : partners[a] | (1 << b);
        partners[b] = ignore ? partners[b] & ~(1 << a) : partners[b] | (1 << a);
        // Things that rest on these layers must be checked again.
        foreach (var collider in colliders)
        {
            if (collider == null || (collider.Object.Layer != a && collider.Object.Layer != b))
                continue;
            // At least one of two colliding things has a body.
            if (collider.Owner != null)
                MeetAnew(collider);
            else
                Refresh(collider);
        }
    }

    public void IgnoreLayers(string a, string b, bool ignore = true) =>
        IgnoreLayers(Layers.Index(a), Layers.Index(b), ignore);

    /// <summary>Whether things on these layers meet.</summary>
    public bool Meet(int layerA, int layerB) => Layers.Contains(partners[layerA], layerB);

    /// <summary>All layers that meet a layer.</summary>
    internal int PartnersOf(int layer) => partners[layer];

    internal void MeetAnew(Collider collider)
    {
        Refresh(collider);
        simulation.MeetAnew(collider);
    }

    /// <summary>Before the fixed step's hooks: sets objects to their simulated poses.</summary>
    internal void BeginStep() => simulation.Unshow();

    /// <summary>
    /// The first simulated body is slow, because much code is compiled then. So one is simulated in advance,
    /// before the first scene.
    /// </summary>
    internal void Rehearse(World world)
    {
        if (isRehearsed)
            return;
        isRehearsed = true;
        var ground = new SceneObject(world, "Ground");
        ground.Add<MeshCollider>(mesh => mesh.Mesh = new CollisionMesh([new(-2, 0, -2), new(-2, 0, 2), new(2, 0, -2)], [0, 1, 2]));
        ground.Add<BoxCollider>();
        var cube = new SceneObject(world, "Cube") { Position = new(0, 1, 0) };
        cube.Add<BoxCollider>();
        cube.Add<RigidBody>();
        for (var i = 0; i < 3; i++)
            Step(Clock.FixedStep);
        cube.DestroyNow();
        ground.DestroyNow();
    }

    /// <summary>Lets go of what was last looked at, which would keep the whole old scene in memory.</summary>
    internal void SceneEnds()
    {
        CatchUp();
        changed.RemoveAll(static collider => !(collider.IsChanged = collider.IsTracked));
        obstacles.Clear();
        touches.Forget();
        Walk.Forget();
    }

    /// <summary>Prepares a new scene's physics while it is still loading.</summary>
    internal void MakeReady()
    {
        CatchUp();
        simulation.Fix(changed);
    }

    /// <summary>Simulates the bodies, then reports contacts.</summary>
    internal void Step(float time)
    {
        CatchUp();
        simulation.Step(time, changed);
        CatchUp();
        foreach (var collider in changed)
        {
            collider.IsChanged = false;
            collider.IsSettled = true;
        }
        (changed, looked) = (looked, changed);
        touches.Update(looked);
        looked.Clear();
    }

    /// <summary>Interpolates moving bodies between two steps.</summary>
    internal void Show(float stepFraction) => simulation.Show(stepFraction);

    internal void Add(RigidBody body)
    {
        simulation.Add(body);
        RefreshBelow(body.Object);
    }

    internal void Remove(RigidBody body)
    {
        simulation.Remove(body);
        RefreshBelow(body.Object);
    }

    internal void Place(RigidBody body, Vector3 position, Quaternion rotation)
    {
        IsPlacing = true;
        body.Object.SetPose(position, rotation);
        // Reading the pose enables the next notification.
        _ = body.Object.WorldMatrix;
        IsPlacing = false;
    }

    internal void Dispose() => simulation.Dispose();

    /// <summary>The colliders below may belong to another body now.</summary>
    private void RefreshBelow(SceneObject top)
    {
        foreach (var collider in top.GetAllInChildren<Collider>(includeInactive: true))
        {
            if (collider.IsTracked)
                Refresh(collider);
        }
    }
}
