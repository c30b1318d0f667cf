using System.Runtime.InteropServices;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Software drawing asks the C library for memory with every draw, and gives it back right after. Left to itself the
/// library returns that to the system each time and gets it anew, which takes a quarter of the fixed part of a frame.
/// </summary>
internal static partial class SoftwareMemory
{
    private const int TrimThreshold = -1, TopPad = -2, MapThreshold = -3;

    public static void Keep()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(TrimThreshold, 64 << 20);
            _ = SetOption(TopPad, 4 << 20);
            _ = SetOption(MapThreshold, 16 << 20);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Other C libraries have no such options.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
