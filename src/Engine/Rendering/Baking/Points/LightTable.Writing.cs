using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Turns light into the pixels of the map. Lamps that flicker bring this up in every frame, so four points of a row are worked out
/// at a time: a matrix holds one of them in each row or, turned over, the same number of all four.
/// </summary>
internal sealed partial class LightTable
{
    private const int Four = 4;

    /// <summary>Where so little light arrives, it comes from nowhere in particular.</summary>
    private const float Dark = 1e-6f;

    /// <summary>Puts a surface's part of the map at a place among the pixels.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Write(BakedSurface surface, LightPixels pixels, int left, int top, float frameTime)
    {
        surface.IsBehind = false;
        var layout = surface.Layout;
        // The four numbers of a pixel are written in one go.
        var light = MemoryMarshal.Cast<Half, ulong>(pixels.Light.AsSpan());
        var way = MemoryMarshal.Cast<byte, uint>(pixels.Way.AsSpan());
        var part = surface.GoOn(frameTime);
        var room = WayRow.RoomFor(layout.Width);
        Span<Vector4> falls = stackalloc Vector4[room], ways = stackalloc Vector4[room];
        Span<Matrix4x4> fallsOfFour = MemoryMarshal.Cast<Vector4, Matrix4x4>(falls), waysOfFour = MemoryMarshal.Cast<Vector4, Matrix4x4>(ways);
        var row = new WayRow(stackalloc float[4 * room]);
        var above = new WayRow(stackalloc float[4 * room]);
        foreach (var patch in layout.Patches)
        {
            var first = surface.First + patch.Top * layout.Width + patch.Left;
            // Nothing is above the first row, which is compared to the second instead.
            FindWays(first + layout.Width, ways[..patch.Width], waysOfFour, above);
            for (var y = patch.Top; y < patch.Top + patch.Height; y++, first += layout.Width)
            {
                FindWays(first, ways[..patch.Width], waysOfFour, row);
                for (var x = 0; x < patch.Width; x++)
                {
                    var fall = FallsOn(StandInFor(first + x));
                    if (surface.Shown is { } shown)
                        fall = shown[first + x - surface.First] = Vector3.Lerp(shown[first + x - surface.First], fall, part);
                    falls[x] = new Vector4(fall, 0);
                }
                for (var x = 0; x < patch.Width; x += Four)
                {
                    var fall = Matrix4x4.Transpose(fallsOfFour[x / Four]);
                    Vector4 wayX = row.Part(0, x + 1), wayY = row.Part(1, x + 1), wayZ = row.Part(2, x + 1);
                    // Where one lamp's light gives way to another's, all directions between them lie side by side, and one of
                    // them would always dazzle: no bright spots there.
                    var beside = Square(wayX - row.Part(0, x), wayY - row.Part(1, x), wayZ - row.Part(2, x));
                    var below = Square(wayX - above.Part(0, x + 1), wayY - above.Part(1, x + 1), wayZ - above.Part(2, x + 1));
                    var turning = Vector4.SquareRoot(Vector4.MaxNative(beside, below));
                    fall.W = Vector4.ClampNative(new Vector4(1.5f) - turning * 3, Vector4.Zero, Vector4.One);
                    var strength = LightMaths.Luminance(fall.X, fall.Y, fall.Z);
                    fallsOfFour[x / Four] = Matrix4x4.Transpose(fall);
                    var half = new Vector4(0.5f);
                    waysOfFour[x / Four] = Matrix4x4.Transpose(new Matrix4x4
                    {
                        X = wayX / 2 + half,
                        Y = wayY / 2 + half,
                        Z = wayZ / 2 + half,
                        W = row.Part(3, x + 1) / Vector4.MaxNative(strength, new Vector4(1e-4f)),
                    });
                }
                var pixel = (top + y) * pixels.Width + left + patch.Left;
                for (var x = 0; x < patch.Width; x++, pixel++)
                    (light[pixel], way[pixel]) = (Halves(falls[x]), Bytes(ways[x]));
                var next = above;
                above = row;
                row = next;
            }
        }
        if (surface.Settling == 0)
            surface.Settle();

        // A conversion to 16 bits for values that are never negative: 13 bits less of the fraction, and an exponent whose zero lies
        // 112 lower. The usual conversion takes far longer.
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static ulong Halves(Vector4 values)
        {
            var bits = Vector4.MinNative(values, new Vector4(65000)).AsVector128().AsInt32() - Vector128.Create((112 << 23) - 0x1000);
            return Vector128.Narrow(Vector128.Max(bits, Vector128<int>.Zero) >> 13, Vector128<int>.Zero).AsUInt64().ToScalar();
        }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        static uint Bytes(Vector4 values)
        {
            var whole = Vector128.ConvertToInt32Native((Vector4.ClampNative(values, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f)).AsVector128());
            return Vector128.Narrow(Vector128.Narrow(whole, whole), Vector128<short>.Zero).AsUInt32().ToScalar();
        }
    }

    /// <summary>Finds out where light comes from along a row of points.</summary>
    /// <param name="room">For as many points, and the same in fours.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void FindWays(int first, Span<Vector4> room, Span<Matrix4x4> roomOfFour, WayRow found)
    {
        for (var x = 0; x < room.Length; x++)
            room[x] = new Vector4(ways[StandInFor(first + x)], 0);
        var hasDark = false;
        for (var x = 0; x < room.Length; x += Four)
        {
            var way = Matrix4x4.Transpose(roomOfFour[x / Four]);
            var length = Vector4.SquareRoot(Square(way.X, way.Y, way.Z));
            found.Set(x, way.X / length, way.Y / length, way.Z / length, length);
            hasDark |= Vector4.LessThanAny(length, new Vector4(Dark));
        }
        for (var x = 0; hasDark && x < room.Length; x++)
        {
            if (found.LengthAt(x) < Dark)
                found.Turn(x, Normals[StandInFor(first + x)]);
        }
        found.Close();
    }

    /// <summary>The squares of how long four ways are.</summary>
    private static Vector4 Square(Vector4 x, Vector4 y, Vector4 z) => x * x + y * y + z * z;

    /// <summary>The light on each of its points.</summary>
    public Vector3[] FallsOn(BakedSurface surface)
    {
        var falls = new Vector3[surface.Count];
        for (var i = 0; i < falls.Length; i++)
            falls[i] = FallsOn(StandInFor(surface.First + i));
        return falls;
    }

    private Vector3 FallsOn(int at) => Vector3.Max(direct[at] + gathered[at], Vector3.Zero) + Ambient * Open[at];
}
