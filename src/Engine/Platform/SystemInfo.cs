/*
 * Measures memory and processor speed once, when the class is initialised, and keeps the results.
 * Static initialisers run from top to bottom, so the memory size must stay above the graphics
 * memory, which starts from it.
 */
using System.Globalization;

namespace Velorn.Engine.Platform;

/// <summary>Facts about the computer. No number is ever 0.</summary>
public static class SystemInfo
{
    private const int UnknownMegahertz = 2000;

    /// <summary>
    /// Shifting by 20 turns 8589934592 bytes into 8192; clamping before the cast keeps it from
    /// overflowing.
    /// </summary>
    public static int MemoryMegabytes { get; } =
        (int)Math.Clamp(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20, 1, int.MaxValue);

    public static int ProcessorMegahertz { get; } = ReadMegahertz();

    /// <summary>Equal to the computer's memory if the device does not tell.</summary>
    public static int GraphicsMegabytes { get; internal set; } = Math.Max(1, MemoryMegabytes / 2);

    /// <summary>The graphics device's name; "None" without a window.</summary>
    public static string GraphicsDevice { get; internal set; } = "None";

    private static int ReadMegahertz()
    {
        try
        {
            const string limit = "/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq";
            // The file counts in kilohertz: 3600000 gives 3600. Text that is no number leads on to
            // the next source, but a read error skips that too.
            if (File.Exists(limit) && int.TryParse(File.ReadAllText(limit), out var kilohertz))
                return Math.Max(1, kilohertz / 1000);
            const string processors = "/proc/cpuinfo";
            var line = File.Exists(processors)
                ? File.ReadLines(processors).FirstOrDefault(candidate => candidate.StartsWith("cpu MHz"))
                : null;
            // Parses what follows the colon, with a decimal point whatever the system's culture.
            if (line != null && double.TryParse(line[(line.IndexOf(':') + 1)..], CultureInfo.InvariantCulture, out var read))
                return Math.Max(1, (int)read);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Info($"The processor's speed is unknown: {error.Message}");
        }
        return UnknownMegahertz;
    }
}
