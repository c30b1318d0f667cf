namespace Velorn.Engine.Interface;

/// <summary>A switch with two states, turned by the message "OnClick". In a group (any number but 0) one toggle at most is on.</summary>
public sealed class Toggle : HitArea, IFades
{
    private bool isOn;
    private bool isSet;
    [NotCopied] private float shown = -1;

    public int Group { get; set; }

    /// <summary>Whether a click can switch off the group's active toggle.</summary>
    public bool GroupMayBeOff { get; set; }

    /// <summary>Its value when it is created, unless one was set before. Fires no event.</summary>
    public bool StartsOn { get; set; }

    /// <summary>Shown while the toggle is on, by its alpha.</summary>
    public Widget? Mark { get; set; }

    /// <summary>Shown while it is off.</summary>
    public Widget? OffMark { get; set; }

    /// <summary>Fired when the value has changed, by the player or by code.</summary>
    public EventList<bool> Changed { get; private set; } = new();

    public bool Value
    {
        get => isOn;
        set
        {
            isSet = true;
            if (isOn == value)
                return;
            isOn = value;
            if (value)
                TurnOffOthers();
            if (Object == null)
                return;
            World.Interface.Fades.Add(this);
            Changed.Fire(value);
        }
    }

    bool IFades.Fade(float seconds)
    {
        if (IsGone)
            return false;
        var goal = isOn ? 1 : 0;
        shown = shown < 0 ? goal : shown + Math.Clamp(goal - shown, -seconds / Theme.Moment, seconds / Theme.Moment);
        Show();
        return shown != goal;
    }

    protected internal override void OnCreate()
    {
        if (!isSet)
            isOn = StartsOn;
        isSet = true;
    }

    protected internal override void OnEnable()
    {
        World.Interface.Toggles.Add(this);
        shown = isOn ? 1 : 0;
        Show();
    }

    protected internal override void OnDisable() => World.Interface.Toggles.Remove(this);

    private void OnClick()
    {
        if (!IsActiveAndEnabled || isOn && Group != 0 && !GroupMayBeOff)
            return;
        Value = !isOn;
    }

    private void TurnOffOthers()
    {
        if (Group == 0 || Object == null)
            return;
        foreach (var other in World.Interface.Toggles.ToArray())
        {
            if (other != this && other.Group == Group)
                other.Value = false;
        }
    }

    private void Show()
    {
        if (Mark != null)
            Mark.Alpha = shown;
        if (OffMark != null)
            OffMark.Alpha = 1 - shown;
    }
}
