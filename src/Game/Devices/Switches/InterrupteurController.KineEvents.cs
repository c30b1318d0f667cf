namespace Velorn.Game.Devices;

/// <summary>The cinematic that a switch starts, and timed activations for all of them.</summary>
public sealed partial class InterrupteurController
{
    /// <summary>The one that it started last.</summary>
    internal KineScript? kineToActivate;

    /// <summary>Switches it off, and gives the view back to the player.</summary>
    public void ResetCamera()
    {
        Log.Info("Ingame");
        if (kineToActivate is { playing: true } film && film.Exists())
            film.BreakOff();
        else
            Cinematics.Instance?.End();
    }

    /// <summary>Activates an object after that time and reports it to the cinematic, or cancels that.</summary>
    public static void AskForKineEvent(KineScript _kineScript, int index, SceneObject? eventAsked, float time, bool cancel,
        bool _ignoreDialogs)
    {
        if (!eventAsked.Exists())
            return;
        var words = eventAsked.Get<DialogController>();
        if (cancel)
            words?.CancelRequestedDialogs();
        Schedule(words, time, cancel, _ignoreDialogs);
        Schedule(eventAsked.Get<PlayDialog>(), time, cancel, _ignoreDialogs);

        var target = eventAsked.Get<KineEventTarget>() is { ActsInKine: true } acting ? acting : null;
        if (cancel)
        {
            if (target != null)
                target.CancelForKine();
            else if (!eventAsked.ActiveInHierarchy)
                eventAsked.CancelDelayedSetActive();
            return;
        }

        // Reported first: what activates at once must not run again when the cinematic is skipped.
        _kineScript.EventIsDoneIn(eventAsked, index, time);
        target?.SetupKineEvent(_kineScript, time, index);
        if (target != null)
        {
            target.ActForKine(time);
        }
        else if (!eventAsked.ActiveInHierarchy)
        {
            eventAsked.SetActive(true, time);
            Device.TellOwnerOf(eventAsked, isThere: true);
        }
    }

    public static void CancelKineEvents(KineScript? kineToCancel)
    {
        if (!kineToCancel.Exists())
            return;
        for (var i = 0; i < kineToCancel.kineEvents.Count; i++)
            AskForKineEvent(kineToCancel, i, kineToCancel.kineEvents[i], 0, true, false);
    }

    private static void Schedule(Device? dialog, float time, bool cancel, bool ignoreDialogs)
    {
        if (cancel)
            dialog?.CancelCalls(nameof(Device.Activate));
        else if (!ignoreDialogs)
            dialog?.CallLater(nameof(Device.Activate), time);
    }
}
