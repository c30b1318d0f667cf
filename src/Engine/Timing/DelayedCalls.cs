/*
 * Keeps calls in a list sorted by the game time at which they are due. Add checks the method and
 * has Insert file the call; Advance takes due calls from the list, files repeating ones anew and
 * then invokes them. The growing sequence number tells calls that were waiting when Advance began
 * from those added while it runs.
 */
namespace Velorn.Engine.Timing;

/// <summary>
/// Calls of a component's method, by name, after some game seconds. They outlive the deactivation of their
/// object and end with its destruction.
/// </summary>
public sealed class DelayedCalls(Clock clock)
{
    private record struct Call(Component Owner, string Method, double Due, float Interval, long Sequence);

    /// <summary>Ordered by time, the earliest first.</summary>
    private readonly List<Call> pending = [];

    private long sequence;

    public int Count => pending.Count;

    internal void Add(Component owner, string method, float seconds, float interval = 0)
    {
        if (!owner.Exists())
            return;
        if (MethodTable.Of(owner).Find(method) == null)
        {
            Log.Error($"{owner.Path} has no method {method} to call later");
            return;
        }
        // A negative delay counts as none.
        Insert(new Call(owner, method, clock.PreciseNow + (seconds > 0 ? seconds : 0), interval, ++sequence));
    }

    internal void Cancel(Component owner, string? method)
    {
        // Backwards, so that removing one doesn't shift those still to be checked.
        for (var i = pending.Count - 1; i >= 0; i--)
        {
            if (pending[i].Owner == owner && (method == null || pending[i].Method == method))
                pending.RemoveAt(i);
        }
    }

    internal bool IsPending(Component owner, string method)
    {
        foreach (var call in pending)
        {
            if (call.Owner == owner && call.Method == method)
                return true;
        }
        return false;
    }

    internal void Advance()
    {
        const double rounding = 1e-6;
        var now = clock.PreciseNow + rounding;
        // Calls added meanwhile wait for the next frame, to avoid endless loops.
        var newest = sequence;
        var next = 0;
        while (next < pending.Count && pending[next].Due <= now)
        {
            var call = pending[next];
            if (call.Sequence > newest)
            {
                next++;
                continue;
            }
            pending.RemoveAt(next);
            // Counts from Due, not from now, so repeats don't drift. Filed before the call, so
            // that the method can cancel its own repetition.
            if (call.Interval > 0)
                Insert(call with { Due = call.Due + call.Interval, Sequence = ++sequence });
            call.Owner.Invoke(call.Method);
            // The method may have added or cancelled calls, so the old place means nothing.
            next = 0;
        }
    }

    private void Insert(Call call)
    {
        var at = pending.Count;
        // Stops behind calls of the same time, which therefore run in the order they were filed.
        while (at > 0 && pending[at - 1].Due > call.Due)
            at--;
        pending.Insert(at, call);
    }
}
