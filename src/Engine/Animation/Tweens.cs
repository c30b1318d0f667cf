namespace Velorn.Engine.Animation;

/// <summary>
/// Starts tweens on an object, from the present value and in real time. A new tween replaces a running one of the same
/// kind, without calling its listeners. Options follow as <c>.Eased(...)</c>, <c>.After(...)</c> and the like.
/// </summary>
public static class Tweens
{
    /// <summary>To a position below the parent.</summary>
    public static PositionTween TweenPosition(this SceneObject moved, Vector3 to, float duration) =>
        Begin<PositionTween, Vector3>(moved, to, duration);

    public static ScaleTween TweenScale(this SceneObject moved, Vector3 to, float duration) =>
        Begin<ScaleTween, Vector3>(moved, to, duration);

    /// <summary>To a rotation below the parent, the shorter way round.</summary>
    public static RotationTween TweenRotation(this SceneObject moved, Quaternion to, float duration) =>
        Begin<RotationTween, Quaternion>(moved, to, duration);

    public static AlphaTween TweenAlpha(this SceneObject moved, float to, float duration) =>
        Begin<AlphaTween, float>(moved, to, duration);

    public static ColourTween TweenColour(this SceneObject moved, Colour to, float duration) =>
        Begin<ColourTween, Colour>(moved, to, duration);

    public static FieldOfViewTween TweenFieldOfView(this SceneObject moved, float to, float duration) =>
        Begin<FieldOfViewTween, float>(moved, to, duration);

    /// <summary>Calls back with each value, the first one at once.</summary>
    public static ValueTween TweenValue(this SceneObject owner, float from, float to, float duration, Action<float> changed)
    {
        var tween = owner.Get<ValueTween>() ?? owner.Add<ValueTween>();
        tween.Changed = null;
        tween.Value = from;
        tween.Changed = changed;
        tween.Begin(to, duration);
        return tween;
    }

    /// <summary>Ends a tween of that kind, if there is one; its value stays as it is.</summary>
    public static void RemoveTween<T>(this SceneObject moved) where T : Tween => moved.Get<T>()?.Remove();

    public static T Eased<T>(this T tween, Ease ease) where T : Tween
    {
        tween.Ease = ease;
        return tween;
    }

    public static T After<T>(this T tween, float seconds) where T : Tween
    {
        tween.Delay = seconds;
        tween.Restart();
        tween.PlayForward();
        return tween;
    }

    /// <summary>Uses game time instead, which stops in a pause.</summary>
    public static T InGameTime<T>(this T tween) where T : Tween
    {
        tween.InRealTime = false;
        return tween;
    }

    public static T Then<T>(this T tween, Action done) where T : Tween
    {
        tween.Ended.Listen(done);
        return tween;
    }

    private static TTween Begin<TTween, T>(SceneObject moved, T to, float duration)
        where TTween : Tween<T>, new() where T : struct
    {
        var tween = moved.Get<TTween>() ?? moved.Add<TTween>();
        tween.Begin(to, duration);
        return tween;
    }
}
