using System.Buffers;
using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>Adds up the light of all lamps, and what walls throw back of it.</summary>
internal sealed partial class LightTable
{
    /// <summary>How many times light goes on from wall to wall.</summary>
    public const int MostBounces = 3;

    /// <summary>What falls on each point from lamps, and where it comes from.</summary>
    private Vector3[] direct = [];
    private SmallLight[] ways = [];

    /// <summary>How much of the sharp sun falls there. That light is drawn anew, but walls throw it back all the same.</summary>
    private SmallPart[] sunParts = [];

    /// <summary>What each point throws back, and what it gets from others.</summary>
    private SmallLight[] thrown = [], gathered = [];

    public Span<SmallLight> Gathered => gathered;

    public Vector3 ThrownFrom(int at) => thrown[at];

    /// <summary>For what moves: nobody sends out rays from each of its points.</summary>
    public void Set(int at, Vector3 place, Vector3 normal, Vector3 fromLamps, Vector3 way, Vector3 fromWalls)
    {
        (Places[at], Normals[at], StandIns[at], Open[at]) = (place, normal, 0, 1);
        (direct[at], ways[at], gathered[at]) = (fromLamps, way, fromWalls);
    }

    public void Add(int at, Vector3 fromLamps) => direct[at] += fromLamps;

    /// <summary>From nothing: what was gathered before would be thrown back once more, and a white room grow brighter with each start.</summary>
    public void AddUp(BakedSurface[] all)
    {
        Array.Clear(gathered);
        ForAll(all, AddLamps);
        ForAll(all, Throw);
        for (var i = 0; i < MostBounces; i++)
        {
            ForAll(all, Gather);
            // The last time for moving things, which are lit by what walls throw back.
            ForAll(all, Throw);
        }
        foreach (var surface in all)
            surface.BouncesToGo = 0;
    }

    /// <summary>The same when it is known already what each point gets from others.</summary>
    public void AddUpKnown(BakedSurface[] all)
    {
        ForAll(all, AddLamps);
        ForAll(all, Throw);
    }

    public void AddLamps(BakedSurface surface)
    {
        Array.Clear(direct, surface.First, surface.Count);
        Array.Clear(ways, surface.First, surface.Count);
        if (sun != null)
            Array.Clear(sunParts, surface.First, surface.Count);
        foreach (var share in surface.Lamps)
        {
            if (share.Lamp.Given != Vector3.Zero)
                Add(share, share.Lamp.Given);
            surface.HasWaiting |= share.Lamp.IsWaiting;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Add(LampShare share, Vector3 glow)
    {
        if (share.Lamp.IsSharp)
        {
            for (var i = 0; i < share.At.Length; i++)
                sunParts[share.Surface.First + share.At[i]] = share.Parts[i];
            return;
        }
        var strength = LightMaths.Luminance(glow);
        for (var i = 0; i < share.At.Length; i++)
        {
            var at = share.Surface.First + share.At[i];
            var part = share.Parts[i];
            direct[at] += glow * part;
            ways[at] += share.Lamp.WayFrom(Places[at]) * (part * strength);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Throw(BakedSurface surface)
    {
        for (var at = surface.First; at < surface.First + surface.Count; at++)
            thrown[at] = surface.Paints[parts[at]] * (direct[at] + gathered[at]);
        if (sun == null || sun.Glow == Vector3.Zero)
            return;
        var glow = sun.Glow;
        for (var at = surface.First; at < surface.First + surface.Count; at++)
            thrown[at] += surface.Paints[parts[at]] * glow * sunParts[at];
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Gather(BakedSurface surface)
    {
        // Neighbours are added up along the rows first, then across them, and five rows are enough at a time. Lamps that flicker bring
        // this up in every frame, so it must not ask for new memory.
        const int rows = Neighbours.Square + 1;
        var layout = surface.Layout;
        var lent = ArrayPool<Vector4>.Shared.Rent((rows + 1) * layout.Width);
        Span<float> shares = stackalloc float[rows];
        foreach (var patch in layout.Patches)
        {
            var known = 0;
            var row = lent.AsSpan(rows * layout.Width, patch.Width);
            for (var y = 0; y < patch.Height; y++)
            {
                var (from, to) = Neighbours.Around(y, patch.Height);
                for (; known <= to; known++)
                {
                    LookUp(surface.First + (patch.Top + known) * layout.Width + patch.Left, row);
                    AddNeighbours(row, lent.AsSpan(known % rows * layout.Width, patch.Width));
                }
                for (var v = from; v <= to; v++)
                    shares[v - from] = Neighbours.ShareOf(v, y, patch.Height);
                var first = surface.First + (patch.Top + y) * layout.Width + patch.Left;
                for (var x = 0; x < patch.Width; x++)
                {
                    var sum = Vector4.Zero;
                    for (var v = from; v <= to; v++)
                        sum += lent[v % rows * layout.Width + x] * shares[v - from];
                    gathered[first + x] = sum.W == 0 ? LookUp(first + x) : sum.AsVector3() / sum.W;
                }
            }
        }
        ArrayPool<Vector4>.Shared.Return(lent);
    }

    /// <summary>Adds its neighbours to each point of a row.</summary>
    private static void AddNeighbours(ReadOnlySpan<Vector4> row, Span<Vector4> sums)
    {
        for (var x = 0; x < row.Length; x++)
        {
            if (x >= 2 && x + 2 < row.Length)
            {
                sums[x] = row[x] + row[x - 1] + row[x + 1] + (row[x - 2] + row[x + 2]) * 0.5f;
                continue;
            }
            var (from, to) = Neighbours.Around(x, row.Length);
            var sum = Vector4.Zero;
            for (var other = from; other <= to; other++)
                sum += row[other] * Neighbours.ShareOf(other, x, row.Length);
            sums[x] = sum;
        }
    }

    /// <summary>What points that lie in a row get from those that they see, and 1 each. Nothing for those that have a stand-in.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void LookUp(int first, Span<Vector4> row)
    {
        for (var i = 0; i < row.Length; i++)
            row[i] = StandIns[first + i] == 0 ? new Vector4(LookUp(first + i), 1) : Vector4.Zero;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Vector3 LookUp(int point)
    {
        var sum = Vector3.Zero;
        for (var ray = point * RaysPerPoint; ray < (point + 1) * RaysPerPoint; ray++)
        {
            int at = Seen[ray];
            sum += at >= 0 ? thrown[at] : at == SeesSky ? Sky : Ambient * 0.3f;
        }
        return sum / RaysPerPoint;
    }
}
