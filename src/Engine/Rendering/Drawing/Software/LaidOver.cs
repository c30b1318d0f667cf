using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>What lies over a picture, when both go to the window together. It is only read where it was drawn anew.</summary>
internal sealed class LaidOver(RenderTexture drawn)
{
    /// <summary>So many pixels are worked out together.</summary>
    private const int Together = 8;

    private readonly uint[] pixels = new uint[drawn.Width * drawn.Height];
    private readonly List<Rect> covering = [];

    public RenderTexture Drawn => drawn;

    /// <summary>Takes it over from the device, once it is drawn there.</summary>
    /// <param name="parts">Where it covers something, in whole pixels. No two may overlap.</param>
    /// <param name="changed">Where it was drawn anew since the last time.</param>
    public void Read(GraphicsContext context, ReadOnlySpan<Rect> parts, ReadOnlySpan<Rect> changed)
    {
        covering.Clear();
        covering.AddRange(parts);
        if (!changed.IsEmpty)
            context.Read(drawn, changed, pixels);
    }

    /// <summary>Lays a row of it over one of the picture's, both counted from the top.</summary>
    public void Cover(Span<uint> row, int y)
    {
        foreach (var part in CollectionsMarshal.AsSpan(covering))
        {
            if (y >= part.Y && y < part.Bottom)
                Cover(row.Slice((int)part.X, (int)part.Width), pixels.AsSpan(y * drawn.Width + (int)part.X, (int)part.Width));
        }
    }

    private static void Cover(Span<uint> row, ReadOnlySpan<uint> over)
    {
        for (; row.Length >= Together; row = row[Together..], over = over[Together..])
        {
            var own = Vector256.Create(over);
            if (own != default)
                Covered(Vector256.Create<uint>(row), own).CopyTo(row);
        }
        Span<uint> below = stackalloc uint[Together], above = stackalloc uint[Together];
        row.CopyTo(below);
        over.CopyTo(above);
        Covered(Vector256.Create<uint>(below), Vector256.Create<uint>(above)).CopyTo(below);
        below[..row.Length].CopyTo(row);
    }

    private static Vector256<uint> Covered(Vector256<uint> below, Vector256<uint> above)
    {
        // The window has blue first.
        above = above & Vector256.Create(0xFF00FF00) | above << 16 & Vector256.Create(0xFF0000u) | above >> 16 & Vector256.Create(0xFFu);
        var through = ((Vector256.Create(255u) - (above >> 24)) * 0x01010101).AsByte();
        var (left, right) = Vector256.Widen(below.AsByte());
        var (throughLeft, throughRight) = Vector256.Widen(through);
        return Vector256.AddSaturate(above.AsByte(), Vector256.Narrow(Part(left, throughLeft), Part(right, throughRight))).AsUInt32();

        static Vector256<ushort> Part(Vector256<ushort> parts, Vector256<ushort> share)
        {
            var all = parts * share + Vector256.Create((ushort)128);
            return all + (all >> 8) >> 8;
        }
    }
}
