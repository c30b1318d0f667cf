namespace Velorn.Engine.Animation;

/// <summary>When an animation is evaluated. Ours always are, since the pose also moves colliders and sounds.</summary>
public enum ClipCulling { Always, WhileVisible }

/// <summary>
/// Plays clips on its object, one at a time. The last pose of a clip stays. While disabled or
/// inactive it is paused.
/// </summary>
public sealed class ClipPlayer : Component
{
    private readonly List<AnimationClip> clips = [];
    private readonly List<ClipState> states = [];
    private readonly Queue<ClipState> queued = [];
    private ClipState? current;

    /// <summary>What <see cref="Play()"/> plays: the first clip added, unless another is named.</summary>
    public string DefaultClip { get; set; } = "";

    /// <summary>Plays the default clip whenever the object is switched on.</summary>
    public bool PlaysOnEnable { get; set; }

    public ClipCulling Culling { get; set; }

    public IReadOnlyList<AnimationClip> Clips => clips;

    public bool IsPlaying => current is { IsPlaying: true };

    /// <summary>The default clip's state, or null when there are no clips.</summary>
    public ClipState? Default => this[DefaultClip];

    /// <summary>Speed, time and length of a clip; null when there is none of that name.</summary>
    public ClipState? this[string name]
    {
        get
        {
            foreach (var state in states)
            {
                if (state.Name == name)
                    return state;
            }
            foreach (var clip in clips)
            {
                if (clip.Name != name)
                    continue;
                var made = new ClipState(clip, this, new BoundClip(clip, Object));
                states.Add(made);
                return made;
            }
            return null;
        }
    }

    /// <summary>Adds a clip, in the place of one with the same name.</summary>
    public ClipPlayer Add(AnimationClip clip)
    {
        if (clips.Count == 0 && DefaultClip.Length == 0)
            DefaultClip = clip.Name;
        states.RemoveAll(state => state.Name == clip.Name);
        var known = clips.FindIndex(other => other.Name == clip.Name);
        if (known < 0)
            clips.Add(clip);
        else
            clips[known] = clip;
        return this;
    }

    public bool IsPlayingClip(string name) => current is { IsPlaying: true } && current.Name == name;

    public bool Play() => Play(DefaultClip);

    /// <summary>
    /// Plays a clip from its present time, and stops any other. After it has run, it starts again from its
    /// beginning, or from its end when its speed is negative. False when there is no such clip.
    /// </summary>
    public bool Play(string name)
    {
        queued.Clear();
        return Start(this[name]);
    }

    /// <summary>Plays a clip once the present one and those queued before it have ended.</summary>
    public bool Queue(string name)
    {
        if (this[name] is not { } next)
            return false;
        if (!IsPlaying)
            return Start(next);
        queued.Enqueue(next);
        return true;
    }

    /// <summary>Stops where it is. The next play starts from the beginning, unless a time is set.</summary>
    public void Stop()
    {
        queued.Clear();
        current?.Stop();
    }

    /// <summary>Puts a clip, or all of them, back to the beginning.</summary>
    public void Rewind(string? name = null)
    {
        foreach (var state in states)
        {
            if (name == null || state.Name == name)
                state.Rewind();
        }
    }

    /// <summary>Shows the pose of the present time now, also while nothing plays.</summary>
    public void Sample() => (current ?? Default)?.Sample();

    public void Sample(string name) => this[name]?.Sample();

    /// <summary>
    /// For skipping: fires all remaining events of the clip in order, applies the last pose and
    /// stops. Events fire even if an earlier one deactivates the object.
    /// </summary>
    public void Finish()
    {
        queued.Clear();
        current?.Finish();
    }

    protected internal override void OnEnable()
    {
        if (PlaysOnEnable)
            Play();
    }

    internal override void OnAnimate()
    {
        if (current is not { IsPlaying: true } playing)
            return;
        playing.Advance((double)Time.Delta * playing.Speed);
        if (!IsPlaying && current == playing && queued.TryDequeue(out var next))
            Start(next);
    }

    private bool Start(ClipState? state)
    {
        if (state == null)
            return false;
        if (current != state)
            current?.Stop();
        current = state;
        state.Play();
        return true;
    }
}
