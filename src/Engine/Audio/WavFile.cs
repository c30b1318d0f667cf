/*
 * Finds the samples of an uncompressed WAV file and turns them into 16-bit values. Open walks the
 * chunks, takes the layout from the fmt chunk and stops at the data chunk, remembering only where
 * the samples start and how they are stored. Read later opens the path again, loads them in one go
 * and converts each with Sample.
 */
using System.Buffers.Binary;

namespace Velorn.Engine.Audio;

/// <summary>Uncompressed sounds of 8, 16, 24 or 32 bits, or of floats.</summary>
internal sealed class WavFile : SoundFile
{
    private const int Whole = 1;
    private const int Float = 3;
    private const int Extended = 0xFFFE;

    private readonly string path;
    private readonly long start;
    private readonly int format;
    private readonly int sampleBytes;

    private WavFile(string path, long start, int format, int sampleBytes, int frames, int sampleRate, int channels)
        : base(frames, sampleRate, channels) =>
        (this.path, this.start, this.format, this.sampleBytes) = (path, start, format, sampleBytes);

    public static WavFile Open(string path, Stream file)
    {
        var header = new byte[12];
        file.ReadExactly(header);
        var (format, channels, sampleRate, bits) = (0, 0, 0, 0);
        var chunk = new byte[8];
        while (file.ReadAtLeast(chunk, chunk.Length, throwOnEndOfStream: false) == chunk.Length)
        {
            long length = BinaryPrimitives.ReadUInt32LittleEndian(chunk.AsSpan(4));
            if (chunk.AsSpan(0, 4).SequenceEqual("data"u8))
            {
                // A data chunk that comes before the fmt chunk is refused here too, as format and
                // bits are still 0.
                if ((format, bits) is not ((Whole, 8 or 16 or 24 or 32) or (Float, 32)))
                    throw new InvalidDataException($"its samples have format {format} with {bits} bits");
                length = Math.Min(length, file.Length - file.Position);
                // Only whole frames count: 10 bytes of 16-bit stereo give 10 / (2 * 2) = 2. Max
                // prevents a division by zero when there are 0 channels.
                var frames = Checked(length / Math.Max(1, bits / 8 * channels), sampleRate, channels);
                return new WavFile(path, file.Position, format, bits / 8, frames, sampleRate, channels);
            }
            // Chunks are padded to even lengths: one of 5 bytes takes up 6. Reading the chunk
            // moves the position, so this comes first.
            var next = file.Position + length + length % 2;
            if (chunk.AsSpan(0, 4).SequenceEqual("fmt "u8) && length >= 16)
            {
                var about = new byte[Math.Min(length, 40)];
                file.ReadExactly(about);
                format = BinaryPrimitives.ReadUInt16LittleEndian(about);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(about.AsSpan(2));
                sampleRate = BinaryPrimitives.ReadInt32LittleEndian(about.AsSpan(4));
                bits = BinaryPrimitives.ReadUInt16LittleEndian(about.AsSpan(14));
                // Here the real format is in the first two bytes of the identifier at offset 24.
                if (format == Extended && about.Length >= 26)
                    format = BinaryPrimitives.ReadUInt16LittleEndian(about.AsSpan(24));
            }
            file.Position = next;
        }
        throw new InvalidDataException("it holds no samples");
    }

    public override void Read(short[] target, int targetChannels, Action<int> progress)
    {
        using var file = File.OpenRead(path);
        file.Position = start;
        var bytes = new byte[Frames * Channels * sampleBytes];
        file.ReadExactly(bytes);
        for (var i = 0; i < Frames; i++)
        {
            // Needs targetChannels <= Channels, or a frame would run into the next one. Further
            // channels of the file are skipped.
            for (var channel = 0; channel < targetChannels; channel++)
                target[i * targetChannels + channel] = Sample(bytes.AsSpan((i * Channels + channel) * sampleBytes));
        }
        progress(Frames);
    }

    /// <summary>
    /// Wider samples lose their low bytes, which come first. 8-bit ones are unsigned around 128: 0
    /// becomes -32768, and 255 becomes 32512.
    /// </summary>
    private short Sample(ReadOnlySpan<byte> bytes) => (format, sampleBytes) switch
    {
        (Float, _) => AudioClip.ToShort(BinaryPrimitives.ReadSingleLittleEndian(bytes)),
        (_, 1) => (short)((bytes[0] - 128) << 8),
        (_, 2) => BinaryPrimitives.ReadInt16LittleEndian(bytes),
        (_, 3) => BinaryPrimitives.ReadInt16LittleEndian(bytes[1..]),
        _ => BinaryPrimitives.ReadInt16LittleEndian(bytes[2..]),
    };
}
