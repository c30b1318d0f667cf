using System.Runtime.InteropServices;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Software drawing allocates memory with the C library for every draw call. By default the
/// library returns it to the system each time, which takes a quarter of a frame's fixed costs.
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
            // Not available in other C libraries.
        }
    }

    /// <summary>Returns free memory to the system. After a change of scenes there is much, in many pieces.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = Trim(0);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            // Other C libraries have no such function.
        }
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
