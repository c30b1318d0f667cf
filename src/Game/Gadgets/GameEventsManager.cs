namespace Velorn.Game.Gadgets;

/// <summary>Passes on what the taser tells, for wiring in a scene.</summary>
public sealed class GameEventsManager : Component, ISavedObject
{
    public GunController? gunController;
    public EventList onNoAmmo = new();

    public void QuickSaveNow(string _id) { }

    public void QuickLoadNow(string _id) { }
}
