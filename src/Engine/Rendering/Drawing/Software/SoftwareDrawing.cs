using static SDL.SDL3;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>How computers without a graphics card draw. Their driver looks when it is loaded; what the player has set himself holds.</summary>
internal static class SoftwareDrawing
{
    /// <summary>
    /// With so many cores, one is left to the thread that hands things on. Otherwise it takes turns with one of those that fill in pixels,
    /// and all others wait for that one at the end of each part. With fewer cores, one would be missed more.
    /// </summary>
    private const int Enough = 8;

    public static void Prepare()
    {
        // Two sizes of a texture are read only where one gives way to the other.
        _ = SDL_setenv_unsafe("GALLIVM_PERF"u8, "brilinear"u8, 0);
        if (Environment.ProcessorCount is >= Enough and var cores)
            _ = SDL_setenv_unsafe("LP_NUM_THREADS"u8, $"{cores - 1}", 0);
    }
}
