using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering;

/// <summary>
/// How long each pass of a frame takes. Measuring waits for the device after every pass, so it is off unless
/// someone reads the figures. In software drawing, the processor's time counts: it stays the same when other
/// programs are busy.
/// </summary>
public sealed class PassTimes(GL gl)
{
    private readonly Dictionary<string, (double Passed, double Worked)> milliseconds = [];
    private string? current;
    private long start;
    private TimeSpan workStart;

    public bool IsOn { get; set; }

    /// <summary>
    /// The sums since the last <see cref="Clear"/>: time passed, and the processor's work shared out over all its cores.
    /// </summary>
    public IReadOnlyDictionary<string, (double Passed, double Worked)> Milliseconds => milliseconds;

    public void Clear() => milliseconds.Clear();

    internal void Begin(string pass)
    {
        if (!IsOn)
            return;
        End();
        current = pass;
        start = Stopwatch.GetTimestamp();
        workStart = Environment.CpuUsage.TotalTime;
    }

    internal void End()
    {
        if (!IsOn || current == null)
            return;
        gl.Finish();
        var worked = (Environment.CpuUsage.TotalTime - workStart).TotalMilliseconds / Environment.ProcessorCount;
        var sum = milliseconds.GetValueOrDefault(current);
        milliseconds[current] = (sum.Passed + Stopwatch.GetElapsedTime(start).TotalMilliseconds, sum.Worked + worked);
        current = null;
    }
}
