using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// The glow around what is brighter than the screen can show, worked out beside the device: at a quarter of the picture's
/// size, and three wider ones from it.
/// </summary>
internal sealed class SoftwareGlow
{
    private readonly int width, height;
    private readonly Vector128<float>[] bright;
    private readonly List<WideGlow> wide;
    private readonly List<int> rows;
    private readonly SharedWork<int> gathering;
    private readonly SharedWork<WideGlow> widening = new(static one => one.Finish());
    private uint[] picture = [];
    private int pictureWidth;
    private bool isAny;

    public SoftwareGlow(int pictureWidth, int pictureHeight)
    {
        (width, height) = (Math.Max(1, pictureWidth / Bloom.Part), Math.Max(1, pictureHeight / Bloom.Part));
        bright = new Vector128<float>[width * height];
        wide = [.. Bloom.Wide.Select(one => new WideGlow(width, height, one.Part / Bloom.Part, one.Looks))];
        rows = [.. Enumerable.Range(0, height)];
        gathering = new(GatherRow);
    }

    /// <summary>Whether anything glows.</summary>
    public bool IsAny => isAny;

    /// <summary>A row is a pixel longer at both ends.</summary>
    public int RowLength => width + 2;

    /// <param name="pixels">A picture with its brightness beyond white in the last part of each pixel.</param>
    public void Gather(uint[] pixels, int across, Crew crew)
    {
        (picture, pictureWidth, isAny) = (pixels, across, false);
        gathering.Run(rows, crew);
        if (isAny)
            widening.Run(wide, crew);
    }

    private void GatherRow(int y)
    {
        var row = bright.AsSpan(y * width, width);
        var hasAny = false;
        for (var x = 0; x < width; x++)
        {
            var at = Math.Min(x * Bloom.Part, pictureWidth - Bloom.Part) + y * Bloom.Part * pictureWidth;
            Vector128<uint> a = Read(at), b = Read(at + pictureWidth), c = Read(at + 2 * pictureWidth), d = Read(at + 3 * pictureWidth);
            if (Vector128.GreaterThanAny(a | b | c | d, Vector128.Create(0xFFFFFFu)))
            {
                hasAny = true;
                // The mean of each four, as bright as their mean is beyond white.
                row[x] = Vector128.Min(Quad(a, b) + Quad(c, d), Vector128.Create(255f));
            }
            else
            {
                row[x] = default;
            }
        }
        // Not by what it was: another thread may just have found some.
        if (hasAny)
            isAny = true;
        foreach (var one in wide)
            one.Gather(row, y, hasAny);

        Vector128<uint> Read(int from) => Vector128.Create(picture.AsSpan(from, 4));
    }

    /// <summary>The two groups of four pixels in two rows.</summary>
    private static Vector128<float> Quad(Vector128<uint> below, Vector128<uint> above)
    {
        var left = Parts(below[0]) + Parts(below[1]) + Parts(above[0]) + Parts(above[1]);
        var right = Parts(below[2]) + Parts(below[3]) + Parts(above[2]) + Parts(above[3]);
        return (left * left[3] + right * right[3]) / (4 * 4 * 255);
    }

    private static Vector128<float> Parts(uint pixel) =>
        Vector128.ConvertToSingle(Vector128.WidenLower(Vector128.WidenLower(Vector128.CreateScalar(pixel).AsByte())).AsInt32());

    /// <summary>Writes all of the glow in one row.</summary>
    public void Write(int y, Span<Vector128<float>> row)
    {
        y = Math.Clamp(y, 0, height - 1);
        var all = row[1..^1];
        bright.AsSpan(y * width, width).CopyTo(all);
        foreach (var one in wide)
            one.AddTo(all, y);
        (row[0], row[^1]) = (row[1], row[^2]);
    }
}
