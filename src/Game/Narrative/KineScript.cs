namespace Velorn.Game.Narrative;

/// <summary>One scripted cinematic.</summary>
public sealed class KineScript : Device
{
    private const float AlreadyRun = -1;

    /// <summary>The steps that have been scheduled, by object name and index, and when.</summary>
    private Dictionary<string, float>? stepTimes;

    private bool played;

    public bool skippable;
    public bool playing;
    public bool requestedToSkip;

    /// <summary>Not again before the program is started anew.</summary>
    public bool playOnce;

    /// <summary>Not again in this game.</summary>
    public bool playOncePerGame;

    /// <summary>The objects its steps act on.</summary>
    public SceneObject[] kineEvents = [];

    public override void Activate() => Play();

    public void Play() => playing = true;

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Controls.Instance?.StartCinematicByRecord(this);
        return false;
    }

    public override void DriveBySwitch(InterrupteurController by, bool on) => Play();

    /// <summary>Plays without moving the player to the start.</summary>
    public void PlayWithoutTP() => playing = true;

    public void PlayNow()
    {
        Controls.Instance?.PlayKinematic(Object);
        Controls.Instance?.ResetTouches();
    }

    public bool GetPlayed() => played;

    public void SetPlayed(bool state) => played = state;

    public void CheckSavedState() { }

    /// <summary>Told by an object that its step has run.</summary>
    public void ObjectHasBeenActivated(SceneObject? objectActivated, int kineObjectIndex, float activationTime)
    {
        if (objectActivated.Exists() && stepTimes != null && KeyOf(objectActivated, kineObjectIndex) is var key
            && stepTimes.ContainsKey(key))
            stepTimes[key] = AlreadyRun;
    }

    /// <summary>Notes that a step will run at that time.</summary>
    public void EventIsDoneIn(SceneObject? objectOfEvent, int index, float time)
    {
        stepTimes ??= [];
        if (objectOfEvent.Exists())
            stepTimes.TryAdd(KeyOf(objectOfEvent, index), time);
    }

    public bool HasStepRun(SceneObject step, int index) =>
        stepTimes != null && stepTimes.TryGetValue(KeyOf(step, index), out var time) && time == AlreadyRun;

    /// <summary>Does at once what the steps that have not run would still do to the level.</summary>
    public void FireRemainingSteps()
    {
        for (var index = 0; index < kineEvents.Length; index++)
        {
            var step = kineEvents[index];
            if (!step.Exists() || HasStepRun(step, index))
                continue;
            InterrupteurController.AskForKineEvent(this, index, step, 0, false, true);
            ObjectHasBeenActivated(step, index, 0);
        }
    }

    /// <summary>Does at once all that it does to the level, its words included.</summary>
    public void FireAllSteps()
    {
        for (var index = 0; index < kineEvents.Length; index++)
            InterrupteurController.AskForKineEvent(this, index, kineEvents[index], 0, false, false);
    }

    public void ResetCamera() => playing = false;

    private static string KeyOf(SceneObject step, int index) => $"{step.Name}_{index}";
}
