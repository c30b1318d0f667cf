namespace Velorn.Game.Devices;

/// <summary>
/// What switches, volumes, trigger records and cinematics set going. They ask an object for its device and drive it
/// through this contract, never by its type; a device overrides those ways of being driven that it answers
/// differently.
/// </summary>
public abstract class Device : Component
{
    /// <summary>The child volume that works its parent: a door opens, a light comes on.</summary>
    public const string ActivateTrigger = "ActivateTrigger";

    /// <summary>Does what the thing is there for; a thing with two states changes from one to the other.</summary>
    public abstract void Activate();

    /// <summary>The opposite; most things with two states just change again.</summary>
    public virtual void Deactivate() => Activate();

    /// <summary>A switch that has it among its targets went on or off.</summary>
    public virtual void DriveBySwitch(InterrupteurController by, bool on)
    {
        if (on)
            Activate();
        else
            Deactivate();
    }

    /// <summary>
    /// A trigger record has it among the objects to activate. True when starting it costs so much that the next
    /// object should wait for another frame.
    /// </summary>
    /// <param name="volume">The volume that the player entered.</param>
    /// <param name="isDelayed">The record waited before it acted; what it activates is then switched on, not over.</param>
    public virtual bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Activate();
        return false;
    }

    /// <summary>The player entered the volume that works it.</summary>
    public virtual void OnVolumeEntered() => Activate();

    /// <summary>The player left the volume that works it.</summary>
    public virtual void OnVolumeLeft() { }

    /// <summary>The device an object is there for, or null. An animation beside another device only goes with it.</summary>
    public static Device? Of(SceneObject thing)
    {
        Device? animation = null;
        foreach (var component in thing.Components)
        {
            if (component is PlayAnimation companion)
                animation = companion;
            else if (component is Device device)
                return device;
        }
        return animation;
    }

    /// <summary>
    /// What a trigger record does to the object of anything that has no way of its own: a delayed record switches it
    /// on, another one plays its animation or switches it over.
    /// </summary>
    public static void WakeByRecord(SceneObject thing, bool isDelayed)
    {
        if (isDelayed)
            thing.SetActive(true);
        else if (thing.Get<PlayAnimation>() is { } animation)
            animation.Activate();
        else
            thing.InverseActiveState();
    }

    /// <summary>What a switch does to things that have no way of their own: they are there while it is on.</summary>
    public static void Show(SceneObject thing, bool on)
    {
        thing.SetActive(on);
        if (on)
            TellOwnerOf(thing, isThere: true);
    }

    /// <summary>A device hears when the volume that works it comes and goes.</summary>
    public static void TellOwnerOf(SceneObject volume, bool isThere)
    {
        if (volume.Name == ActivateTrigger)
            volume.Parent?.Send(isThere ? "OnTriggerActivated" : "OnTriggerDeactivated");
    }
}
