namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class PowerCoreController
{
    /// <summary>Writes the key again to the inserted tablet.</summary>
    public void ForceRefreshInsertedTabletKey()
    {
        if (isTabletSlot && m_activePowerCore.Exists() && m_activePowerCore.Get<TabletController>() is { isEncryptionKey: true } tablet)
            Write(tablet);
    }

    public void RefreshInsertion() => RefreshInsertion(false);
    public void RefreshInsertionDelayed() => CallLater(nameof(RefreshInsertion), 0.2f);
    public void OnObjectPickedUp(BlocScript _pickedUpObject) => CheckInteractionColliders();
    public void OnObjectDropped(BlocScript _droppedObject) => CheckInteractionColliders();
    public string GetCurrentlyInsertedPowerCoreID() => m_activePowerCore?.Get<UniqueId>()?.uniqueId ?? "";
}
