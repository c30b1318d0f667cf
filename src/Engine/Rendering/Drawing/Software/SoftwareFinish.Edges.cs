using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Finds edges by their brightness, of which green is most. A slanted edge is drawn as steps: along each of them, pixels take
/// on more and more of what is on the edge's other side. finish.frag does the same.
/// </summary>
internal sealed unsafe partial class SoftwareFinish
{
    /// <summary>How far along an edge its next step is looked for, in pixels.</summary>
    private const int Reach = 8;

    /// <summary>So many greens are looked at together.</summary>
    private const int GreensTogether = 32;

    /// <summary>So many pixels are smoothed together.</summary>
    private const int SmoothedTogether = 16;

    /// <summary>How much a pixel is made to stand out before it is enlarged, at most.</summary>
    private const int Sharpest = 15;

    /// <summary>Of all pixels, and of those beyond the picture's edges, into which lines are followed.</summary>
    private readonly byte[] greens;

    /// <summary>From the green of a pixel to that above it.</summary>
    private int GreensUp => width + 2 * Reach + GreensTogether;

    /// <summary>Reads a row's greens, and goes on with its last ones on either side.</summary>
    private void ReadGreens(int y)
    {
        var row = Row(y);
        var all = greens.AsSpan((y + Reach) * GreensUp, GreensUp);
        var own = all[Reach..];
        var x = 0;
        for (; x + GreensTogether <= width; x += GreensTogether)
            Vector256.Narrow(Vector256.Narrow(Greens(row[x..]), Greens(row[(x + 8)..])), Vector256.Narrow(Greens(row[(x + 16)..]), Greens(row[(x + 24)..]))).CopyTo(own[x..]);
        for (; x < width; x++)
            own[x] = (byte)(row[x] >> 8);
        all[..Reach].Fill(own[0]);
        own.Slice(width, Reach).Fill(own[width - 1]);
        // The same below the first row and above the last one.
        for (var beyond = 1; beyond <= Reach && (y == 0 || y == height - 1); beyond++)
            all.CopyTo(greens.AsSpan((y + Reach + (y == 0 ? -beyond : beyond)) * GreensUp));

        static Vector256<uint> Greens(ReadOnlySpan<uint> pixels) => Vector256.Create(pixels) >> 8 & Vector256.Create(255u);
    }

    /// <param name="line">The row's pixels, which are changed.</param>
    private void SmoothRow(int y, Span<uint> line)
    {
        var up = GreensUp;
        fixed (byte* first = &greens[(y + Reach) * up + Reach])
        fixed (uint* pixels = &seen[Margin + y * width], smoothed = line)
        {
            var (down, above) = (y > 0 ? -width : 0, y < height - 1 ? width : 0);
            for (var x = 0; x < width; x += GreensTogether)
            {
                var at = first + x;
                Vector256<byte> own = Vector256.Load(at), left = Vector256.Load(at - 1), right = Vector256.Load(at + 1), below = Vector256.Load(at - up), over = Vector256.Load(at + up);
                var most = Vector256.Max(Vector256.Max(own, Vector256.Max(left, right)), Vector256.Max(below, over));
                var least = Vector256.Min(Vector256.Min(own, Vector256.Min(left, right)), Vector256.Min(below, over));
                // More than a 25th of white, and a 16th of what is there.
                var enough = Vector256.Max(Vector256.Create((byte)10), (most.AsUInt16() >> 4).AsByte() & Vector256.Create((byte)15));
                var areFlat = Vector256.LessThanOrEqual(most - least, enough);
                if (wishes.IsEnlarged)
                {
                    var around = Middle(Middle3(left, own, right), Middle(Beside(at - up), Beside(at + up)));
                    Sharpen(line[x..], own, around, areFlat);
                }
                if (areFlat == Vector256<byte>.AllBitsSet)
                    continue;
                var edges = Vector256.AndNot(~areFlat, Still.AreMerged(x, y));
                if (edges.GetLower() != default)
                    Smooth(at, up, edges.GetLower(), pixels + x, down, above, smoothed + x);
                if (edges.GetUpper() != default)
                    Smooth(at + SmoothedTogether, up, edges.GetUpper(), pixels + x + SmoothedTogether, down, above, smoothed + x + SmoothedTogether);
            }
        }

        static Vector256<byte> Beside(byte* at) => Middle3(Vector256.Load(at - 1), Vector256.Load(at), Vector256.Load(at + 1));

        static Vector256<byte> Middle3(Vector256<byte> left, Vector256<byte> own, Vector256<byte> right) => Middle(own, (left | right) - Half(left ^ right));

        static Vector256<byte> Middle(Vector256<byte> a, Vector256<byte> b) => (a & b) + Half(a ^ b);

        static Vector256<byte> Half(Vector256<byte> parts) => (parts.AsUInt16() >> 1).AsByte() & Vector256.Create((byte)127);
    }

    /// <summary>Lets pixels stand out even more from what is around them.</summary>
    private static void Sharpen(Span<uint> pixels, Vector256<byte> own, Vector256<byte> around, Vector256<byte> where)
    {
        var most = where & Vector256.Create((byte)Sharpest);
        var (brighter, darker) = (Vector256.Min(Vector256.SubtractSaturate(own, around), most), Vector256.Min(Vector256.SubtractSaturate(around, own), most));
        var ((a, b), (c, d)) = (Vector256.Widen(brighter), Vector256.Widen(darker));
        Change(pixels, Vector256.WidenLower(a), Vector256.WidenLower(c));
        Change(pixels[8..], Vector256.WidenUpper(a), Vector256.WidenUpper(c));
        Change(pixels[16..], Vector256.WidenLower(b), Vector256.WidenLower(d));
        Change(pixels[24..], Vector256.WidenUpper(b), Vector256.WidenUpper(d));

        static void Change(Span<uint> pixels, Vector256<uint> more, Vector256<uint> less) =>
            Vector256.SubtractSaturate(Vector256.AddSaturate(Vector256.Create<uint>(pixels).AsByte(), (more * 0x010101).AsByte()), (less * 0x010101).AsByte()).AsUInt32().CopyTo(pixels);
    }

    /// <summary>
    /// Smooths some of 16 pixels. How much one takes on of the edge's other side: half at the edge's next step, and less with each
    /// pixel from there. At a step, this side looks as the other one did, and what is behind it as this one. Where the edge ends at a
    /// corner or at another thing instead, there is nothing to smooth.
    /// </summary>
    /// <param name="at">The green of the first one.</param>
    /// <param name="up">From there to the one above.</param>
    /// <param name="pixels">As they were seen, in their row.</param>
    /// <param name="below">From a pixel there to the one below it; 0 in the first row, as <paramref name="above"/> in the last one.</param>
    private static void Smooth(byte* at, int up, Vector128<byte> which, uint* pixels, int below, int above, uint* smoothed)
    {
        Vector256<short> own = Wide(at), left = Wide(at - 1), right = Wide(at + 1), down = Wide(at - up), over = Wide(at + up);
        Vector256<short> downLeft = Wide(at - up - 1), downRight = Wide(at - up + 1), upLeft = Wide(at + up - 1), upRight = Wide(at + up + 1);
        var level = Vector256.Abs(upLeft + downLeft - (left << 1)) + (Vector256.Abs(over + down - (own << 1)) << 1) + Vector256.Abs(upRight + downRight - (right << 1));
        var upright = Vector256.Abs(upLeft + upRight - (over << 1)) + (Vector256.Abs(left + right - (own << 1)) << 1) + Vector256.Abs(downLeft + downRight - (down << 1));
        var isLevel = Vector256.GreaterThanOrEqual(level, upright);
        var (first, second) = (Vector256.ConditionalSelect(isLevel, over, right), Vector256.ConditionalSelect(isLevel, down, left));
        var (toFirst, toSecond) = (Vector256.Abs(first - own), Vector256.Abs(second - own));
        var isFirst = Vector256.GreaterThanOrEqual(toFirst, toSecond);
        var other = Vector256.ConditionalSelect(isFirst, first, second);
        var contrast = Vector256.Max(toFirst, toSecond);

        // From afar to the next ones, before a pixel and after it in turn, so that the nearest end of either is found last.
        var (areLevel, areFirst) = (Narrow(isLevel), Narrow(isFirst));
        var both = own + other;
        Vector256<short> here = Vector256.Create((short)(Reach + 1)), there = here, atEnd = default, behindEnd = default;
        for (var step = -Reach; step != 0; step = step < 0 ? -step : 1 - step)
        {
            byte* along = at + step, upwards = at + step * up;
            var mine = Vector128.ConditionalSelect(areLevel, Vector128.Load(along), Vector128.Load(upwards));
            var one = Vector128.ConditionalSelect(areLevel, Vector128.Load(along + up), Vector128.Load(upwards + 1));
            var two = Vector128.ConditionalSelect(areLevel, Vector128.Load(along - up), Vector128.Load(upwards - 1));
            var across = Widen(Vector128.ConditionalSelect(areFirst, one, two));
            var apart = Vector256.Abs(Widen(mine) + across - both);
            var isEnd = Vector256.GreaterThanOrEqual(apart + apart, contrast);
            atEnd = Vector256.ConditionalSelect(isEnd, Widen(mine), atEnd);
            behindEnd = Vector256.ConditionalSelect(isEnd, Widen(Vector128.ConditionalSelect(areFirst, two, one)), behindEnd);
            (here, there) = (there, Vector256.ConditionalSelect(isEnd, Vector256.Create((short)Math.Abs(step)), here));
        }
        var fit = Vector256.Max(contrast - Vector256.Abs(atEnd - other), default) * Vector256.Max(contrast - Vector256.Abs(behindEnd - own), default);
        var (near, far) = (Vector256.Min(here, there), Vector256.Max(here, there));

        // Things thinner than a pixel are hit by some pixels and missed by the next ones, which would be dots and dashes.
        var around = (left + right + down + over << 1) + downLeft + downRight + upLeft + upRight;
        var most = Vector256.Max(Vector256.Max(own, Vector256.Max(left, right)), Vector256.Max(down, over));
        var least = Vector256.Min(Vector256.Min(own, Vector256.Min(left, right)), Vector256.Min(down, over));
        var (lone, range) = (Vector256.Abs(around - own * 12), most - least);

        var wanted = Vector256.AndNot(Widen(which) << 8 >> 8, Vector256.Equals(contrast, default));
        Mix(Vector256.WidenLower(wanted), Vector256.WidenLower(isLevel), Vector256.WidenLower(isFirst),
            Share(Vector256.WidenLower(fit.AsUInt16()), Vector256.WidenLower(contrast), Vector256.WidenLower(near), Vector256.WidenLower(far), Vector256.WidenLower(lone), Vector256.WidenLower(range)),
            pixels, below, above, smoothed);
        Mix(Vector256.WidenUpper(wanted), Vector256.WidenUpper(isLevel), Vector256.WidenUpper(isFirst),
            Share(Vector256.WidenUpper(fit.AsUInt16()), Vector256.WidenUpper(contrast), Vector256.WidenUpper(near), Vector256.WidenUpper(far), Vector256.WidenUpper(lone), Vector256.WidenUpper(range)),
            pixels + 8, below, above, smoothed + 8);

        static Vector256<short> Wide(byte* at) => Widen(Vector128.Load(at));

        static Vector256<short> Widen(Vector128<byte> parts) => Vector256.WidenLower(parts.ToVector256Unsafe()).AsInt16();

        static Vector128<byte> Narrow(Vector256<short> mask) => Vector128.Narrow(mask.GetLower(), mask.GetUpper()).AsByte();
    }

    /// <summary>How much eight pixels take on of the edge's other side, of 256.</summary>
    /// <param name="fit">How well the edge goes on behind its step, up to the square of its contrast.</param>
    /// <param name="lone">How much a pixel differs from those around it, twelve times.</param>
    /// <param name="range">How much these differ.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<int> Share(Vector256<uint> fit, Vector256<int> contrast, Vector256<int> near, Vector256<int> far, Vector256<int> lone, Vector256<int> range)
    {
        var share = Vector256.ConvertToSingle(fit.AsInt32() * (far - near)) / Vector256.ConvertToSingle(2 * contrast * contrast * (far + near - Vector256<int>.One));
        var alone = Vector256.MinNative(Vector256.ConvertToSingle(lone) / Vector256.ConvertToSingle(12 * range), Vector256<float>.One);
        alone *= alone * (Vector256.Create(3f) - 2 * alone);
        return Vector256.ConvertToInt32Native(256 * Vector256.MaxNative(share, alone * alone * 0.5f));
    }

    /// <summary>Gives eight pixels their share of what is on the edge's other side.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static void Mix(Vector256<int> wanted, Vector256<int> isLevel, Vector256<int> isFirst, Vector256<int> share, uint* pixels, int below, int above, uint* smoothed)
    {
        var half = Vector256.Create(0x00FF00FFu);
        var own = Vector256.Load(pixels);
        var beyond = Vector256.ConditionalSelect(isLevel.AsUInt32(),
            Vector256.ConditionalSelect(isFirst.AsUInt32(), Vector256.Load(pixels + above), Vector256.Load(pixels + below)),
            Vector256.ConditionalSelect(isFirst.AsUInt32(), Vector256.Load(pixels + 1), Vector256.Load(pixels - 1)));
        var theirs = (share | share << 16).AsUInt16();
        var mine = Vector256.Create((ushort)256) - theirs;
        var even = (own & half).AsUInt16() * mine + (beyond & half).AsUInt16() * theirs >> 8;
        var odd = (own >> 8 & half).AsUInt16() * mine + (beyond >> 8 & half).AsUInt16() * theirs;
        var mixed = even.AsUInt32() | odd.AsUInt32() & ~half;
        Vector256.ConditionalSelect(wanted.AsUInt32(), mixed, Vector256.Load(smoothed)).Store(smoothed);
    }
}
