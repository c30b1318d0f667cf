namespace Velorn.Game.Foundation;

/// <summary>
/// Objects to switch on or off after a delay. The queue belongs to the scene: a new <see cref="Utils"/> clears it,
/// and without one it does not advance.
/// </summary>
internal static class DelayedActivations
{
    private sealed class Entry(SceneObject target, bool state, float remaining, bool ignoreTimeScale, bool destroyAfter)
    {
        public SceneObject Target => target;
        public bool State => state;
        public bool IgnoreTimeScale => ignoreTimeScale;
        public bool DestroyAfter => destroyAfter;
        public float Remaining = remaining;
        public bool IsDone;
    }

    private static readonly List<Entry> entries = [];

    public static int Count => entries.Count;

    public static void Add(SceneObject target, bool state, float delay, bool ignoreTimeScale, bool destroyAfter) =>
        entries.Add(new Entry(target, state, delay, ignoreTimeScale, destroyAfter));

    /// <summary>Drops the object's earliest entry.</summary>
    public static void Cancel(SceneObject target)
    {
        // Only marked as done: an object may cancel while the queue is being processed.
        if (entries.Find(entry => !entry.IsDone && entry.Target == target) is { } first)
            first.IsDone = true;
    }

    public static void Clear()
    {
        foreach (var entry in entries)
            entry.IsDone = true;
        entries.Clear();
    }

    public static void Advance()
    {
        if (entries.Count == 0)
            return;
        var time = World.Current.Time;
        // Entries added meanwhile wait for the next frame. The queue may also be cleared.
        var count = entries.Count;
        for (var i = 0; i < Math.Min(count, entries.Count); i++)
        {
            var entry = entries[i];
            if (entry.IsDone)
                continue;
            if (entry.Remaining > 0)
            {
                entry.Remaining -= entry.IgnoreTimeScale ? time.RealDelta : time.Delta;
                continue;
            }
            entry.IsDone = true;
            Apply(entry);
        }
        entries.RemoveAll(static entry => entry.IsDone);
    }

    private static void Apply(Entry entry)
    {
        if (!entry.Target.Exists())
            return;
        entry.Target.SetActive(entry.State);
        if (entry.DestroyAfter)
            entry.Target.Destroy();
    }
}
