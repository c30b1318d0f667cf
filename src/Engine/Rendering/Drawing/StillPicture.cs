using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Puts the last few pictures together while the eye rests. Each is seen a part of a pixel further, so together they show what is
/// thinner than a pixel: one alone hits it here and misses it there, which makes dashes of a line.
/// </summary>
internal sealed class StillPicture
{
    /// <summary>So many pixels, of 32 bits each, are worked out together.</summary>
    private const int Together = 8;

    /// <summary>Pixels that changed by no more than that count as the same: a veil or a pale shadow passes over them.</summary>
    private const byte Leeway = 28;

    /// <summary>In pixels from the middle. No two are in the same row or column.</summary>
    private static readonly Vector2[] shifts = [new(-0.125f, -0.375f), new(0.375f, -0.125f), new(0.125f, 0.375f), new(-0.375f, 0.125f)];

    /// <summary>So many pixels are worked off in one go.</summary>
    private const int Piece = 512 * Together;

    private readonly int width, size;

    /// <summary>One for each shift.</summary>
    private readonly uint[][] pictures;

    /// <summary>For how many pictures more each pixel counts as one that changes.</summary>
    private readonly uint[] changing;

    private readonly List<int> pieces;
    private readonly SharedWork<int> merging;
    private Matrix4x4 view;
    private uint[] next, merged = [];

    /// <summary>So many pictures came since the eye rests.</summary>
    private int count;

    public StillPicture(int width, int height)
    {
        (this.width, size) = (width, width * height);
        pictures = [.. shifts.Select(_ => NewPicture())];
        (next, changing) = (NewPicture(), new uint[size + Together]);
        pieces = [.. Enumerable.Range(0, (size + Piece - 1) / Piece)];
        merging = new(MergePiece);
    }

    /// <summary>Whether the eye rests.</summary>
    public bool IsStill { get; private set; }

    /// <summary>Where the next picture belongs.</summary>
    public Span<uint> Next => next.AsSpan(Margin, size);

    /// <summary>Pixels are looked at with those around them, and together.</summary>
    private int Margin => width + Together;

    /// <summary>How far the next picture is to be shifted, in pixels.</summary>
    public Vector2 Follow(in Matrix4x4 toPicture)
    {
        IsStill = view == toPicture;
        view = toPicture;
        if (IsStill)
            return shifts[count % shifts.Length];
        count = 0;
        return default;
    }

    /// <summary>Whether a pixel is the mean of several, which needs no smoothing.</summary>
    public bool IsMerged(int x, int y) => IsStill && changing[y * width + x] == 0;

    /// <summary>Gives the mean of the last few pictures.</summary>
    public void Merge(uint[] onto, Crew crew)
    {
        // Until all of them can be compared with one that had the same shift.
        if (count <= shifts.Length)
            Array.Fill(changing, (uint)shifts.Length);
        merged = onto;
        merging.Run(pieces, crew);
        var own = count++ % shifts.Length;
        (next, pictures[own]) = (pictures[own], next);
    }

    private void MergePiece(int piece)
    {
        var own = count % shifts.Length;
        var before = pictures[own];
        var (a, b, c, d) = (Of(0), Of(1), Of(2), Of(3));
        var end = Math.Min((piece + 1) * Piece, size);
        for (var at = piece * Piece; at < end; at += Together)
        {
            var from = Margin + at;
            var now = Read(next, from);
            var isSame = Vector256.LessThanOrEqual(Vector256.Max(now, Read(before, from)) - Vector256.Min(now, Read(before, from)), Vector256.Create(Leeway));
            var rest = Vector256.Create<uint>(changing.AsSpan(at));
            rest = Vector256.ConditionalSelect(Vector256.Equals(isSame.AsUInt32(), Vector256<uint>.AllBitsSet), rest - Vector256.Min(rest, Vector256<uint>.One), Vector256.Create((uint)shifts.Length));
            rest.CopyTo(changing, at);
            var (least, most) = (Vector256<byte>.Zero, Vector256<byte>.AllBitsSet);
            if (rest != Vector256<uint>.Zero)
            {
                // What moved away is not around any more. What rests may be.
                var moves = ~Vector256.Equals(rest, Vector256<uint>.Zero).AsByte();
                (least, most) = Around(from);
                (least, most) = (least & moves, most | ~moves);
            }
            var ((a0, a1), (b0, b1), (c0, c1), (d0, d1)) = (Parts(a), Parts(b), Parts(c), Parts(d));
            var half = Vector256.Create((ushort)2);
            Vector256.Narrow(a0 + b0 + c0 + d0 + half >> 2, a1 + b1 + c1 + d1 + half >> 2).AsUInt32().CopyTo(merged, at);

            (Vector256<ushort>, Vector256<ushort>) Parts(uint[] picture) => Vector256.Widen(Vector256.Min(Vector256.Max(Read(picture, from), least), most));
        }

        uint[] Of(int shift) => shift == own || shift >= count ? next : pictures[shift];
    }

    /// <summary>The darkest and the brightest of eight pixels and those around each.</summary>
    private (Vector256<byte> Least, Vector256<byte> Most) Around(int at)
    {
        var (least, most) = (Read(next, at), Read(next, at));
        for (var row = at - width; row <= at + width; row += width)
        {
            var (left, middle, right) = (Read(next, row - 1), Read(next, row), Read(next, row + 1));
            least = Vector256.Min(Vector256.Min(least, left), Vector256.Min(middle, right));
            most = Vector256.Max(Vector256.Max(most, left), Vector256.Max(middle, right));
        }
        return (least, most);
    }

    private static Vector256<byte> Read(uint[] picture, int at) => Vector256.Create<uint>(picture.AsSpan(at)).AsByte();

    private uint[] NewPicture() => new uint[size + 2 * Margin];
}
