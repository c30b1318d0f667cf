/*
 * Watches a list of plates and fires events when the first goes down, when all are down and when
 * one comes up. OnSwitchDown and OnSwitchUp take the plate that moved and ignore plates that are
 * not in the list. The state is read from the plates anew at each call, not counted.
 */
namespace Velorn.Game.Devices;

/// <summary>A group of pressure plates, connected by the plates' events.</summary>
public sealed class BlocSwitchGroup : Component
{
    public List<BlocSwitchScript> allBlocSwitches = [];
    public EventList onFirstDown = new();
    public EventList onAllPressed = new();
    public EventList onAnyRemoved = new();
    public EventList onNowLocked = new();

    /// <summary>No plate has gone down yet.</summary>
    public bool isFirstToGoDown = true;

    /// <summary>The event for "all down" was fired, and no plate has come up since.</summary>
    public bool eventsCalled;

    public bool allDown;

    public void OnSwitchDown(BlocSwitchScript _blocSwitchDown)
    {
        if (!allBlocSwitches.Contains(_blocSwitchDown))
            return;
        if (AreAllInserted())
        {
            // Fires once until OnSwitchUp clears the flag. With two plates, the first press fires
            // onFirstDown and the second onAllPressed; with a single plate, its press goes
            // straight to onAllPressed.
            if (!eventsCalled)
                onAllPressed.Fire();
            eventsCalled = true;
        }
        else if (isFirstToGoDown)
        {
            onFirstDown.Fire();
            isFirstToGoDown = false;
        }
    }

    public void OnSwitchUp(BlocSwitchScript _switchNowUp)
    {
        if (!allBlocSwitches.Contains(_switchNowUp))
            return;
        onAnyRemoved.Fire();
        eventsCalled = false;
        CheckBlocSwitchesStates();
    }

    /// <summary>
    /// A destroyed plate counts as down, so it can't block the group. An empty list gives true.
    /// </summary>
    public void CheckBlocSwitchesStates() => allDown = allBlocSwitches.TrueForAll(plate => !plate.Exists() || plate.activated);

    public bool AreAllInserted()
    {
        CheckBlocSwitchesStates();
        return allDown;
    }

    public void SetAllUnusable()
    {
        foreach (var plate in allBlocSwitches)
        {
            if (!plate.Exists())
                continue;
            // Cleared before the plate is forced up, as a weight still lying on it would otherwise
            // press it again through OnTriggerStay.
            plate.canBeUsed = false;
            plate.ForceDeactivateWihtoutEvents();
        }
        onNowLocked.Fire();
    }
}
