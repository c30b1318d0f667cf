namespace Velorn.Game.Foundation;

/// <summary>
/// Writes the save file once after a burst of changes, beside the game, so that a slow disk never stops it. The file is
/// replaced as a whole: a crash leaves either the old or the new one.
/// </summary>
public sealed partial class VelornSave
{
    private const float QuietBeforeWriting = 0.2f;
    private const float IconStaysFor = 0.5f;

    /// <summary>Seconds until the next attempt after a failed write.</summary>
    private const float NextAttempt = 5;

    private Routine? currentWriteDataRoutine;

    /// <summary>Changes are counted, to know which of them the file has: more may come while it is written.</summary>
    private int changes, written;
    private bool isWriting;
    private Action? toldWhenSafe;

    /// <summary>The file there could not be read: the next write puts it aside.</summary>
    private bool holdsUnreadable;

    /// <summary>Null in a world without the HUD.</summary>
    public static ISaveView? View { get; set; }

    /// <summary>Raised after the pending writes are done.</summary>
    public static event Action? Written;

    /// <summary>Requests a write. Without a store object, changes stay in memory.</summary>
    public static void RequestToSave(bool _persistentData, bool _levelData) => Instance?.StartWriting(_persistentData);

    public static bool IsCurrentlySavingAnything() => Instance?.currentWriteDataRoutine is { IsDone: false };

    /// <summary>Calls back when everything saved so far stands in the file.</summary>
    internal static void WhenSafe(Action tell)
    {
        if (Instance is { } store && store.written != store.changes)
            store.toldWhenSafe += tell;
        else
            tell();
    }

    private void StartWriting(bool persistentData)
    {
        if (persistentData)
            changes++;
        StopRoutine(currentWriteDataRoutine);
        if (Object.ActiveInHierarchy)
            currentWriteDataRoutine = StartRoutine(WriteWhenQuiet());
    }

    private IEnumerator<Wait> WriteWhenQuiet()
    {
        yield return Wait.RealSeconds(QuietBeforeWriting);
        // Spreads the work over several frames.
        yield return Wait.NextFrame;
        if (isWriting)
            yield return Wait.Until(() => !isWriting);
        while (written != changes)
        {
            BeginToWrite();
            yield return Wait.Until(() => !isWriting);
            if (written != changes)
                yield return Wait.RealSeconds(NextAttempt);
        }
        View?.HideSaving(IconStaysFor);
        var tell = toldWhenSafe;
        toldWhenSafe = null;
        tell?.Invoke();
        Written?.Invoke();
    }

    private void BeginToWrite()
    {
        var (number, table, keepsPresent) = (changes, m_localPersistentData.ToArray(), holdsUnreadable);
        isWriting = true;
        World.Files.Run(() => TryToWrite(table, keepsPresent), error => End(number, error), error => End(number, error.Message));
    }

    /// <summary>Writes now what is pending, when the program or the player's game ends.</summary>
    /// <returns>False when it can't be written.</returns>
    internal bool FinishPendingWrites()
    {
        World.Files.Wait();
        if (isWriting || written != changes)
            End(changes, TryToWrite(m_localPersistentData, holdsUnreadable));
        WriteRequestedLevel();
        return written == changes;
    }

    /// <summary>The error, if any.</summary>
    private static string? TryToWrite(IEnumerable<KeyValuePair<string, string>> table, bool keepsPresent)
    {
        try
        {
            SaveFiles.Write(table, keepsPresent);
            return null;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            return error.Message;
        }
    }

    /// <summary>When it failed, the player sees that until a write succeeds.</summary>
    private void End(int number, string? error)
    {
        isWriting = false;
        if (error == null)
            (written, holdsUnreadable) = (Math.Max(written, number), false);
        else
            Log.Error($"WARNING: Could not write VelornSave.dat! {error}");
        View?.ShowTrouble(error != null && written != changes);
    }
}
