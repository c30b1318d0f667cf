using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Microsoft.Win32.SafeHandles;

namespace Velorn.Engine.Files;

/// <summary>
/// Writes long lists of numbers in sections, followed by an index with a checksum for each section. Sections can be
/// read in parallel.
/// </summary>
internal sealed class SealedWriter(Stream file) : IDisposable
{
    private readonly IncrementalHash sum = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
    private readonly List<SealedSection> sections = [];
    private long start, end;

    public void Write<T>(ReadOnlySpan<T> values) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(values);
        sum.AppendData(bytes);
        file.Write(bytes);
        end += bytes.Length;
    }

    public void EndSection()
    {
        sections.Add(new SealedSection(start, end - start, sum.GetHashAndReset()));
        start = end;
    }

    public void Seal()
    {
        foreach (var section in sections)
        {
            Write<long>([section.Start, section.Length]);
            Write<byte>(section.Sum);
        }
        var seal = sum.GetHashAndReset();
        file.Write(seal);
        file.Write(BitConverter.GetBytes(sections.Count));
    }

    public void Dispose() => sum.Dispose();
}

/// <summary>Reads the sections of such a file. Thread-safe.</summary>
internal sealed class SealedReader
{
    private const int EntrySize = 2 * sizeof(long) + SHA256.HashSizeInBytes;
    private const int SealSize = SHA256.HashSizeInBytes + sizeof(int);

    private readonly SafeFileHandle file;
    private readonly SealedSection[] sections;

    /// <exception cref="InvalidDataException">The file was cut off or damaged.</exception>
    public SealedReader(SafeFileHandle file)
    {
        this.file = file;
        var length = RandomAccess.GetLength(file);
        var seal = Read(length - SealSize, SealSize);
        var count = BitConverter.ToInt32(seal.AsSpan(SHA256.HashSizeInBytes));
        if (count < 0 || count > length / EntrySize)
            throw Damaged();
        var list = Read(length - SealSize - (long)count * EntrySize, count * EntrySize);
        if (!SHA256.HashData(list).AsSpan().SequenceEqual(seal.AsSpan(0, SHA256.HashSizeInBytes)))
            throw Damaged();
        sections = new SealedSection[count];
        for (var i = 0; i < count; i++)
        {
            var entry = list.AsSpan(i * EntrySize, EntrySize);
            sections[i] = new SealedSection(BitConverter.ToInt64(entry), BitConverter.ToInt64(entry[sizeof(long)..]), entry[(2 * sizeof(long))..].ToArray());
        }
    }

    public int Count => sections.Length;

    /// <summary>Passes a section to a reader. The checksum is verified afterwards.</summary>
    /// <exception cref="InvalidDataException">The content is damaged.</exception>
    public void Read(int index, Action<SealedContent> read)
    {
        using var content = new SealedContent(file, sections[index]);
        read(content);
        if (!content.IsWhole())
            throw Damaged();
    }

    private byte[] Read(long start, int length)
    {
        var bytes = new byte[length];
        return start >= 0 && RandomAccess.Read(file, bytes, start) == length ? bytes : throw Damaged();
    }

    private static InvalidDataException Damaged() => new("It is damaged");
}

/// <summary>
/// Reads a section's lists in the order in which they were written, directly into their targets, to save
/// memory.
/// </summary>
internal sealed class SealedContent(SafeFileHandle file, SealedSection section) : IDisposable
{
    private readonly IncrementalHash sum = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
    private long at = section.Start;

    /// <exception cref="InvalidDataException">The section is too short.</exception>
    public void Read<T>(Span<T> values) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(values);
        if (bytes.Length > section.Start + section.Length - at || RandomAccess.Read(file, bytes, at) != bytes.Length)
            throw new InvalidDataException("It ends too early");
        sum.AppendData(bytes);
        at += bytes.Length;
    }

    public bool IsWhole() => at == section.Start + section.Length && sum.GetHashAndReset().AsSpan().SequenceEqual(section.Sum);

    public void Dispose() => sum.Dispose();
}

internal sealed record SealedSection(long Start, long Length, byte[] Sum);
