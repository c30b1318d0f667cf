namespace Velorn.Engine.Physics;

/// <summary>
/// The solid side of the world: which layers meet, gravity, queries, and the bodies' steps. Queries see
/// everything as it stands at that moment, moved, added or switched off in the same frame.
/// </summary>
public sealed partial class PhysicsWorld
{
    private readonly World world;
    private readonly int[] partners = new int[32];

    internal PhysicsWorld(World world)
    {
        this.world = world;
        Array.Fill(partners, Layers.All);
    }

    public Vector3 Gravity { get; set; } = new(0, -9.81f, 0);

    /// <summary>Lets the things on two layers pass through each other, triggers included, or meet again.</summary>
    public void IgnoreLayers(int a, int b, bool ignore = true)
    {
        partners[a] = ignore ? partners[a] & ~(1 << b) : partners[a] | (1 << b);
        partners[b] = ignore ? partners[b] & ~(1 << a) : partners[b] | (1 << a);
    }

    public void IgnoreLayers(string a, string b, bool ignore = true) =>
        IgnoreLayers(Layers.Index(a), Layers.Index(b), ignore);

    /// <summary>Whether things on these layers meet.</summary>
    public bool Meet(int layerA, int layerB) => Layers.Contains(partners[layerA], layerB);
}
