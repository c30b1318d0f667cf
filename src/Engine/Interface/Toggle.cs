namespace Velorn.Engine.Interface;

/// <summary>A switch with two states. In a group (any number but 0) one toggle at most is on.</summary>
public sealed class Toggle : HitArea
{
    private bool isOn;

    public int Group { get; set; }

    /// <summary>Whether a click may turn off the last toggle that is on in the group.</summary>
    public bool GroupMayBeOff { get; set; }

    public bool StartsOn { get; set; }

    /// <summary>Shown while the toggle is on, by its alpha.</summary>
    public Widget? Mark { get; set; }

    /// <summary>Told whenever the value really changes, by the player or by code.</summary>
    public EventList<bool> Changed { get; private set; } = new();

    public bool Value
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            isOn = value;
            Changed.Fire(value);
        }
    }
}
