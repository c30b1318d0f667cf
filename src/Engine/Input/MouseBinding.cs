namespace Velorn.Engine.Input;

/// <summary>
/// The parts of a mouse that an action can be bound to. The names are shown to players and saved, so none may
/// be renamed.
/// </summary>
public enum MouseControl
{
    LeftButton, RightButton, MiddleButton, Button4, Button5,
    PositiveScrollWheel, NegativeScrollWheel,
    PositiveX, NegativeX, PositiveY, NegativeY,
}

public sealed class MouseBinding(MouseControl control) : Binding
{
    /// <summary>The speed, in pixels a second, at which the mouse counts like a stick at its end.</summary>
    private const float FullSpeed = 1800;

    public MouseControl Control { get; } = control;

    public override BindingKind Kind => BindingKind.Mouse;
    public override string Name { get; } = control.ToString();
    public override bool IsValid => true;
    internal override string Text { get; } = "mouse " + control;

    internal override Reading Read(InputSystem input, float frameTime)
    {
        var mouse = input.Mouse;
        return Control switch
        {
            MouseControl.PositiveScrollWheel => new Reading(Math.Max(0, mouse.Notches), IsNotch: true),
            MouseControl.NegativeScrollWheel => new Reading(Math.Max(0, -mouse.Notches), IsNotch: true),
            MouseControl.PositiveX => Speed(mouse.Motion.X, frameTime),
            MouseControl.NegativeX => Speed(-mouse.Motion.X, frameTime),
            MouseControl.PositiveY => Speed(mouse.Motion.Y, frameTime),
            MouseControl.NegativeY => Speed(-mouse.Motion.Y, frameTime),
            _ => new Reading(mouse.IsHeld((MouseButton)Control) ? 1 : 0),
        };
    }

    private static Reading Speed(float pixels, float frameTime) =>
        pixels <= 0 ? default : new Reading(frameTime > 0 ? pixels / frameTime / FullSpeed : 0, pixels);
}
