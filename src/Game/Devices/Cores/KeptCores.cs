namespace Velorn.Game.Devices;

/// <summary>
/// Remembers which cores were put into a group of slots, so that a death does not take them out again: the checkpoint at which the
/// player comes back restores them.
/// </summary>
public sealed class KeptCores : Component
{
    private const char Between = ' ';

    public PowerCoreSlotsGroup group = null!;

    /// <summary>All that fit, wherever they are at first.</summary>
    public BlocScript[] cores = [];

    private Saved<string> Kept => Saved.Text("Cores_" + Object.Name);

    /// <summary>
    /// Stores the number of each slot's core from 1 on, or 0. To be called after each change, and on the way in: an earlier visit may
    /// have left something.
    /// </summary>
    public void Keep() => Kept.Value = string.Join(Between, group.allPowerSlots.Select(slot => Array.IndexOf(cores, slot.m_activePowerCore) + 1));

    /// <summary>A moment later: what a core held open from the start only opens then.</summary>
    public void Restore() => CallLater(nameof(RestoreNow), 0.5f);

    internal void RestoreNow()
    {
        foreach (var (slot, number) in group.allPowerSlots.Zip(Kept.Value.Split(Between)))
        {
            if (cores.ElementAtOrDefault(ValueText.ToInt(number) - 1) is { } core)
                slot.Fetch(core);
        }
    }
}
