using NVorbis;

namespace Velorn.Engine.Audio;

/// <summary>Decodes a Vorbis file from its beginning to its end, a piece at a time.</summary>
internal sealed class OggReader : IDisposable
{
    private const int FramesAtOnce = 4096;

    private readonly VorbisReader reader;
    private readonly int targetChannels;
    private readonly float[] part;

    /// <param name="channels">As many as its header tells.</param>
    /// <param name="targetChannels">The first one or two of them are read.</param>
    public OggReader(string path, int channels, int targetChannels)
    {
        reader = new VorbisReader(path);
        if (reader.Channels != channels)
        {
            reader.Dispose();
            throw new InvalidDataException("its channels change");
        }
        this.targetChannels = targetChannels;
        part = new float[FramesAtOnce * channels];
    }

    /// <summary>Puts the next frames into the span, as many as are at hand, and tells how many. 0 at the end.</summary>
    public int Read(Span<short> target)
    {
        var channels = reader.Channels;
        var frames = Math.Min(target.Length / targetChannels, FramesAtOnce);
        var count = reader.ReadSamples(part, 0, frames * channels) / channels;
        for (var i = 0; i < count; i++)
        {
            for (var channel = 0; channel < targetChannels; channel++)
                target[i * targetChannels + channel] = AudioClip.ToShort(part[i * channels + channel]);
        }
        return count;
    }

    /// <summary>Goes back to the beginning. To other places the decoder does not always find its way.</summary>
    public void Restart() => reader.SeekTo(0);

    public void Dispose() => reader.Dispose();
}
