namespace Velorn.Game.Devices;

/// <summary>A group of slots. Each slot reports its changes.</summary>
public sealed class PowerCoreSlotsGroup : Component
{
    /// <summary>The event for "all full" was fired.</summary>
    private bool eventsCalled;
    private bool isFirstToInsert = true;

    public PowerCoreController[] allPowerSlots = [];
    public EventList onAllInserted = new();
    public EventList onAnyRemoved = new();

    /// <summary>Fired once, when the first slot was filled.</summary>
    public EventList onFirstInserted = new();

    public bool AreAllInserted() => allPowerSlots.All(slot => !slot.Exists() || slot.m_activePowerCore.Exists());

    public void OnSlotInserted(PowerCoreController _insertedSlot)
    {
        if (!allPowerSlots.Contains(_insertedSlot))
            return;
        if (AreAllInserted())
        {
            if (!eventsCalled)
                onAllInserted.Fire();
            eventsCalled = true;
        }
        else if (isFirstToInsert)
        {
            onFirstInserted.Fire();
            isFirstToInsert = false;
        }
    }

    public void OnSlotRemoved(PowerCoreController _insertedSlot)
    {
        if (!allPowerSlots.Contains(_insertedSlot))
            return;
        onAnyRemoved.Fire();
        eventsCalled = false;
    }
}
