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

    /// <summary>What changed by no more than that is still the same.</summary>
    private const byte Leeway = 6;

    /// <summary>What changed by more than that is not where it was.</summary>
    private const byte Moved = 64;

    /// <summary>Of 255: from there on the mean needs smoothing.</summary>
    private const byte Much = 64;

    /// <summary>In pixels from the middle. No two are in the same row or column.</summary>
    private static readonly Vector2[] shifts = [new(-0.125f, -0.375f), new(0.375f, -0.125f), new(0.125f, 0.375f), new(-0.375f, 0.125f)];

    /// <summary>So many pixels are worked off in one go.</summary>
    private const int Piece = 512 * Together;

    private readonly int width, size;

    /// <summary>One for each shift.</summary>
    private readonly uint[][] pictures;

    /// <summary>How much each of their pixels had changed: by degrees, or a fading light would leave stains.</summary>
    private readonly byte[][] changes;

    /// <summary>The most of these, for each pixel.</summary>
    private readonly byte[] changing;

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
        changes = [.. shifts.Select(_ => new byte[size + Together])];
        (next, changing) = (NewPicture(), new byte[size + Together]);
        pieces = [.. Enumerable.Range(0, (size + Piece - 1) / Piece)];
        merging = new(MergePiece);
    }

    /// <summary>Whether the eye rests.</summary>
    public bool IsStill { get; private set; }

    /// <summary>Which of the pictures that are put together is the next one. None while the eye moves.</summary>
    public int? Turn => IsStill ? Own : null;

    private int Own => count % shifts.Length;

    /// <summary>Where the next picture belongs.</summary>
    public Span<uint> Next => next.AsSpan(Margin, size);

    /// <summary>Pixels are looked at with those around them, and together.</summary>
    private int Margin => width + Together;

    /// <summary>How far the next picture is to be shifted, in pixels.</summary>
    public Vector2 Follow(in Matrix4x4 toPicture)
    {
        // Compared with where it came to rest, so that it does not creep away unseen.
        IsStill = AreNear(view, toPicture);
        if (!IsStill)
            (view, count) = (toPicture, 0);
        return IsStill ? shifts[Own] : default;
    }

    /// <summary>Whether a pixel is the mean of all of them, which needs no smoothing.</summary>
    public bool IsMerged(int x, int y) => IsStill && count >= shifts.Length && changing[y * width + x] < Much;

    /// <summary>Gives the mean of the last few pictures.</summary>
    public void Merge(uint[] onto, Crew crew)
    {
        if (count == 0)
        {
            foreach (var one in changes)
                Array.Clear(one);
        }
        merged = onto;
        merging.Run(pieces, crew);
        var own = Own;
        count++;
        (next, pictures[own]) = (pictures[own], next);
    }

    private void MergePiece(int piece)
    {
        var own = Own;
        var before = pictures[own];
        var (a, b, c, d) = (Of(0), Of(1), Of(2), Of(3));
        var end = Math.Min((piece + 1) * Piece, size);
        for (var at = piece * Piece; at < end; at += Together)
        {
            var from = Margin + at;
            var now = Read(next, from);
            BitConverter.TryWriteBytes(changes[own].AsSpan(at), count >= shifts.Length ? Changed(now, Read(before, from)) : ChangedSinceLast(from));
            var change = Vector128.Max(Vector128.Max(ChangeOf(0), ChangeOf(1)), Vector128.Max(ChangeOf(2), ChangeOf(3)));
            BitConverter.TryWriteBytes(changing.AsSpan(at), change.AsUInt64()[0]);
            var (left, right) = Mean(Vector256<byte>.Zero, Vector256<byte>.AllBitsSet);
            if (change != Vector128<byte>.Zero)
            {
                // What moved away is not around any more. What rests may be.
                var (least, most) = Around(next, from);
                var (changedLeft, changedRight) = Mean(least, most);
                (left, right) = (Mixed(left, changedLeft, ForEachPart(change)), Mixed(right, changedRight, ForEachPart((change.AsUInt64() >> 32).AsByte())));
                if (count >= shifts.Length)
                {
                    // It is nowhere else in the last ones: of a thin line, the mean would leave dashes.
                    var moved = Vector128.CreateScalar(Changed(now, Read(before, from), Moved)).AsByte();
                    var (nowLeft, nowRight) = Vector256.Widen(now);
                    (left, right) = (Mixed(left, nowLeft, ForEachPart(moved)), Mixed(right, nowRight, ForEachPart((moved.AsUInt64() >> 32).AsByte())));
                }
            }
            Vector256.Narrow(left, right).AsUInt32().CopyTo(merged, at);

            Vector128<byte> ChangeOf(int shift) => Vector128.CreateScalar(BitConverter.ToUInt64(changes[shift], at)).AsByte();

            (Vector256<ushort>, Vector256<ushort>) Mean(Vector256<byte> least, Vector256<byte> most)
            {
                var ((a0, a1), (b0, b1), (c0, c1), (d0, d1)) = (Parts(a), Parts(b), Parts(c), Parts(d));
                var half = Vector256.Create((ushort)2);
                return (a0 + b0 + c0 + d0 + half >> 2, a1 + b1 + c1 + d1 + half >> 2);

                (Vector256<ushort>, Vector256<ushort>) Parts(uint[] picture) => Vector256.Widen(Vector256.Min(Vector256.Max(Read(picture, from), least), most));
            }
        }

        uint[] Of(int shift) => shift == own || shift >= count ? next : pictures[shift];
    }

    /// <summary>Whether two views differ by no more than what is lost in working them out.</summary>
    private static bool AreNear(in Matrix4x4 one, in Matrix4x4 other)
    {
        var apart = one - other;
        var most = Vector4.Max(Vector4.Max(Vector4.Abs(apart.X), Vector4.Abs(apart.Y)), Vector4.Max(Vector4.Abs(apart.Z), Vector4.Abs(apart.W)));
        return Vector4.LessThanOrEqualAll(most, new Vector4(1e-4f));
    }

    /// <summary>How much each pixel changed, by the part that did most: a byte each.</summary>
    /// <param name="leeway">What does not count.</param>
    private static ulong Changed(Vector256<byte> now, Vector256<byte> before, byte leeway = Leeway)
    {
        var most = Vector256.Max(now, before) - Vector256.Min(now, before);
        most = Vector256.Max(most, (most.AsUInt32() >> 16).AsByte());
        most = Vector256.SubtractSaturate(Vector256.Max(most, (most.AsUInt32() >> 8).AsByte()), Vector256.Create(leeway));
        // All of it is reached soon.
        for (var i = 0; i < 3; i++)
            most = Vector256.AddSaturate(most, most);
        return Vector256.Narrow(Vector256.Narrow(most.AsUInt32() & Vector256.Create(255u), default), default).AsUInt64()[0];
    }

    /// <summary>From a byte for each of four pixels.</summary>
    private static Vector256<ushort> ForEachPart(Vector128<byte> pixels) => Vector256.Create(
        Vector128.Shuffle(pixels, Vector128.Create((byte)0, 255, 0, 255, 0, 255, 0, 255, 1, 255, 1, 255, 1, 255, 1, 255)),
        Vector128.Shuffle(pixels, Vector128.Create((byte)2, 255, 2, 255, 2, 255, 2, 255, 3, 255, 3, 255, 3, 255, 3, 255))).AsUInt16();

    /// <param name="share">The second one's, of 255.</param>
    private static Vector256<ushort> Mixed(Vector256<ushort> first, Vector256<ushort> second, Vector256<ushort> share)
    {
        share += share >> 7;
        return first * (Vector256.Create((ushort)256) - share) + second * share >> 8;
    }

    /// <summary>The darkest and the brightest of eight pixels and those around each.</summary>
    private (Vector256<byte> Least, Vector256<byte> Most) Around(uint[] picture, int at)
    {
        var (least, most) = (Read(picture, at), Read(picture, at));
        for (var row = at - width; row <= at + width; row += width)
        {
            var (left, middle, right) = (Read(picture, row - 1), Read(picture, row), Read(picture, row + 1));
            least = Vector256.Min(Vector256.Min(least, left), Vector256.Min(middle, right));
            most = Vector256.Max(Vector256.Max(most, left), Vector256.Max(middle, right));
        }
        return (least, most);
    }

    /// <summary>
    /// The same until there is a picture with the same shift. What rests is found in the last one a pixel further at most, and what
    /// was there is still found in this one.
    /// </summary>
    private ulong ChangedSinceLast(int at)
    {
        if (count == 0)
            return 0;
        var last = pictures[count - 1];
        var (now, before) = (Read(next, at), Read(last, at));
        var (leastNow, mostNow) = Around(next, at);
        var (leastBefore, mostBefore) = Around(last, at);
        var came = Vector256.Max(Vector256.SubtractSaturate(now, mostBefore), Vector256.SubtractSaturate(leastBefore, now));
        var left = Vector256.Max(Vector256.SubtractSaturate(before, mostNow), Vector256.SubtractSaturate(leastNow, before));
        return Changed(Vector256.Max(came, left), default);
    }

    private static Vector256<byte> Read(uint[] picture, int at) => Vector256.Create<uint>(picture.AsSpan(at)).AsByte();

    private uint[] NewPicture() => new uint[size + 2 * Margin];
}
