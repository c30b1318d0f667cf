namespace Velorn.Game.Devices;

/// <summary>Sends a message to another object. As a component, so that cinematics and switches can trigger it.</summary>
public sealed partial class COMPONENT_Messenger : KineEventTarget, IDelayedMessage
{
    public SceneObject? target;
    public string methodName = "";

    /// <summary>Game seconds. Only used when sent in a batch.</summary>
    public float delay;

    /// <summary>Switch the target on first.</summary>
    public bool forceActive;

    float IDelayedMessage.Delay => delay;

    public void Send()
    {
        if (target.Exists())
        {
            if (forceActive)
                target.SetActive(true);
            target.SendRequired(methodName);
        }
        ReportToKine();
    }

    public override void Activate() => Send();

    public override void DriveBySwitch(InterrupteurController by, bool on) => Show(Object, on);

    /// <summary>A cinematic's time is ignored: the message is sent at once.</summary>
    public override void ActForKine(float time) => Send();

    public override void CancelForKine() { }

    /// <summary>Sends it after its own delay.</summary>
    public void RequestToSend() => Utils.instance?.MessengerSend([this]);
}
