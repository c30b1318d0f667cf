namespace Velorn.Engine.Rendering;

/// <summary>
/// Light that was worked out in earlier runs: a file for each state of a scene, named by its fingerprint and sealed with
/// a sum of its content. Whatever is wrong with a file, or with the whole folder, light is then worked out anew.
/// </summary>
public sealed class KeptLight(string folder)
{
    private const string Ending = ".light";

    /// <summary>Files beyond this number go, those first that were not used for longest.</summary>
    private const int MostFiles = 40;

    /// <summary>Reads what is kept for a fingerprint. False when there is nothing, or it is damaged.</summary>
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
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Warn($"The kept light of this scene cannot be used and is worked out anew: {error.Message}");
            return false;
        }
    }

    /// <param name="write">Puts the content together, beside the game.</param>
    internal void Keep(string fingerprint, Action<SealedWriter> write, BackgroundWork background) => background.Run(() =>
    {
        AtomicFile.Write(PathOf(fingerprint), file =>
        {
            using var content = new SealedWriter(file);
            write(content);
            content.Seal();
        });
        foreach (var old in new DirectoryInfo(folder).GetFiles("*" + Ending).OrderByDescending(file => file.LastWriteTimeUtc).Skip(MostFiles))
            old.Delete();
        return true;
    }, _ => { }, error => Log.Warn($"Light cannot be kept for the next time: {error.Message}"));

    private string PathOf(string fingerprint) => Path.Combine(folder, fingerprint + Ending);
}
