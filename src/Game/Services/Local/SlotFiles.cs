using System.Globalization;
using System.Security.Cryptography;

namespace Velorn.Game.Services.Local;

/// <summary>
/// The save slots on this computer, one file each: description, content, and a checksum of both.
/// The file's date tells which slot was used last.
/// </summary>
internal sealed class SlotFiles(string folder)
{
    private const string Extension = ".slot", Damaged = ".damaged";
    private const int LongestName = 40, LongestLine = 120;

    /// <summary>All readable slots.</summary>
    /// <param name="setAside">The names of files that hold no slot. They get another name, and are never asked for again.</param>
    public IReadOnlyList<SavedGameSlot> List(out IReadOnlyList<string> setAside)
    {
        var (slots, damaged) = (new List<SavedGameSlot>(), new List<string>());
        foreach (var path in Directory.Exists(folder) ? Directory.GetFiles(folder, "*" + Extension) : [])
        {
            try
            {
                slots.Add(ReadFile(path).Slot);
            }
            catch (InvalidDataException error)
            {
                Log.Warn($"{Path.GetFileName(path)} is set aside: {error.Message}");
                damaged.Add(OutsideText.Clean(Path.GetFileName(path), LongestName));
                File.Move(path, path + Damaged, overwrite: true);
            }
            catch (Exception error) when (SaveFiles.IsExpected(error))
            {
                Log.Warn($"{Path.GetFileName(path)} cannot be read: {error.Message}");
            }
        }
        setAside = damaged;
        return slots;
    }

    /// <summary>Opens a slot and marks it as the one used last. Creates it, without content, if it does not exist.</summary>
    public SavedGameSlot Open(string name, Func<string> newPlayer)
    {
        var path = PathOf(name);
        if (!File.Exists(path))
            return Write(new SavedGameSlot(name) { PlayerName = newPlayer() }, []);
        File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
        return ReadFile(path).Slot;
    }

    public byte[] Read(string name) => ReadFile(PathOf(name)).Data;

    public SavedGameSlot Write(SavedGameSlot slot, byte[] data)
    {
        var head = StringDocument.Write(
        [
            new("Player", slot.PlayerName),
            new("Description", slot.Description),
            new("Seconds", slot.TotalPlayTime.TotalSeconds.ToString(CultureInfo.InvariantCulture)),
        ]);
        byte[] content = [.. head, .. data];
        AtomicFile.Write(PathOf(slot.FileName), [.. content, .. SHA256.HashData(content)], isPrivate: true);
        return slot with { LastModified = DateTime.UtcNow };
    }

    public void Delete(string name) => File.Delete(PathOf(name));

    private static (SavedGameSlot Slot, byte[] Data) ReadFile(string path)
    {
        if (!RealFile.IsFile(path))
            throw new InvalidDataException("It is no file");
        if (new FileInfo(path).Length > StringDocument.LargestLength)
            throw new InvalidDataException("It is too long");
        var bytes = File.ReadAllBytes(path);
        var end = bytes.Length - SHA256.HashSizeInBytes;
        if (end < sizeof(int) || !SHA256.HashData(bytes.AsSpan(0, end)).AsSpan().SequenceEqual(bytes.AsSpan(end)))
            throw new InvalidDataException("It is damaged");
        var head = StringDocument.Read(bytes.AsSpan(0, end));
        if (!head.ContainsKey("Player") || !head.ContainsKey("Description") || !head.ContainsKey("Seconds"))
            throw new InvalidDataException("It is something else");
        var description = string.Join('\n', head["Description"].Split('\n').Take(2).Select(line => OutsideText.Clean(line, LongestLine)));
        var slot = new SavedGameSlot(Path.GetFileNameWithoutExtension(path), description, TimeSpan.FromSeconds(Math.Clamp(ValueText.ToFloat(head["Seconds"]), 0, int.MaxValue)))
        {
            PlayerName = OutsideText.Clean(head["Player"], LongestName),
            LastModified = File.GetLastWriteTimeUtc(path),
        };
        return (slot, bytes[BitConverter.ToInt32(bytes)..end]);
    }

    private string PathOf(string name) => DataFolder.IsPlainName(name)
        ? Path.Combine(folder, name + Extension)
        : throw new InvalidDataException("Not a slot's name");
}
