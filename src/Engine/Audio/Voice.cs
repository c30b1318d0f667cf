using System.Runtime.CompilerServices;

namespace Velorn.Engine.Audio;

/// <summary>
/// One sounding clip. The game sets what it wants, the mixer, on its own thread, follows smoothly and tells
/// how far it is; neither ever waits for the other. Once it has ended it can begin anew with another clip.
/// </summary>
internal sealed class Voice
{
    /// <summary>Blocks in which a voice fades in or out, about 10 ms.</summary>
    private const float FadeStep = 0.25f;

    /// <summary>How much of a change of volume happens within a block.</summary>
    private const float GainStep = 0.25f;

    private const float Inaudible = 1e-5f;
    private const double NoSeek = -1;

    // What the game wants.
    public float Left;
    public float Right;
    public float Pitch = 1f;
    public bool MixesToMono;
    private volatile bool loops;
    private volatile bool isPaused;
    private volatile bool isStopped;
    private volatile bool waitsForSamples;
    private double wantedPosition = NoSeek;

    // What the mixer tells.
    private volatile bool hasEnded;
    private double position;

    // The mixer's own.
    private AudioClip clip = null!;
    private int delayFrames;
    private float left;
    private float right;
    private float fade;
    private bool isHeard;

    public AudioClip Clip => clip;

    /// <summary>The volume of this one play, beside that of its source.</summary>
    public float Volume { get; private set; }

    /// <summary>Not yet given to the mixer: that happens at the end of the frame, when its volume is known.</summary>
    public bool IsNew { get; set; }

    public bool Loops { get => loops; set => loops = value; }

    public bool IsPaused { get => isPaused; set => isPaused = value; }

    /// <summary>Whether a clip that is still being read holds the voice up, or leaves a gap.</summary>
    public bool WaitsForSamples { set => waitsForSamples = value; }

    public bool IsAlive => !hasEnded && !isStopped;

    /// <summary>Whether the mixer is done with it too, or never had it. A stopped voice still fades out.</summary>
    public bool IsFree => hasEnded || IsNew;

    /// <summary>In frames of the clip.</summary>
    public double Position
    {
        get => Volatile.Read(ref wantedPosition) is var wanted and >= 0 ? wanted : Volatile.Read(ref position);
        set => Volatile.Write(ref wantedPosition, Math.Max(0, value));
    }

    /// <param name="start">In frames of the clip.</param>
    public void Begin(AudioClip next, float volume, int delay, double start)
    {
        (clip, Volume, delayFrames, position, wantedPosition) = (next, volume, delay, start, NoSeek);
        (fade, isHeard, IsNew) = (start > 0 ? 0f : 1f, false, true);
        isPaused = isStopped = hasEnded = false;
    }

    public void Stop() => isStopped = true;

    /// <summary>Lets go of the clip, which may be large.</summary>
    public void Forget() => clip = null!;

    /// <summary>Adds the next block of left and right samples. False when the voice is done.</summary>
    public bool AddTo(Span<float> block)
    {
        var frames = block.Length / 2;
        if (!isHeard && isStopped)
            return End();
        if (isPaused && !isHeard)
            return true;
        if (delayFrames > 0)
        {
            delayFrames -= frames;
            return true;
        }

        var seek = Volatile.Read(ref wantedPosition);
        if (seek >= 0 && (fade == 0f || !isHeard))
        {
            position = seek;
            if (!isHeard)
                fade = seek > 0 ? 0f : 1f;
            // A newer wish stays for the next block.
            Interlocked.CompareExchange(ref wantedPosition, NoSeek, seek);
            seek = NoSeek;
        }
        var falls = isStopped || isPaused || seek >= 0;
        if (falls && fade == 0f)
            return !isStopped || End();

        var step = clip.SampleRate / (double)SoundMixer.SampleRate * Math.Clamp(Pitch, 0f, 8f);
        var ready = clip.ReadyFrames;
        if (waitsForSamples && ready < clip.Frames && position + step * frames + 2 >= ready)
            return true;

        if (!isHeard)
            (left, right, isHeard) = (Left, Right, true);
        var nextFade = Math.Clamp(fade + (falls ? -FadeStep : FadeStep), 0f, 1f);
        var nextLeft = left + (Left - left) * GainStep;
        var nextRight = right + (Right - right) * GainStep;
        var from = new Vector2(left, right) * fade;
        var to = new Vector2(nextLeft, nextRight) * nextFade;
        (left, right, fade) = (nextLeft, nextRight, nextFade);

        var next = position + step * frames;
        if (ready == clip.Frames && (from.X + from.Y > Inaudible || to.X + to.Y > Inaudible))
            Render(block, from, (to - from) / frames, step);
        else if (ready > next + 2)
            Render(block, from, (to - from) / frames, step);
        if (next >= clip.Frames)
        {
            if (!loops || clip.Frames == 0)
                return End();
            next %= clip.Frames;
        }
        Volatile.Write(ref position, next);
        return true;
    }

    private bool End()
    {
        hasEnded = true;
        return false;
    }

    // Compiled fully at once: what the first sounds of a run happen to be must not decide how quick it is.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Render(Span<float> block, Vector2 gain, Vector2 gainStep, double step)
    {
        var samples = clip.Samples;
        var stereo = clip.Channels == 2;
        var at = position;
        for (var i = 0; i < block.Length; i += 2)
        {
            var index = (int)at;
            var between = (float)(at - index);
            float l, r;
            if (index < 1 || index + 2 >= clip.Frames)
            {
                if (index >= clip.Frames)
                {
                    if (!loops)
                        return;
                    at %= clip.Frames;
                    index = (int)at;
                }
                l = Smooth(Sample(index - 1, 0), Sample(index, 0), Sample(index + 1, 0), Sample(index + 2, 0), between);
                r = stereo
                    ? Smooth(Sample(index - 1, 1), Sample(index, 1), Sample(index + 1, 1), Sample(index + 2, 1), between)
                    : l;
            }
            else if (stereo)
            {
                var near = samples.AsSpan(index * 2 - 2, 8);
                l = Smooth(near[0], near[2], near[4], near[6], between);
                r = Smooth(near[1], near[3], near[5], near[7], between);
            }
            else
            {
                var near = samples.AsSpan(index - 1, 4);
                l = r = Smooth(near[0], near[1], near[2], near[3], between);
            }
            if (MixesToMono && stereo)
                l = r = (l + r) * 0.5f;
            block[i] += l * gain.X;
            block[i + 1] += r * gain.Y;
            gain += gainStep;
            at += step;
        }
    }

    /// <summary>A sample near the ends: a loop goes round, anything else is silent outside.</summary>
    private float Sample(int frame, int channel)
    {
        if (frame < 0 || frame >= clip.Frames)
        {
            if (!loops)
                return 0f;
            frame = (frame % clip.Frames + clip.Frames) % clip.Frames;
        }
        return clip.Samples[frame * clip.Channels + channel];
    }

    /// <summary>A smooth line through four neighbours, between the middle two; from whole numbers to -1 to 1.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static float Smooth(float before, float a, float b, float after, float t)
    {
        const float scale = 1f / short.MaxValue;
        var slopeA = (b - before) * 0.5f;
        var slopeB = (after - a) * 0.5f;
        var change = a - b;
        return (((slopeA + slopeB + 2f * change) * t - (3f * change + 2f * slopeA + slopeB)) * t + slopeA) * t * scale + a * scale;
    }
}
