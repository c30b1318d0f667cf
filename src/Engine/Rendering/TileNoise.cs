using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering;

/// <summary>Seamless noise that repeats after one unit in each direction.</summary>
public static class TileNoise
{
    /// <summary>Soft noise with that many cells to a side; about -1 to 1.</summary>
    public static float Spots(float u, float v, int cells, int seed = 0) => Spots(u, v, cells, cells, seed);

    /// <summary>The same with different counts across and down: streaks and grain.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static float Spots(float u, float v, int across, int down, int seed = 0)
    {
        float x = (u - MathF.Floor(u)) * across, y = (v - MathF.Floor(v)) * down;
        int left = (int)x, top = (int)y;
        float fx = x - left, fy = y - top;
        float a = Slope(left, top, fx, fy), b = Slope(left + 1, top, fx - 1, fy);
        float c = Slope(left, top + 1, fx, fy - 1), d = Slope(left + 1, top + 1, fx - 1, fy - 1);
        float sx = fx * fx * fx * (fx * (fx * 6 - 15) + 10), sy = fy * fy * fy * (fy * (fy * 6 - 15) + 10);
        return 1.5f * float.Lerp(float.Lerp(a, b, sx), float.Lerp(c, d, sx), sy);

        float Slope(int column, int row, float dx, float dy)
        {
            var hash = Hash(column % across, row % down, seed);
            var (sin, cos) = MathF.SinCos(hash * MathF.Tau);
            return cos * dx + sin * dy;
        }
    }

    /// <summary>Several layers of noise, each twice as fine and half as strong.</summary>
    public static float Cloud(float u, float v, int cells, int layers, int seed = 0)
    {
        float sum = 0, strength = 0.5f;
        for (var i = 0; i < layers; i++, cells *= 2, strength /= 2)
            sum += Spots(u, v, cells, seed + i) * strength;
        return sum;
    }

    /// <summary>A fixed pseudo-random number from 0 to 1 for each cell.</summary>
    public static float Hash(int column, int row, int seed = 0)
    {
        var hash = (uint)column * 0x8DA6B343 ^ (uint)row * 0xD8163841 ^ (uint)seed * 0xCB1AB31F;
        hash ^= hash >> 15;
        hash *= 0x2C1B3C6D;
        hash ^= hash >> 12;
        hash *= 0x297A2D39;
        hash ^= hash >> 15;
        return (hash >> 8) * (1f / (1 << 24));
    }
}
