namespace Velorn.Game.Foundation;

/// <summary>
/// A message record that others can find on its object. A cinematic learns through it that a step has run.
/// </summary>
public sealed class COMPONENT_Messenger : KineEventTarget, IDelayedMessage
{
    /// <summary>A label for the designer.</summary>
    public string _name = "Notify";

    public SceneObject? target;
    public string methodName = "";

    /// <summary>Game seconds; counts only when sent in a batch.</summary>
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

    /// <summary>Whatever time the cinematic gives, the message goes out now and cannot be called back.</summary>
    public override void ActForKine(float time) => Send();

    public override void CancelForKine() { }

    /// <summary>Sends it after its own delay.</summary>
    public void RequestToSend() => Utils.instance?.MessengerSend([this]);
}
