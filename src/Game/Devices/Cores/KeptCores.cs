namespace Velorn.Game.Devices;

/// <summary>
/// Remembers which cores are in a room's slots, so that a death does not take them out again: the checkpoint at which the player comes
/// back restores them.
/// </summary>
public sealed class KeptCores : Component
{
    private const char Between = ' ';

    public PowerCoreController[] slots = [];

    /// <summary>All that fit, wherever they are at first.</summary>
    public BlocScript[] cores = [];

    private Saved<string> Kept => Saved.Text("Cores_" + Object.Name);

    /// <summary>
    /// Stores the number of each slot's core from 1 on, or 0. To be called when one was inserted, and on the way in: an earlier visit
    /// may have left something. Not when one was taken out: whoever dies with it in his hands finds it where it was.
    /// </summary>
    public void Keep() => Kept.Value = string.Join(Between, slots.Select(slot => Array.IndexOf(cores, slot.m_activePowerCore) + 1));

    /// <summary>A moment later: what a core held open from the start only opens then.</summary>
    public void Restore() => CallLater(nameof(RestoreNow), 0.5f);

    internal void RestoreNow()
    {
        foreach (var (slot, number) in slots.Zip(Kept.Value.Split(Between)))
        {
            if (cores.ElementAtOrDefault(ValueText.ToInt(number) - 1) is { } core && core != slot.m_activePowerCore)
                slot.Fetch(core);
        }
    }
}
