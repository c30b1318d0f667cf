using System.Diagnostics;
using System.Globalization;

namespace Velorn.Bench;

/// <summary>How long a player waits for the first picture. The program itself tells.</summary>
internal static class StartFigures
{
    private const string Told = "First picture after ";

    public static void Take()
    {
        var seconds = Enumerable.Range(0, 7).Select(_ => StartOnce()).Order().ToArray();
        Figures.Print("start of the program to the first picture", seconds[seconds.Length / 2], "s", "under 2");
    }

    private static double StartOnce()
    {
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "velorn.exe" : "velorn");
        using var game = Process.Start(new ProcessStartInfo(program)
        {
            RedirectStandardOutput = true,
            Environment = { ["SDL_VIDEO_DRIVER"] = "offscreen", ["SDL_AUDIO_DRIVER"] = "dummy" },
        })!;
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (!line.StartsWith(Told))
                continue;
            game.Kill();
            return double.Parse(line[Told.Length..].Split(' ')[0], CultureInfo.InvariantCulture);
        }
        throw new InvalidOperationException("The game ended without a picture");
    }
}
