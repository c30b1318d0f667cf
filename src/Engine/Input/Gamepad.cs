namespace Velorn.Engine.Input;

/// <summary>How strongly a gamepad shakes, each from 0 to 1: its slow and its fast motor, and those in its triggers.</summary>
public readonly record struct Rumble(float Slow, float Fast, float LeftTrigger = 0, float RightTrigger = 0);

/// <summary>A gamepad. Its sticks arrive without their dead zone; what is read here has it taken off.</summary>
public sealed class Gamepad : InputDevice
{
    /// <summary>How far a stick must be from its rest, 0 to 1, before it counts at all.</summary>
    private const float StickRest = 0.2f;
    private const float StickEnd = 0.95f;
    private const float TriggerRest = 0.05f;

    private readonly float[] values = new float[Enum.GetValues<GamepadControl>().Length];
    private readonly ButtonStates buttons = new(Enum.GetValues<GamepadControl>().Length);
    private readonly GamepadControl[]? controls;

    /// <summary>Where its motors are, if it has any: called with every change.</summary>
    internal Action<Rumble>? Motors;

    /// <param name="controls">What the gamepad has; nothing means all that gamepads of its style have.</param>
    public Gamepad(string name, DeviceStyle style = DeviceStyle.Unknown, GamepadControl[]? controls = null)
        : base(name, DeviceClass.Controller, style) => this.controls = controls;

    /// <summary>Goes on until it is changed.</summary>
    public Rumble Rumble
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Motors?.Invoke(value);
        }
    }

    /// <summary>0 to 1.</summary>
    public float this[GamepadControl control] => values[(int)control];

    public bool Has(GamepadControl control) => control switch
    {
        GamepadControl.None or GamepadControl.NoneSecondary => false,
        _ when controls != null => Array.IndexOf(controls, control) >= 0,
        < GamepadControl.Back => true,
        _ => GamepadSystemButtons.AreOn(Style, control),
    };

    internal void BeginFrame() => buttons.BeginFrame();

    internal bool TrySet(GamepadControl control, bool down)
    {
        if (!buttons.TrySet((int)control, down))
            return false;
        values[(int)control] = down ? 1 : 0;
        return true;
    }

    internal void SetTrigger(GamepadControl trigger, float value) =>
        values[(int)trigger] = Math.Clamp((value - TriggerRest) / (1 - TriggerRest), 0, 1);

    /// <summary>The dead zone is round, so that a stick turned in a circle moves evenly.</summary>
    internal void SetStick(GamepadControl up, Vector2 position)
    {
        var length = position.Length();
        var used = length <= StickRest
            ? default
            : position / length * Math.Min(1, (length - StickRest) / (StickEnd - StickRest));
        values[(int)up] = Math.Max(0, used.Y);
        values[(int)up + 1] = Math.Max(0, -used.Y);
        values[(int)up + 2] = Math.Max(0, -used.X);
        values[(int)up + 3] = Math.Max(0, used.X);
    }
}
