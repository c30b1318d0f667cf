using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Velorn.Engine.Files;

/// <summary>
/// Reads and writes a table of texts as one BSON document that holds nothing but strings, in the table's
/// order. Keys come back in the order in which they were written.
/// </summary>
public static class StringDocument
{
    /// <summary>Longer files are not ours.</summary>
    public const int LargestLength = 64 * 1024 * 1024;

    private const byte StringElement = 0x02;
    private const int EmptyLength = 5;

    /// <summary>A marker and part of the document's hash, appended after the document, where older versions don't read.</summary>
    private static readonly byte[] seal = "SEAL"u8.ToArray();
    private const int HashLength = 8;

    private static readonly UTF8Encoding strict = new(false, throwOnInvalidBytes: true);

    public static byte[] Write(IEnumerable<KeyValuePair<string, string>> table)
    {
        var bytes = new MemoryStream();
        Span<byte> number = stackalloc byte[4];
        bytes.Write(number);
        foreach (var (key, value) in table)
        {
            if (key.Contains('\0'))
                throw new ArgumentException("A key cannot hold a zero character");
            bytes.WriteByte(StringElement);
            bytes.Write(Encoding.UTF8.GetBytes(key));
            bytes.WriteByte(0);
            var text = Encoding.UTF8.GetBytes(value);
            BinaryPrimitives.WriteInt32LittleEndian(number, text.Length + 1);
            bytes.Write(number);
            bytes.Write(text);
            bytes.WriteByte(0);
        }
        bytes.WriteByte(0);
        var document = bytes.ToArray();
        BinaryPrimitives.WriteInt32LittleEndian(document, document.Length);
        return document;
    }

    /// <summary>
    /// Reads the document at the start of the bytes; the rest is ignored. Anything invalid
    /// throws an <see cref="InvalidDataException"/>.
    /// </summary>
    public static OrderedDictionary<string, string> Read(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length < EmptyLength)
            throw Damaged("it is cut short");
        var length = BinaryPrimitives.ReadInt32LittleEndian(bytes);
        if (length < EmptyLength || length > bytes.Length || length > LargestLength)
            throw Damaged("its length is wrong");
        if (bytes[length - 1] != 0)
            throw Damaged("its end is missing");
        var rest = bytes[4..(length - 1)];
        var table = new OrderedDictionary<string, string>();
        while (!rest.IsEmpty)
        {
            if (rest[0] != StringElement)
                throw Damaged("it holds something else than texts");
            rest = rest[1..];
            var keyLength = rest.IndexOf((byte)0);
            if (keyLength < 0 || rest.Length < keyLength + 1 + 4)
                throw Damaged("a key is cut short");
            var key = Text(rest[..keyLength]);
            rest = rest[(keyLength + 1)..];
            var valueLength = BinaryPrimitives.ReadInt32LittleEndian(rest);
            rest = rest[4..];
            if (valueLength < 1 || valueLength > rest.Length || rest[valueLength - 1] != 0)
                throw Damaged("a text has a wrong length");
            table[key] = Text(rest[..(valueLength - 1)]);
            rest = rest[valueLength..];
        }
        return table;
    }

    /// <summary>Reads a file, with the same errors and those of the file system.</summary>
    public static OrderedDictionary<string, string> ReadFile(string path)
    {
        var file = RealFile.At(path);
        if (new FileInfo(file).Length > LargestLength)
            throw Damaged("it is too long");
        var bytes = File.ReadAllBytes(file);
        var table = Read(bytes);
        var length = BinaryPrimitives.ReadInt32LittleEndian(bytes);
        if (bytes.AsSpan(length) is { Length: >= 4 + HashLength } rest && rest.StartsWith(seal)
            && !rest.Slice(seal.Length, HashLength).SequenceEqual(HashOf(bytes.AsSpan(0, length))))
            throw Damaged("something in it has changed");
        return table;
    }

    /// <summary>Only for its owner's eyes, as what is kept so may be personal.</summary>
    /// <param name="isSealed">Appends a hash that detects any damage.</param>
    public static void WriteFile(string path, IEnumerable<KeyValuePair<string, string>> table, bool isSealed = false)
    {
        var document = Write(table);
        AtomicFile.Write(path, isSealed ? [.. document, .. seal, .. HashOf(document)] : document, isPrivate: true);
    }

    private static ReadOnlySpan<byte> HashOf(ReadOnlySpan<byte> document) => SHA256.HashData(document).AsSpan(0, HashLength);

    private static string Text(ReadOnlySpan<byte> bytes)
    {
        try
        {
            return strict.GetString(bytes);
        }
        catch (DecoderFallbackException)
        {
            throw Damaged("a text is not UTF-8");
        }
    }

    private static InvalidDataException Damaged(string why) => new($"Not a document of texts: {why}");
}
