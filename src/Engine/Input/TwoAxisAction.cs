namespace Velorn.Engine.Input;

/// <summary>Four actions read as a direction: x to the right, y upwards.</summary>
public sealed class TwoAxisAction
{
    private readonly InputAction left, right, down, up;

    internal TwoAxisAction(InputAction left, InputAction right, InputAction down, InputAction up) =>
        (this.left, this.right, this.down, this.up) = (left, right, down, up);

    /// <summary>
    /// -1 to 1 on each axis. Mouse movement counts as its speed, so it can give more; what turns with the mouse
    /// directly reads <see cref="MouseMotion"/> and <see cref="StickValue"/> instead.
    /// </summary>
    public Vector2 Value => new(right.Value - left.Value, up.Value - down.Value);

    public Vector2 PreviousValue =>
        new(right.PreviousValue - left.PreviousValue, up.PreviousValue - down.PreviousValue);

    /// <summary>The value without mouse movement.</summary>
    public Vector2 StickValue => new(right.StickValue - left.StickValue, up.StickValue - down.StickValue);

    /// <summary>The mouse movement of this frame in pixels.</summary>
    public Vector2 MouseMotion => new(right.MouseMotion - left.MouseMotion, up.MouseMotion - down.MouseMotion);
}
