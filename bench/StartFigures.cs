using System.Diagnostics;
using System.Globalization;

namespace Velorn.Bench;

/// <summary>How long a player waits for the first picture. The program itself tells.</summary>
internal static class StartFigures
{
    private const string Told = "First picture after ";

    public static void Take()
    {
        var data = Directory.CreateTempSubdirectory("velorn").FullName;
        var seconds = Enumerable.Range(0, 7).Select(_ => StartOnce(data)).Order().ToArray();
        Directory.Delete(data, recursive: true);
        Figures.Print("start of the program to the first picture", seconds[seconds.Length / 2], "s", "under 2");
    }

    private static double StartOnce(string data)
    {
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "velorn.exe" : "velorn");
        using var game = Process.Start(new ProcessStartInfo(program)
        {
            RedirectStandardOutput = true,
            Environment =
            {
                ["SDL_VIDEO_DRIVER"] = "offscreen", ["SDL_AUDIO_DRIVER"] = "dummy", ["VELORN_DATA"] = data,
            },
        })!;
        while (game.StandardOutput.ReadLine() is { } line)
        {
            if (!line.StartsWith(Told))
                continue;
            game.Kill();
            game.WaitForExit();
            return double.Parse(line[Told.Length..].Split(' ')[0], CultureInfo.InvariantCulture);
        }
        throw new InvalidOperationException("The game ended without a picture");
    }
}
