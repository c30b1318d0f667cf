using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Velorn.Tests.Shared;

/// <summary>
/// A screen that nobody sees, for tests that play in a real window with real keys and a real mouse. A window
/// opened in the test itself appears on it, and so does that of a program started with <see cref="Start"/>.
/// </summary>
public sealed partial class VirtualScreen : IDisposable
{
    private static readonly TimeSpan longestCommand = TimeSpan.FromSeconds(20);

    private readonly Process server;
    private readonly List<Process> programs = [];
    private readonly string? formerDisplay = Environment.GetEnvironmentVariable("DISPLAY");

    private VirtualScreen(Process server, string display)
    {
        this.server = server;
        Display = display;
        SetDisplay(display);
    }

    /// <summary>Its name, as in DISPLAY.</summary>
    public string Display { get; }

    /// <summary>Opens a screen. The test is skipped where the tools for it are missing.</summary>
    public static VirtualScreen Open(int width = 1600, int height = 1000)
    {
        foreach (var tool in new[] { "Xvfb", "xdotool" })
            Assert.SkipUnless(IsInstalled(tool), $"{tool} is not installed");
        var server = Process.Start(new ProcessStartInfo("Xvfb",
            ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "-nolisten", "tcp"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        // The server picks a free number and says so when it is ready.
        var number = server.StandardOutput.ReadLine();
        Assert.False(string.IsNullOrEmpty(number), "Xvfb does not start");
        return new VirtualScreen(server, ":" + number);
    }

    /// <summary>
    /// Sends real input or asks for a window: <c>Do("key", "w")</c>, <c>Do("mousemove", 10, 20)</c>. Answers what
    /// xdotool prints.
    /// </summary>
    public string Do(params object[] words)
    {
        using var tool = Process.Start(Describe("xdotool", words.Select(word => $"{word}")))!;
        var errors = tool.StandardError.ReadToEndAsync();
        var said = tool.StandardOutput.ReadToEndAsync();
        if (!tool.WaitForExit(longestCommand))
        {
            tool.Kill();
            Assert.Fail($"xdotool {string.Join(' ', words)} does not end");
        }
        Assert.True(tool.ExitCode == 0, $"xdotool {string.Join(' ', words)}: {errors.Result}");
        return said.Result.Trim();
    }

    /// <param name="window">The number that xdotool gives a window.</param>
    public void PressCloseButton(string window) => CloseButton.Press(Display, window);

    /// <summary>Runs a program on this screen. It is ended with the screen at the latest.</summary>
    public Process Start(string program, IEnumerable<string> arguments, params (string Name, string Value)[] settings)
    {
        var description = Describe(program, arguments);
        foreach (var (name, value) in settings)
            description.Environment[name] = value;
        var started = Process.Start(description)!;
        programs.Add(started);
        return started;
    }

    public void Dispose()
    {
        foreach (var program in programs)
        {
            if (!program.HasExited)
                program.Kill(entireProcessTree: true);
            program.Dispose();
        }
        SetDisplay(formerDisplay);
        server.Kill();
        server.WaitForExit();
        server.Dispose();
    }

    private static bool IsInstalled(string tool) => (Environment.GetEnvironmentVariable("PATH") ?? "")
        .Split(Path.PathSeparator).Any(folder => File.Exists(Path.Combine(folder, tool)));

    private ProcessStartInfo Describe(string program, IEnumerable<string> arguments) => new(program, arguments)
    {
        RedirectStandardOutput = true,
        RedirectStandardError = true,
        Environment = { ["DISPLAY"] = Display, ["SDL_VIDEO_DRIVER"] = "x11", ["SDL_AUDIO_DRIVER"] = "dummy" },
    };

    // Windows opened by this very process read the C library's environment, which the runtime only copies.
    private static void SetDisplay(string? display)
    {
        if (display == null)
            UnsetVariable("DISPLAY");
        else
            SetVariable("DISPLAY", display, 1);
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);

    [LibraryImport("libc", EntryPoint = "unsetenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int UnsetVariable(string name);
}
