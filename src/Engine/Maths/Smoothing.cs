namespace Velorn.Engine.Maths;

/// <summary>Ways to bring a value towards a target over several frames.</summary>
public static class Smoothing
{
    public static float Lerp(float from, float to, float fraction) =>
        from + (to - from) * Math.Clamp(fraction, 0f, 1f);

    public static Vector3 Lerp(Vector3 from, Vector3 to, float fraction) =>
        Vector3.Lerp(from, to, Math.Clamp(fraction, 0f, 1f));

    public static Quaternion Slerp(Quaternion from, Quaternion to, float fraction) =>
        Quaternion.Slerp(from, to, Math.Clamp(fraction, 0f, 1f));

    /// <summary>0 before the first edge, 1 beyond the second, and a soft slope between them.</summary>
    public static float SmoothStep(float from, float to, float value)
    {
        var part = Math.Clamp((value - from) / (to - from), 0f, 1f);
        return part * part * (3 - 2 * part);
    }

    public static float MoveTowards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.Sign(to - from) * step;

    /// <summary>Moves a point towards another by at most the step, never past it.</summary>
    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
    {
        var way = to - from;
        var distance = way.Length();
        return distance <= step || distance == 0f ? to : from + way / distance * step;
    }

    /// <summary>
    /// A critically damped spring: reaches the target in about <paramref name="smoothTime"/> seconds without
    /// swinging past it. The caller keeps the velocity between frames.
    /// </summary>
    public static float Damp(float from, float to, ref float velocity, float smoothTime, float frameTime,
        float maxSpeed = float.PositiveInfinity)
    {
        if (frameTime <= 0f)
            return from;
        smoothTime = MathF.Max(0.0001f, smoothTime);
        var omega = 2f / smoothTime;
        var decay = Decay(omega * frameTime);
        var limit = maxSpeed * smoothTime;
        var change = Math.Clamp(from - to, -limit, limit);
        var reachable = from - change;
        var drive = (velocity + omega * change) * frameTime;
        velocity = (velocity - omega * drive) * decay;
        var result = reachable + (change + drive) * decay;
        if (to - from > 0f == result > to)
        {
            result = to;
            velocity = 0f;
        }
        return result;
    }

    public static float DampAngle(float from, float to, ref float velocity, float smoothTime, float frameTime,
        float maxSpeed = float.PositiveInfinity) =>
        Damp(from, from + Angles.Difference(from, to), ref velocity, smoothTime, frameTime, maxSpeed);

    public static Vector3 Damp(Vector3 from, Vector3 to, ref Vector3 velocity, float smoothTime, float frameTime,
        float maxSpeed = float.PositiveInfinity)
    {
        if (frameTime <= 0f)
            return from;
        smoothTime = MathF.Max(0.0001f, smoothTime);
        var omega = 2f / smoothTime;
        var decay = Decay(omega * frameTime);
        var change = from - to;
        var limit = maxSpeed * smoothTime;
        if (change.LengthSquared() > limit * limit)
            change = Vector3.Normalize(change) * limit;
        var reachable = from - change;
        var drive = (velocity + omega * change) * frameTime;
        velocity = (velocity - omega * drive) * decay;
        var result = reachable + (change + drive) * decay;
        if (Vector3.Dot(to - from, result - to) > 0f)
        {
            result = to;
            velocity = Vector3.Zero;
        }
        return result;
    }

    /// <summary>Close to exp(-x), and the same on every machine.</summary>
    private static float Decay(float x) => 1f / (1f + x + 0.48f * x * x + 0.235f * x * x * x);
}
