namespace Velorn.Game.Devices;

/// <summary>Carries the record out: events, switches, doors and dialogs.</summary>
public sealed partial class TriggerScript
{
    private bool CanRun
    {
        get
        {
            if (useSavedCondition && !GameProgress.Condition(savedConditionName).IsSet)
                return false;
            return keepActivated ? canBeReactivated || activationsCount == 0 : !alreadyActivated && Object.ActiveInHierarchy;
        }
    }

    /// <summary>The player has entered the volume. Long lists are worked off by him, as the record may disable itself.</summary>
    internal void Run(Controls player)
    {
        if (!CanRun)
            return;
        onEnter.Fire();
        OnEnter();
        var isDelayed = delay > 0;
        SendMessageNow();
        Get<COMPONENT_Messenger>()?.RequestToSend();
        player.EnableObjectsAsync(objectsToEnableOnly, delay, isDelayed);
        player.DestroyObjectsAsync(objectsToDestroy, delay, isDelayed);
        CloseDoors();
        foreach (var laser in lasersToEnable)
        {
            if (laser.Exists())
                laser.SwitchOn();
        }
        foreach (var laser in lasersToDisable)
        {
            if (laser.Exists())
                laser.SwitchOff();
        }

        var isComplete = requiredPassages < 1;
        if (isComplete)
            player.ActivateObjectsAsync(objectsToActivate, delay, isDelayed, this, Object);
        else
            requiredPassages--;
        foreach (var one in objectsToDeactivate)
        {
            if (one.Exists())
                SwitchOff(one);
        }
        if (dialogToActivate.Length > 0)
            InGameUIManager.Instance.PlayDialog(dialogToActivate, dialogDelay, canRepeat: true);
        if (isComplete && !keepActivated)
        {
            Enabled = false;
            alreadyActivated = true;
            Object.SetActive(false);
        }
        Get<ShowWhiteDoorController>()?.Activate();
    }

    /// <summary>The player has left the volume.</summary>
    internal void Leave()
    {
        onExit.Fire();
        OnExit();
    }

    private void CloseDoors()
    {
        foreach (var one in doorsToClose)
        {
            if (!one.Exists() || one.Get<PorteScript>() is not { } door)
                continue;
            if (delay > 0)
                door.CallLater(nameof(PorteScript.Close), delay);
            else
                door.Close();
        }
    }

    private void SwitchOff(SceneObject one)
    {
        if (one.Get<OcclusionPortal>() is not { } portal)
            one.SetActive(false, delay);
        else if (one.Get<PlayAnimation>() is not { delay: > 0 })
            portal.IsOpen = !portal.IsOpen;
        Device.TellOwnerOf(one, isThere: false);
    }
}
