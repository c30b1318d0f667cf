/*
 * Relays the taser's empty-clip event to a level's own event while that is enabled. Listening and
 * counting go together: EnableNoAmmoEvent adds one listener and one to the count, and
 * DisableNoAmmoEvent takes back as many as were counted. Disabling the component ends the relay,
 * and a quick load rebuilds it from one saved switch.
 */
namespace Velorn.Game.Player;

/// <summary>Fires a level's own event when the taser's clip is empty, if enabled.</summary>
public sealed class GameEventsManager : Component, ISavedObject
{
    public GunController? gunController;
    public EventList onNoAmmo = new();
    public bool onNoAmmo_active;

    /// <summary>Each call of <see cref="EnableNoAmmoEvent"/> adds a subscription.</summary>
    private int subscriptions;

    protected override void OnDisable() => DisableAllEvents();

    public void EnableNoAmmoEvent()
    {
        if (!gunController.Exists())
            return;
        gunController.onNoAmmo.Listen(OnNoAmmoEvent);
        subscriptions++;
        onNoAmmo_active = true;
    }

    public void DisableNoAmmoEvent()
    {
        // One Unlisten for each Listen: after three calls of EnableNoAmmoEvent it runs three times
        // and ends at 0.
        for (; subscriptions > 0; subscriptions--)
            gunController?.onNoAmmo.Unlisten(OnNoAmmoEvent);
        onNoAmmo_active = false;
    }

    public void DisableAllEvents() => DisableNoAmmoEvent();

    public void OnNoAmmoEvent() => onNoAmmo.Fire();

    public void QuickSaveNow(string _id) => WasActive(_id).Value = onNoAmmo_active;

    public void QuickLoadNow(string _id)
    {
        // Old listeners go first, or loading would add another to them. Only a bool is saved, so
        // after loading there is one listener at most.
        DisableNoAmmoEvent();
        if (WasActive(_id).Value)
            EnableNoAmmoEvent();
    }

    private static Saved<bool> WasActive(string id) => Saved.Switch(id + "_NoAmmoEvt");
}
