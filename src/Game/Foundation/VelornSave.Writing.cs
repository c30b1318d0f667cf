namespace Velorn.Game.Foundation;

/// <summary>
/// Writes the save file: once, a moment after the last change of a burst. The file is replaced as a whole, so
/// that whatever ends the program leaves either the old one or the new one.
/// </summary>
public sealed partial class VelornSave
{
    private const float QuietBeforeWriting = 0.2f;
    private const float IconStaysFor = 0.5f;

    /// <summary>Seconds after a failed write.</summary>
    private const float NextAttempt = 5;

    private Routine? currentWriteDataRoutine;
    private bool hasUnwrittenChanges;

    /// <summary>Raised when nothing waits to be written any longer.</summary>
    public static event Action? Written;

    /// <summary>Asks for a write. Without a store object the change waits in memory.</summary>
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
            // The work is spread over frames: first the file, then what follows from it.
            yield return Wait.NextFrame;
            while (!WriteSaveFile())
                yield return Wait.RealSeconds(NextAttempt);
            yield return Wait.NextFrame;
        }
        RemoveSavingIcon(IconStaysFor);
        Written?.Invoke();
    }

    /// <summary>The program or the store is about to end: nothing may wait any longer.</summary>
    internal void FinishPendingWrites()
    {
        if (hasUnwrittenChanges)
            WriteSaveFile();
        WriteRequestedLevel();
    }

    /// <summary>False when it failed; the player then sees it until it has worked.</summary>
    private bool WriteSaveFile()
    {
        try
        {
            SaveFiles.Write(m_localPersistentData);
            hasUnwrittenChanges = false;
            InGameUIManager.Instance.ShowSavingTrouble(false);
            return true;
        }
        catch (Exception error) when (SaveFiles.IsExpected(error))
        {
            Log.Error($"WARNING: Could not write VelornSave.dat! {error.Message}");
            InGameUIManager.Instance.ShowSavingTrouble(true);
            return false;
        }
    }

    private static void RemoveSavingIcon(float staysFor)
    {
        var hud = InGameUIManager.Instance;
        hud.CancelCalls(nameof(hud.RemoveSavingGameIcon));
        if (World.Current.Time.Scale != 0)
            hud.CallLater(nameof(hud.RemoveSavingGameIcon), staysFor);
        else
            hud.RemoveSavingGameIcon();
    }
}
