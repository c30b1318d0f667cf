namespace Velorn.Engine.Animation;

/// <summary>
/// Animates its object with named states. Numbers, switches and triggers make it change its state, by the rules in
/// <see cref="AnimatorStates"/>. Disabled, it holds its pose; enabled again, it starts from the first state.
/// Unknown parameters and states are ignored.
/// </summary>
public sealed class Animator : Component
{
    private readonly Dictionary<string, float> numbers = [];
    private readonly Dictionary<string, bool> switches = [];
    private readonly HashSet<string> triggers = [];
    private AnimatorPose? pose;
    private ClipState[] clips = [];
    private int current = -1;

    /// <summary>A state was chosen while it was disabled; it starts with that one.</summary>
    private bool hasWish;

    /// <summary>The played part of the current state, in lengths of its clip.</summary>
    private float played;

    /// <summary>Shared by every animator of the kind.</summary>
    public AnimatorStates States { get; set; } = new();

    /// <summary>Multiplies the speed of every state.</summary>
    public float Speed { get; set; } = 1f;

    /// <summary>The current state's name; empty before the first one.</summary>
    public string State => current < 0 ? "" : States.States[current].Name;

    /// <summary>The length of the current state in seconds, 0 when it has no clip.</summary>
    public float Length => current < 0 ? 0f : clips[current].Length;

    /// <summary>The place in the current state, 0 to 1.</summary>
    public float NormalisedTime => current < 0 ? 0f : clips[current].NormalisedTime;

    public void SetSwitch(string name, bool value) => switches[name] = value;

    public void SetNumber(string name, float value) => numbers[name] = value;

    /// <summary>Stays set until a change of state uses it.</summary>
    public void SetTrigger(string name) => triggers.Add(name);

    public bool GetSwitch(string name) => switches.GetValueOrDefault(name);

    public float GetNumber(string name) => numbers.GetValueOrDefault(name);

    /// <summary>Shows a state at once, from a place between 0 and 1. False when there is no such state.</summary>
    public bool Play(string state, float normalisedTime = 0f)
    {
        var index = IndexOf(state);
        if (index < 0)
            return false;
        Enter(index, normalisedTime, blend: 0f);
        hasWish = !IsActiveAndEnabled;
        return true;
    }

    protected internal override void OnEnable()
    {
        if (!hasWish && States.States.Count > 0)
            Enter(0, 0f, blend: 0f);
        hasWish = false;
    }

    protected internal override void OnDisable() => triggers.Clear();

    internal override void OnAnimate()
    {
        if (current < 0)
            return;
        TakeWay();
        var step = Time.Delta * Speed * StateSpeed;
        var clip = clips[current];
        played += clip.Length > 0f ? MathF.Abs(step) / clip.Length : 1f;
        var blends = pose!.IsBlending;
        pose.Advance(Time.Delta);
        if (clip.IsPlaying)
            clip.Advance(step);
        else if (blends)
            clip.Sample();
    }

    private float StateSpeed
    {
        get
        {
            var state = States.States[current];
            return state.SpeedParameter == null ? state.Speed : state.Speed * numbers.GetValueOrDefault(state.SpeedParameter, 1f);
        }
    }

    private int IndexOf(string state)
    {
        for (var i = 0; i < States.States.Count; i++)
        {
            if (States.States[i].Name == state)
                return i;
        }
        return -1;
    }

    private void Enter(int state, float normalisedTime, float blend)
    {
        if (pose == null)
        {
            pose = new AnimatorPose(Object, States);
            clips = States.States.Select(one => one.Clip ?? new AnimationClip(one.Name))
                .Select(clip => new ClipState(clip, this, pose.For(clip))).ToArray();
        }
        if (current >= 0)
            clips[current].Stop();
        current = state;
        played = normalisedTime;
        pose.Blend(blend);
        clips[state].NormalisedTime = normalisedTime;
        clips[state].Play();
    }

    private void TakeWay()
    {
        foreach (var way in States.Ways)
        {
            var leads = way.From == null ? way.To != State : way.From == State;
            if (!leads || !Holds(way.Conditions))
                continue;
            var next = IndexOf(way.To);
            if (next < 0)
                continue;
            foreach (var condition in way.Conditions)
            {
                if (condition.Test == When.Kind.Triggered)
                    triggers.Remove(condition.Parameter);
            }
            Enter(next, 0f, way.Blend);
            return;
        }
    }

    private bool Holds(When[] conditions)
    {
        foreach (var condition in conditions)
        {
            var holds = condition.Test switch
            {
                When.Kind.On => GetSwitch(condition.Parameter),
                When.Kind.Off => !GetSwitch(condition.Parameter),
                When.Kind.Above => GetNumber(condition.Parameter) > condition.Limit,
                When.Kind.Below => GetNumber(condition.Parameter) < condition.Limit,
                When.Kind.Triggered => triggers.Contains(condition.Parameter),
                _ => played >= condition.Limit || !clips[current].IsPlaying,
            };
            if (!holds)
                return false;
        }
        return true;
    }
}
