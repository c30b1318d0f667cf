/*
 * Gives each kind of tween its Value, the place it reads and writes, and its Mix, the way between
 * two values. Tween<T> does the rest: Begin reads Value for the start, and Apply writes From or To
 * exactly at fractions 0 and 1 and calls Mix for others. Position, scale and rotation belong to
 * the object itself; alpha, colour and field of view go through a component found on it;
 * ValueTween holds its own number.
 */
namespace Velorn.Engine.Animation;

/// <summary>A component whose opacity can be tweened.</summary>
public interface IHasAlpha
{
    float Alpha { get; set; }
}

/// <summary>A component whose opacity counts for all below it: on an object that has one, it is the one that fades.</summary>
public interface IHasGroupAlpha : IHasAlpha;

/// <summary>A component whose colour can be tweened.</summary>
public interface IHasColour
{
    Colour Colour { get; set; }
}

/// <summary>A component whose field of view can be tweened.</summary>
public interface IHasFieldOfView
{
    /// <summary>Degrees from top to bottom.</summary>
    float FieldOfView { get; set; }
}

public sealed class PositionTween : Tween<Vector3>
{
    public override Vector3 Value { get => Object.LocalPosition; set => Object.LocalPosition = value; }

    /// <summary>
    /// Does not clamp, so elastic easing overshoots: from 0 to 10, a fraction of 1.1 gives 11.
    /// </summary>
    private protected override Vector3 Mix(Vector3 from, Vector3 to, float fraction) => Vector3.Lerp(from, to, fraction);
}

public sealed class ScaleTween : Tween<Vector3>
{
    public override Vector3 Value { get => Object.LocalScale; set => Object.LocalScale = value; }

    private protected override Vector3 Mix(Vector3 from, Vector3 to, float fraction) => Vector3.Lerp(from, to, fraction);
}

public sealed class RotationTween : Tween<Quaternion>
{
    public override Quaternion Value { get => Object.LocalRotation; set => Object.LocalRotation = value; }

    /// <summary>
    /// Slerp takes the shorter arc: a target 270 degrees ahead is reached by turning back 90.
    /// </summary>
    private protected override Quaternion Mix(Quaternion from, Quaternion to, float fraction) =>
        Quaternion.Slerp(from, to, fraction);
}

public sealed class AlphaTween : Tween<float>
{
    public override float Value
    {
        // Without a target the tween starts from 1 and its writes do nothing, yet it runs its time
        // and fires Ended.
        get => Target?.Alpha ?? 1f;
        set
        {
            if (Target is { } target)
                target.Alpha = value;
        }
    }

    /// <summary>
    /// Looked up on each read and write, so a component added or removed midway counts from the
    /// next step.
    /// </summary>
    private IHasAlpha? Target => Object.Get<IHasGroupAlpha>() ?? Object.Get<IHasAlpha>();

    private protected override float Mix(float from, float to, float fraction) => from + (to - from) * fraction;
}

public sealed class ColourTween : Tween<Colour>
{
    public override Colour Value
    {
        get => Object.Get<IHasColour>()?.Colour ?? Colour.White;
        set
        {
            if (Object.Get<IHasColour>() is { } target)
                target.Colour = value;
        }
    }

    private protected override Colour Mix(Colour from, Colour to, float fraction) =>
        new(Vector4.Lerp(from, to, fraction));
}

public sealed class FieldOfViewTween : Tween<float>
{
    public override float Value
    {
        get => Object.Get<IHasFieldOfView>()?.FieldOfView ?? 60f;
        set
        {
            if (Object.Get<IHasFieldOfView>() is { } target)
                target.FieldOfView = value;
        }
    }

    private protected override float Mix(float from, float to, float fraction) => from + (to - from) * fraction;
}

/// <summary>Reports a changing number.</summary>
public sealed class ValueTween : Tween<float>
{
    private float value;

    /// <summary>Not copied with the object.</summary>
    public Action<float>? Changed { get; set; }

    public override float Value
    {
        get => value;
        set
        {
            this.value = value;
            // Runs after the value is stored and on each write, even of an equal value. With a
            // duration of 0, Begin reports the start and then the end, and the next OnAnimate
            // reports the end again.
            Changed?.Invoke(value);
        }
    }

    private protected override float Mix(float from, float to, float fraction) => from + (to - from) * fraction;
}
