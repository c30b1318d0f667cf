namespace Velorn.Engine.Animation;

/// <summary>What must hold for an animator to change its state.</summary>
public readonly record struct When
{
    internal enum Kind { On, Off, Above, Below, Triggered, Played }

    internal readonly Kind Test;
    internal readonly string Parameter;
    internal readonly float Limit;

    private When(Kind test, string parameter, float limit = 0f) => (Test, Parameter, Limit) = (test, parameter, limit);

    public static When On(string switched) => new(Kind.On, switched);
    public static When Off(string switched) => new(Kind.Off, switched);
    public static When Above(string number, float limit) => new(Kind.Above, number, limit);
    public static When Below(string number, float limit) => new(Kind.Below, number, limit);

    /// <summary>Uses the trigger up when the change happens.</summary>
    public static When Triggered(string trigger) => new(Kind.Triggered, trigger);

    /// <summary>A fraction of the state's clip has been played, 1 for all of it.</summary>
    public static When Played(float fraction = 1f) => new(Kind.Played, "", fraction);
}

/// <summary>
/// The states of an animator and the ways between them. Shared by all animators that use it; the first state
/// added is the one they start in.
/// </summary>
[Shared]
public sealed class AnimatorStates
{
    internal sealed record State(string Name, AnimationClip? Clip, float Speed, string? SpeedParameter);

    internal sealed record Way(string? From, string To, float Blend, When[] Conditions);

    internal readonly List<State> States = [];
    internal readonly List<Way> Ways = [];

    /// <summary>
    /// Adds a state. A state without a clip shows the object as it was built. The speed can follow a number
    /// that the animator is told, also below 0.
    /// </summary>
    public AnimatorStates Add(string name, AnimationClip? clip = null, float speed = 1f, string? speedParameter = null)
    {
        States.Add(new State(name, clip, speed, speedParameter));
        return this;
    }

    /// <summary>A change that happens once all conditions hold. Ways added first are tried first.</summary>
    public AnimatorStates Change(string from, string to, float blendSeconds, params When[] conditions)
    {
        Ways.Add(new Way(from, to, blendSeconds, conditions));
        return this;
    }

    /// <summary>The same from every other state.</summary>
    public AnimatorStates ChangeFromAny(string to, float blendSeconds, params When[] conditions)
    {
        Ways.Add(new Way(null, to, blendSeconds, conditions));
        return this;
    }
}
