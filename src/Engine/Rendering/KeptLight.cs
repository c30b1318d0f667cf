using System.Security.Cryptography;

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

    private const int LongestFile = 512 * 1024 * 1024;

    /// <summary>The content kept for a fingerprint; null when there is none, or it is damaged.</summary>
    internal ReadOnlyMemory<byte>? Find(string fingerprint)
    {
        var path = PathOf(fingerprint);
        try
        {
            var file = new FileInfo(path);
            if (!file.Exists || file.Length is < SHA256.HashSizeInBytes or > LongestFile)
                return null;
            var bytes = File.ReadAllBytes(path);
            var content = bytes.AsMemory(..^SHA256.HashSizeInBytes);
            if (!SHA256.HashData(content.Span).AsSpan().SequenceEqual(bytes.AsSpan(content.Length)))
            {
                Log.Warn("The kept light of this scene is damaged and will be worked out anew");
                return null;
            }
            file.LastWriteTimeUtc = DateTime.UtcNow;
            return content;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"Kept light cannot be read: {error.Message}");
            return null;
        }
    }

    /// <param name="write">Puts the content together, beside the game.</param>
    internal void Keep(string fingerprint, Action<MemoryStream> write, BackgroundWork background) => background.Run(() =>
    {
        var content = new MemoryStream();
        write(content);
        content.Write(SHA256.HashData(content.GetBuffer().AsSpan(0, (int)content.Length)));
        AtomicFile.Write(PathOf(fingerprint), content.GetBuffer().AsSpan(0, (int)content.Length));
        foreach (var old in new DirectoryInfo(folder).GetFiles("*" + Ending).OrderByDescending(file => file.LastWriteTimeUtc).Skip(MostFiles))
            old.Delete();
        return true;
    }, _ => { }, error => Log.Warn($"Light cannot be kept for the next time: {error.Message}"));

    private string PathOf(string fingerprint) => Path.Combine(folder, fingerprint + Ending);
}
