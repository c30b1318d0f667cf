using System.Runtime.ExceptionServices;

namespace Velorn.Engine.Timing;

/// <summary>
/// Works off a list within a frame, together with other threads that happen to be free. Unlike a parallel loop it asks for no
/// memory. What is done with one thing must not touch another.
/// </summary>
internal sealed class SharedWork<T>(Action<T> work) : IThreadPoolWorkItem
{
    /// <summary>Leaves some cores alone on large machines, and none idle on small ones.</summary>
    private static readonly int helpers = Math.Clamp(Environment.ProcessorCount - 1, 0, 3);

    private List<T> things = [];

    /// <summary>The next thing, and their number in the upper half: whoever comes late must not mistake a new list for the old one.</summary>
    private long next;

    private int done;
    private Exception? failure;

    /// <param name="crew">Who helps, all of them; if nobody, a few threads that happen to be free.</param>
    /// <param name="between">What the caller does after each of its own things.</param>
    /// <param name="before">What it does before them, while the others begin.</param>
    public void Run(List<T> all, Crew? crew = null, Action? between = null, Action? before = null)
    {
        Begin(all, crew);
        try
        {
            before?.Invoke();
        }
        finally
        {
            Finish(between);
        }
    }

    /// <summary>Lets others begin. Until <see cref="Finish"/>, the caller may do something else.</summary>
    public void Begin(List<T> all, Crew? crew = null)
    {
        (things, done, failure) = (all, 0, null);
        Volatile.Write(ref next, (long)all.Count << 32);
        crew?.Join(this);
        for (var i = 0; crew == null && i < Math.Min(helpers, all.Count - 1); i++)
            ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    /// <summary>Does what nobody has begun, and waits for the others.</summary>
    public void Finish(Action? between = null)
    {
        while (DoNext())
            between?.Invoke();
        var wait = new SpinWait();
        while (Volatile.Read(ref done) < things.Count)
            wait.SpinOnce(sleep1Threshold: -1);
        if (Interlocked.Exchange(ref failure, null) is { } error)
            ExceptionDispatchInfo.Throw(error);
    }

    public void Execute()
    {
        while (DoNext())
        {
        }
    }

    /// <summary>False when there was none left.</summary>
    private bool DoNext()
    {
        if (Take() is not (>= 0 and var at))
            return false;
        try
        {
            work(things[at]);
        }
        catch (Exception error)
        {
            failure = error;
        }
        Interlocked.Increment(ref done);
        return true;
    }

    /// <summary>-1 when none is left.</summary>
    private int Take()
    {
        while (true)
        {
            var now = Volatile.Read(ref next);
            var at = (int)now;
            if (at >= now >> 32)
                return -1;
            if (Interlocked.CompareExchange(ref next, now + 1, now) == now)
                return at;
        }
    }
}
