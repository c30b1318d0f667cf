using System.Collections.Concurrent;

namespace Velorn.Engine.Audio;

/// <summary>
/// Mixes all voices into left and right samples, on whichever thread asks for them. It takes no lock that the
/// game could hold and allocates nothing.
/// </summary>
public sealed class SoundMixer
{
    public const int SampleRate = 48000;

    /// <summary>Samples in a block, left and right counted apart: 128 moments, 2.7 ms.</summary>
    private const int BlockLength = 256;

    private readonly ConcurrentQueue<Voice> started = new();
    private readonly List<Voice> voices = new(256);
    private readonly Limiter limiter = new(BlockLength);
    private readonly float[] sum = new float[BlockLength];
    private readonly float[] block = new float[BlockLength];
    private int used = BlockLength;
    private int isMixing;
    private long mixedFrames;

    internal SoundMixer() { }

    /// <summary>Grows as long as somebody fetches samples.</summary>
    internal long MixedFrames => Volatile.Read(ref mixedFrames);

    internal void Start(Voice voice) => started.Enqueue(voice);

    /// <summary>Fills the span with the next samples, left and right in turn.</summary>
    public void Mix(Span<float> output)
    {
        if (Interlocked.Exchange(ref isMixing, 1) != 0)
        {
            // Two ask at once only while a device comes or goes.
            output.Clear();
            return;
        }
        try
        {
            Volatile.Write(ref mixedFrames, mixedFrames + output.Length / 2);
            while (!output.IsEmpty)
            {
                if (used == BlockLength)
                    MixBlock();
                var count = Math.Min(output.Length, BlockLength - used);
                block.AsSpan(used, count).CopyTo(output);
                output = output[count..];
                used += count;
            }
        }
        finally
        {
            Volatile.Write(ref isMixing, 0);
        }
    }

    private void MixBlock()
    {
        while (started.TryDequeue(out var voice))
            voices.Add(voice);
        Array.Clear(sum);
        for (var i = voices.Count - 1; i >= 0; i--)
        {
            if (voices[i].AddTo(sum))
                continue;
            voices[i] = voices[^1];
            voices.RemoveAt(voices.Count - 1);
        }
        limiter.Process(sum, block);
        used = 0;
    }
}
