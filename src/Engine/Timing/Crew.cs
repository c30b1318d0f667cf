namespace Velorn.Engine.Timing;

/// <summary>
/// Threads for a few short lists that follow each other within a frame. They are called while something else is still to be
/// waited for, and stay awake between the lists: waking them for each would take as long as working it off.
/// </summary>
internal sealed class Crew : IDisposable
{
    private static readonly int helpers = Environment.ProcessorCount - 1;

    private readonly SemaphoreSlim calls = new(0);
    private volatile IThreadPoolWorkItem? work;
    private volatile bool isAwake, isGone;

    public Crew()
    {
        for (var i = 0; i < helpers; i++)
            new Thread(Help) { IsBackground = true, Name = "Crew" }.Start();
    }

    public void Wake()
    {
        isAwake = true;
        if (helpers > 0)
            calls.Release(helpers);
    }

    /// <summary>Whoever is awake joins in.</summary>
    public void Join(IThreadPoolWorkItem next) => work = next;

    public void Rest() => (isAwake, work) = (false, null);

    private void Help()
    {
        while (true)
        {
            calls.Wait();
            if (isGone)
                return;
            var wait = new SpinWait();
            while (isAwake)
            {
                work?.Execute();
                wait.SpinOnce(sleep1Threshold: -1);
            }
        }
    }

    public void Dispose()
    {
        isGone = true;
        Rest();
        if (helpers > 0)
            calls.Release(helpers);
    }
}
