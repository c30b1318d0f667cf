namespace Velorn.Game.Foundation;

/// <summary>A message to another object: the name of a method to call. Used in the lists of other components.</summary>
public sealed class Messenger : IDelayedMessage
{
    /// <summary>A label for the designer.</summary>
    public string name = "Notify";

    public SceneObject? target;
    public string methodName = "";

    /// <summary>Game seconds. Only used when sent in a batch.</summary>
    public float delay;

    /// <summary>Switch the target on first.</summary>
    public bool forceActive;

    float IDelayedMessage.Delay => delay;

    public void Send()
    {
        if (!target.Exists())
            return;
        if (forceActive)
            target.SetActive(true);
        if (methodName.Length > 0)
            target.Send(methodName);
    }

    public void Activate() => Send();
}
