namespace Velorn.Game.Devices;

/// <summary>
/// Remembers that a terminal was hacked, so that a death does not lock it again: the checkpoint at which the player comes back
/// restores it.
/// </summary>
public sealed class KeptTerminal : Component
{
    public HackingTerminal terminal = null!;

    private Saved<bool> Kept => Saved.Switch("Terminal_" + Object.Name);

    /// <summary>To be called when it was hacked, and on the way in: an earlier visit may have left something.</summary>
    public void Keep() => Kept.Value = terminal.IsHacked;

    public void Restore()
    {
        if (Kept.Value && !terminal.IsHacked)
            terminal.LeaveHacked();
    }
}
