namespace Velorn.Game.Narrative;

/// <summary>
/// Shows an objective when activated, optionally with a marker in the world. It can later be accomplished or
/// cancelled.
/// </summary>
public sealed partial class ObjectiveController : KineEventTarget
{
    private bool alreadyShown;
    private bool allBlocSwitchesOn;

    /// <summary>The text key of the new objective.</summary>
    public string objective = "";

    /// <summary>The objective that is accomplished by this one.</summary>
    public string previousObjective = "";

    /// <summary>The objective that is cancelled.</summary>
    public string toCancel = "";

    /// <summary>Shown as accomplished at once.</summary>
    public bool accomplished;

    /// <summary>Cancels all earlier objectives.</summary>
    public bool cancelAllPrevious;

    /// <summary>Seconds before it is shown the first time.</summary>
    public float objectiveDelay;

    /// <summary>The marker of its place, inactive until then.</summary>
    public ObjectiveMarkerObject? markerObj;

    /// <summary>Seconds before the marker is shown.</summary>
    public float markerDelay;

    /// <summary>Only shown when all these doors are open.</summary>
    public PorteScript[] doorsToBeOpen = [];

    /// <summary>It also waits until these are off.</summary>
    public KillPlaneController[] killPlanesToBeDisabled = [];

    /// <summary>Shown when all these pressure plates are down.</summary>
    public SceneObject[] BlocSwitchs = [];

    public EventList onActivated = new();
    public EventList onAccomplished = new();
    public EventList onMarkerDisplayed = new();

    public bool currentlyActive;
    public bool hasBeenAccomplished;

    private static InGameUIManager Hud => InGameUIManager.Instance;

    protected override bool ActsByRecord => true;

    public override void Activate()
    {
        if (!alreadyShown)
        {
            if (Array.Exists(doorsToBeOpen, door => door.Exists() && !door.open) || Array.Exists(killPlanesToBeDisabled, plane => plane.Exists() && plane.GetState()))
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

    /// <summary>Marks it as accomplished, for good.</summary>
    public void Accomplish()
    {
        if (!hasBeenAccomplished && objective.Length > 0)
        {
            End();
            Hud.tasks.Tell(objective, isDone: true);
            onAccomplished.Fire();
        }
        Object.SetActive(false);
    }

    public void AccomplishIfActive()
    {
        if (currentlyActive)
            Accomplish();
    }

    /// <summary>Cancels it.</summary>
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

    /// <summary>Prevents it from being shown.</summary>
    public void SetAsAlreadySeen() => alreadyShown = true;

    /// <summary>Called when one of the plates went down or up.</summary>
    public void CheckBlocSwitchs()
    {
        if (PlateGroup.HasChanged(BlocSwitchs, ref allBlocSwitchesOn) && allBlocSwitchesOn)
            Activate();
    }

    private void Show()
    {
        // Nothing new to show: only accomplishes the previous objective or itself.
        var isDone = objective.Length == 0 || accomplished && previousObjective.Length == 0;
        var key = objective.Length > 0 ? objective : previousObjective;
        if (key.Length == 0)
            return;
        Hud.tasks.Tell(key, isDone, isDone ? "" : previousObjective, cancelAllPrevious, toCancel);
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
        InGameUIManager.Instance.ShowAllObjectiveEntries(0, 10);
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
