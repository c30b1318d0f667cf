namespace Velorn.Game.Foundation;

/// <summary>
/// Writes the save file once after a burst of changes. The file is replaced as a whole, so a crash leaves
/// either the old or the new one.
/// </summary>
public sealed partial class VelornSave
{
    private const float QuietBeforeWriting = 0.2f;
    private const float IconStaysFor = 0.5f;

    /// <summary>Seconds until the next attempt after a failed write.</summary>
    private const float NextAttempt = 5;

    private Routine? currentWriteDataRoutine;
    private bool hasUnwrittenChanges;

    /// <summary>Null in a world without the HUD.</summary>
    public static ISaveView? View { get; set; }

    /// <summary>Raised after the pending writes are done.</summary>
    public static event Action? Written;

    /// <summary>Requests a write. Without a store object, changes stay in memory.</summary>
    public static void RequestToSave(bool _persistentData, bool _levelData) => Instance?.StartWriting(_persistentData);

    public static bool IsCurrentlySavingAnything() => Instance?.currentWriteDataRoutine != null;

    private void StartWriting(bool persistentData)
    {
        hasUnwrittenChanges |= persistentData;
        StopRoutine(currentWriteDataRoutine);
        if (Object.ActiveInHierarchy)
            currentWriteDataRoutine = StartRoutine(WriteWhenQuiet());
    }

    private IEnumerator<Wait> WriteWhenQuiet()
    {
        yield return Wait.RealSeconds(QuietBeforeWriting);
        if (hasUnwrittenChanges)
        {
            // Spreads the work over several frames.
            yield return Wait.NextFrame;
            while (!WriteSaveFile())
                yield return Wait.RealSeconds(NextAttempt);
            yield return Wait.NextFrame;
        }
        View?.HideSaving(IconStaysFor);
        Written?.Invoke();
    }

    /// <summary>Writes now what is pending, when the program ends.</summary>
    internal void FinishPendingWrites()
    {
        if (hasUnwrittenChanges)
            WriteSaveFile();
        WriteRequestedLevel();
    }

    /// <summary>Returns false when it failed. The player sees that until a write succeeds.</summary>
    private bool WriteSaveFile()
    {
        try
        {
            SaveFiles.Write(m_localPersistentData);
            hasUnwrittenChanges = false;
            View?.ShowTrouble(false);
            return true;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            Log.Error($"WARNING: Could not write VelornSave.dat! {error.Message}");
            View?.ShowTrouble(true);
            return false;
        }
    }
}
