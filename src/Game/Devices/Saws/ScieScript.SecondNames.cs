namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class ScieScript
{
    public void DeactivateOnNextWaypoint() => deactivateOnNextWaypoint = true;
    public void CancelDeactivateOnNextWaypoint() => deactivateOnNextWaypoint = false;
}
