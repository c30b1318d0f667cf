namespace Velorn.Engine.Animation;

/// <summary>
/// Brings one property of its object from one value to another. It moves while it is enabled and switches
/// itself off at its end. An object has at most one tween of a kind; <see cref="Tweens"/> starts them.
/// </summary>
public abstract class Tween : Component
{
    private float wait;
    private float progress;
    private bool isBackward;

    private protected Tween() => Enabled = false;

    public float Duration { get; set; } = 1f;

    /// <summary>Seconds before each start.</summary>
    public float Delay { get; set; }

    public Ease Ease { get; set; }

    /// <summary>Whether it goes on while game time stands still.</summary>
    public bool InRealTime { get; set; } = true;

    /// <summary>Fired at either end of the way.</summary>
    public EventList Ended { get; } = new();

    /// <summary>How much of the time has passed: 0 at the start value, 1 at the end value.</summary>
    public float Progress => progress;

    public bool IsPlaying => Enabled;

    /// <summary>Moves on towards the end value.</summary>
    public void PlayForward() => Play(backward: false);

    /// <summary>Moves back towards the start value.</summary>
    public void PlayBackward() => Play(backward: true);

    /// <summary>Puts the start value back; a tween that moves starts again from there.</summary>
    public void Restart()
    {
        progress = 0f;
        wait = Delay;
        Apply(Ease.Apply(0f));
    }

    /// <summary>Takes the tween off its object at once and leaves the value as it is.</summary>
    public void Remove()
    {
        if (this.Exists())
            Object.Detach(this);
    }

    /// <summary>Shows the value that belongs to an eased fraction of the way; it may lie outside 0 to 1.</summary>
    private protected abstract void Apply(float fraction);

    internal override void OnAnimate()
    {
        var delta = InRealTime ? Time.RealDelta : Time.Delta;
        if (wait > 0f)
        {
            wait -= delta;
            if (wait > 0f)
                return;
            delta = -wait;
            wait = 0f;
        }
        if (Duration <= 0f)
            progress = isBackward ? 0f : 1f;
        else
            progress = Math.Clamp(progress + (isBackward ? -delta : delta) / Duration, 0f, 1f);
        Apply(Ease.Apply(progress));
        if (progress != (isBackward ? 0f : 1f))
            return;
        Enabled = false;
        Ended.Fire();
    }

    private void Play(bool backward)
    {
        isBackward = backward;
        wait = Delay;
        Enabled = true;
    }
}

/// <summary>A tween between two values of a type.</summary>
public abstract class Tween<T> : Tween where T : struct
{
    public T From { get; set; }

    public T To { get; set; }

    /// <summary>The property's present value.</summary>
    public abstract T Value { get; set; }

    private protected abstract T Mix(T from, T to, float fraction);

    private protected sealed override void Apply(float fraction) =>
        Value = fraction == 0f ? From : fraction == 1f ? To : Mix(From, To, fraction);

    /// <summary>Drops what the tween was doing and sets out from the present value.</summary>
    internal void Begin(T to, float duration)
    {
        Ended.ClearListeners();
        From = Value;
        To = to;
        Duration = duration;
        Delay = 0f;
        Ease = Ease.Linear;
        InRealTime = true;
        Restart();
        PlayForward();
        if (duration <= 0f)
            Value = to;
    }
}
