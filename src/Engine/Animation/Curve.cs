namespace Velorn.Engine.Animation;

/// <summary>A point of a curve, with its slope before and after it. An infinite slope holds the value until the next key.</summary>
public readonly record struct CurveKey(float Time, float Value, float SlopeIn = 0f, float SlopeOut = 0f);

/// <summary>
/// A value over time, smooth between its keys. Outside them it keeps the value of the nearest one, or starts
/// over when it <see cref="Repeats"/>.
/// </summary>
[Shared]
public sealed class Curve
{
    private readonly CurveKey[] keys;

    public Curve(params ReadOnlySpan<CurveKey> keys)
    {
        this.keys = keys.ToArray();
        Array.Sort(this.keys, static (a, b) => a.Time.CompareTo(b.Time));
    }

    public bool Repeats { get; init; }

    /// <summary>The time of the last key.</summary>
    public float End => keys.Length == 0 ? 0f : keys[^1].Time;

    /// <summary>Straight lines from key to key.</summary>
    public static Curve Linear(params ReadOnlySpan<(float Time, float Value)> points) => Through(points, static (before, after) =>
        (before, after));

    /// <summary>Smooth at the first and last point, without overshooting in between.</summary>
    public static Curve Eased(params ReadOnlySpan<(float Time, float Value)> points) => Through(points, static (before, after) =>
    {
        var slope = before * after <= 0f ? 0f : 2f * before * after / (before + after);
        return (slope, slope);
    });

    /// <summary>Keeps each value until the next point.</summary>
    public static Curve Stepped(params ReadOnlySpan<(float Time, float Value)> points) => Through(points, static (_, _) =>
        (float.PositiveInfinity, float.PositiveInfinity));

    public float At(float time)
    {
        if (keys.Length == 0)
            return 0f;
        if (Repeats && End > keys[0].Time)
            time = Wrap(time, keys[0].Time, End);
        if (!(time > keys[0].Time))
            return keys[0].Value;
        if (time >= End)
            return keys[^1].Value;
        var next = 1;
        while (keys[next].Time <= time)
            next++;
        return Between(keys[next - 1], keys[next], time);
    }

    private static Curve Through(ReadOnlySpan<(float Time, float Value)> points, Func<float, float, (float In, float Out)> slopes)
    {
        var keys = new CurveKey[points.Length];
        for (var i = 0; i < keys.Length; i++)
        {
            var before = i == 0 ? 0f : Slope(points[i - 1], points[i]);
            var after = i == keys.Length - 1 ? 0f : Slope(points[i], points[i + 1]);
            var (slopeIn, slopeOut) = slopes(before, after);
            keys[i] = new CurveKey(points[i].Time, points[i].Value, slopeIn, slopeOut);
        }
        return new Curve(keys);
    }

    private static float Slope((float Time, float Value) from, (float Time, float Value) to) =>
        to.Time > from.Time ? (to.Value - from.Value) / (to.Time - from.Time) : 0f;

    private static float Wrap(float time, float start, float end)
    {
        var into = (time - start) % (end - start);
        return start + (into < 0f ? into + (end - start) : into);
    }

    private static float Between(in CurveKey from, in CurveKey to, float time)
    {
        if (!float.IsFinite(from.SlopeOut) || !float.IsFinite(to.SlopeIn))
            return from.Value;
        var span = to.Time - from.Time;
        var t = (time - from.Time) / span;
        var t2 = t * t;
        var t3 = t2 * t;
        return (2f * t3 - 3f * t2 + 1f) * from.Value + (t3 - 2f * t2 + t) * span * from.SlopeOut
            + (3f * t2 - 2f * t3) * to.Value + (t3 - t2) * span * to.SlopeIn;
    }
}
