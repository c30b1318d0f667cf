namespace Velorn.Engine.Animation;

/// <summary>How a change spreads over its time. "In" means a slow start, "Out" a slow end.</summary>
public enum Ease
{
    Linear,
    In,
    Out,
    InOut,
    CubicIn,
    CubicOut,
    BounceIn,
    BounceOut,
    ElasticIn,
    ElasticOut,
}

public static class Easing
{
    /// <summary>How much of the change is done after a fraction of its time. Elastic ones swing past 0 and 1.</summary>
    public static float Apply(this Ease ease, float time)
    {
        time = Math.Clamp(time, 0f, 1f);
        return ease switch
        {
            Ease.In => 1f - MathF.Cos(time * MathF.PI / 2f),
            Ease.Out => MathF.Sin(time * MathF.PI / 2f),
            Ease.InOut => 0.5f - 0.5f * MathF.Cos(time * MathF.PI),
            Ease.CubicIn => time * time * time,
            Ease.CubicOut => 1f - Cube(1f - time),
            Ease.BounceIn => 1f - Bounce(1f - time),
            Ease.BounceOut => Bounce(time),
            Ease.ElasticIn => 1f - Elastic(1f - time),
            Ease.ElasticOut => Elastic(time),
            _ => time,
        };
    }

    private static float Cube(float x) => x * x * x;

    /// <summary>A ball that falls and bounces three times, each time a quarter as high.</summary>
    private static float Bounce(float time)
    {
        const float fall = 1f / 2.75f;
        const float gravity = 7.5625f;
        if (time < fall)
            return gravity * time * time;
        var (middle, height) = time < 2f * fall ? (1.5f, 0.75f) : time < 2.5f * fall ? (2.25f, 0.9375f) : (2.625f, 0.984375f);
        var off = time - middle * fall;
        return gravity * off * off + height;
    }

    private static float Elastic(float time)
    {
        const float period = 0.3f;
        if (time is 0f or 1f)
            return time;
        return 1f + MathF.Pow(2f, -10f * time) * MathF.Sin((time - period / 4f) * MathF.Tau / period);
    }
}
