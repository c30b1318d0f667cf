/*
 * Runs a trigger record once CanRun allows it, and passes on its leaving. Events, messages and
 * lasers act at once, while the object lists and doors receive the record's delay. A finished
 * record that is not kept activated is then switched off, so it cannot run again while its mark
 * stands.
 */
namespace Velorn.Game.Player;

/// <summary>Carries out what is set in a volume: events, switches, doors and dialogs.</summary>
public sealed partial class Controls
{
    private void RunRecord(TriggerScript record)
    {
        if (!CanRun(record))
            return;
        record.onEnter.Fire();
        record.OnEnter();
        var delay = record.delay;
        var isDelayed = delay > 0;
        record.SendMessageNow();
        record.Get<COMPONENT_Messenger>()?.RequestToSend();
        EnableObjectsAsync(record.objectsToEnableOnly, delay, isDelayed);
        DestroyObjectsAsync(record.objectsToDestroy, delay, isDelayed);
        CloseDoors(record.doorsToClose, delay);
        foreach (var laser in record.lasersToEnable)
        {
            if (laser.Exists())
                laser.SwitchOn();
        }
        foreach (var laser in record.lasersToDisable)
        {
            if (laser.Exists())
                laser.SwitchOff();
        }

        // With requiredPassages at 2, the first two passages count down to 1 and 0, and the third
        // activates the objects. The other effects happen on each of these passages.
        var isComplete = record.requiredPassages < 1;
        if (isComplete)
            ActivateObjectsAsync(record.objectsToActivate, delay, isDelayed, record, record.Object);
        else
            record.requiredPassages--;
        foreach (var one in record.objectsToDeactivate)
        {
            if (one.Exists())
                SwitchOffByRecord(one, delay);
        }
        if (record.dialogToActivate.Length > 0)
            Hud.PlayDialog(record.dialogToActivate, delay: record.dialogDelay, canRepeat: true);
        // Fetched before the record's object is switched off, but activated as the last step.
        var whiteDoor = record.Get<ShowWhiteDoorController>();
        if (isComplete && !record.keepActivated)
        {
            record.Enabled = false;
            record.alreadyActivated = true;
            record.Object.SetActive(false);
        }
        whiteDoor?.Activate();
    }

    /// <summary>
    /// A saved condition that is not set blocks the record in either mode. A kept record runs again
    /// only with canBeReactivated or an activationsCount of 0; another needs to be unused and
    /// active in the scene.
    /// </summary>
    private static bool CanRun(TriggerScript record)
    {
        if (record.useSavedCondition && !GameProgress.Condition(record.savedConditionName).IsSet)
            return false;
        return record.keepActivated
            ? record.canBeReactivated || record.activationsCount == 0
            : !record.alreadyActivated && record.Object.ActiveInHierarchy;
    }

    private static void LeaveRecord(TriggerScript record)
    {
        record.onExit.Fire();
        record.OnExit();
    }

    private static void CloseDoors(SceneObject[] doors, float delay)
    {
        foreach (var one in doors)
        {
            if (!one.Exists() || one.Get<PorteScript>() is not { } door)
                continue;
            if (delay > 0)
                door.CallLater(nameof(PorteScript.Close), delay);
            else
                door.Close();
        }
    }

    private static void SwitchOffByRecord(SceneObject one, float delay)
    {
        // A portal is toggled rather than switched off, so a closed one opens, and the delay does
        // not apply to it. One whose PlayAnimation has a delay above 0 is left as it is here.
        if (one.Get<OcclusionPortal>() is not { } portal)
            one.SetActive(false, delay);
        else if (one.Get<PlayAnimation>() is not { delay: > 0 })
            portal.IsOpen = !portal.IsOpen;
        Device.TellOwnerOf(one, isThere: false);
    }
}
