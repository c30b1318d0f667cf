/*
 * Starts the game three times, one after another, without screen or loudspeakers, reads its output
 * until it reports the first picture, and takes the middle time.
 */
using System.Diagnostics;
using System.Globalization;

namespace Velorn.Bench;

/// <summary>How long a player waits for the first picture. The program itself tells.</summary>
internal static class StartFigures
{
    private const string Told = "First picture after ";

    public static void Take()
    {
        Figures.Print("start of the program to the first picture", Figures.Middle(Enumerable.Range(0, 3).Select(_ => StartOnce())), "s", "under 2");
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
            // The time is already in the line. Waiting for the end keeps this game from running on
            // beside the next start.
            game.Kill();
            game.WaitForExit();
            // "First picture after 1.4 s" gives 1.4, read with a decimal point whatever the
            // system's language.
            return double.Parse(line[Told.Length..].Split(' ')[0], CultureInfo.InvariantCulture);
        }
        throw new InvalidOperationException("The game ended without a picture");
    }
}
