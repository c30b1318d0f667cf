using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// The glow around what is brighter than the screen can show, in software drawing: at a quarter of the picture's size, and three
/// wider ones from it.
/// </summary>
internal sealed class SoftwareGlow
{
    private readonly int width, height;
    private readonly Vector128<float>[] bright;

    /// <summary>Which rows of it are not black.</summary>
    private readonly bool[] isLit;

    private readonly WideGlow[] wide;
    private readonly List<(WideGlow One, int Piece)> pieces;
    private readonly SharedWork<(WideGlow One, int Piece)> widening = new(static one => one.One.Finish(one.Piece));

    public SoftwareGlow(int pictureWidth, int pictureHeight)
    {
        (width, height) = (Math.Max(1, pictureWidth / Bloom.Part), Math.Max(1, pictureHeight / Bloom.Part));
        (bright, isLit) = (new Vector128<float>[width * height], new bool[height]);
        wide = [.. Bloom.Wide.Select(one => new WideGlow(width, height, one.Part / Bloom.Part, one.Looks))];
        pieces = [.. wide.SelectMany(static one => Enumerable.Range(0, one.Pieces).Select(piece => (one, piece)))];
    }

    /// <summary>Whether anything glows.</summary>
    public bool IsAny => isLit.AsSpan().Contains(true);

    /// <summary>A row is a pixel longer at both ends.</summary>
    public int RowLength => width + 2;

    /// <summary>Takes in a row.</summary>
    /// <param name="pixels">Of the picture, with their brightness beyond white in the last part of each: as many rows as make one here.</param>
    public void Gather(ReadOnlySpan<uint> pixels, int y)
    {
        var across = pixels.Length / Bloom.Part;
        var row = bright.AsSpan(y * width, width);
        if (pixels.ContainsAnyInRange(0x1000000u, uint.MaxValue))
        {
            isLit[y] = true;
            for (var x = 0; x < width; x++)
            {
                var at = x * Bloom.Part;
                Vector128<uint> a = Read(pixels, at), b = Read(pixels, at + across), c = Read(pixels, at + 2 * across), d = Read(pixels, at + 3 * across);
                // The mean of each four, as bright as their mean is beyond white.
                row[x] = Vector128.GreaterThanAny(a | b | c | d, Vector128.Create(0xFFFFFFu)) ? Vector128.Min(Quad(a, b) + Quad(c, d), Vector128.Create(255f)) : default;
            }
        }
        else if (isLit[y])
        {
            isLit[y] = false;
            row.Clear();
        }
        foreach (var one in wide)
            one.Gather(row, y, isLit[y]);

        static Vector128<uint> Read(ReadOnlySpan<uint> pixels, int from) => Vector128.LoadUnsafe(ref MemoryMarshal.GetReference(pixels), (nuint)from);
    }

    /// <summary>Works out the wider ones, once all rows are in.</summary>
    public void Widen(Crew crew)
    {
        if (IsAny)
            widening.Run(pieces, crew);
    }

    /// <summary>The two groups of four pixels in two rows.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<float> Quad(Vector128<uint> below, Vector128<uint> above)
    {
        var left = Parts(below[0]) + Parts(below[1]) + Parts(above[0]) + Parts(above[1]);
        var right = Parts(below[2]) + Parts(below[3]) + Parts(above[2]) + Parts(above[3]);
        return (left * left[3] + right * right[3]) / (4 * 4 * 255);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector128<float> Parts(uint pixel) =>
        Vector128.ConvertToSingle(Vector128.WidenLower(Vector128.WidenLower(Vector128.CreateScalar(pixel).AsByte())).AsInt32());

    /// <summary>Writes all of the glow in one row. False when there is none.</summary>
    public bool Write(int y, Span<Vector128<float>> row)
    {
        y = Math.Clamp(y, 0, height - 1);
        var all = row[1..^1];
        bright.AsSpan(y * width, width).CopyTo(all);
        var hasAny = isLit[y];
        foreach (var one in wide)
            hasAny |= one.AddTo(all, y);
        (row[0], row[^1]) = (row[1], row[^2]);
        return hasAny;
    }
}
