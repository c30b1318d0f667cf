namespace Velorn.Engine.Animation;

/// <summary>The playback state of one clip on one object.</summary>
public sealed class ClipState
{
    private readonly Component owner;
    private readonly IClipPose pose;
    private double time;

    /// <summary>Events before this index were fired.</summary>
    private int passedEvents;

    private int laps;

    /// <summary>The next start is from the beginning, as no time was set since the last run.</summary>
    private bool startsAnew = true;

    /// <summary>Counts external changes, so that one made by an event is noticed.</summary>
    private int interventions;

    internal ClipState(AnimationClip clip, Component owner, IClipPose pose)
    {
        Clip = clip;
        this.owner = owner;
        this.pose = pose;
    }

    public AnimationClip Clip { get; }

    public string Name => Clip.Name;

    public float Length => Clip.Length;

    /// <summary>Clip seconds a game second. Negative values play backward.</summary>
    public float Speed { get; set; } = 1f;

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds. What is played next goes on from a time that was set; the pose follows with the next frame.</summary>
    public float Time
    {
        get => (float)time;
        set
        {
            time = Math.Clamp(value, 0f, Length);
            passedEvents = EventsBefore(time);
            startsAnew = false;
            interventions++;
        }
    }

    /// <summary>0 to 1.</summary>
    public float NormalisedTime
    {
        get => Length > 0f ? (float)(time / Length) : 0f;
        set => Time = value * Length;
    }

    /// <summary>Continues from the present time. A finished clip restarts from its beginning, or from its end when played backward.</summary>
    internal void Play()
    {
        pose.Bind();
        if (IsPlaying)
            return;
        if (startsAnew)
        {
            time = Speed < 0f ? Length : 0f;
            passedEvents = Speed < 0f ? Clip.Events.Count : 0;
        }
        IsPlaying = true;
        interventions++;
    }

    internal void Stop()
    {
        if (!IsPlaying)
            return;
        IsPlaying = false;
        startsAnew = true;
        interventions++;
    }

    internal void Rewind()
    {
        Time = 0f;
        startsAnew = !IsPlaying;
    }

    internal void Sample()
    {
        pose.Bind();
        pose.Apply(Time);
    }

    /// <summary>Advances, applies the pose, then fires the events that were passed.</summary>
    internal void Advance(double step)
    {
        if (!IsPlaying)
            return;
        var arrived = Step(step);
        pose.Apply(Time);
        if (!FireCrossed(step < 0) || !arrived)
            return;
        IsPlaying = false;
        startsAnew = true;
    }

    /// <summary>Jumps to the end: fires all remaining events in order, and stops.</summary>
    internal void Finish()
    {
        if (!IsPlaying)
            return;
        var backward = Speed < 0f;
        time = backward ? 0 : Length;
        laps = 0;
        pose.Apply(Time);
        IsPlaying = false;
        FireUpTo(time, backward, whateverHappens: true);
        startsAnew = true;
    }

    private bool Step(double step)
    {
        const double rounding = 1e-6;
        laps = 0;
        time += step;
        if (step == 0 || (step < 0 ? time > rounding : time < Length - rounding))
            return false;
        if (!Clip.Loops || Length <= 0f)
        {
            time = step > 0 ? Length : 0;
            return true;
        }
        var whole = Math.Floor(time / Length);
        time = Math.Clamp(time - whole * Length, 0, Length);
        laps = (int)Math.Min(Math.Abs(whole), 2);
        return false;
    }

    /// <summary>
    /// When a clip loops several times within a frame, each event is fired once. Returns false when an
    /// event has changed the state.
    /// </summary>
    private bool FireCrossed(bool backward)
    {
        for (; laps > 0; laps--)
        {
            if (!FireUpTo(backward ? 0 : Length, backward))
                return false;
            passedEvents = backward ? Clip.Events.Count : 0;
        }
        return FireUpTo(time, backward);
    }

    private bool FireUpTo(double end, bool backward, bool whateverHappens = false)
    {
        var before = interventions;
        // The index is updated before each call, because an event may call this again.
        while (backward
            ? passedEvents > 0 && Clip.Events[passedEvents - 1].Time >= end
            : passedEvents < Clip.Events.Count && Clip.Events[passedEvents].Time <= end)
        {
            Fire(Clip.Events[backward ? --passedEvents : passedEvents++]);
            if (!owner.Exists() || interventions != before && !whateverHappens)
                return false;
        }
        return true;
    }

    /// <summary>Inactive objects get them too: whole scenes depend on these calls.</summary>
    private void Fire(AnimationEvent fired)
    {
        if (!owner.Object.Call(fired.Method, fired.HasArgument, fired.Argument))
            Log.Error($"{owner.Path}: nothing receives {fired.Method} of clip {Name}");
    }

    private int EventsBefore(double at)
    {
        if (at >= Length)
            return Clip.Events.Count;
        var count = 0;
        while (count < Clip.Events.Count && Clip.Events[count].Time < at)
            count++;
        return count;
    }
}
