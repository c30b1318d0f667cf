namespace Velorn.Game.Devices;

/// <summary>
/// A trigger record: what happens when the player enters a volume. He runs it; the component is disabled, as it does nothing by
/// itself.
/// </summary>
public sealed partial class TriggerScript : Component
{
    /// <summary>Only runs if the save contains the condition's key.</summary>
    public bool useSavedCondition;
    public string savedConditionName = "";

    public EventList onEnter = new();
    public EventList onExit = new();
    public EventList onDestroy = new();

    /// <summary>The volume is only active while all these pressure plates are down.</summary>
    public SceneObject[] BlocSwitchs = [];
    public bool allBlocSwitchesOn;

    /// <summary>Seconds before the following lists are processed.</summary>
    public float delay;

    public Messenger[] m_messages = [];
    public SceneObject[] objectsToEnableOnly = [];
    public SceneObject[] objectsToDestroy = [];
    public SceneObject[] doorsToClose = [];
    public SceneObject[] objectsToActivate = [];
    public SceneObject[] objectsToDeactivate = [];
    public Laser_H_Controller[] lasersToEnable = [];
    public Laser_H_Controller[] lasersToDisable = [];

    /// <summary>The activation list runs after the player has entered this many times.</summary>
    public int requiredPassages;

    public string[] dialogToActivate = [];
    public float dialogDelay;

    public int activationsCount;
    public bool canBeReactivated;
    public bool alreadyActivated;

    /// <summary>It stays and can run again after the player has left.</summary>
    public bool keepActivated;

    protected override void OnStart() => Enabled = false;

    protected override void OnDestroy() => onDestroy.Fire();

    public void OnEnter()
    {
        activationsCount++;
        canBeReactivated = false;
    }

    public void OnExit() => canBeReactivated = true;

    public void CheckBlocSwitchs()
    {
        if (PlateGroup.HasChanged(BlocSwitchs, ref allBlocSwitchesOn) && !(allBlocSwitchesOn && alreadyActivated))
            Object.SetActive(allBlocSwitchesOn);
    }

    public void SendMessageNow()
    {
        if (m_messages.Length > 0)
            Utils.instance?.MessengerSend(m_messages);
    }
}
