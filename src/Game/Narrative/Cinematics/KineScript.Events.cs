namespace Velorn.Game.Narrative;

/// <summary>
/// What the shot sets going in the level, and which of it has happened: whatever is left when the shot is cut short
/// happens then.
/// </summary>
public sealed partial class KineScript
{
    private const float AlreadyRun = -1;

    /// <summary>When each armed event is due, by object name and index; below 0 it has happened.</summary>
    private readonly Dictionary<string, float> kineEventsStates = [];

    /// <summary>The objects that act, each at the second of the same index after the clip's start.</summary>
    public List<SceneObject> kineEvents = [];
    public List<float> kineTimeEvents = [];

    /// <summary>Pressure plates that play the shot once all are pressed, and again when one comes up.</summary>
    public SceneObject[] BlocSwitchs = [];
    private bool allBlocSwitchesOn;

    /// <summary>Has an object act that many seconds after the shot has begun.</summary>
    public KineScript At(float seconds, SceneObject acting)
    {
        kineEvents.Add(acting);
        kineTimeEvents.Add(seconds);
        return this;
    }

    /// <summary>Told by an object that it has acted.</summary>
    public void ObjectHasBeenActivated(SceneObject? objectActivated, int kineObjectIndex, float activationTime)
    {
        if (objectActivated.Exists() && KeyOf(objectActivated, kineObjectIndex) is var key && kineEventsStates.ContainsKey(key))
            kineEventsStates[key] = AlreadyRun;
    }

    /// <summary>Notes that an object will act after that time.</summary>
    public void EventIsDoneIn(SceneObject? objectOfEvent, int index, float time)
    {
        if (objectOfEvent.Exists())
            kineEventsStates.TryAdd(KeyOf(objectOfEvent, index), time);
    }

    public bool IsEventAlreadyExecuted(SceneObject? eventObjectToCheck, int index) => eventObjectToCheck.Exists()
        && kineEventsStates.TryGetValue(KeyOf(eventObjectToCheck, index), out var time) && time <= AlreadyRun;

    public void ResetKineEventsSetups()
    {
        foreach (var acting in kineEvents)
        {
            if (acting.Exists())
                acting.Send("ResetKineEvent");
        }
        kineEventsStates.Clear();
    }

    /// <summary>The player has seen enough: what is still to come happens now, without its words.</summary>
    internal void FireRemainingEvents()
    {
        InterrupteurController.CancelKineEvents(this);
        for (var i = 0; i < kineEvents.Count; i++)
        {
            if (!IsEventAlreadyExecuted(kineEvents[i], i))
                InterrupteurController.AskForKineEvent(this, i, kineEvents[i], 0, false, true);
        }
    }

    private void ArmEvents()
    {
        kineEventsStates.Clear();
        for (var i = 0; i < kineEvents.Count; i++)
            InterrupteurController.AskForKineEvent(this, i, kineEvents[i], kineTimeEvents[i], false, false);
    }

    /// <summary>The shot has been seen: only what it does to the level happens again.</summary>
    private void RepeatEffects()
    {
        for (var i = 0; i < kineEvents.Count; i++)
            InterrupteurController.AskForKineEvent(this, i, kineEvents[i], 0, false, false);
        Get<SendMessageFromKine>()?.SendAllMessagesNow();
    }

    /// <summary>Told by the plates when one is pressed or let go.</summary>
    public void CheckBlocSwitchs()
    {
        if (!Controls.QuickloadFinished || !PlateGroup.HasChanged(BlocSwitchs, ref allBlocSwitchesOn))
            return;
        if (!allBlocSwitchesOn)
        {
            Play();
            return;
        }
        CancelCalls(nameof(Play));
        CallLater(nameof(Play), 0.2f);
    }

    public void CheckBlocSwitchsDelayed()
    {
        CancelCalls(nameof(CheckBlocSwitchs));
        CallLater(nameof(CheckBlocSwitchs), 0.1f);
    }

    private static string KeyOf(SceneObject acting, int index) => $"{acting.Name}_{index}";
}
