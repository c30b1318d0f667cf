namespace Velorn.Game.Devices;

/// <summary>The steps of a cinematic.</summary>
public sealed partial class InterrupteurController
{
    /// <summary>
    /// Has an object act for a cinematic after that time, and tells the cinematic so. Cancelled, it is left alone.
    /// </summary>
    public static void AskForKineEvent(KineScript _kineScript, int index, SceneObject? eventAsked, float time, bool cancel,
        bool _ignoreDialogs)
    {
        if (!eventAsked.Exists())
            return;
        var dialog = eventAsked.Get<DialogController>();
        if (cancel)
            dialog?.CancelRequestedDialogs();
        Schedule(dialog, time, cancel, _ignoreDialogs);
        Schedule(eventAsked.Get<PlayDialog>(), time, cancel, _ignoreDialogs);

        var target = eventAsked.Get<KineEventTarget>();
        if (cancel)
        {
            if (target is not null and not COMPONENT_Messenger)
                target.CancelCalls(nameof(target.Activate));
            else if (!eventAsked.ActiveInHierarchy)
                eventAsked.CancelDelayedSetActive();
            return;
        }

        // Known before it acts: what acts at once must not act again when the cinematic is skipped.
        _kineScript.EventIsDoneIn(eventAsked, index, time);
        target?.SetupKineEvent(_kineScript, time, index);
        if (target is COMPONENT_Messenger messenger)
            messenger.Send();
        else if (target != null)
            target.CallLater(nameof(target.Activate), time);
        else if (!eventAsked.ActiveInHierarchy)
            WakeUp(eventAsked, time);
    }

    private static void Schedule(Component? dialog, float time, bool cancel, bool ignoreDialogs)
    {
        if (cancel)
            dialog?.CancelCalls("Activate");
        else if (!ignoreDialogs)
            dialog?.CallLater("Activate", time);
    }

    private static void WakeUp(SceneObject sleeping, float time)
    {
        sleeping.SetActive(true, time);
        if (sleeping.Name == "ActivateTrigger")
            sleeping.Parent?.Send("OnTriggerActivated");
    }
}
