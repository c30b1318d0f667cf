using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>A wider glow, in a smaller picture.</summary>
internal sealed class WideGlow
{
    private readonly int part, width, height, wholeHeight;

    /// <summary>What each of the pixels in reach adds, which weigh less towards the edge.</summary>
    private readonly float[] weights;

    /// <summary>As high as the first glow, and then as high as it should be.</summary>
    private readonly Vector128<float>[] narrow, all;

    private readonly bool[] isLit;

    /// <summary>Where each column of the first glow lies.</summary>
    private readonly (int First, float Share)[] columns;

    /// <param name="looks">How many it takes in each direction, each at two pixels.</param>
    public WideGlow(int wholeWidth, int wholeHeight, int part, int looks)
    {
        (this.part, this.wholeHeight) = (part, wholeHeight);
        (width, height) = (Math.Max(1, wholeWidth / part), Math.Max(1, wholeHeight / part));
        (narrow, all, isLit) = (new Vector128<float>[width * wholeHeight], new Vector128<float>[width * height], new bool[wholeHeight]);
        weights = new float[looks * 2];
        // The same in the middle third.
        for (var i = 0; i < weights.Length; i++)
            weights[i] = MathF.Min(MathF.Min(i / 2 + 1, looks - i / 2), (looks + 1) / 3f);
        var sum = weights.Sum();
        for (var i = 0; i < weights.Length; i++)
            weights[i] /= sum;
        columns = new (int, float)[wholeWidth];
        for (var x = 0; x < wholeWidth; x++)
            columns[x] = Place(x);
    }

    /// <summary>Takes in a row of the first glow.</summary>
    public void Gather(ReadOnlySpan<Vector128<float>> row, int y, bool hasAny)
    {
        isLit[y] = hasAny;
        if (!hasAny)
            return;
        for (var x = 0; x < width; x++)
        {
            var first = x * part + part / 2 - weights.Length / 2;
            var sum = Vector128<float>.Zero;
            for (var i = 0; i < weights.Length; i++)
                sum += row[Math.Clamp(first + i, 0, row.Length - 1)] * weights[i];
            narrow[y * width + x] = sum;
        }
    }

    /// <summary>Works it out, once all rows are in.</summary>
    public void Finish()
    {
        for (var y = 0; y < height; y++)
        {
            var row = all.AsSpan(y * width, width);
            row.Clear();
            for (var i = 0; i < weights.Length; i++)
            {
                var from = Math.Clamp(y * part + part / 2 - weights.Length / 2 + i, 0, wholeHeight - 1);
                if (!isLit[from])
                    continue;
                var read = narrow.AsSpan(from * width, width);
                for (var x = 0; x < width; x++)
                    row[x] += read[x] * weights[i];
            }
        }
    }

    /// <summary>Adds it to a row of the first glow, softly enlarged.</summary>
    public void AddTo(Span<Vector128<float>> row, int y)
    {
        var (below, share) = Place(y);
        ReadOnlySpan<Vector128<float>> a = Row(below), b = Row(below + 1), c = Row(below + 2);
        Span<Vector128<float>> mixed = stackalloc Vector128<float>[width];
        for (var x = 0; x < width; x++)
            mixed[x] = Mix(a[x], b[x], c[x], share);
        for (var x = 0; x < row.Length; x++)
        {
            var (left, part) = columns[x];
            row[x] += Mix(mixed[Math.Clamp(left, 0, width - 1)], mixed[Math.Clamp(left + 1, 0, width - 1)], mixed[Math.Clamp(left + 2, 0, width - 1)], part);
        }

        ReadOnlySpan<Vector128<float>> Row(int at) => all.AsSpan(Math.Clamp(at, 0, height - 1) * width, width);
    }

    /// <summary>The first of the three pixels around a place, and how far it lies beyond.</summary>
    private (int First, float Share) Place(int at)
    {
        var place = (at + 0.5f) / part - 1;
        var first = MathF.Floor(place);
        return ((int)first, place - first);
    }

    private static Vector128<float> Mix(Vector128<float> a, Vector128<float> b, Vector128<float> c, float share) =>
        (a * (1 - share) + b + c * share) * 0.5f;
}
