namespace Velorn.Engine.Timing;

/// <summary>Game time, which follows <see cref="Scale"/>, and real time, which does not.</summary>
public sealed class Clock
{
    public const float FixedStep = 0.02f;

    /// <summary>Longer frames count as this long, so that a stall does not make the game jump.</summary>
    public const float LongestFrame = 0.1f;

    private double now;
    private double realNow;
    private double levelStart;
    private double owedSteps;
    private float frameDelta;

    /// <summary>0 stops physics, animations, delayed calls and game-time waits; frames go on.</summary>
    public float Scale { get; set; } = 1f;

    /// <summary>Game seconds of this frame, or of the step while a fixed step runs.</summary>
    public float Delta { get; private set; }

    public float RealDelta { get; private set; }

    public float Now => (float)now;

    public float RealNow => (float)realNow;

    public float SinceLevelLoad => (float)(now - levelStart);

    public long Frame { get; private set; }

    internal double PreciseNow => now;

    internal double PreciseRealNow => realNow;

    /// <summary>How far the current frame lies between the last fixed step and the next, 0 to 1.</summary>
    public float StepFraction => (float)Math.Clamp(owedSteps, 0, 1);

    internal void BeginFrame(float realFrameTime)
    {
        RealDelta = Math.Clamp(realFrameTime, 0f, LongestFrame);
        frameDelta = RealDelta * MathF.Max(0f, Scale);
        Delta = frameDelta;
        realNow += RealDelta;
        now += frameDelta;
        owedSteps += frameDelta / (double)FixedStep;
        Frame++;
    }

    internal bool TakeFixedStep()
    {
        // Tolerance for rounding, so that a frame of exactly one step runs that step.
        if (owedSteps < 1 - 1e-5)
        {
            Delta = frameDelta;
            return false;
        }
        owedSteps -= 1;
        Delta = FixedStep;
        return true;
    }

    internal void LevelLoaded() => levelStart = now;
}
