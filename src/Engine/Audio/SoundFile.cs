namespace Velorn.Engine.Audio;

/// <summary>A sound on disk: what its header tells, and a way to its samples.</summary>
internal abstract class SoundFile(int frames, int sampleRate, int channels)
{
    /// <summary>An hour is more than any of our sounds has.</summary>
    private const long LongestSeconds = 3600;

    public int Frames => frames;

    public int SampleRate => sampleRate;

    public int Channels => channels;

    /// <summary>Reads all of it, with the first one or two channels, and tells how many frames are there so far.</summary>
    public abstract void Read(short[] target, int targetChannels, Action<int> progress);

    public static SoundFile Open(string path)
    {
        using var file = File.OpenRead(path);
        Span<byte> mark = stackalloc byte[4];
        file.ReadExactly(mark);
        file.Position = 0;
        if (mark.SequenceEqual("OggS"u8))
            return OggFile.Open(path, file);
        if (mark.SequenceEqual("RIFF"u8))
            return WavFile.Open(path, file);
        throw new InvalidDataException("it is neither ogg nor wav");
    }

    protected static int Checked(long frames, int sampleRate, int channels)
    {
        if (channels is < 1 or > 8 || sampleRate is < 1000 or > 384000)
            throw new InvalidDataException($"it has {channels} channels at {sampleRate} Hz");
        if (frames < 0 || frames > LongestSeconds * sampleRate || frames * Math.Min(2, channels) > int.MaxValue / 2)
            throw new InvalidDataException("its length is wrong");
        return (int)frames;
    }
}
