/*
 * Relays the gun's onNoAmmo to its own list from EnableNoAmmoEvent until DisableNoAmmoEvent or
 * until the component is disabled. Saving keeps only whether the relay was active, and loading
 * rebuilds the subscription from that.
 */
namespace Velorn.Game.Gadgets;

/// <summary>Passes on to a scene's wiring that the taser is empty, while the scene wants to know.</summary>
public sealed class GameEventsManager : Component, ISavedObject
{
    public GunController? gunController;
    public EventList onNoAmmo = new();
    public bool onNoAmmo_active;

    /// <summary>Wired twice, it is told twice.</summary>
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
        // Unlisten runs once for each counted Listen, so two enables take two rounds and a
        // repeated call finds 0.
        for (; subscriptions > 0; subscriptions--)
            gunController?.onNoAmmo.Unlisten(OnNoAmmoEvent);
        onNoAmmo_active = false;
    }

    public void DisableAllEvents() => DisableNoAmmoEvent();

    public void OnNoAmmoEvent() => onNoAmmo.Fire();

    public void QuickSaveNow(string _id) => WasActive(_id).Value = onNoAmmo_active;

    public void QuickLoadNow(string _id)
    {
        // Comes first, or loading while active would add another listener to those already there.
        DisableNoAmmoEvent();
        if (WasActive(_id).Value)
            EnableNoAmmoEvent();
    }

    private static Saved<bool> WasActive(string id) => Saved.Switch(id + "_NoAmmoEvt");
}
