using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Velorn.Engine.Files;

/// <summary>
/// Writes long lists of numbers one after the other, and a sum of them all at the end, by which damage is noticed.
/// </summary>
internal sealed class SealedWriter(Stream file) : IDisposable
{
    private readonly IncrementalHash sum = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);

    public void Write<T>(ReadOnlySpan<T> values) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(values);
        sum.AppendData(bytes);
        file.Write(bytes);
    }

    public void Seal() => file.Write(sum.GetHashAndReset());

    public void Dispose() => sum.Dispose();
}

/// <summary>Reads the lists in the same order. Whether they are what was written is only known at the end.</summary>
internal sealed class SealedReader(Stream file) : IDisposable
{
    private readonly IncrementalHash sum = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);

    public void Read<T>(Span<T> values) where T : unmanaged
    {
        var bytes = MemoryMarshal.AsBytes(values);
        file.ReadExactly(bytes);
        sum.AppendData(bytes);
    }

    /// <summary>Whether the seal comes next and fits everything before it.</summary>
    public bool IsWhole()
    {
        Span<byte> seal = stackalloc byte[SHA256.HashSizeInBytes];
        return file.ReadAtLeast(seal, seal.Length, throwOnEndOfStream: false) == seal.Length
            && sum.GetHashAndReset().AsSpan().SequenceEqual(seal) && file.ReadByte() < 0;
    }

    public void Dispose() => sum.Dispose();
}
