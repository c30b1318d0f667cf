namespace Velorn.Game.Devices;

/// <summary>
/// What happens when the player enters a volume. The player runs it; the component itself is off from its start.
/// </summary>
public sealed partial class TriggerScript : Component
{
    /// <summary>Act only when the save holds the condition's key.</summary>
    public bool useSavedCondition;
    public string savedConditionName = "";

    public EventList onEnter = new();
    public EventList onExit = new();
    public EventList onDestroy = new();

    /// <summary>The volume is there only while all these pressure plates are down.</summary>
    public SceneObject[] BlocSwitchs = [];
    public bool allBlocSwitchesOn;

    /// <summary>Seconds before the lists below are worked off.</summary>
    public float delay;

    public Messenger[] m_messages = [];
    public SceneObject[] objectsToEnableOnly = [];
    public SceneObject[] objectsToDestroy = [];
    public SceneObject[] doorsToClose = [];
    public SceneObject[] objectsToActivate = [];
    public SceneObject[] objectsToDeactivate = [];
    public Laser_H_Controller[] lasersToEnable = [];
    public Laser_H_Controller[] lasersToDisable = [];

    /// <summary>Entries that only count down before the activation list is run.</summary>
    public int requiredPassages;

    public string[] dialogToActivate = [];
    public float dialogDelay;

    public int activationsCount;
    public bool canBeReactivated;
    public bool alreadyActivated;

    /// <summary>Stays in place and can act again after the player has left it.</summary>
    public bool keepActivated;

    protected override void OnStart() => Enabled = false;

    protected override void OnDestroy() => onDestroy.Fire();

    public void OnEnter()
    {
        activationsCount++;
        canBeReactivated = false;
    }

    public void OnExit() => canBeReactivated = true;

    public bool CanBeReactivated() => canBeReactivated;

    public int GetActivationCount() => activationsCount;

    public void SetHasBeenActivated(bool state) => alreadyActivated = state;

    public void CheckBlocSwitchs()
    {
        if (PlateGroup.HasChanged(BlocSwitchs, ref allBlocSwitchesOn) && !(allBlocSwitchesOn && alreadyActivated))
            Object.SetActive(allBlocSwitchesOn);
    }

    public void DestroyNow() => Object.Destroy();

    public void SendMessageNow()
    {
        if (m_messages.Length > 0)
            Utils.instance?.MessengerSend(m_messages);
    }
}
