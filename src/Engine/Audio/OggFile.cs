using System.Buffers.Binary;

namespace Velorn.Engine.Audio;

/// <summary>
/// Vorbis music and voices. The length stands in the last page, so that hundreds of spoken lines can be looked
/// at without decoding one.
/// </summary>
internal sealed class OggFile : SoundFile
{
    private const int LongestPage = 65307;

    private readonly string path;

    private OggFile(string path, int frames, int sampleRate, int channels) : base(frames, sampleRate, channels) =>
        this.path = path;

    public static OggFile Open(string path, Stream file)
    {
        // The first page holds one packet: its type, the mark, a version, the channels and the sample rate.
        Span<byte> start = stackalloc byte[64];
        file.ReadExactly(start);
        var packet = start[(27 + start[26])..];
        if (!packet[..7].SequenceEqual("\u0001vorbis"u8))
            throw new InvalidDataException("it is no vorbis sound");
        int channels = packet[11];
        var sampleRate = BinaryPrimitives.ReadInt32LittleEndian(packet[12..]);
        return new OggFile(path, Checked(LastPosition(file), sampleRate, channels), sampleRate, channels);
    }

    public override void Read(short[] target, int targetChannels, Action<int> progress)
    {
        using var reader = OpenReader(targetChannels);
        var done = 0;
        int count;
        while (done < Frames && (count = reader.Read(target.AsSpan(done * targetChannels))) > 0)
            progress(done += count);
    }

    /// <summary>Reads it a piece at a time, with the first one or two channels.</summary>
    public OggReader OpenReader(int targetChannels) => new OggReader(path, Channels, targetChannels);

    private static long LastPosition(Stream file)
    {
        var tail = new byte[Math.Min(file.Length, LongestPage + 27)];
        file.Position = file.Length - tail.Length;
        file.ReadExactly(tail);
        var page = tail.AsSpan().LastIndexOf("OggS"u8);
        if (page < 0 || page + 14 > tail.Length)
            throw new InvalidDataException("its end is missing");
        return BinaryPrimitives.ReadInt64LittleEndian(tail.AsSpan(page + 6));
    }
}
