/*
 * Finds where rays meet a fixed set of triangles, by way of a tree whose nodes have four boxes
 * each. The constructor numbers the triangles in order, and Build then rearranges that list
 * through Partition until small ranges can be packed by AddBlock. Trace and IsBlocked both run
 * Walk, which goes through the boxes from near to far and hands blocks to Try. They share one
 * RayHit, whose Distance shrinks with each nearer hit and so rules out more of the tree. A scene
 * made from another one holds the added triangles itself and walks the other's tree first, passing
 * over the removed ones.
 */
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>Where a ray ends: the triangle, the place on it, the distance, and whether it was hit from behind.</summary>
/// <param name="InTree">The triangle's index in the tree.</param>
internal readonly record struct RayHit(int Triangle, float B, float C, float Distance, bool IsBack, int InTree = -1);

/// <summary>
/// A tree of triangles for the millions of rays needed for baking. It tests four triangles at
/// once. It never changes, so it is thread-safe.
/// </summary>
internal sealed class RayScene
{
    /// <summary>
    /// Must equal the number of lanes in a Vector128 of floats, because a block stores one triangle
    /// per lane and RayHit.InTree is block * LeafSize + lane.
    /// </summary>
    private const int LeafSize = 4;
    private const int Bins = 12;

    /// <summary>Four boxes, side by side, and what each holds: another node, or a block of triangles (as ~index).</summary>
    private struct Node
    {
        public Vector128<float> MinX, MinY, MinZ, MaxX, MaxY, MaxZ;
        /// <summary>
        /// Zero or more is a node, below zero is a block. The complement keeps block 0 (~0 = -1)
        /// apart from node 0, the root.
        /// </summary>
        public Children Inside;
    }

    [InlineArray(4)]
    private struct Children
    {
        private int first;
    }

    /// <summary>Four triangles: a corner and two edges each.</summary>
    private struct Block
    {
        /// <summary>
        /// BX to CZ are relative to the corner X, Y, Z, so Try and NormalOf can use them without
        /// subtracting again.
        /// </summary>
        public Vector128<float> X, Y, Z, BX, BY, BZ, CX, CY, CZ;
        /// <summary>
        /// A position in order, not a triangle's number: lane i holds triangle order[First + i].
        /// </summary>
        public int First;
    }

    /// <summary>
    /// A range of order with the box around its triangles. Partition may rearrange the range but
    /// moves nothing across its ends.
    /// </summary>
    private readonly record struct Group(int First, int Count, Bounds Box);

    private Node[] tree;
    private Block[] leaves;
    private int nodeCount, blockCount;
    /// <summary>
    /// Triangle numbers, sorted so that each group is one unbroken range. Once a block refers to a
    /// range, that range must not be rearranged.
    /// </summary>
    private readonly int[] order;

    /// <summary>The scene that this one modifies, if any, and its removed triangles. New triangles are numbered after the old ones.</summary>
    private readonly RayScene? before;
    /// <summary>
    /// Indexed by the numbers of the earlier scene, so it needs one entry for each of its
    /// triangles; its length also becomes firstNumber.
    /// </summary>
    private readonly bool[]? gone;
    private readonly int firstNumber;

    /// <summary>Another scene with some triangles removed and others added. Only the added ones take time and memory.</summary>
    public RayScene(Vector3[] corners, RayScene before, bool[] gone) : this(corners) =>
        (this.before, this.gone, firstNumber) = (before, gone, gone.Length);

    /// <param name="corners">Three for each triangle, clockwise as seen from outside.</param>
    public RayScene(Vector3[] corners)
    {
        var count = corners.Length / 3;
        order = new int[count];
        var bounds = new Bounds[count];
        for (var i = 0; i < count; i++)
        {
            order[i] = i;
            bounds[i] = Bounds.Empty.With(corners[i * 3]).With(corners[i * 3 + 1]).With(corners[i * 3 + 2]);
        }
        // Reserve about the final size, because growing such large lists wastes memory.
        (tree, leaves) = (new Node[count / 6 + 1], new Block[count * 3 / 8 + 1]);
        // The root becomes node 0, where Walk begins.
        Build(new Group(0, count, BoxOf(0, count, bounds)), bounds, corners);
    }

    /// <summary>Finds the first triangle on the ray's way, if any.</summary>
    /// <param name="leavesThing">The ray starts inside an object, so surfaces hit from behind are ignored.</param>
    public bool Trace(Vector3 from, Vector3 way, float reach, out RayHit hit, bool leavesThing = false)
    {
        // Distance starts as the reach and serves as the limit for both walks. If nothing is hit,
        // Triangle stays -1.
        hit = new RayHit(-1, 0, 0, reach, false);
        // A hit here shortens the second walk. Walk doesn't go on to the earlier scene's own
        // predecessor, so that scene must be complete in itself.
        before?.Walk(from, way, ref hit, anyWillDo: false, leavesThing, gone);
        Walk(from, way, ref hit, anyWillDo: false, leavesThing);
        return hit.Triangle >= 0;
    }

    /// <summary>Whether anything lies between a point and the given distance along the ray.</summary>
    public bool IsBlocked(Vector3 from, Vector3 way, float reach, bool leavesThing = false)
    {
        var hit = new RayHit(-1, 0, 0, reach, false);
        before?.Walk(from, way, ref hit, anyWillDo: true, leavesThing, gone);
        if (hit.Triangle < 0)
            Walk(from, way, ref hit, anyWillDo: true, leavesThing);
        return hit.Triangle >= 0;
    }

    /// <summary>
    /// Needs a real hit from this scene, not a miss. The normal points to the front of the
    /// triangle, so for a hit with IsBack it points along the ray and not against it.
    /// </summary>
    public Vector3 NormalOf(in RayHit hit)
    {
        // Lower numbers belong to the earlier scene, and InTree then refers to its leaves, not to
        // these.
        if (hit.Triangle < firstNumber)
            return before!.NormalOf(hit);
        // Takes InTree apart again: 27 is block 6, lane 3.
        ref readonly var four = ref leaves[hit.InTree / LeafSize];
        var lane = hit.InTree % LeafSize;
        return Vector3.Normalize(Vector3.Cross(new Vector3(four.BX[lane], four.BY[lane], four.BZ[lane]),
            new Vector3(four.CX[lane], four.CY[lane], four.CZ[lane])));
    }

    /// <summary>
    /// The stack isn't cleared for each ray, which is fine as long as entries are written before
    /// depth moves past them for reading.
    /// </summary>
    [SkipLocalsInit]
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Walk(Vector3 from, Vector3 way, ref RayHit hit, bool anyWillDo, bool leavesThing, bool[]? without = null)
    {
        // Each node takes one entry away and adds up to four, so L nested nodes need at most 3 * L
        // + 1 entries. 96 is enough for 31 levels.
        Span<(float Near, int What)> waiting = stackalloc (float, int)[96];
        var depth = 0;
        // A zero component becomes infinity. The two sides of a box then lie at opposite
        // infinities if the start is between them, and at the same one if it is outside.
        var inverse = Vector3.One / way;
        Vector128<float> scaleX = Vector128.Create(inverse.X), scaleY = Vector128.Create(inverse.Y), scaleZ = Vector128.Create(inverse.Z);
        Vector128<float> fromX = Vector128.Create(from.X), fromY = Vector128.Create(from.Y), fromZ = Vector128.Create(from.Z);
        // The area is positive for hits from the front, so 0 drops those from behind, while
        // negative infinity lets both through.
        var leastArea = Vector128.Create(leavesThing ? 0 : float.NegativeInfinity);
        var what = 0;
        while (true)
        {
            if (what < 0)
            {
                Try(~what, from, way, leastArea, without, ref hit);
                if (anyWillDo && hit.Triangle >= 0)
                    return;
            }
            else
            {
                ref readonly var node = ref tree[what];
                Vector128<float> ax = (node.MinX - fromX) * scaleX, bx = (node.MaxX - fromX) * scaleX;
                Vector128<float> ay = (node.MinY - fromY) * scaleY, by = (node.MaxY - fromY) * scaleY;
                Vector128<float> az = (node.MinZ - fromZ) * scaleZ, bz = (node.MaxZ - fromZ) * scaleZ;
                // Zero as the lower limit drops boxes that lie wholly behind the start; the hit
                // distance as the upper limit below drops those beyond the nearest hit so far.
                var enter = Vector128.Max(Vector128.Max(Vector128.Min(ax, bx), Vector128.Min(ay, by)),
                    Vector128.Max(Vector128.Min(az, bz), Vector128<float>.Zero));
                var leave = Vector128.Min(Vector128.Min(Vector128.Max(ax, bx), Vector128.Max(ay, by)),
                    Vector128.Min(Vector128.Max(az, bz), Vector128.Create(hit.Distance)));
                var which = Vector128.LessThanOrEqual(enter, leave).ExtractMostSignificantBits();
                var first = depth;
                while (which != 0)
                {
                    var lane = BitOperations.TrailingZeroCount(which);
                    which &= which - 1;
                    // The nearest is pushed last, so that it is taken first.
                    var near = enter.GetElement(lane);
                    // Sorts only the entries of this node, from first upwards. Distances 5, 2, 3
                    // end up as 5, 3, 2, and 2 is taken next.
                    var at = depth++;
                    for (; at > first && waiting[at - 1].Near < near; at--)
                        waiting[at] = waiting[at - 1];
                    waiting[at] = (near, node.Inside[lane]);
                }
            }
            // An entry may have been added before a nearer hit was found, so its distance is
            // compared again before its box is opened.
            do
            {
                if (depth == 0)
                    return;
                depth--;
            }
            while (waiting[depth].Near > hit.Distance);
            what = waiting[depth].What;
        }
    }

    /// <summary>
    /// The Möller-Trumbore test on four triangles at once. b and c are the weights of the second
    /// and third corners, and distance is measured in lengths of way.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Try(int at, Vector3 from, Vector3 way, Vector128<float> leastArea, bool[]? without, ref RayHit hit)
    {
        ref readonly var four = ref leaves[at];
        var dx = Vector128.Create(way.X);
        var dy = Vector128.Create(way.Y);
        var dz = Vector128.Create(way.Z);
        var px = dy * four.CZ - dz * four.CY;
        var py = dz * four.CX - dx * four.CZ;
        var pz = dx * four.CY - dy * four.CX;
        var area = four.BX * px + four.BY * py + four.BZ * pz;
        var inverse = Vector128.Create(1f) / area;
        var tx = Vector128.Create(from.X) - four.X;
        var ty = Vector128.Create(from.Y) - four.Y;
        var tz = Vector128.Create(from.Z) - four.Z;
        var b = (tx * px + ty * py + tz * pz) * inverse;
        var qx = ty * four.BZ - tz * four.BY;
        var qy = tz * four.BX - tx * four.BZ;
        var qz = tx * four.BY - ty * four.BX;
        var c = (dx * qx + dy * qy + dz * qz) * inverse;
        var distance = (four.CX * qx + four.CY * qy + four.CZ * qz) * inverse;
        var zero = Vector128<float>.Zero;
        // The least distance keeps a ray from hitting the surface it starts on. A ray parallel to
        // a triangle has area 0, which makes b infinite or NaN, and so it fails here.
        var inside = Vector128.GreaterThanOrEqual(b, zero) & Vector128.GreaterThanOrEqual(c, zero)
            & Vector128.LessThanOrEqual(b + c, Vector128.Create(1f)) & Vector128.GreaterThan(area, leastArea)
            & Vector128.GreaterThan(distance, Vector128.Create(1e-4f)) & Vector128.LessThan(distance, Vector128.Create(hit.Distance));
        var which = inside.ExtractMostSignificantBits();
        while (which != 0)
        {
            var lane = BitOperations.TrailingZeroCount(which);
            which &= which - 1;
            var triangle = order[four.First + lane];
            // The mask was made with the old limit. If lanes 0 and 2 pass at 3 and 5, lane 0
            // lowers the limit to 3 and lane 2 must now fail. Removed triangles are dropped here,
            // before they can shorten the ray.
            if (distance[lane] < hit.Distance && without?[triangle] != true)
                hit = new RayHit(firstNumber + triangle, b[lane], c[lane], distance[lane], area[lane] < 0, at * LeafSize + lane);
        }
    }

    /// <summary>Adds a group of triangles to the tree and returns its index.</summary>
    private int Build(Group group, Bounds[] bounds, Vector3[] corners)
    {
        // The root must be a node even for a few triangles or none, since Walk starts with node 0.
        // Its nodeCount is raised before its children are built, so they can become blocks.
        if (group.Count <= LeafSize && nodeCount > 0)
            return ~AddBlock(group.First, group.Count, corners);
        // Split the group in two, and then the larger parts, until there are four.
        Span<Group> parts = stackalloc Group[4];
        parts[0] = group;
        var count = 1;
        while (count < 4)
        {
            var largest = 0;
            // With even cuts, 20 triangles become 10 + 10, then 5 + 10 + 5, then four groups of 5.
            for (var i = 1; i < count; i++)
                largest = parts[i].Count > parts[largest].Count ? i : largest;
            var cut = parts[largest];
            if (cut.Count <= LeafSize)
                break;
            var border = Partition(cut.First, cut.Count, bounds);
            parts[largest] = new Group(cut.First, border - cut.First, BoxOf(cut.First, border - cut.First, bounds));
            var rest = cut.First + cut.Count - border;
            parts[count++] = new Group(border, rest, BoxOf(border, rest, bounds));
        }
        // The index is taken before the children are built, so a parent comes before its children.
        var at = nodeCount++;
        if (at == tree.Length)
            Array.Resize(ref tree, at * 2);
        // Empty boxes are placed so far away that no ray reaches them.
        Span<float> sides = stackalloc float[6 * 4];
        // Both sides of an unused lane are at positive infinity, so it is entered too late or left
        // too early. This relies on a finite reach; otherwise the lane could pass and lead back to
        // node 0.
        sides.Fill(float.PositiveInfinity);
        for (var i = 0; i < count; i++)
        {
            for (var axis = 0; axis < 3; axis++)
            {
                sides[axis * 4 + i] = parts[i].Box.Min[axis];
                sides[(3 + axis) * 4 + i] = parts[i].Box.Max[axis];
            }
        }
        var node = new Node
        {
            MinX = Row(sides, 0), MinY = Row(sides, 1), MinZ = Row(sides, 2), MaxX = Row(sides, 3), MaxY = Row(sides, 4), MaxZ = Row(sides, 5),
        };
        for (var i = 0; i < count; i++)
            node.Inside[i] = Build(parts[i], bounds, corners);
        // Stored last and by index, because building the children may have replaced the tree array
        // with a larger one.
        tree[at] = node;
        return at;
    }

    private Bounds BoxOf(int first, int count, Bounds[] bounds)
    {
        var box = Bounds.Empty;
        for (var i = first; i < first + count; i++)
            box = box.With(bounds[order[i]]);
        return box;
    }

    /// <summary>Sorts the triangles into two groups with small boxes, and returns the start of the second.</summary>
    private int Partition(int first, int count, Bounds[] bounds)
    {
        var middles = Bounds.Empty;
        for (var i = first; i < first + count; i++)
            middles = middles.With(bounds[order[i]].Centre);
        var size = middles.Size;
        var axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2;
        // The centres nearly coincide, so no plane can part them and the range is simply halved.
        if (size[axis] < 1e-6f)
            return first + count / 2;
        Span<Bounds> boxes = stackalloc Bounds[Bins];
        Span<int> counts = stackalloc int[Bins];
        boxes.Fill(Bounds.Empty);
        counts.Clear();
        // Slightly less than Bins, so that the farthest centre falls into bin 11 and not 12: with
        // a size of 6 the scale is 1.9998, and 6 gives 11.9988.
        var scale = Bins * 0.9999f / size[axis];
        var low = middles.Min[axis];
        int BinOf(int triangle) => (int)((bounds[triangle].Centre[axis] - low) * scale);
        for (var i = first; i < first + count; i++)
        {
            var bin = BinOf(order[i]);
            boxes[bin] = boxes[bin].With(bounds[order[i]]);
            counts[bin]++;
        }
        var (best, bestBin) = (float.MaxValue, 1);
        for (var bin = 1; bin < Bins; bin++)
        {
            // Tries each border between bins. A side costs its number of triangles times half its
            // box's surface, which estimates the work for rays that enter it.
            var cost = Cost(boxes[..bin], counts[..bin]) + Cost(boxes[bin..], counts[bin..]);
            if (cost < best)
                (best, bestBin) = (cost, bin);
        }
        int left = first, right = first + count - 1;
        // Everything before left belongs to the first group and everything after right to the
        // second. After a swap left stays, because the triangle that arrived there hasn't been
        // tested.
        while (left <= right)
        {
            if (BinOf(order[left]) < bestBin)
                left++;
            else
                (order[left], order[right]) = (order[right--], order[left]);
        }
        // An empty side would leave the group as large as before and Build would make no progress,
        // so the range is halved instead.
        return left == first || left == first + count ? first + count / 2 : left;

        static float Cost(Span<Bounds> boxes, Span<int> counts)
        {
            var all = Bounds.Empty;
            var sum = 0;
            for (var i = 0; i < boxes.Length; i++)
            {
                if (counts[i] == 0)
                    continue;
                all = all.With(boxes[i]);
                sum += counts[i];
            }
            // Three triangles in a box of 1 by 2 by 3 cost 3 * (2 + 6 + 3) = 33.
            var size = all.Size;
            return sum == 0 ? 0 : sum * (size.X * size.Y + size.Y * size.Z + size.Z * size.X);
        }
    }

    private int AddBlock(int first, int count, Vector3[] corners)
    {
        Span<float> values = stackalloc float[9 * 4];
        // Unused lanes need edges of zero: area is then 0 and b is NaN, so Try rejects them and
        // never reads order past the block's range.
        values.Clear();
        for (var i = 0; i < count; i++)
        {
            var triangle = order[first + i] * 3;
            Vector3 a = corners[triangle], b = corners[triangle + 1] - a, c = corners[triangle + 2] - a;
            for (var axis = 0; axis < 3; axis++)
            {
                values[axis * 4 + i] = a[axis];
                values[(3 + axis) * 4 + i] = b[axis];
                values[(6 + axis) * 4 + i] = c[axis];
            }
        }
        if (blockCount == leaves.Length)
            Array.Resize(ref leaves, blockCount * 2);
        leaves[blockCount] = new Block
        {
            X = Row(values, 0), Y = Row(values, 1), Z = Row(values, 2),
            BX = Row(values, 3), BY = Row(values, 4), BZ = Row(values, 5),
            CX = Row(values, 6), CY = Row(values, 7), CZ = Row(values, 8),
            First = first,
        };
        return blockCount++;
    }

    private static Vector128<float> Row(ReadOnlySpan<float> values, int row) => Vector128.Create(values.Slice(row * 4, 4));
}
