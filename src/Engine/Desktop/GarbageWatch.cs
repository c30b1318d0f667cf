namespace Velorn.Engine.Desktop;

/// <summary>
/// Light that is worked out anew during play leaves large garbage, which the runtime only looks for once the program's memory
/// has doubled. This has it found earlier, on another thread and without interrupting the game.
/// </summary>
internal sealed class GarbageWatch
{
    /// <summary>In bytes.</summary>
    private const long Most = 12 << 20;

    private long least = long.MaxValue;

    /// <summary>Call once a frame.</summary>
    public void Look()
    {
        var now = GC.GetTotalMemory(forceFullCollection: false);
        least = Math.Min(least, now);
        if (now - least < Most)
            return;
        least = now;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }
}
