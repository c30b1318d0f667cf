namespace Velorn.Game.Narrative;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public abstract partial class CarryingKine
{
    /// <summary>Skipped, perhaps before it began: the player arrives now, and the later call is cancelled.</summary>
    public void OnKineCancelled()
    {
        if (hasBegun && !IsCallPending(nameof(TeleportPlayer)))
            return;
        isCutShort = true;
        CancelCalls(nameof(TeleportPlayer));
        TeleportPlayer();
    }
}
