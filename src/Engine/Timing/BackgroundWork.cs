using System.Collections.Concurrent;

namespace Velorn.Engine.Timing;

/// <summary>
/// Work that would hold up the frame: files, downloads, long sums. It runs beside the game and must not touch its
/// objects; what comes out of it is handed over on the main thread, before the frame hooks, in the order of finishing.
/// </summary>
public sealed class BackgroundWork
{
    private readonly ConcurrentQueue<Action> finished = [];
    private readonly HashSet<Task> running = [];

    /// <summary>Whether anything is still to come.</summary>
    public bool IsBusy => running.Count > 0;

    /// <param name="done">Gets the result. Not called when the owner is gone by then.</param>
    /// <param name="failed">Gets what went wrong; without it that is logged.</param>
    public void Run<T>(Component owner, Func<T> work, Action<T> done, Action<Exception>? failed = null) =>
        Run(work, done, failed, owner.Exists);

    /// <summary>The same for what belongs to no component.</summary>
    public void Run<T>(Func<T> work, Action<T> done, Action<Exception>? failed = null) => Run(work, done, failed, () => true);

    /// <summary>Waits for everything that runs and hands it over. For tests, and for moments when nobody is looking.</summary>
    public void Finish()
    {
        while (IsBusy)
        {
            Task.WaitAny([.. running]);
            Advance();
        }
    }

    internal void Advance()
    {
        running.RemoveWhere(static task => task.IsCompleted);
        while (finished.TryDequeue(out var hand))
            hand();
    }

    private void Run<T>(Func<T> work, Action<T> done, Action<Exception>? failed, Func<bool> isWanted)
    {
        running.Add(Task.Run(() =>
        {
            try
            {
                var result = work();
                finished.Enqueue(() => Tell(() => done(result)));
            }
            catch (Exception error)
            {
                finished.Enqueue(() => Tell(() => (failed ?? (what => Log.ErrorAt("background work", what)))(error)));
            }
        }));

        void Tell(Action news)
        {
            if (!isWanted())
                return;
            try
            {
                news();
            }
            catch (Exception error)
            {
                Log.ErrorAt("the end of background work", error);
            }
        }
    }
}
