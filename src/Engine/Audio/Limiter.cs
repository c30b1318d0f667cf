namespace Velorn.Engine.Audio;

/// <summary>
/// Keeps the sum of all sounds from clipping. It looks one block ahead, turns down before a peak arrives and
/// slowly up again after it, so that nothing is cut off.
/// </summary>
internal sealed class Limiter(int blockLength)
{
    private const float Ceiling = 0.98f;

    /// <summary>Per block: about half a second from half volume back to full.</summary>
    private const float Recovery = 0.0025f;

    private readonly float[] waiting = new float[blockLength];
    private float waitingLimit = 1f;
    private float gain = 1f;

    /// <summary>Takes the next block and gives back the one before it.</summary>
    public void Process(ReadOnlySpan<float> next, Span<float> output)
    {
        var peak = 0f;
        foreach (var sample in next)
            peak = MathF.Max(peak, MathF.Abs(sample));
        var nextLimit = peak > Ceiling ? Ceiling / peak : 1f;

        // Both ends of the line stay under what this block needs, so all of it does.
        var end = MathF.Min(MathF.Min(waitingLimit, nextLimit), gain + Recovery);
        var frames = waiting.Length / 2;
        var step = (end - gain) / frames;
        for (var i = 0; i < frames; i++)
        {
            var factor = gain + step * i;
            output[i * 2] = waiting[i * 2] * factor;
            output[i * 2 + 1] = waiting[i * 2 + 1] * factor;
        }
        gain = end;
        waitingLimit = nextLimit;
        next.CopyTo(waiting);
    }
}
