namespace Velorn.Game.Gadgets;

/// <summary>Slots that count together. Each tells the group when something is put in or taken out.</summary>
public sealed class PowerCoreSlotsGroup : Component
{
    /// <summary>All were full, and have not been told again since.</summary>
    private bool eventsCalled;
    private bool isFirstToInsert = true;

    public PowerCoreController[] allPowerSlots = [];
    public EventList onAllInserted = new();
    public EventList onAnyRemoved = new();

    /// <summary>The first of several slots was filled; once.</summary>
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
