namespace Velorn.Game.Narrative;

/// <summary>The events of a cinematic in the level. If it is skipped, the remaining ones happen at once.</summary>
public sealed partial class KineScript
{
    private const float AlreadyRun = -1;

    /// <summary>When each event is due, by object name and index. Negative once it has happened.</summary>
    private readonly Dictionary<string, float> kineEventsStates = [];

    /// <summary>The objects to activate, each at the second with the same index.</summary>
    public List<SceneObject> kineEvents = [];
    public List<float> kineTimeEvents = [];

    /// <summary>Pressure plates that start the cinematic when all are down, and again when one comes up.</summary>
    public SceneObject[] BlocSwitchs = [];
    private bool allBlocSwitchesOn;

    /// <summary>Activates an object that many seconds after the start.</summary>
    public KineScript At(float seconds, SceneObject acting)
    {
        kineEvents.Add(acting);
        kineTimeEvents.Add(seconds);
        return this;
    }

    /// <summary>Called by an object when it was activated.</summary>
    public void ObjectHasBeenActivated(SceneObject? objectActivated, int kineObjectIndex, float activationTime)
    {
        if (objectActivated.Exists() && KeyOf(objectActivated, kineObjectIndex) is var key && kineEventsStates.ContainsKey(key))
            kineEventsStates[key] = AlreadyRun;
    }

    /// <summary>Notes that an object will be activated after that time.</summary>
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

    /// <summary>After a skip: activates the remaining objects, without dialogs.</summary>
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

    /// <summary>For a repeated start: only the effects on the level, without the film.</summary>
    private void RepeatEffects()
    {
        for (var i = 0; i < kineEvents.Count; i++)
            InterrupteurController.AskForKineEvent(this, i, kineEvents[i], 0, false, false);
        Get<SendMessageFromKine>()?.SendAllMessagesNow();
    }

    /// <summary>Called when one of the plates went down or up.</summary>
    public void CheckBlocSwitchs()
    {
        if (!PlateGroup.HasChanged(BlocSwitchs, ref allBlocSwitchesOn))
            return;
        if (!allBlocSwitchesOn)
        {
            Play();
            return;
        }
        CancelCalls(nameof(Play));
        CallLater(nameof(Play), 0.2f);
    }

    private static string KeyOf(SceneObject acting, int index) => $"{acting.Name}_{index}";
}
