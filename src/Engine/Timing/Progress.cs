namespace Velorn.Engine.Timing;

/// <summary>The progress of background work. Written by the worker, read by whoever waits.</summary>
internal sealed class Progress
{
    private int done;

    public int Whole { get; set; }

    /// <summary>0 to 1.</summary>
    public float Part => Whole == 0 ? 0 : MathF.Min(1, Volatile.Read(ref done) / (float)Whole);

    public void Add(int more) => Interlocked.Add(ref done, more);
}
