namespace Velorn.Game.Foundation;

/// <summary>
/// A message record that others can find on its object. It can tell a cinematic that one of its steps has run.
/// </summary>
public sealed class COMPONENT_Messenger : Component, IDelayedMessage
{
    /// <summary>A label for the designer.</summary>
    public string _name = "Notify";

    public SceneObject? target;
    public string methodName = "";

    /// <summary>Game seconds; counts only when sent in a batch.</summary>
    public float delay;

    /// <summary>Switch the target on first.</summary>
    public bool forceActive;

    /// <summary>The cinematic to tell, or none.</summary>
    public KineScript? currentKine;
    public float kineActivationTime;
    public int kineEventIndex;

    float IDelayedMessage.Delay => delay;

    public void Send()
    {
        if (target.Exists())
        {
            if (forceActive)
                target.SetActive(true);
            target.SendRequired(methodName);
        }
        if (currentKine.Exists())
            currentKine.ObjectHasBeenActivated(Object, kineEventIndex, kineActivationTime);
    }

    public void Activate() => Send();

    /// <summary>Sends it after its own delay.</summary>
    public void RequestToSend() => Utils.instance?.MessengerSend([this]);

    public void SetupKineEvent(KineScript newKine, float time, int index)
    {
        currentKine = newKine;
        kineActivationTime = time;
        kineEventIndex = index;
    }

    public void ResetKineEvent() => currentKine = null;
}
