/*
 * Builds a tree of boxes over a list of triangles and finds what a ray meets in it. The
 * constructor starts Split, which has Partition divide larger groups in two and AddBlock copy each
 * small one into a block for a leaf; only the numbers in order are moved, not the corners. Trace
 * and IsBlocked then start Walk, which goes down from node 0, asks Enter about the two children of
 * a node and has Try test the block of a leaf. They share one RayHit, whose Distance shrinks with
 * each nearer triangle, so that later boxes and triangles have less reach. Distances count in
 * lengths of the ray's way.
 */
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>Where a ray ends: which triangle, where on it, how far away, and whether from behind.</summary>
internal readonly record struct RayHit(int Triangle, float B, float C, float Distance, bool IsBack);

/// <summary>
/// Many triangles in boxes within boxes, for the millions of rays that light takes. Four triangles are tried at
/// once. It never changes, so any number of threads may ask it.
/// </summary>
internal sealed class RayScene
{
    /// <summary>
    /// Must not exceed the four lanes of a Vector128&lt;float&gt;: AddBlock gives each triangle of
    /// a leaf one lane, and a fifth would write into the numbers of the next group.
    /// </summary>
    private const int LeafSize = 4;
    private const int Bins = 12;

    private struct Node
    {
        public Vector128<float> Min, Max;

        /// <summary>The first of two children, or the block of triangles.</summary>
        public int First;
        public bool IsLeaf;
    }

    /// <summary>Four triangles: a corner and two edges each.</summary>
    private struct Block
    {
        public Vector128<float> X, Y, Z, BX, BY, BZ, CX, CY, CZ;
        /// <summary>
        /// Where the block's triangles begin in order: lane 2 holds triangle order[First + 2].
        /// </summary>
        public int First;
    }

    /// <summary>
    /// Split and AddBlock fill these two lists only while the constructor runs. It copies them to
    /// arrays and lets them go, so neither method may be called later.
    /// </summary>
    private readonly List<Node> building = [];
    private readonly List<Block> buildingBlocks = [];
    private readonly Node[] nodes;
    private readonly Block[] blocks;
    /// <summary>
    /// The triangles' numbers, those of a leaf side by side. Partition swaps only within the group
    /// it is given, so the stretch that a finished block points to stays as it is.
    /// </summary>
    private readonly int[] order;

    /// <param name="corners">Three a triangle, clockwise as seen from outside.</param>
    public RayScene(Vector3[] corners)
    {
        var count = corners.Length / 3;
        order = new int[count];
        var bounds = new Bounds[count];
        var centres = new Vector3[count];
        for (var i = 0; i < count; i++)
        {
            order[i] = i;
            bounds[i] = Bounds.Empty.With(corners[i * 3]).With(corners[i * 3 + 1]).With(corners[i * 3 + 2]);
            centres[i] = bounds[i].Centre;
        }
        // Split writes to a slot that already exists, and Walk begins at slot 0, so the root gets
        // its place first.
        building.Add(default);
        if (count > 0)
            Split(0, 0, count, corners, bounds, centres);
        else
            building[0] = new Node { Min = Vector128.Create(1f), Max = Vector128.Create(-1f), First = -1, IsLeaf = true };
        nodes = [.. building];
        blocks = [.. buildingBlocks];
        building = null!;
        buildingBlocks = null!;
    }

    /// <summary>The first triangle in the way, if any.</summary>
    public bool Trace(Vector3 from, Vector3 way, float reach, out RayHit hit)
    {
        // Triangle -1 means that nothing was hit. Distance begins at reach, and Try takes only
        // what is nearer than that.
        hit = new RayHit(-1, 0, 0, reach, false);
        Walk(from, way, ref hit, anyWillDo: false);
        return hit.Triangle >= 0;
    }

    /// <summary>Whether anything stands between a point and what lies so far along the way.</summary>
    public bool IsBlocked(Vector3 from, Vector3 way, float reach)
    {
        var hit = new RayHit(-1, 0, 0, reach, false);
        Walk(from, way, ref hit, anyWillDo: true);
        return hit.Triangle >= 0;
    }

    [SkipLocalsInit]
    private void Walk(Vector3 from, Vector3 way, ref RayHit hit, bool anyWillDo)
    {
        // At most one box is put aside for each level gone down, so the 64 places limit how deep
        // the tree may be. They are not cleared for each ray, as only places written before are
        // read.
        Span<int> waiting = stackalloc int[64];
        var depth = 0;
        var origin = from.AsVector128();
        // Along an axis where the way is 0 this is infinite. For an origin between the two sides
        // of a box, Enter then gets minus and plus infinity there, which sets no limit.
        var inverse = (Vector3.One / way).AsVector128();
        var at = 0;
        while (true)
        {
            ref readonly var node = ref nodes[at];
            if (node.IsLeaf)
            {
                if (node.First >= 0)
                    Try(node.First, from, way, ref hit);
                // IsBlocked needs no nearest hit, so the first leaf with one ends the walk. Trace
                // goes on until no box is waiting.
                if (anyWillDo && hit.Triangle >= 0)
                    return;
            }
            else
            {
                var near = Enter(nodes[node.First], origin, inverse, hit.Distance);
                var far = Enter(nodes[node.First + 1], origin, inverse, hit.Distance);
                var (first, second) = (node.First, node.First + 1);
                // The nearer box goes first: a hit in it shortens hit.Distance, and boxes beyond
                // that then fail in Enter.
                if (far < near)
                    (near, far, first, second) = (far, near, second, first);
                if (near < float.MaxValue)
                {
                    if (far < float.MaxValue)
                        waiting[depth++] = second;
                    at = first;
                    continue;
                }
            }
            if (depth == 0)
                return;
            // This box is not measured again, although a hit may have come nearer since it was put
            // aside. That costs only time, as its children and triangles are compared with the
            // current distance.
            at = waiting[--depth];
        }
    }

    /// <summary>How far away the ray enters the box; the largest number when it does not.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Enter(in Node node, Vector128<float> origin, Vector128<float> inverse, float reach)
    {
        var a = (node.Min - origin) * inverse;
        var b = (node.Max - origin) * inverse;
        // A ray going backwards meets the Max side first. From 6 with a way of -1, a box from 2 to
        // 4 gives a = 4 and b = 2, so it is entered at 2 and left at 4.
        var low = Vector128.Min(a, b);
        var high = Vector128.Max(a, b);
        // A ray that begins inside the box enters at 0. For a box behind it, leave is below 0 and
        // the box counts as missed.
        var enter = MathF.Max(MathF.Max(low[0], low[1]), MathF.Max(low[2], 0));
        var leave = MathF.Min(MathF.Min(high[0], high[1]), MathF.Min(high[2], reach));
        return enter <= leave ? enter : float.MaxValue;
    }

    private void Try(int at, Vector3 from, Vector3 way, ref RayHit hit)
    {
        ref readonly var four = ref blocks[at];
        var dx = Vector128.Create(way.X);
        var dy = Vector128.Create(way.Y);
        var dz = Vector128.Create(way.Z);
        var px = dy * four.CZ - dz * four.CY;
        var py = dz * four.CX - dx * four.CZ;
        var pz = dx * four.CY - dy * four.CX;
        // Its sign tells the side: negative when the ray runs along the cross product of the edges
        // B and C, which becomes IsBack. It is 0 for lanes without a triangle, whose b then is 0
        // times infinity, not a number, and fails the comparisons below.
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
        // The point hit is the corner plus b times one edge plus c times the other, so it lies in
        // the triangle when neither is negative and their sum is at most 1. Hits right at the
        // start are left out, or a ray leaving a surface could meet that surface.
        var inside = Vector128.GreaterThanOrEqual(b, zero) & Vector128.GreaterThanOrEqual(c, zero)
            & Vector128.LessThanOrEqual(b + c, Vector128.Create(1f))
            & Vector128.GreaterThan(distance, Vector128.Create(1e-4f)) & Vector128.LessThan(distance, Vector128.Create(hit.Distance));
        var which = inside.ExtractMostSignificantBits();
        while (which != 0)
        {
            // Takes the lanes from the lowest bit up: 0b101 gives lane 0, then lane 2. The mask
            // was made with the old distance, so each lane is compared again with what an earlier
            // one has set.
            var lane = BitOperations.TrailingZeroCount(which);
            which &= which - 1;
            if (distance[lane] < hit.Distance)
                hit = new RayHit(order[four.First + lane], b[lane], c[lane], distance[lane], area[lane] < 0);
        }
    }

    private void Split(int at, int first, int count, Vector3[] corners, Bounds[] bounds, Vector3[] centres)
    {
        Bounds all = Bounds.Empty, middles = Bounds.Empty;
        for (var i = first; i < first + count; i++)
        {
            all = all.With(bounds[order[i]]);
            middles = middles.With(centres[order[i]]);
        }
        var node = new Node { Min = all.Min.AsVector128(), Max = all.Max.AsVector128() };
        if (count <= LeafSize)
        {
            node.First = AddBlock(first, count, corners);
            node.IsLeaf = true;
            building[at] = node;
            return;
        }
        var border = Partition(first, count, middles, bounds, centres);
        // Both children get their slots before either is split, because Walk expects the second
        // right after the first. Splitting the first adds more nodes behind them.
        node.First = building.Count;
        building.Add(default);
        building.Add(default);
        building[at] = node;
        Split(node.First, first, border - first, corners, bounds, centres);
        Split(node.First + 1, border, first + count - border, corners, bounds, centres);
    }

    /// <summary>Sorts the triangles into two groups whose boxes are small, and tells where the second begins.</summary>
    private int Partition(int first, int count, Bounds middles, Bounds[] bounds, Vector3[] centres)
    {
        var size = middles.Size;
        var axis = size.X > size.Y && size.X > size.Z ? 0 : size.Y > size.Z ? 1 : 2;
        // All centres are nearly in one place, so no border could part them and scale would grow
        // without bound. Halves by count still make the groups smaller.
        if (size[axis] < 1e-6f)
            return first + count / 2;
        Span<Bounds> boxes = stackalloc Bounds[Bins];
        Span<int> counts = stackalloc int[Bins];
        boxes.Fill(Bounds.Empty);
        // Slightly less than Bins, so that the highest centre falls into bin 11 (11.9988 cut off)
        // and not into a twelfth that does not exist.
        var scale = Bins * 0.9999f / size[axis];
        var low = middles.Min[axis];
        for (var i = first; i < first + count; i++)
        {
            var bin = (int)((centres[order[i]][axis] - low) * scale);
            boxes[bin] = boxes[bin].With(bounds[order[i]]);
            counts[bin]++;
        }
        var (best, bestBin) = (float.MaxValue, 1);
        for (var bin = 1; bin < Bins; bin++)
        {
            var cost = Cost(boxes[..bin], counts[..bin]) + Cost(boxes[bin..], counts[bin..]);
            if (cost < best)
                (best, bestBin) = (cost, bin);
        }
        int left = first, right = first + count - 1;
        while (left <= right)
        {
            // Must work out the bin exactly as above, or the groups would differ from those whose
            // cost was compared. After a swap left stays, because the triangle that came from the
            // right is not yet checked.
            if ((int)((centres[order[left]][axis] - low) * scale) < bestBin)
                left++;
            else
                (order[left], order[right]) = (order[right--], order[left]);
        }
        // An empty group would leave the other as large as before, and Split might never end.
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
            var size = all.Size;
            // Half the surface of the box times its triangles, since a larger surface is met by
            // more rays. Five triangles in a box of 1 by 2 by 3 cost 5 * (2 + 6 + 3) = 55.
            return sum == 0 ? 0 : sum * (size.X * size.Y + size.Y * size.Z + size.Z * size.X);
        }
    }

    private int AddBlock(int first, int count, Vector3[] corners)
    {
        Span<float> values = stackalloc float[9 * 4];
        // A leaf may have fewer than four triangles. The lanes left over must be 0, because Try
        // relies on edges without length to rule them out.
        values.Clear();
        for (var i = 0; i < count; i++)
        {
            var triangle = order[first + i] * 3;
            Vector3 a = corners[triangle], b = corners[triangle + 1] - a, c = corners[triangle + 2] - a;
            for (var axis = 0; axis < 3; axis++)
            {
                // Nine groups of four, one group for each field of Block: the Y of edge B of the
                // leaf's third triangle goes to (3 + 1) * 4 + 2 = 18.
                values[axis * 4 + i] = a[axis];
                values[(3 + axis) * 4 + i] = b[axis];
                values[(6 + axis) * 4 + i] = c[axis];
            }
        }
        Vector128<float> At(ReadOnlySpan<float> all, int i) => Vector128.Create(all.Slice(i * 4, 4));
        buildingBlocks.Add(new Block
        {
            X = At(values, 0), Y = At(values, 1), Z = At(values, 2),
            BX = At(values, 3), BY = At(values, 4), BZ = At(values, 5),
            CX = At(values, 6), CY = At(values, 7), CZ = At(values, 8),
            First = first,
        });
        return buildingBlocks.Count - 1;
    }
}
