namespace Velorn.Engine.Timing;

/// <summary>
/// Threads for a few short lists that follow each other within a frame. They are called while something else is still to be
/// waited for, and stay awake between the lists: waking them for each would take as long as working it off.
/// </summary>
internal sealed class Crew : IDisposable
{
    private readonly object bell = new();
    private volatile IThreadPoolWorkItem? work;
    private volatile bool isAwake, isGone;

    public Crew()
    {
        for (var i = 1; i < Environment.ProcessorCount; i++)
            new Thread(Help) { IsBackground = true, Name = "Crew" }.Start();
    }

    public void Wake()
    {
        lock (bell)
        {
            isAwake = true;
            Monitor.Pulse(bell);
        }
    }

    /// <summary>Whoever is awake joins in.</summary>
    public void Join(IThreadPoolWorkItem next) => work = next;

    public void Rest() => (isAwake, work) = (false, null);

    private void Help()
    {
        while (!isGone)
        {
            lock (bell)
            {
                while (!isAwake)
                    Monitor.Wait(bell);
                // Each wakes two more: for one alone it would take as long as a part of the work.
                Monitor.Pulse(bell);
                Monitor.Pulse(bell);
            }
            var wait = new SpinWait();
            while (isAwake && !isGone)
            {
                work?.Execute();
                wait.SpinOnce(sleep1Threshold: -1);
            }
        }
    }

    public void Dispose()
    {
        isGone = true;
        Wake();
    }
}
