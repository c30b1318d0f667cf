namespace Velorn.Engine.Physics;

/// <summary>
/// The solid side of the world: which layers meet, gravity, queries, and the bodies' steps. Queries see
/// everything as it stands at that moment, moved, added or switched off in the same frame.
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

    /// <summary>Physics itself moves an object right now, so its body was not placed by code.</summary>
    internal bool IsPlacing { get; private set; }

    /// <summary>Lets the things on two layers pass through each other, triggers included, or meet again.</summary>
    public void IgnoreLayers(int a, int b, bool ignore = true)
    {
        if (Meet(a, b) == !ignore)
            return;
        partners[a] = ignore ? partners[a] & ~(1 << b) : partners[a] | (1 << b);
        partners[b] = ignore ? partners[b] & ~(1 << a) : partners[b] | (1 << a);
        // What rests on these layers must be looked at again.
        foreach (var collider in colliders)
        {
            if (collider == null || (collider.Object.Layer != a && collider.Object.Layer != b))
                continue;
            // Of two things that meet at least one has a body.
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

    /// <summary>Before the hooks of a fixed step: objects stand where their bodies are.</summary>
    internal void BeginStep() => simulation.Unshow();

    /// <summary>
    /// The first falling body ever takes long, because much code is only made then. So one falls where nobody is
    /// yet, before the first scene.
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

    /// <summary>Does the work that a new scene brings while it still loads.</summary>
    internal void MakeReady()
    {
        CatchUp();
        simulation.Fix(changed);
    }

    /// <summary>The bodies move, then everyone learns what touches what.</summary>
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

    /// <summary>Shows moving bodies where they are in this frame, which may lie between two steps.</summary>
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
        // The next notice only comes after the pose was read.
        _ = body.Object.WorldMatrix;
        IsPlacing = false;
    }

    internal void Dispose() => simulation.Dispose();

    /// <summary>The colliders there may have got another body.</summary>
    private void RefreshBelow(SceneObject top)
    {
        foreach (var collider in top.GetAllInChildren<Collider>(includeInactive: true))
        {
            if (collider.IsTracked)
                Refresh(collider);
        }
    }
}
