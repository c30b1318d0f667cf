using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Velorn.Engine.Rendering.Baking;

// Smaller vectors and numbers, because a scene has more than a million points.

/// <summary>The index of a point, up to sixteen million, or a negative number down to -16.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
internal readonly struct SmallIndex(int index)
{
    private const int End = 1 << 24, Negative = End - 16;

    private readonly ushort low = (ushort)index;
    private readonly byte high = (byte)(index >> 16);

    public static implicit operator SmallIndex(int index) => new(index);

    public static implicit operator int(SmallIndex small)
    {
        var index = small.low | small.high << 16;
        return index < Negative ? index : index - End;
    }
}

/// <summary>A direction of length 1.</summary>
internal readonly struct SmallNormal(Vector3 normal)
{
    private readonly short x = Short(normal.X), y = Short(normal.Y), z = Short(normal.Z);

    public static implicit operator SmallNormal(Vector3 normal) => new(normal);

    public static implicit operator Vector3(SmallNormal small) => new Vector3(small.x, small.y, small.z) * (1f / short.MaxValue);

    private static short Short(float value) => (short)MathF.Round(value * short.MaxValue);
}

/// <summary>
/// Light with an error of up to half a percent: the upper half of each number's bits, its exponent and the first digits. It is only
/// added up with many others, so that is enough.
/// </summary>
[StructLayout(LayoutKind.Sequential, Pack = 2)]
internal readonly struct SmallLight
{
    private readonly uint redAndGreen;
    private readonly ushort blue;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private SmallLight(Vector3 light)
    {
        var upper = light.AsVector128().AsUInt32() + Vector128.Create(0x8000u) >>> 16;
        var all = Vector128.Narrow(upper, upper).AsUInt64().ToScalar();
        (redAndGreen, blue) = ((uint)all, (ushort)(all >> 32));
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static implicit operator SmallLight(Vector3 light) => new(light);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static implicit operator Vector3(SmallLight small) =>
        (Vector128.WidenLower(Vector128.CreateScalar(small.redAndGreen | (ulong)small.blue << 32).AsUInt16()) << 16).AsSingle().AsVector3();
}

/// <summary>A part of a whole, from 0 to 1.</summary>
internal readonly struct SmallPart(float part)
{
    private readonly ushort steps = (ushort)MathF.Round(Math.Clamp(part, 0, 1) * ushort.MaxValue);

    public static implicit operator SmallPart(float part) => new(part);

    public static implicit operator float(SmallPart small) => small.steps * (1f / ushort.MaxValue);
}
