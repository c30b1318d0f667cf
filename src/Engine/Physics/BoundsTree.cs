/*
 * Keeps items in a binary tree whose inner nodes each enclose two children, stored in arrays and
 * linked by index. Add only queues a leaf; Tidy puts the queued ones into the tree, one by one or
 * by rebuilding it, and must run before they can be found, moved or removed. Query and RayCast
 * walk down from the root, skip boxes that miss, and hand items to a visitor. All walks share one
 * stack, so a visitor must not start another query or call Tidy. A leaf's index stays valid until
 * Remove, even across rebuilds.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Velorn.Engine.Physics;

/// <summary>Called for each item whose bounds overlap the region.</summary>
internal interface IRegionVisitor
{
    void Visit(int item);
}

/// <summary>Called for each item whose bounds are hit by the ray; returns the new maximum distance.</summary>
internal interface IRayVisitor
{
    /// <summary>
    /// The result replaces the limit for the rest of the walk: return the given limit to ignore a
    /// hit, or a negative number to end the search, as no entry distance is below 0.
    /// </summary>
    float Visit(int item, float limit);
}

/// <summary>
/// A tree of bounding boxes for finding items in a region or along a ray. Items can be added, removed and moved at any time;
/// after many additions the tree is rebuilt for speed.
/// </summary>
internal sealed class BoundsTree
{
    private const int None = -1;
    private const int Bins = 12;

    /// <summary>The boxes are enlarged by this, to tolerate rounding.</summary>
    private const float Hair = 1e-3f;

    /// <summary>
    /// A leaf has its item in Left, as its complement, and nothing in Right. The order of the fields lets each
    /// corner be read in one go, together with the number after it.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct Node
    {
        public Vector3 Min;
        public int Left;
        public Vector3 Max;
        public int Right;

        /// <summary>
        /// Relies on items being 0 or more: the complement of 0 is -1, while an inner node has a
        /// child's index here.
        /// </summary>
        public readonly bool IsLeaf => Left < 0;

        public Bounds Bounds
        {
            readonly get => new(Min, Max);
            set => (Min, Max) = (value.Min, value.Max);
        }
    }

    private Node[] nodes = new Node[64];
    /// <summary>
    /// The parent of a node in the tree, or, for a freed node, the next one in the free list.
    /// </summary>
    private int[] parents = new int[64];
    private int used;
    private int free = None;
    private int root = None;
    /// <summary>
    /// Counts queued leaves too, as Tidy sizes its array by it.
    /// </summary>
    private int leaves;
    private int addedSinceBuild;
    private readonly List<int> loose = [];

    // Shared by all queries, as only one runs at a time.
    private int[] pending = new int[128];
    /// <summary>
    /// Runs in step with pending: the distance at which the ray enters that node, or 0 in walks
    /// without a ray.
    /// </summary>
    private float[] entries = new float[128];

    /// <summary>
    /// Adds an item and answers the leaf that stands for it from now on. It counts after the next
    /// <see cref="Tidy"/>.
    /// </summary>
    public int Add(int item, in Bounds bounds)
    {
        var leaf = TakeNode();
        nodes[leaf] = new Node { Left = ~item, Right = None, Bounds = bounds.Grown(Hair) };
        leaves++;
        loose.Add(leaf);
        return leaf;
    }

    public void Remove(int leaf)
    {
        Detach(leaf);
        FreeNode(leaf);
        leaves--;
    }

    /// <summary>
    /// Takes the leaf out and inserts it afresh, so that it can end up beside other neighbours; its
    /// index stays the same.
    /// </summary>
    public void Move(int leaf, in Bounds bounds)
    {
        Detach(leaf);
        nodes[leaf].Bounds = bounds.Grown(Hair);
        Insert(leaf);
    }

    /// <summary>The bounds that the leaf was last given, and a little more.</summary>
    public Bounds BoundsOf(int leaf) => nodes[leaf].Bounds;

    public void Query<T>(in Bounds region, ref T visitor) where T : struct, IRegionVisitor, allows ref struct
    {
        if (root == None)
            return;
        var count = 0;
        Push(ref count, root, 0);
        while (count > 0)
        {
            // Goes by index into the node array; touching boxes pass the test below and count as
            // overlapping.
            ref var node = ref nodes[pending[--count]];
            if (node.Min.X > region.Max.X || node.Max.X < region.Min.X
                || node.Min.Y > region.Max.Y || node.Max.Y < region.Min.Y
                || node.Min.Z > region.Max.Z || node.Max.Z < region.Min.Z)
                continue;
            if (node.IsLeaf)
            {
                visitor.Visit(~node.Left);
                continue;
            }
            Push(ref count, node.Left, 0);
            Push(ref count, node.Right, 0);
        }
    }

    /// <summary>
    /// Distances are measured in lengths of the direction, so they are world units only if it has
    /// length 1.
    /// </summary>
    public void RayCast<T>(Vector3 origin, Vector3 direction, float limit, ref T visitor)
        where T : struct, IRayVisitor, allows ref struct
    {
        if (root == None)
            return;
        var from = origin.AsVector128();
        var inverse = Vector128.Create(Inverse(direction.X), Inverse(direction.Y), Inverse(direction.Z), 0);
        var start = Entry(ref nodes[root], from, inverse, limit);
        var count = 0;
        if (start <= limit)
            Push(ref count, root, start);
        while (count > 0)
        {
            // The limit may have dropped since this node was pushed, so it is tested again.
            if (entries[--count] > limit)
                continue;
            ref var node = ref nodes[pending[count]];
            if (node.IsLeaf)
            {
                limit = visitor.Visit(~node.Left, limit);
                continue;
            }
            // A miss comes back as infinity, which fails the tests against a finite limit below.
            var left = Entry(ref nodes[node.Left], from, inverse, limit);
            var right = Entry(ref nodes[node.Right], from, inverse, limit);
            // The nearer child first: a hit there often excludes the other.
            if (left <= right)
            {
                if (right <= limit)
                    Push(ref count, node.Right, right);
                if (left <= limit)
                    Push(ref count, node.Left, left);
            }
            else
            {
                if (left <= limit)
                    Push(ref count, node.Left, left);
                if (right <= limit)
                    Push(ref count, node.Right, right);
            }
        }
    }

    /// <summary>The distance at which a ray enters a node, or infinity.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Entry(ref Node node, Vector128<float> origin, Vector128<float> inverse, float limit)
    {
        // Reads four floats from three: the lane after each corner is really Left or Right, and is
        // overwritten below before it can count.
        var a = (Vector128.LoadUnsafe(ref node.Min.X) - origin) * inverse;
        var b = (Vector128.LoadUnsafe(ref node.Max.X) - origin) * inverse;
        // The fourth lanes hold no corner: there the ray's own start and end take part.
        var near = Vector128.MinNative(a, b).WithElement(3, 0);
        var far = Vector128.MaxNative(a, b).WithElement(3, limit);
        // Two shuffles fold the four lanes into one: the latest entry and the earliest exit. A box
        // from 2 to 4 straight ahead gives 2 with limit 10, but infinity with limit 1, as the exit
        // is then 1.
        near = Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(2, 3, 0, 1)));
        far = Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(2, 3, 0, 1)));
        var enter = Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(1, 0, 3, 2))).ToScalar();
        var exit = Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(1, 0, 3, 2))).ToScalar();
        return enter <= exit ? enter : float.PositiveInfinity;
    }

    /// <summary>
    /// Keeps the result finite: an infinite inverse times a zero distance to a face would be NaN. A
    /// direction of 0 gives 1e12, with the sign kept.
    /// </summary>
    private static float Inverse(float value) =>
        1f / (MathF.Abs(value) > 1e-12f ? value : MathF.CopySign(1e-12f, value));

    private void Push(ref int count, int node, float entry)
    {
        if (count == pending.Length)
        {
            Array.Resize(ref pending, count * 2);
            Array.Resize(ref entries, count * 2);
        }
        pending[count] = node;
        entries[count++] = entry;
    }

    /// <summary>Inserts new items, and rebuilds the tree when most of it is new.</summary>
    public void Tidy()
    {
        if (loose.Count == 0)
            return;
        addedSinceBuild += loose.Count;
        // Single inserts are cheap but leave a poorer tree. With 100 leaves, 40 additions are
        // inserted and 50 cause a rebuild; additions add up over several calls.
        if (addedSinceBuild < 32 || addedSinceBuild * 2 < leaves)
        {
            foreach (var leaf in loose)
                Insert(leaf);
            loose.Clear();
            return;
        }
        addedSinceBuild = 0;
        var all = new int[leaves];
        loose.CopyTo(all);
        var found = loose.Count;
        loose.Clear();
        if (root != None)
            Collect(root, all, ref found);
        root = Build(all);
        // Detach and Refit recognise the root by this, and the node may still hold an old link.
        parents[root] = None;
    }

    /// <summary>
    /// Gathers the leaves and frees the inner nodes for Build to take again. Leaves keep their
    /// nodes, so indices held by callers stay good.
    /// </summary>
    private void Collect(int start, int[] into, ref int found)
    {
        var count = 0;
        Push(ref count, start, 0);
        while (count > 0)
        {
            var at = pending[--count];
            if (nodes[at].IsLeaf)
            {
                into[found++] = at;
                continue;
            }
            Push(ref count, nodes[at].Left, 0);
            Push(ref count, nodes[at].Right, 0);
            FreeNode(at);
        }
    }

    /// <summary>
    /// Needs at least one item. Split leaves neither side empty, so the recursion ends, and
    /// children are built first because Join takes its box from theirs.
    /// </summary>
    private int Build(Span<int> items)
    {
        if (items.Length == 1)
            return items[0];
        var middle = Split(items);
        var node = TakeNode();
        var left = Build(items[..middle]);
        var right = Build(items[middle..]);
        Join(node, left, right);
        return node;
    }

    /// <summary>Splits the items into two compact halves.</summary>
    private int Split(Span<int> items)
    {
        var centres = Bounds.Empty;
        foreach (var item in items)
            centres = centres.With(nodes[item].Bounds.Centre);
        var size = centres.Size;
        var axis = size.X >= size.Y && size.X >= size.Z ? 0 : size.Y >= size.Z ? 1 : 2;
        // The centres nearly coincide, so no cut by position would separate them: halve by count.
        if (size[axis] < 1e-5f)
            return items.Length / 2;

        Span<Bounds> bins = stackalloc Bounds[Bins];
        Span<int> counts = stackalloc int[Bins];
        bins.Fill(Bounds.Empty);
        // Slightly under 12 bins, so that the furthest centre lands at 11.9988, in bin 11, and not
        // past the end.
        var scale = Bins * 0.9999f / size[axis];
        foreach (var item in items)
        {
            var bin = (int)((nodes[item].Bounds.Centre[axis] - centres.Min[axis]) * scale);
            bins[bin] = bins[bin].With(nodes[item].Bounds);
            counts[bin]++;
        }

        var best = float.MaxValue;
        var cut = 0;
        for (var at = 1; at < Bins; at++)
        {
            // Estimates the work of a query as the area of each side times its items, for each of
            // the 11 cuts between bins.
            var cost = Cost(bins[..at], counts[..at]) + Cost(bins[at..], counts[at..]);
            if (cost < best)
                (best, cut) = (cost, at);
        }

        var middle = 0;
        for (var i = 0; i < items.Length; i++)
        {
            // Must compute the bin exactly as above, or items would fall on the other side of the
            // chosen cut.
            if ((int)((nodes[items[i]].Bounds.Centre[axis] - centres.Min[axis]) * scale) >= cut)
                continue;
            (items[i], items[middle]) = (items[middle], items[i]);
            middle++;
        }
        // If no cost was below the start value, cut is still 0 and nothing moved to the front; an
        // empty side would make Build recurse without end.
        return middle == 0 || middle == items.Length ? items.Length / 2 : middle;
    }

    private static float Cost(ReadOnlySpan<Bounds> bins, ReadOnlySpan<int> counts)
    {
        var count = 0;
        var bounds = bins[0];
        for (var i = 0; i < bins.Length; i++)
        {
            bounds = bounds.With(bins[i]);
            count += counts[i];
        }
        return count == 0 ? 0 : Area(bounds) * count;
    }

    /// <summary>
    /// Half the surface, which is enough for comparing: a box of 1 by 2 by 3 gives 11.
    /// </summary>
    private static float Area(in Bounds bounds)
    {
        var size = bounds.Max - bounds.Min;
        return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
    }

    /// <summary>
    /// Leaves the node's own parent to the caller, which sets it through an outer Join, Replace or
    /// Tidy.
    /// </summary>
    private void Join(int node, int left, int right)
    {
        nodes[node] = new Node { Left = left, Right = right };
        nodes[node].Bounds = nodes[left].Bounds.With(nodes[right].Bounds);
        parents[left] = node;
        parents[right] = node;
    }

    private void Insert(int leaf)
    {
        if (root == None)
        {
            root = leaf;
            parents[leaf] = None;
            return;
        }
        // Go down on the side that grows less, as long as that is cheaper than standing beside the whole node.
        var bounds = nodes[leaf].Bounds;
        var at = root;
        while (!nodes[at].IsLeaf)
        {
            // Compares the area of a new node around this one and the leaf with the cost of going
            // deeper, which includes the growth of this node.
            var whole = Area(nodes[at].Bounds.With(bounds));
            var inherited = whole - Area(nodes[at].Bounds);
            var left = CostBelow(nodes[at].Left, bounds) + inherited;
            var right = CostBelow(nodes[at].Right, bounds) + inherited;
            if (whole < left && whole < right)
                break;
            at = left <= right ? nodes[at].Left : nodes[at].Right;
        }
        // Read before Join, which overwrites this link with the new node.
        var above = parents[at];
        var joint = TakeNode();
        Join(joint, at, leaf);
        Replace(above, at, joint);
        Refit(above);
    }

    /// <summary>
    /// Beside a leaf a new node is needed, so its full area counts; an inner node exists already,
    /// so only its growth does.
    /// </summary>
    private float CostBelow(int node, in Bounds bounds)
    {
        var grown = Area(nodes[node].Bounds.With(bounds));
        return nodes[node].IsLeaf ? grown : grown - Area(nodes[node].Bounds);
    }

    /// <summary>
    /// The parent has only the sibling left, so the sibling takes its place and the parent is
    /// freed. The leaf keeps its node and a stale link, for Remove to free or Insert to reset.
    /// </summary>
    private void Detach(int leaf)
    {
        var joint = parents[leaf];
        if (joint == None)
        {
            root = None;
            return;
        }
        var sibling = nodes[joint].Left == leaf ? nodes[joint].Right : nodes[joint].Left;
        var above = parents[joint];
        Replace(above, joint, sibling);
        FreeNode(joint);
        Refit(above);
    }

    private void Replace(int parent, int old, int child)
    {
        parents[child] = parent;
        if (parent == None)
            root = child;
        else if (nodes[parent].Left == old)
            nodes[parent].Left = child;
        else
            nodes[parent].Right = child;
    }

    /// <summary>
    /// Recomputes each box up to the root, so boxes shrink as well as grow. Does nothing when given
    /// None.
    /// </summary>
    private void Refit(int node)
    {
        for (; node != None; node = parents[node])
            nodes[node].Bounds = nodes[nodes[node].Left].Bounds.With(nodes[nodes[node].Right].Bounds);
    }

    /// <summary>
    /// Gives a node with old contents, which the caller must fill. Growing replaces both arrays, so
    /// hold indices, not references, across this call.
    /// </summary>
    private int TakeNode()
    {
        if (free != None)
        {
            var taken = free;
            free = parents[taken];
            return taken;
        }
        if (used == nodes.Length)
        {
            Array.Resize(ref nodes, used * 2);
            Array.Resize(ref parents, used * 2);
        }
        return used++;
    }

    /// <summary>
    /// Overwrites the parent link, so read that first; the children stay readable until the node is
    /// taken again.
    /// </summary>
    private void FreeNode(int node)
    {
        parents[node] = free;
        free = node;
    }
}
