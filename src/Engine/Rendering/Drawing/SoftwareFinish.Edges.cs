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

    /// <summary>A band's columns are so high, with what is below and above it.</summary>
    private const int ColumnHeight = Band + 2 * Reach;

    /// <summary>How much a pixel is made to stand out before it is enlarged, at most.</summary>
    private const int Sharpest = 15;

    /// <summary>From the green of a pixel to that above it.</summary>
    private int GreensUp => width + 2 * Reach + GreensTogether;

    /// <summary>Reads a row's greens, and goes on with its last ones on either side, where edges are followed past the picture.</summary>
    /// <param name="columns">The same for upright edges: its place in the column left of the picture.</param>
    private void ReadGreens(int y, Span<byte> greens, byte* columns)
    {
        var row = Row(y);
        var own = greens[Reach..];
        var x = 0;
        for (; x + GreensTogether <= width; x += GreensTogether)
            Vector256.Narrow(Vector256.Narrow(Greens(row[x..]), Greens(row[(x + 8)..])), Vector256.Narrow(Greens(row[(x + 16)..]), Greens(row[(x + 24)..]))).CopyTo(own[x..]);
        for (; x < width; x++)
            own[x] = (byte)(row[x] >> 8);
        greens[..Reach].Fill(own[0]);
        own.Slice(width, Reach).Fill(own[width - 1]);
        foreach (var green in greens.Slice(Reach - 1, width + 2))
        {
            *columns = green;
            columns += ColumnHeight;
        }

        static Vector256<uint> Greens(ReadOnlySpan<uint> pixels) => Vector256.Create(pixels) >> 8 & Vector256.Create(255u);
    }

    /// <param name="greens">Of its first pixel, in its row.</param>
    /// <param name="columns">The same one in its column.</param>
    private void SmoothRow(int y, byte* greens, byte* columns, Span<uint> line)
    {
        var up = GreensUp;
        for (var x = 0; x < width; x += GreensTogether)
        {
            var at = greens + x;
            Vector256<byte> own = Vector256.Load(at), left = Vector256.Load(at - 1), right = Vector256.Load(at + 1), below = Vector256.Load(at - up), above = Vector256.Load(at + up);
            var most = Vector256.Max(Vector256.Max(own, Vector256.Max(left, right)), Vector256.Max(below, above));
            var least = Vector256.Min(Vector256.Min(own, Vector256.Min(left, right)), Vector256.Min(below, above));
            // More than a 25th of white, and a 16th of what is there.
            var enough = Vector256.Max(Vector256.Create((byte)10), (most.AsUInt16() >> 4).AsByte() & Vector256.Create((byte)15));
            var areFlat = Vector256.LessThanOrEqual(most - least, enough);
            if (wishes.IsEnlarged)
            {
                var around = Middle(Middle3(left, own, right), Middle(Beside(at - up), Beside(at + up)));
                Sharpen(line[x..], own, around, areFlat);
            }
            for (var edges = ~areFlat.ExtractMostSignificantBits(); edges != 0; edges &= edges - 1)
            {
                var i = x + BitOperations.TrailingZeroCount(edges);
                if (i >= width)
                    break;
                if (Still.IsMerged(i, y))
                    continue;
                line[i] = Smooth(i, y, greens + i, columns + i * ColumnHeight);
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

    /// <param name="at">Its green, in its row.</param>
    /// <param name="inColumn">The same one in its column.</param>
    private uint Smooth(int x, int y, byte* at, byte* inColumn)
    {
        var row = GreensUp;
        int own = *at, left = at[-1], right = at[1], down = at[-row], up = at[row];
        int downLeft = at[-row - 1], downRight = at[1 - row], upLeft = at[row - 1], upRight = at[row + 1];
        var level = Math.Abs(upLeft + downLeft - 2 * left) + 2 * Math.Abs(up + down - 2 * own) + Math.Abs(upRight + downRight - 2 * right);
        var upright = Math.Abs(upLeft + upRight - 2 * up) + 2 * Math.Abs(left + right - 2 * own) + Math.Abs(downLeft + downRight - 2 * down);
        var isLevel = level >= upright;
        var (first, second) = isLevel ? (up, down) : (right, left);
        var side = Math.Abs(first - own) >= Math.Abs(second - own) ? 1 : -1;
        var other = side > 0 ? first : second;
        var pixel = seen[y * width + x];
        if (other == own)
            return pixel;
        var share = isLevel ? ShareOfOther(at, side * row, own, other) : ShareOfOther(inColumn, side * ColumnHeight, own, other);
        // Things thinner than a pixel are hit by some pixels and missed by the next ones, which would be dots and dashes.
        var around = 2 * (left + right + down + up) + downLeft + downRight + upLeft + upRight;
        var most = Math.Max(Math.Max(own, Math.Max(left, right)), Math.Max(down, up));
        var least = Math.Min(Math.Min(own, Math.Min(left, right)), Math.Min(down, up));
        var alone = MathF.Min(Math.Abs(around - 12 * own) / (12f * (most - least)), 1);
        alone *= alone * (3 - 2 * alone);
        var beyond = isLevel ? seen[Math.Clamp(y + side, 0, height - 1) * width + x] : seen[y * width + Math.Clamp(x + side, 0, width - 1)];
        return Mixed(pixel, beyond, (uint)(256 * MathF.Max(share, alone * alone * 0.5f)));
    }

    /// <summary>
    /// How much a pixel takes on of the edge's other side: half at the edge's next step, and less with each pixel from there. At a
    /// step, this side looks as the other one did, and what is behind it as this one. Where the edge ends at a corner or at another
    /// thing instead, there is nothing to smooth.
    /// </summary>
    /// <param name="at">The pixel's green; the next ones lie along the edge.</param>
    /// <param name="across">From there to the one on the edge's other side.</param>
    private static float ShareOfOther(byte* at, int across, int own, int other)
    {
        var contrast = Math.Abs(other - own);
        var apart = Vector256.Abs(Both(at) + Both(at + across) - Vector256.Create((short)(own + other)));
        var ends = Vector256.GreaterThanOrEqual(apart + apart, Vector256.Create((short)contrast)).ExtractMostSignificantBits();
        // One more than the reach where there is no end.
        var before = BitOperations.LeadingZeroCount(ends << 24 | 1 << 23) + 1;
        var after = BitOperations.TrailingZeroCount(ends >> 8 | 1 << 8) + 1;
        var near = Math.Min(before, after);
        if (near > Reach)
            return 0;
        at += before < after ? -before : after;
        var fit = Math.Max(contrast - Math.Abs(*at - other), 0) * Math.Max(contrast - Math.Abs(at[-across] - own), 0);
        return fit * (before + after - 2 * near) / (2f * contrast * contrast * (before + after - 1));

        // Those before it and those after it.
        static Vector256<short> Both(byte* at)
        {
            var parts = Vector128.Create(*(ulong*)(at - Reach), *(ulong*)(at + 1)).AsByte();
            return Vector256.Create(Vector128.WidenLower(parts), Vector128.WidenUpper(parts)).AsInt16();
        }
    }

    /// <param name="share">The second one's, of 256.</param>
    private static uint Mixed(uint first, uint second, uint share)
    {
        const uint Half = 0x00FF00FF;
        return ((first & Half) * (256 - share) + (second & Half) * share >> 8 & Half) | ((first >> 8 & Half) * (256 - share) + (second >> 8 & Half) * share & ~Half);
    }
}
