namespace Velorn.Game.Narrative;

/// <summary>
/// A task for the player, known by its text key: shown when something activates it, with a mark in the world if it has
/// one, until it is accomplished or called off.
/// </summary>
public sealed class ObjectiveController : KineEventTarget
{
    private bool alreadyShown;
    private bool allBlocSwitchesOn;

    /// <summary>What to do now.</summary>
    public string objective = "";

    /// <summary>What is done with that.</summary>
    public string previousObjective = "";

    /// <summary>What need not be done any more.</summary>
    public string toCancel = "";

    /// <summary>Shown already done.</summary>
    public bool accomplished;

    /// <summary>Nothing else needs to be done any more.</summary>
    public bool cancelAllPrevious;

    /// <summary>Seconds before it shows for the first time.</summary>
    public float objectiveDelay;

    /// <summary>Where to go. It is switched off until then.</summary>
    public ObjectiveMarkerObject? markerObj;

    /// <summary>Seconds the player may look for himself.</summary>
    public float markerDelay;

    /// <summary>Shown only once all of these are open.</summary>
    public PorteScript[] doorsToBeOpen = [];

    /// <summary>Pressure plates that show it once all are pressed.</summary>
    public SceneObject[] BlocSwitchs = [];

    public EventList onActivated = new();
    public EventList onAccomplished = new();
    public EventList onMarkerDisplayed = new();

    public bool currentlyActive;
    public bool hasBeenAccomplished;

    private static InGameUIManager Hud => InGameUIManager.Instance;

    public override void Activate()
    {
        if (!alreadyShown)
        {
            if (Array.Exists(doorsToBeOpen, door => door.Exists() && !door.open))
                return;
            if (objectiveDelay > 0)
            {
                CancelCalls(nameof(ShowMarkerNow));
                CallLater(nameof(Activate), objectiveDelay);
                objectiveDelay = 0;
                return;
            }
            Show();
            alreadyShown = true;
        }
        ReportToKine();
    }

    public override void DriveBySwitch(InterrupteurController by, bool on) => Activate();

    /// <summary>Done. Its object has no more to do.</summary>
    public void Accomplish()
    {
        if (!hasBeenAccomplished && objective.Length > 0)
        {
            End();
            Hud.DisplayObjective(objective, true, false, "", -1, false, "");
            onAccomplished.Fire();
        }
        Object.SetActive(false);
    }

    public void AccomplishIfActive()
    {
        if (currentlyActive)
            Accomplish();
    }

    /// <summary>It need not be done any more.</summary>
    public void Cancel()
    {
        if (!hasBeenAccomplished && objective.Length > 0)
        {
            End();
            if (Hud.HasActiveObjective(objective))
                Hud.CancelObjectiveEntry(objective, 0, true);
        }
        Object.SetActive(false);
    }

    public void CancelDelayedActivation()
    {
        CancelAllCalls();
        objectiveDelay = 0;
    }

    /// <summary>It can be shown again.</summary>
    public void SetAsNotAccomplished() => hasBeenAccomplished = alreadyShown = false;

    /// <summary>It will not be shown.</summary>
    public void SetAsAlreadySeen() => alreadyShown = true;

    /// <summary>Told by the plates when one is pressed or let go.</summary>
    public void CheckBlocSwitchs()
    {
        if (PlateGroup.HasChanged(BlocSwitchs, ref allBlocSwitchesOn) && allBlocSwitchesOn)
            Activate();
    }

    private void Show()
    {
        // Only ticks off what came before, or itself.
        var isDone = objective.Length == 0 || accomplished && previousObjective.Length == 0;
        var key = objective.Length > 0 ? objective : previousObjective;
        if (key.Length == 0)
            return;
        Hud.DisplayObjective(key, isDone, false, isDone ? "" : previousObjective, -1, cancelAllPrevious, toCancel);
        (currentlyActive, hasBeenAccomplished) = (!isDone, isDone);
        if (isDone)
        {
            HideMarker();
            onAccomplished.Fire();
            return;
        }
        CancelCalls(nameof(ShowMarkerNow));
        if (markerDelay > 0)
            CallLater(nameof(ShowMarkerNow), markerDelay);
        else
            ShowMarker();
        onActivated.Fire();
    }

    private void End()
    {
        CancelDelayedActivation();
        currentlyActive = false;
        hasBeenAccomplished = alreadyShown = true;
        HideMarker();
    }

    internal void ShowMarkerNow()
    {
        if (!markerObj.Exists())
            return;
        ShowMarker();
        onMarkerDisplayed.Fire();
        Controls.Instance?.RequestToShowObjectives(10);
    }

    private void ShowMarker()
    {
        if (markerObj.Exists())
            markerObj.Object.SetActive(true);
    }

    private void HideMarker()
    {
        CancelCalls(nameof(ShowMarkerNow));
        if (markerObj.Exists())
            markerObj.Object.SetActive(false);
    }
}
