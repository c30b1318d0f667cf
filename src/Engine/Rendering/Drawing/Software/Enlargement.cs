using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Enlarges a picture to the window's size, softly. The device would take several times as long, as it looks up four pixels for each
/// that it draws.
/// </summary>
internal sealed unsafe class Enlargement
{
    /// <summary>So many pixels are worked out together.</summary>
    private const int Together = 8;

    private readonly int width, height, wholeWidth, wholeHeight;

    /// <summary>The pixel left of each column, and how much the one right of it adds.</summary>
    private readonly (int Left, float Share)[] columns;

    public Enlargement(int width, int height, int wholeWidth, int wholeHeight)
    {
        (this.width, this.height, this.wholeWidth, this.wholeHeight) = (width, height, wholeWidth, wholeHeight);
        columns = [.. Enumerable.Range(0, wholeWidth).Select(x => Place(x, width, wholeWidth))];
    }

    /// <summary>Writes some rows of the large picture.</summary>
    /// <param name="from">The small picture, and a pixel more.</param>
    [SkipLocalsInit]
    public void Write(uint[] from, int first, int end, uint[] onto)
    {
        var length = (wholeWidth + Together - 1) / Together * Together;
        Span<Vector128<float>> one = stackalloc Vector128<float>[length], two = stackalloc Vector128<float>[length];
        var rest = stackalloc uint[Together];
        var last = int.MinValue;
        for (var y = first; y < end; y++)
        {
            var (below, share) = Place(y, height, wholeHeight);
            if (below != last)
            {
                // What was the second row is mostly the first one now.
                var free = one;
                one = two;
                two = free;
                if (below != last + 1)
                    Widen(from, below, one);
                Widen(from, Math.Min(below + 1, height - 1), two);
                last = below;
            }
            var shares = Vector256.Create(share);
            fixed (Vector128<float>* a = one, b = two)
            fixed (uint* row = &onto[y * wholeWidth])
            {
                for (var x = 0; x < wholeWidth; x += Together)
                    Mixed((float*)(a + x), (float*)(b + x), shares).Store(x + Together <= wholeWidth ? row + x : rest);
                for (var x = wholeWidth / Together * Together; x < wholeWidth; x++)
                    row[x] = rest[x % Together];
            }
        }
    }

    /// <summary>Makes a row as long as the large picture's.</summary>
    private void Widen(uint[] from, int y, Span<Vector128<float>> row)
    {
        var pixels = from.AsSpan(y * width, width + 1);
        for (var x = 0; x < columns.Length; x++)
        {
            var (at, share) = columns[x];
            var left = Parts(pixels[at]);
            row[x] = left + (Parts(pixels[at + 1]) - left) * share;
        }

        static Vector128<float> Parts(uint pixel) =>
            Vector128.ConvertToSingle(Vector128.WidenLower(Vector128.WidenLower(Vector128.CreateScalarUnsafe(pixel).AsByte())).AsInt32());
    }

    /// <summary>Eight pixels between two rows.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<uint> Mixed(float* one, float* two, Vector256<float> share) => Vector256.Narrow(
        Vector256.Narrow(Two(one, two, share), Two(one + 8, two + 8, share)).AsUInt16(),
        Vector256.Narrow(Two(one + 16, two + 16, share), Two(one + 24, two + 24, share)).AsUInt16()).AsUInt32();

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<int> Two(float* one, float* two, Vector256<float> share)
    {
        var parts = Vector256.Load(one);
        return Vector256.ConvertToInt32Native(parts + (Vector256.Load(two) - parts) * share + Vector256.Create(0.5f));
    }

    /// <summary>The pixel before a place in the large picture, and how much the next one adds.</summary>
    private static (int Before, float Share) Place(int at, int size, int wholeSize)
    {
        var place = Math.Clamp((at + 0.5f) * size / wholeSize - 0.5f, 0, size - 1);
        return ((int)place, place - (int)place);
    }
}
