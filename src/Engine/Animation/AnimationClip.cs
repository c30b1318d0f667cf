namespace Velorn.Engine.Animation;

/// <summary>Calls a method, by name, on the components of the animated object when the clip passes its time.</summary>
public sealed record AnimationEvent(float Time, string Method, bool HasArgument = false, object? Argument = null);

/// <summary>
/// An authored animation: how things on and below an object change over time, and what is called on the way.
/// Paths are relative to the animated object; the empty path is the object itself. Clips are shared by all
/// that play them.
/// </summary>
[Shared]
public sealed class AnimationClip(string name, float length = 0f, bool loops = false)
{
    private readonly List<AnimationTrack> tracks = [];
    private readonly List<AnimationEvent> events = [];

    public string Name => name;

    public bool Loops => loops;

    /// <summary>Seconds: as given, or up to the last key or event when that is later.</summary>
    public float Length { get; private set; } = length;

    /// <summary>In the order of time; events of the same time keep the order in which they were added.</summary>
    public IReadOnlyList<AnimationEvent> Events => events;

    internal IReadOnlyList<AnimationTrack> Tracks => tracks;

    /// <summary>Local positions, with a gentle start and end.</summary>
    public AnimationClip Move(string path, params ReadOnlySpan<(float Time, Vector3 Position)> keys) =>
        Move(path, Curves(Curve.Eased, keys));

    public AnimationClip Move(string path, Curve[] xyz) => Add(new PositionTarget(path), xyz);

    /// <summary>Local Euler angles in degrees, each turned on its own: 0 to 720 is two full turns.</summary>
    public AnimationClip Turn(string path, params ReadOnlySpan<(float Time, Vector3 Degrees)> keys) =>
        Turn(path, Curves(Curve.Eased, keys));

    public AnimationClip Turn(string path, Curve[] xyz) => Add(new RotationTarget(path), xyz);

    public AnimationClip Scale(string path, params ReadOnlySpan<(float Time, Vector3 Scale)> keys) =>
        Scale(path, Curves(Curve.Eased, keys));

    public AnimationClip Scale(string path, Curve[] xyz) => Add(new ScaleTarget(path), xyz);

    /// <summary>Switches an object on and off.</summary>
    public AnimationClip Show(string path, params ReadOnlySpan<(float Time, bool Active)> keys)
    {
        var points = new (float, float)[keys.Length];
        for (var i = 0; i < points.Length; i++)
            points[i] = (keys[i].Time, keys[i].Active ? 1f : 0f);
        return Add(new ActivityTarget(path), [Curve.Stepped(points)]);
    }

    /// <summary>A property of a component, given with nameof: a number, a switch, a vector or a colour.</summary>
    public AnimationClip Set<T>(string path, string property, params ReadOnlySpan<(float Time, float Value)> keys)
        where T : Component => Set<T>(path, property, Curve.Eased(keys));

    /// <summary>The same with a curve for each part of the value, in the order x, y, z, w or red, green, blue, alpha.</summary>
    public AnimationClip Set<T>(string path, string property, params Curve[] curves) where T : Component =>
        Add(new PropertyTarget(path, PropertyAccess.Of(typeof(T), property)), curves);

    public AnimationClip Call(float time, string method) => Add(new AnimationEvent(time, method));

    public AnimationClip Call(float time, string method, int argument) =>
        Add(new AnimationEvent(time, method, true, argument));

    public AnimationClip Call(float time, string method, float argument) =>
        Add(new AnimationEvent(time, method, true, argument));

    public AnimationClip Call(float time, string method, string argument) =>
        Add(new AnimationEvent(time, method, true, argument));

    /// <summary>One curve for each of x, y and z, made the same way ("Curve.Linear").</summary>
    public static Curve[] Curves(CurveMaker make, params ReadOnlySpan<(float Time, Vector3 Value)> keys)
    {
        var curves = new Curve[3];
        var points = new (float, float)[keys.Length];
        for (var axis = 0; axis < 3; axis++)
        {
            for (var i = 0; i < points.Length; i++)
                points[i] = (keys[i].Time, keys[i].Value[axis]);
            curves[axis] = make(points);
        }
        return curves;
    }

    public delegate Curve CurveMaker(ReadOnlySpan<(float Time, float Value)> points);

    private AnimationClip Add(TrackTarget target, Curve[] curves)
    {
        tracks.Add(new AnimationTrack(target, curves));
        foreach (var curve in curves)
            Length = MathF.Max(Length, curve.End);
        return this;
    }

    private AnimationClip Add(AnimationEvent added)
    {
        var at = events.Count;
        while (at > 0 && events[at - 1].Time > added.Time)
            at--;
        events.Insert(at, added);
        Length = MathF.Max(Length, added.Time);
        return this;
    }
}
