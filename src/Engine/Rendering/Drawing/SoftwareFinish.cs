using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Smooth edges, glow and brightness for computers without a graphics card, worked out beside the device: software drawing
/// would take a quarter of a frame for them, as it works out for each pixel anew what its neighbours share.
/// </summary>
internal sealed unsafe partial class SoftwareFinish : IDisposable
{
    /// <summary>So many rows are worked out in one go.</summary>
    private const int Band = 16;

    /// <summary>So many bands at least are sent in one go.</summary>
    private const int BandsTogether = 6;

    /// <summary>So many pixels, of 32 bits each, are worked out together.</summary>
    private const int Together = 8;

    /// <summary>How much darker the picture's edge is.</summary>
    private const float EdgeShade = 0.35f;

    /// <summary>All of the light, while it is worked out how much of it there is.</summary>
    private const int AllLight = 4096;

    /// <summary>One for each of a pixel's parts, in two bytes each.</summary>
    private const ulong Each = 0x0001_0001_0001_0001;

    /// <summary>
    /// What is added to each part of a pixel before it is cut off, for a square of them: were it the same for all, soft shading would
    /// have rings. Neighbours are as different as possible.
    /// </summary>
    private static readonly ushort[] Rounding = [.. Enumerable.Range(0, Together * Together * 4).Select(static i => RoundingAt(i / 4 % Together, i / 4 / Together))];

    private readonly GL gl;
    private readonly int width, height;
    private readonly uint[] seen, finished;
    private readonly Picture result;
    private readonly SoftwareGlow glow;
    private readonly SharedWork<int> finishing;
    private readonly List<int> bands;
    private readonly bool[] isFinished;
    private readonly Crew crew = new();

    /// <summary>While the others go on.</summary>
    private readonly Action sendSome;

    /// <summary>So many bands are with the device.</summary>
    private int sent;

    /// <summary>How much darker each column is than the middle, for each part of its pixels.</summary>
    private readonly ushort[] shades;

    private Wishes wishes;

    /// <param name="IsSmoothed">Whether edges are.</param>
    /// <param name="IsEnlarged">That makes a picture softer, so it is made sharper before.</param>
    /// <param name="Glow">How strong it is; 0 is off.</param>
    /// <param name="Brightness">Gamma correction from -1 to 1.</param>
    public readonly record struct Wishes(bool IsSmoothed, bool IsEnlarged, float Glow, float Brightness);

    public SoftwareFinish(GL gl, int width, int height)
    {
        (this.gl, this.width, this.height) = (gl, width, height);
        // Some more, as pixels are read together.
        (seen, finished) = (new uint[width * height + Together], new uint[width * height]);
        result = new Picture(gl, width, height, hasDepth: false);
        glow = new SoftwareGlow(width, height);
        Still = new StillPicture(width, height);
        finishing = new(FinishBand);
        bands = [.. Enumerable.Range(0, (height + Band - 1) / Band)];
        isFinished = new bool[bands.Count];
        sendSome = () => Send(BandsTogether);
        shades = new ushort[(width + Together) * 4];
        for (var i = 0; i < width * 4; i++)
            shades[i] = ShadeAt(i / 4, width);
    }

    /// <summary>What the eye sees while it rests.</summary>
    public StillPicture Still { get; }

    public bool Suits(Picture picture) => (width, height) == (picture.Width, picture.Height);

    /// <summary>Draws a picture onto a target of any size.</summary>
    public void Draw(Picture picture, uint target, int targetWidth, int targetHeight, Wishes wanted)
    {
        // A window can be so small that nobody sees anything in it.
        wishes = Math.Min(width, height) > 3 * Reach ? wanted : wanted with { IsSmoothed = false, Glow = 0 };
        // From here on the device is at rest, and the cores are free.
        gl.Finish();
        crew.Wake();
        var isStill = wishes.IsSmoothed && Still.IsStill;
        fixed (uint* pixels = isStill ? Still.Next : seen)
            picture.Read(pixels);
        if (isStill)
            Still.Merge(seen, crew);
        if (wishes.Glow > 0)
            glow.Gather(seen, width, crew);
        sent = 0;
        Array.Clear(isFinished);
        finishing.Run(bands, crew, between: sendSome);
        crew.Rest();
        Send(least: 1);
        result.EnlargeTo(target, targetWidth, targetHeight);
    }

    /// <summary>Gives the device what is finished, from below, if that is so many bands.</summary>
    private void Send(int least)
    {
        var end = sent;
        while (end < bands.Count && Volatile.Read(ref isFinished[end]))
            end++;
        if (end - sent < least)
            return;
        var (first, last) = (sent * Band, Math.Min(end * Band, height));
        fixed (uint* pixels = &finished[first * width])
            result.Write(pixels, first, last - first);
        sent = end;
    }

    [SkipLocalsInit]
    private void FinishBand(int band)
    {
        var (first, end) = (band * Band, Math.Min((band + 1) * Band, height));
        var glowWidth = wishes.Glow > 0 && glow.IsAny ? glow.RowLength : 0;
        var glowing = new GlowRows(glow, wishes.Glow, stackalloc Vector128<float>[2 * glowWidth], stackalloc ulong[glowWidth > 0 ? glowWidth + Together / Bloom.Part : 0]);
        Span<uint> line = stackalloc uint[width + GreensTogether];
        // With the rows below and above, into which edges are followed.
        var greens = stackalloc byte[wishes.IsSmoothed ? ColumnHeight * GreensUp : 0];
        var columns = stackalloc byte[wishes.IsSmoothed ? ColumnHeight * (width + 2) : 0];
        for (var row = 0; wishes.IsSmoothed && row < ColumnHeight; row++)
            ReadGreens(first - Reach + row, new Span<byte>(greens + row * GreensUp, GreensUp), columns + row);
        for (var y = first; y < end; y++)
        {
            Row(y).CopyTo(line);
            var row = y - first + Reach;
            if (wishes.IsSmoothed)
                SmoothRow(y, greens + row * GreensUp + Reach, columns + ColumnHeight + row, line);
            FinishRow(y, line, glowing.At(y));
        }
        Volatile.Write(ref isFinished[band], true);
    }

    private ReadOnlySpan<uint> Row(int y) => seen.AsSpan(Math.Clamp(y, 0, height - 1) * width, width);

    /// <summary>Adds the glow and darkens the corners.</summary>
    private void FinishRow(int y, ReadOnlySpan<uint> line, ReadOnlySpan<ulong> glowing)
    {
        var row = finished.AsSpan(y * width, width);
        Span<uint> rest = stackalloc uint[Together];
        var white = Vector256.Create((ushort)255);
        var rounding = Rounding.AsSpan(y % Together * Together * 4);
        var (roundLeft, roundRight) = (Vector256.Create<ushort>(rounding), Vector256.Create<ushort>(rounding[16..]));
        var light = Vector256.Create((ushort)(AllLight - ShadeAt(y, height)));
        // How much light there is is rounded too, and by what differs most where the other differs least.
        var (lightLeft, lightRight) = (light + (roundLeft >> 2 & Vector256.Create((ushort)15)), light + (roundRight >> 2 & Vector256.Create((ushort)15)));
        var gamma = Vector256.Create((short)(wishes.Brightness * 128));
        for (var x = 0; x < width; x += Together)
        {
            var pixels = Vector256.Create(line[x..]).AsByte();
            var (left, right) = (Vector256.WidenLower(pixels), Vector256.WidenUpper(pixels));
            if (glowing.Length > 0)
            {
                left += (white - left) * Glow(glowing, x) + roundLeft >> 8;
                right += (white - right) * Glow(glowing, x + 4) + roundRight >> 8;
            }
            if (wishes.Brightness != 0)
            {
                left += Brighten(left);
                right += Brighten(right);
            }
            left = left * LightAt(lightLeft, x) + roundLeft >> 8;
            right = right * LightAt(lightRight, x + 4) + roundRight >> 8;
            var done = Vector256.Narrow(left, right).AsUInt32() | Vector256.Create(0xFF000000);
            if (x + Together <= width)
            {
                done.CopyTo(row[x..]);
                continue;
            }
            done.CopyTo(rest);
            rest[..(width - x)].CopyTo(row[x..]);
        }

        Vector256<ushort> Brighten(Vector256<ushort> parts) => (((white - parts) * parts >> 6).AsInt16() * gamma + Vector256.Create((short)256) >> 9).AsUInt16();

        Vector256<ushort> LightAt(Vector256<ushort> light, int x) => light - Vector256.Create<ushort>(shades.AsSpan(x * 4)) >> 4;
    }

    /// <summary>What glows in four pixels: they begin two pixels before the middle of one of the glow's, and end two before the next.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<ushort> Glow(ReadOnlySpan<ulong> row, int x)
    {
        var at = x / Bloom.Part;
        ulong a = row[at], b = row[at + 1], c = row[at + 2];
        return Vector256.Create(a, a, b, b).AsUInt16() * Vector256.Create(3 * Each, Each, 7 * Each, 5 * Each).AsUInt16()
            + Vector256.Create(b, b, c, c).AsUInt16() * Vector256.Create(5 * Each, 7 * Each, Each, 3 * Each).AsUInt16() >> 3;
    }

    private static ushort RoundingAt(int x, int y)
    {
        var order = 0;
        for (var bit = 0; bit < 3; bit++)
            order = order << 2 | ((x ^ y) >> bit & 1) << 1 | y >> bit & 1;
        return (ushort)(order * 4 + 2);
    }

    private static ushort ShadeAt(int at, int all)
    {
        var aside = (at + 0.5f) / all - 0.5f;
        return (ushort)(aside * aside * EdgeShade * AllLight);
    }

    public void Dispose()
    {
        result.Dispose();
        crew.Dispose();
    }
}
