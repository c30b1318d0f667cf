using System.Collections.Concurrent;

namespace Velorn.Engine.Timing;

/// <summary>
/// Runs long work on other threads: files, downloads, calculations. It must not touch the game's
/// objects; results are passed to the main thread, before the frame hooks, in the order in which they finish.
/// </summary>
public sealed class BackgroundWork
{
    private readonly ConcurrentQueue<Action> finished = [];
    private readonly HashSet<Task> running = [];
    private Task last = Task.CompletedTask;

    /// <summary>Each piece of work waits for the one before, as with files, of which the newest must stay.</summary>
    public bool IsInOrder { get; init; }

    /// <summary>Works before the request returns, and only the result comes later. For programs in which no picture waits.</summary>
    public bool IsAtOnce { get; set; }

    /// <summary>Whether any work is unfinished.</summary>
    public bool IsBusy => running.Count > 0;

    /// <param name="done">Called with the result, unless the owner was destroyed.</param>
    /// <param name="failed">Called with the exception; without it, that is logged.</param>
    public void Run<T>(Component owner, Func<T> work, Action<T> done, Action<Exception>? failed = null) =>
        Run(work, done, failed, owner.Exists);

    /// <summary>The same without an owner.</summary>
    public void Run<T>(Func<T> work, Action<T> done, Action<Exception>? failed = null) => Run(work, done, failed, () => true);

    /// <summary>Waits for all work. Its results are passed on in the next frame, as always.</summary>
    public void Wait() => Task.WaitAll([.. running]);

    /// <summary>Waits for all work and passes on its results. For tests and for closing the program.</summary>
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
        // What these ask for in turn is answered in the next frame.
        for (var left = finished.Count; left > 0 && finished.TryDequeue(out var hand); left--)
            hand();
    }

    private void Run<T>(Func<T> work, Action<T> done, Action<Exception>? failed, Func<bool> isWanted)
    {
        if (IsAtOnce)
            Work();
        else
            running.Add(last = IsInOrder ? last.ContinueWith(_ => Work(), TaskScheduler.Default) : Task.Run(Work));

        void Work()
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
        }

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
