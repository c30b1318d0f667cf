namespace Velorn.Engine.Input;

public enum DeviceClass { Unknown, Keyboard, Mouse, Controller, Remote, FlightStick }

/// <summary>Whose names and drawings the buttons of a gamepad have.</summary>
public enum DeviceStyle
{
    Unknown, Xbox360, XboxOne, PlayStation2, PlayStation3, PlayStation4, PlayStation5, Nintendo, Steam,
}

/// <summary>Something the player can use: the keyboard with the mouse, or a gamepad.</summary>
public class InputDevice(string name, DeviceClass deviceClass, DeviceStyle style = DeviceStyle.Unknown)
{
    /// <summary>Stands for "no device": what is active while the player uses the touch screen.</summary>
    public static readonly InputDevice None = new("None", DeviceClass.Unknown);

    public string Name { get; } = name;
    public DeviceClass Class { get; } = deviceClass;
    public DeviceStyle Style { get; } = style;
    public bool IsAttached { get; internal set; }

    internal bool IsAnnounced { get; set; }

    public override string ToString() => Name;
}
