/*
 * Runs coroutines from one shared list. Start makes the first step at once, and Advance then
 * resumes whatever is due, in a pass during the frame and another at its end. IsDue decides by the
 * Wait that Step stored after the previous step. Stopping only marks a routine as done; the
 * end-of-frame pass drops it, so the list never shrinks while a pass walks it.
 */
namespace Velorn.Engine.Timing;

/// <summary>A running routine: a method that waits across frames. Kept by its owner to stop it.</summary>
public sealed class Routine
{
    internal readonly Component Owner;
    internal readonly string Name;
    internal readonly IEnumerator<Wait> Steps;
    internal Wait Waiting;
    internal double Due;
    /// <summary>
    /// Frame in which the current wait began; keeps a routine from being resumed twice in one frame
    /// by ordinary waits.
    /// </summary>
    internal long StartedWaitingIn;

    internal Routine(Component owner, string name, IEnumerator<Wait> steps) =>
        (Owner, Name, Steps) = (owner, name, steps);

    public bool IsDone { get; internal set; }
}

/// <summary>
/// Steps the routines of a world. A routine ends with its object's activity, not with its component's:
/// a disabled component keeps its routines.
/// </summary>
public sealed class Routines(Clock clock)
{
    private readonly List<Routine> running = [];

    /// <summary>
    /// Includes routines that are done but not yet removed at the end of the frame.
    /// </summary>
    public int Count => running.Count;

    internal Routine? Start(Component owner, string name, IEnumerator<Wait> steps)
    {
        if (!owner.Exists() || !owner.Object.ActiveInHierarchy)
        {
            Log.Error($"{owner.Path}: routine {name} cannot start on an inactive object");
            return null;
        }
        var routine = new Routine(owner, name, steps);
        running.Add(routine);
        // Runs before the caller holds the routine, so a method without any wait comes back
        // already done.
        Step(routine);
        return routine;
    }

    internal void Stop(Routine routine) => routine.IsDone = true;

    internal void Stop(Component owner, string name)
    {
        foreach (var routine in running)
        {
            if (routine.Owner == owner && routine.Name == name)
                Stop(routine);
        }
    }

    internal void StopAll(Component owner)
    {
        foreach (var routine in running)
        {
            if (routine.Owner == owner)
                Stop(routine);
        }
    }

    internal void Advance(bool endOfFrame)
    {
        // Routines started meanwhile have made their first step already and wait for a later frame.
        var count = running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = running[i];
            // Checked just before the step, so a routine stopped by an earlier one in this pass is
            // skipped.
            if (!routine.IsDone && IsDue(routine, endOfFrame))
                Step(routine);
        }
        if (endOfFrame)
            running.RemoveAll(static routine => routine.IsDone);
    }

    private bool IsDue(Routine routine, bool endOfFrame)
    {
        var wait = routine.Waiting;
        // Each pass serves only its own kind. A wait for the end of the frame skips the frame
        // check below, so it can end in the frame in which it began.
        if (wait.For == Wait.Kind.EndOfFrame || endOfFrame)
            return wait.For == Wait.Kind.EndOfFrame && endOfFrame;
        if (routine.StartedWaitingIn == clock.Frame)
            return false;
        return wait.For switch
        {
            Wait.Kind.Seconds => clock.PreciseNow >= routine.Due,
            Wait.Kind.RealSeconds => clock.PreciseRealNow >= routine.Due,
            Wait.Kind.Until => IsMet(routine, (Func<bool>)wait.Subject!),
            Wait.Kind.Routine => wait.Subject is not Routine { IsDone: false },
            _ => true,
        };
    }

    private static bool IsMet(Routine routine, Func<bool> condition)
    {
        try
        {
            return condition();
        }
        catch (Exception error)
        {
            Log.ErrorAt($"{routine.Owner.Path} in {routine.Name}", error);
            // A condition that throws would throw again each frame, so it ends the routine.
            routine.IsDone = true;
            return false;
        }
    }

    private void Step(Routine routine)
    {
        try
        {
            if (!routine.Steps.MoveNext())
            {
                routine.IsDone = true;
                return;
            }
        }
        catch (Exception error)
        {
            Log.ErrorAt($"{routine.Owner.Path} in {routine.Name}", error);
            routine.IsDone = true;
            return;
        }
        routine.Waiting = routine.Steps.Current;
        routine.StartedWaitingIn = clock.Frame;
        const double rounding = 1e-6;
        // The small deduction keeps a frame that lands on the due time from missing it by
        // rounding: 0.5 seconds from 10 are due at 9.999999 + 0.5.
        routine.Due = routine.Waiting.Amount - rounding
            + (routine.Waiting.For == Wait.Kind.RealSeconds ? clock.PreciseRealNow : clock.PreciseNow);
    }
}
