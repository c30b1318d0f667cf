namespace Velorn.Engine.Rendering;

/// <summary>
/// Caches baked light: one file for each state of a scene, named by its fingerprint and sealed with
/// a checksum. If anything is wrong with a file or the folder, the light is baked again.
/// </summary>
public sealed class KeptLight(string folder)
{
    private const string Ending = ".light";

    /// <summary>Beyond this number, the files that were not used for longest are deleted.</summary>
    private const int MostFiles = 40;

    /// <summary>Reads the light for a fingerprint. Returns false when there is none, or when it is damaged.</summary>
    /// <param name="read">Takes the content in, section by section: as a whole it is as large as the light itself.</param>
    internal bool TryRead(string fingerprint, Action<SealedReader> read)
    {
        var path = PathOf(fingerprint);
        try
        {
            if (!File.Exists(path))
                return false;
            using (var file = File.OpenHandle(path))
                read(new SealedReader(file));
            KeepLonger(path);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Warn($"The kept light of this scene cannot be used and is worked out anew: {error.Message}");
            return false;
        }
    }

    /// <param name="write">Writes the content, on another thread.</param>
    internal void Keep(string fingerprint, Action<SealedWriter> write, BackgroundWork background) => background.Run(() =>
    {
        AtomicFile.Write(PathOf(fingerprint), file =>
        {
            using var content = new SealedWriter(file);
            write(content);
            content.Seal();
        }, isSpare: true);
        // Also what was begun when the game was closed.
        foreach (var old in new DirectoryInfo(folder).GetFiles("*" + Ending + "*").OrderByDescending(file => file.LastWriteTimeUtc).Skip(MostFiles))
            old.Delete();
        return true;
    }, _ => { }, error => Log.Warn($"Light cannot be kept for the next time: {error.Message}"));

    private static void KeepLonger(string path)
    {
        try
        {
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // In a folder that nobody may change, nothing is deleted either.
        }
    }

    private string PathOf(string fingerprint) => Path.Combine(folder, fingerprint + Ending);
}
