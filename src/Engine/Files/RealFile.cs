using System.Formats.Tar;

namespace Velorn.Engine.Files;

/// <summary>
/// What stands at a path where the game keeps a file of its own. Players put links there, to keep a save elsewhere;
/// a device or a pipe would swallow it, and reading one might never end.
/// </summary>
public static class RealFile
{
    /// <summary>The file itself, after all links. It need not be there yet; anything else than a file is an error.</summary>
    public static string At(string path)
    {
        var link = new FileInfo(path);
        var real = link.LinkTarget == null ? path : link.ResolveLinkTarget(returnFinalTarget: true)!.FullName;
        if (Directory.Exists(real) || File.Exists(real) && !IsRegular(real))
            throw new IOException($"{Path.GetFileName(path)} is no regular file");
        return real;
    }

    private static bool IsRegular(string path)
    {
        // Devices and pipes have no length of their own.
        if (new FileInfo(path).Length > 0)
            return true;
        // An archive is the one place where the platform tells them from an empty file, without opening them.
        using var archive = new MemoryStream();
        using (var writer = new TarWriter(archive, leaveOpen: true))
            writer.WriteEntry(path, "it");
        archive.Position = 0;
        using var reader = new TarReader(archive);
        return reader.GetNextEntry()?.EntryType == TarEntryType.RegularFile;
    }
}
