using System.Formats.Tar;

namespace Velorn.Engine.Files;

/// <summary>
/// Resolves links at the path of one of the game's files, as players may link a save to another place. Devices and pipes are
/// refused: they would lose the data, and reading them might never end.
/// </summary>
public static class RealFile
{
    /// <summary>The file after resolving all links. It may not exist yet; anything but a file is an error.</summary>
    public static string At(string path)
    {
        var link = new FileInfo(path);
        var real = link.LinkTarget == null ? path : link.ResolveLinkTarget(returnFinalTarget: true)!.FullName;
        if (Directory.Exists(real) || File.Exists(real) && !IsRegular(real))
            throw new IOException($"{Path.GetFileName(path)} is no regular file");
        return real;
    }

    /// <summary>Whether there is a file that can be read to its end.</summary>
    public static bool IsFile(string path)
    {
        try
        {
            return File.Exists(At(path));
        }
        catch (IOException)
        {
            return false;
        }
    }

    private static bool IsRegular(string path)
    {
        // Devices and pipes have a length of 0.
        if (new FileInfo(path).Length > 0)
            return true;
        // Creating an archive entry is the platform's only check that tells them from an empty file without opening them.
        using var archive = new MemoryStream();
        using (var writer = new TarWriter(archive, leaveOpen: true))
            writer.WriteEntry(path, "it");
        archive.Position = 0;
        using var reader = new TarReader(archive);
        return reader.GetNextEntry()?.EntryType == TarEntryType.RegularFile;
    }
}
