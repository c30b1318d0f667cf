using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering;

/// <summary>
/// How long each pass of a frame takes. Measuring waits for the device after every pass, so it is off unless
/// someone reads the figures.
/// </summary>
public sealed class PassTimes(GL gl)
{
    private readonly Dictionary<string, double> milliseconds = [];
    private string? current;
    private long start;

    public bool IsOn { get; set; }

    /// <summary>The sums since the last <see cref="Clear"/>, in milliseconds.</summary>
    public IReadOnlyDictionary<string, double> Milliseconds => milliseconds;

    public void Clear() => milliseconds.Clear();

    internal void Begin(string pass)
    {
        if (!IsOn)
            return;
        End();
        current = pass;
        start = Stopwatch.GetTimestamp();
    }

    internal void End()
    {
        if (!IsOn || current == null)
            return;
        gl.Finish();
        milliseconds[current] = milliseconds.GetValueOrDefault(current) + Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        current = null;
    }
}
