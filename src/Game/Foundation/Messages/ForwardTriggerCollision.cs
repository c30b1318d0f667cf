namespace Velorn.Game.Foundation;

/// <summary>Passes this volume's enter and exit events on to another object.</summary>
public sealed class ForwardTriggerCollision : Component
{
    public SceneObject? target;
    public bool triggerEnter = true;
    public bool triggerExit = true;

    protected override void OnTriggerEnter(Collider other)
    {
        if (triggerEnter && target.Exists())
            target.SendRequired(nameof(OnTriggerEnter), other);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (triggerExit && target.Exists())
            target.SendRequired(nameof(OnTriggerExit), other);
    }
}
