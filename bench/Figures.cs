using System.Diagnostics;

namespace Velorn.Bench;

/// <summary>Takes figures and prints them beside what is asked. The machines are noisy, so medians count.</summary>
internal static class Figures
{
    /// <summary>The median time of one run, in milliseconds.</summary>
    /// <param name="after">Done after each run, and not counted.</param>
    public static double Milliseconds(Action run, int runs = 200, int warmUp = 50, Action? after = null)
    {
        for (var i = 0; i < warmUp; i++)
        {
            run();
            after?.Invoke();
        }
        var times = new double[runs];
        for (var i = 0; i < runs; i++)
        {
            var start = Stopwatch.GetTimestamp();
            run();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            after?.Invoke();
        }
        return Middle(times);
    }

    /// <summary>The bytes one run allocates on this thread, once it has settled.</summary>
    public static double Bytes(Action run, int runs = 200, int warmUp = 50)
    {
        for (var i = 0; i < warmUp; i++)
            run();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < runs; i++)
            run();
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)runs;
    }

    public static double Middle(IEnumerable<double> values)
    {
        var ordered = values.Order().ToArray();
        return ordered[ordered.Length / 2];
    }

    public static void Print(string name, double value, string unit, string asked) =>
        Console.WriteLine(FormattableString.Invariant($"{name}: {value:0.####} {unit}, asked: {asked}"));
}
