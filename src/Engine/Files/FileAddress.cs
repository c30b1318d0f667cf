namespace Velorn.Engine.Files;

/// <summary>The address of a file or folder. Names may hold anything that means something in an address, as in "100%41".</summary>
public static class FileAddress
{
    public static Uri Of(string path)
    {
        var parts = Path.GetFullPath(path).Split(Path.DirectorySeparatorChar).Select(Uri.EscapeDataString);
        // The colon after a drive's letter stays.
        return new Uri("file://" + (OperatingSystem.IsWindows() ? "/" : "") + string.Join('/', parts).Replace("%3A", ":"));
    }
}
