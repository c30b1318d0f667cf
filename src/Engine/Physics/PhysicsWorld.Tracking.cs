/*
 * Gives each tracked collider a slot in a list and a leaf in the bounds tree, which stores slot
 * numbers. Refresh only queues a collider; CatchUp then recomputes its shape, joins it to its body
 * and fits its leaf. The same pass fills the changed list, which Step hands to the simulation and
 * then swaps with the looked list for the contact update.
 */
namespace Velorn.Engine.Physics;

// Keeps the tree of colliders up to date: changes are collected, and applied
// before the next query or step.
public sealed partial class PhysicsWorld
{
    /// <summary>The margin around moving things in the tree, so that small movements don't change it.</summary>
    private const float Room = 0.1f;

    private readonly BoundsTree tree = new();
    /// <summary>
    /// Indexed by slot. Removed colliders leave null behind, so that the slot numbers in the tree
    /// stay valid.
    /// </summary>
    private readonly List<Collider?> colliders = [];
    private readonly Stack<int> freeSlots = new();
    private readonly List<Collider> stale = [];
    private List<Collider> changed = [];
    private List<Collider> looked = [];

    internal void Add(Collider collider)
    {
        if (freeSlots.TryPop(out collider.Slot))
        {
            colliders[collider.Slot] = collider;
        }
        else
        {
            collider.Slot = colliders.Count;
            colliders.Add(collider);
        }
        collider.IsSettled = false;
        Refresh(collider);
    }

    internal void Remove(Collider collider)
    {
        // A collider removed before its first CatchUp has no leaf yet.
        if (collider.Leaf >= 0)
            tree.Remove(collider.Leaf);
        collider.Leaf = -1;
        freeSlots.Push(collider.Slot);
        colliders[collider.Slot] = null;
        collider.Slot = -1;
        touches.Forget(collider);
        simulation.Remove(collider);
        if (collider.Owner == null)
            return;
        Leave(collider);
        collider.Owner = null;
    }

    /// <summary>Marks the collider as changed.</summary>
    internal void Refresh(Collider collider)
    {
        if (collider.IsStale)
            return;
        collider.IsStale = true;
        stale.Add(collider);
    }

    internal void CatchUp()
    {
        if (stale.Count == 0)
            return;
        foreach (var collider in stale)
        {
            // Cleared even for a collider that was removed while queued, or Refresh would ignore
            // it after it is added again.
            collider.IsStale = false;
            if (!collider.IsTracked)
                continue;
            collider.Reshape();
            Join(collider);
            Place(collider);
            // The mark stays until Step or SceneEnds clears it, so several passes before a step
            // list the collider once.
            if (collider.IsChanged)
                continue;
            collider.IsChanged = true;
            changed.Add(collider);
        }
        stale.Clear();
        tree.Tidy();
    }

    internal void CollectNear(in Bounds region, List<Collider> into)
    {
        var collection = new NearColliders(colliders, region, into);
        tree.Query(region, ref collection);
    }

    /// <summary>Finds the collider's body and updates the body's list of colliders.</summary>
    private static void Join(Collider collider)
    {
        var body = collider.Body;
        if (body != collider.Owner)
        {
            if (collider.Owner != null)
                Leave(collider);
            collider.Owner = body;
            if (body == null)
                return;
            body.Parts.Add(collider);
            body.ResetInertia();
        }
        if (body == null)
            return;
        var mount = Mount.Of(collider, body.Object.Position, body.Object.Rotation);
        // Moving along with the body keeps the mount alike, so the inertia is reset only when the
        // collider shifts within the body or its trigger state changes.
        if (mount.IsLike(collider.Mounted) && collider.IsTrigger == collider.WasTrigger)
            return;
        collider.Mounted = mount;
        collider.WasTrigger = collider.IsTrigger;
        body.ResetInertia();
    }

    private static void Leave(Collider collider)
    {
        collider.Owner!.Parts.Remove(collider);
        collider.Owner.ResetInertia();
        collider.Mounted = default;
    }

    private void Place(Collider collider)
    {
        if (collider.Leaf < 0)
        {
            collider.Leaf = tree.Add(collider.Slot, collider.Extent);
            return;
        }
        var present = tree.BoundsOf(collider.Leaf);
        // A new leaf fits exactly and gets the margin once the collider leaves it. The size test
        // refits a leaf that has become too big, with a diagonal beyond that of the extent grown
        // by 0.2, twice the margin.
        if (!present.Contains(collider.Extent.Min) || !present.Contains(collider.Extent.Max)
            || present.Size.LengthSquared() > collider.Extent.Grown(Room * 2).Size.LengthSquared())
            tree.Move(collider.Leaf, collider.Extent.Grown(Room));
    }

    private readonly struct NearColliders(List<Collider?> all, Bounds region, List<Collider> into) : IRegionVisitor
    {
        public void Visit(int item)
        {
            // The leaf may be larger than the collider, so the extent itself is tested.
            if (all[item]!.Extent.Overlaps(region))
                into.Add(all[item]!);
        }
    }
}
