using System.Diagnostics;

namespace Velorn.Bench;

/// <summary>A world that is drawn without a window, and times its frames.</summary>
internal sealed class DrawnWorld : IDisposable
{
    private readonly InterfaceRenderer pages;

    public DrawnWorld(int width = 1280, int height = 720)
    {
        Context = GraphicsContext.Offscreen(width, height);
        Renderer = new SceneRenderer(Context);
        pages = new InterfaceRenderer(Context);
        World.Display.Resize(Context.Width, Context.Height);
    }

    public GraphicsContext Context { get; }

    public World World { get; } = new();

    public SceneRenderer Renderer { get; }

    public void Advance()
    {
        World.Advance(1 / 60f);
        pages.DrawWorldPages(World);
        Renderer.Draw(World);
        pages.Draw(World);
        Context.Swap();
        Context.Gl.Finish();
    }

    /// <summary>
    /// The milliseconds that a frame took, and the processor's work shared out over all cores, which a busy machine
    /// leaves alone.
    /// </summary>
    public (double Passed, double Worked) Frame()
    {
        var (start, work) = (Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime);
        Advance();
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds,
            (Environment.CpuUsage.TotalTime - work).TotalMilliseconds / Environment.ProcessorCount);
    }

    public static void Print(string name, double passed, double worked, string asked) =>
        Console.WriteLine(FormattableString.Invariant($"{name}: {passed:0} ms, work for all cores {worked:0} ms, asked: {asked}"));

    public void Dispose()
    {
        pages.Dispose();
        Renderer.Dispose();
        World.Dispose();
        Context.Dispose();
    }
}
