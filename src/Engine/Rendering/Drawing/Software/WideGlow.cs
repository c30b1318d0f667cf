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

    private readonly bool[] isLit, isAllLit;

    /// <summary>So many rows are finished in one go.</summary>
    private const int Piece = 8;

    /// <param name="looks">How many it takes in each direction, each at two pixels.</param>
    public WideGlow(int wholeWidth, int wholeHeight, int part, int looks)
    {
        (this.part, this.wholeHeight) = (part, wholeHeight);
        (width, height) = (Math.Max(1, wholeWidth / part), Math.Max(1, wholeHeight / part));
        (narrow, all) = (new Vector128<float>[width * wholeHeight], new Vector128<float>[width * height]);
        (isLit, isAllLit) = (new bool[wholeHeight], new bool[height]);
        weights = new float[looks * 2];
        // The same in the middle third.
        for (var i = 0; i < weights.Length; i++)
            weights[i] = MathF.Min(MathF.Min(i / 2 + 1, looks - i / 2), (looks + 1) / 3f);
        var sum = weights.Sum();
        for (var i = 0; i < weights.Length; i++)
            weights[i] /= sum;
    }

    /// <summary>So many are to be finished.</summary>
    public int Pieces => (height + Piece - 1) / Piece;

    /// <summary>Takes in a row of the first glow.</summary>
    public void Gather(ReadOnlySpan<Vector128<float>> row, int y, bool hasAny)
    {
        isLit[y] = hasAny;
        if (!hasAny)
            return;
        // It goes on with its first and last pixel on either side.
        var beyond = weights.Length / 2;
        Span<Vector128<float>> all = stackalloc Vector128<float>[row.Length + 2 * beyond];
        row.CopyTo(all[beyond..]);
        all[..beyond].Fill(row[0]);
        all[^beyond..].Fill(row[^1]);
        for (var x = 0; x < width; x++)
        {
            var sum = Vector128<float>.Zero;
            var looks = all.Slice(x * part + part / 2, weights.Length);
            for (var i = 0; i < looks.Length; i++)
                sum += looks[i] * weights[i];
            narrow[y * width + x] = sum;
        }
    }

    /// <summary>Works some rows out, once all are in.</summary>
    public void Finish(int piece)
    {
        for (var y = piece * Piece; y < Math.Min((piece + 1) * Piece, height); y++)
        {
            var row = all.AsSpan(y * width, width);
            row.Clear();
            isAllLit[y] = false;
            for (var i = 0; i < weights.Length; i++)
            {
                var from = Math.Clamp(y * part + part / 2 - weights.Length / 2 + i, 0, wholeHeight - 1);
                if (!isLit[from])
                    continue;
                isAllLit[y] = true;
                var read = narrow.AsSpan(from * width, width);
                for (var x = 0; x < row.Length; x++)
                    row[x] += read[x] * weights[i];
            }
        }
    }

    /// <summary>Adds it to a row of the first glow, softly enlarged. False when there is none.</summary>
    public bool AddTo(Span<Vector128<float>> row, int y)
    {
        var (first, share) = Place(y);
        int below = Inside(first), own = Inside(first + 1), above = Inside(first + 2);
        if (!isAllLit[below] && !isAllLit[own] && !isAllLit[above])
            return false;
        ReadOnlySpan<Vector128<float>> a = Row(below), b = Row(own), c = Row(above);
        // It goes on with its first and last pixel on either side.
        Span<Vector128<float>> mixed = stackalloc Vector128<float>[width + 3];
        for (var x = 0; x < a.Length; x++)
            mixed[x + 1] = Mix(a[x], b[x], c[x], share);
        mixed[0] = mixed[1];
        mixed[^2..].Fill(mixed[width]);
        Span<float> shares = stackalloc float[part];
        for (var i = 0; i < part; i++)
            shares[i] = Place(i).Share;
        for (var from = 0; row.Length > 0; from++)
        {
            var (left, middle, right) = (mixed[from], mixed[from + 1], mixed[from + 2]);
            var together = row[..Math.Min(part, row.Length)];
            for (var i = 0; i < together.Length; i++)
                together[i] += Mix(left, middle, right, shares[i]);
            row = row[together.Length..];
        }
        return true;

        int Inside(int at) => Math.Clamp(at, 0, height - 1);

        ReadOnlySpan<Vector128<float>> Row(int at) => all.AsSpan(at * width, width);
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
