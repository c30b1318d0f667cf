using System.Runtime.CompilerServices;

namespace Velorn.Engine.Audio;

/// <summary>
/// One playing clip. The game sets target values, which the mixer follows smoothly on its own thread, and the mixer reports
/// its position; neither waits for the other. After its end, a voice can be reused for another clip.
/// </summary>
internal sealed class Voice
{
    /// <summary>Blocks in which a voice fades in or out, about 10 ms.</summary>
    private const float FadeStep = 0.25f;

    /// <summary>How much of a change of volume happens within a block.</summary>
    private const float GainStep = 0.25f;

    private const float Inaudible = 1e-5f;
    private const double NoSeek = -1;

    private SoundStream? stream;

    // Written by the game.
    public float Left;
    public float Right;
    public float Pitch = 1f;
    public bool MixesToMono;
    private volatile bool loops;
    private volatile bool isPaused;
    private volatile bool isStopped;
    private volatile bool waitsForSamples;
    private double wantedPosition = NoSeek;

    // Written by the mixer.
    private volatile bool hasEnded;
    private double position;

    // Only used by the mixer.
    private AudioClip clip = null!;
    private int delayFrames;
    private float left;
    private float right;
    private float fade;
    private bool isHeard;

    /// <summary>For interpolation: the frame before the first one of a loop is its last one, except at the start.</summary>
    private bool hasComeRound;

    public AudioClip Clip => clip;

    /// <summary>The volume of this one play, beside that of its source.</summary>
    public float Volume { get; private set; }

    /// <summary>Not passed to the mixer yet. That happens at the end of the frame, when its volume is known.</summary>
    public bool IsNew { get; set; }

    public bool Loops { get => loops; set => loops = value; }

    public bool IsPaused { get => isPaused; set => isPaused = value; }

    /// <summary>Whether a clip that is still being read holds the voice up, or leaves a gap.</summary>
    public bool WaitsForSamples { set => waitsForSamples = value; }

    public bool IsAlive => !hasEnded && !isStopped;

    /// <summary>The mixer no longer uses it. A stopped voice still fades out.</summary>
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
        (fade, isHeard, hasComeRound, IsNew) = (start > 0 ? 0f : 1f, false, false, true);
        isPaused = isStopped = hasEnded = false;
    }

    /// <summary>Makes sure that samples get loaded.</summary>
    public void Read()
    {
        if (clip.IsStreamed)
            stream ??= new SoundStream(clip, (int)Position);
        else
            clip.Preload();
    }

    /// <summary>Nobody hears it for now, so it waits where it is. Each stream takes a megabyte, and a thread.</summary>
    public void Rest()
    {
        stream?.Close();
        stream = null;
    }

    public void Stop()
    {
        isStopped = true;
        stream?.Close();
    }

    /// <summary>Releases the clip, which may be large.</summary>
    public void Forget() => (clip, stream) = (null!, null);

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
            hasComeRound = false;
            if (!isHeard)
                fade = seek > 0 ? 0f : 1f;
            // Keep a newer request for the next block.
            Interlocked.CompareExchange(ref wantedPosition, NoSeek, seek);
            seek = NoSeek;
        }
        var falls = isStopped || isPaused || seek >= 0;
        if (falls && fade == 0f)
            return !isStopped || End();

        var step = clip.SampleRate / (double)SoundMixer.SampleRate * Math.Clamp(Pitch, 0f, 8f);
        var next = position + step * frames;
        // The smooth line through the samples needs one before and two behind.
        var first = (int)position - 1;
        Span<short> near = stackalloc short[((int)next + 4 - first) * clip.Channels];
        var goesRound = loops;
        var isThere = Fetch(first, near, goesRound);
        if (waitsForSamples && !isThere)
            return !isStopped || End();

        if (!isHeard)
        {
            // A loop has no beginning: it starts in the middle of a wave.
            fade = loops ? 0f : fade;
            (left, right, isHeard) = (Left, Right, true);
        }
        var nextFade = Math.Clamp(fade + (falls ? -FadeStep : FadeStep), 0f, 1f);
        var nextLeft = left + (Left - left) * GainStep;
        var nextRight = right + (Right - right) * GainStep;
        var from = new Vector2(left, right) * fade;
        var to = new Vector2(nextLeft, nextRight) * nextFade;
        (left, right, fade) = (nextLeft, nextRight, nextFade);

        if (isThere && (from.X + from.Y > Inaudible || to.X + to.Y > Inaudible))
            Render(block, near, first, goesRound ? int.MaxValue : clip.Frames, from, (to - from) / frames, step);
        if (next >= clip.Frames)
        {
            if (!loops || clip.Frames == 0)
                return End();
            next %= clip.Frames;
            hasComeRound = true;
        }
        Volatile.Write(ref position, next);
        return true;
    }

    private bool End()
    {
        stream?.Close();
        // From here on, it may be reused.
        hasEnded = true;
        return false;
    }

    /// <summary>
    /// Gets the samples from a frame on. Outside the clip a loop goes round, and anything else is silent. False when some have
    /// not been read yet.
    /// </summary>
    private bool Fetch(int first, Span<short> near, bool goesRound)
    {
        goesRound &= clip.Frames > 0;
        if (goesRound && (first >= 0 || hasComeRound))
            first = (first + clip.Frames) % clip.Frames;
        stream?.Follow(Math.Clamp(first, 0, clip.Frames - 1));
        while (!near.IsEmpty)
        {
            if (goesRound && first == clip.Frames)
                first = 0;
            var isInside = first >= 0 && first < clip.Frames;
            var border = first < 0 ? 0 : isInside ? clip.Frames : int.MaxValue;
            var part = near[..(Math.Min(near.Length / clip.Channels, border - first) * clip.Channels)];
            if (!isInside)
                part.Clear();
            else if (!(clip.IsStreamed ? stream?.TryCopy(first, part) ?? false : clip.TryCopy(first, part)))
                return false;
            near = near[part.Length..];
            first += part.Length / clip.Channels;
        }
        return true;
    }

    /// <param name="near">The samples from the first frame on.</param>
    /// <param name="end">The frame at which the sound is over.</param>
    // Compiled fully at once: what the first sounds of a run happen to be must not decide how quick it is.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Render(Span<float> block, ReadOnlySpan<short> near, int first, int end, Vector2 gain, Vector2 gainStep, double step)
    {
        var stereo = clip.Channels == 2;
        var at = position;
        for (var i = 0; i < block.Length; i += 2)
        {
            var frame = (int)at;
            if (frame >= end)
                return;
            var between = (float)(at - frame);
            float l, r;
            if (stereo)
            {
                var four = near.Slice((frame - first - 1) * 2, 8);
                l = Smooth(four[0], four[2], four[4], four[6], between);
                r = Smooth(four[1], four[3], four[5], four[7], between);
            }
            else
            {
                var four = near.Slice(frame - first - 1, 4);
                l = r = Smooth(four[0], four[1], four[2], four[3], between);
            }
            if (MixesToMono && stereo)
                l = r = (l + r) * 0.5f;
            block[i] += l * gain.X;
            block[i + 1] += r * gain.Y;
            gain += gainStep;
            at += step;
        }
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
