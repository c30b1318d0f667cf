namespace Velorn.Game.Foundation;

/// <summary>Tells another object what enters and leaves this volume, as if it were its own.</summary>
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
