using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>Finds edges by their brightness, of which green is most, and blurs along them.</summary>
internal sealed unsafe partial class SoftwareFinish
{
    /// <summary>The greens of four white pixels.</summary>
    private const int White = 4 * 255;

    /// <summary>How far along an edge is looked, in pixels.</summary>
    private const int Reach = 4;

    /// <summary>How much a pixel is made to stand out before it is enlarged, at most.</summary>
    private const int Sharpest = 15;

    /// <summary>A pixel is a speck once it is so much brighter or darker than all that is around it.</summary>
    private const int Speck = 8;

    /// <summary>What two pixels add to a colour between them, by how far right it is, in sixteenths.</summary>
    private static readonly Vector128<ushort>[] shares =
        [.. Enumerable.Range(0, 16).Select(static right => Vector128.Create((ulong)(16 - right) * Each, (ulong)right * Each).AsUInt16())];

    /// <summary>Adds up the greens of the four pixels around the upper right corner of each one in a row, and of the one left of it.</summary>
    private void AddGreens(int y, Span<int> sums)
    {
        ReadOnlySpan<uint> row = Row(y), next = Row(y + 1);
        var x = 0;
        for (; x + Together < width; x += Together)
            (Greens(row[x..]) + Greens(row[(x + 1)..]) + Greens(next[x..]) + Greens(next[(x + 1)..])).AsInt32().CopyTo(sums[(x + 1)..]);
        for (; x < width; x++)
            sums[x + 1] = Green(row[x]) + Green(next[x]) + Green(row[Math.Min(x + 1, width - 1)]) + Green(next[Math.Min(x + 1, width - 1)]);
        sums[0] = 2 * (Green(row[0]) + Green(next[0]));

        static Vector256<uint> Greens(ReadOnlySpan<uint> pixels) => Vector256.Create(pixels) >> 8 & Vector256.Create(255u);

        static int Green(uint pixel) => (int)(pixel >> 8 & 255);
    }

    private void SmoothRow(int y, ReadOnlySpan<int> below, ReadOnlySpan<int> above, Span<uint> line)
    {
        for (var x = 0; x < width; x += Together)
        {
            Vector256<int> a = Vector256.Create(below[x..]), b = Vector256.Create(below[(x + 1)..]), c = Vector256.Create(above[x..]), d = Vector256.Create(above[(x + 1)..]);
            var steep = Vector256.Abs(c + d - a - b) + Vector256.Abs(a + c - b - d);
            // At least four hundredths of white, and eight of what is there.
            var areEdges = Vector256.GreaterThanOrEqual(steep * 25, a * 2 + Vector256.Create(White));
            var areSpecks = Vector256<int>.Zero;
            if (wishes.IsEnlarged)
            {
                areSpecks = FindSpecks(line[x..], a, b, c, d);
                Sharpen(line[x..], a + b + c + d, areEdges | areSpecks);
            }
            var specks = areSpecks.ExtractMostSignificantBits();
            for (var changed = areEdges.ExtractMostSignificantBits() | specks; changed != 0; changed &= changed - 1)
            {
                var (at, isSpeck) = (x + BitOperations.TrailingZeroCount(changed), (changed & -changed & specks) != 0);
                if (at < width)
                    line[at] = isSpeck ? Soften(at, y) : Smooth(at, y, below[at], below[at + 1], above[at], above[at + 1]);
            }
        }
    }

    /// <summary>
    /// Things thinner than a pixel are hit by some pixels and missed by the next ones, which would be enlarged to dots and
    /// dashes.
    /// </summary>
    private static Vector256<int> FindSpecks(ReadOnlySpan<uint> pixels, Vector256<int> a, Vector256<int> b, Vector256<int> c, Vector256<int> d)
    {
        var own = (Vector256.Create(pixels).AsInt32() >> 8 & Vector256.Create(255)) << 2;
        var (darkest, brightest) = (Vector256.Min(Vector256.Min(a, b), Vector256.Min(c, d)), Vector256.Max(Vector256.Max(a, b), Vector256.Max(c, d)));
        return Vector256.GreaterThan(Vector256.Max(own - brightest, darkest - own), Vector256.Create(4 * Speck));
    }

    /// <summary>Lets pixels stand out from what is around them, of which the greens of sixteen are given.</summary>
    private static void Sharpen(Span<uint> pixels, Vector256<int> around, Vector256<int> without)
    {
        var parts = Vector256.Create<uint>(pixels);
        var more = (parts.AsInt32() >> 8 & Vector256.Create(255)) - (around >> 4);
        more = Vector256.AndNot(Vector256.Clamp(more, Vector256.Create(-Sharpest), Vector256.Create(Sharpest)), without);
        var (brighter, darker) = (Vector256.Max(more, Vector256<int>.Zero) * 0x010101, Vector256.Max(-more, Vector256<int>.Zero) * 0x010101);
        Vector256.SubtractSaturate(Vector256.AddSaturate(parts.AsByte(), brighter.AsByte()), darker.AsByte()).AsUInt32().CopyTo(pixels);
    }

    /// <summary>Takes a speck back towards what is around it.</summary>
    private uint Soften(int x, int y)
    {
        const int Aside = 5;
        (x, y) = (Math.Clamp(x, 1, width - 2), Math.Clamp(y, 1, height - 2));
        Vector128<ushort> all;
        fixed (uint* at = &seen[y * width + x])
            all = Look(at, -Aside, -Aside) + Look(at, Aside, -Aside) + Look(at, -Aside, Aside) + Look(at, Aside, Aside);
        return Rounded(all + Swapped(all));
    }

    /// <summary>Blurs a pixel along an edge: far, as nearly upright edges have long steps, but not so far that something else comes in.</summary>
    private uint Smooth(int x, int y, int a, int b, int c, int d)
    {
        float across = c + d - a - b, up = a + c - b - d;
        (x, y) = (Math.Min(x, width - 2), Math.Min(y, height - 2));
        // In sixteenths of a pixel, as finely as is looked, and not past the picture's own edge.
        var length = 16 / (MathF.Min(MathF.Abs(across), MathF.Abs(up)) + 0.01f * White);
        int reachX = 32 * Math.Min(Reach, Math.Min(x, width - 2 - x)), reachY = 32 * Math.Min(Reach, Math.Min(y, height - 2 - y));
        (across, up) = (Math.Clamp(across * length, -reachX, reachX), Math.Clamp(up * length, -reachY, reachY));
        int nearX = (int)(across * 0.17f), nearY = (int)(up * 0.17f), farX = (int)(across * 0.5f), farY = (int)(up * 0.5f);
        Vector128<ushort> near, far;
        fixed (uint* at = &seen[y * width + x])
        {
            near = Look(at, nearX, nearY) + Look(at, -nearX, -nearY);
            far = Look(at, farX, farY) + Look(at, -farX, -farY) + near;
        }
        far += Swapped(far);
        var (darkest, brightest) = (Math.Min(Math.Min(a, b), Math.Min(c, d)), Math.Max(Math.Max(a, b), Math.Max(c, d)));
        // How far it is outside what is around.
        var beyond = Math.Abs((far[1] >> 5) - (darkest + brightest)) - (brightest - darkest);
        if (beyond > 0)
        {
            near += Swapped(near);
            far = beyond * 12 >= 2 * White ? near << 1 : (far >> 1) + near;
        }
        return Rounded(far);
    }

    private static uint Rounded(Vector128<ushort> parts)
    {
        var whole = parts + Vector128.Create((ushort)128) >> 8;
        return Vector128.Narrow(whole, whole).AsUInt32()[0];
    }

    /// <summary>A quarter of the colour between pixels, 256 times as large: the parts of the left ones, then those of the right ones.</summary>
    /// <param name="x">In sixteenths of a pixel.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Vector128<ushort> Look(uint* from, int x, int y)
    {
        from += (y >> 4) * width + (x >> 4);
        var (below, above) = (Two(from), Two(from + width));
        return ((below << 4) + (above - below) * Vector128.Create((ushort)(y & 15))) * shares[x & 15] >> 2;

        static Vector128<ushort> Two(uint* pixels) => Vector128.WidenLower(Vector128.CreateScalar(*(ulong*)pixels).AsByte());
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<ushort> Swapped(Vector128<ushort> columns) => Vector128.Shuffle(columns.AsUInt64(), Vector128.Create(1UL, 0UL)).AsUInt16();
}
