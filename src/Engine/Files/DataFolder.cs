namespace Velorn.Engine.Files;

/// <summary>The folder for saved data. Can be set with VELORN_DATA.</summary>
public static class DataFolder
{
    private const int LongestName = 120;

    /// <summary>Characters that are forbidden on any system.</summary>
    private const string Forbidden = "/\\:*?\"<>|";

    private static readonly string[] devices = ["CON", "PRN", "AUX", "NUL", "COM", "LPT"];

    /// <summary>Looked up each time, and created if it is missing.</summary>
    public static string Path
    {
        get
        {
            var named = Environment.GetEnvironmentVariable("VELORN_DATA");
            var folder = string.IsNullOrWhiteSpace(named)
                ? System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData,
                    Environment.SpecialFolderOption.DoNotVerify), "Velorn")
                : System.IO.Path.GetFullPath(named);
            try
            {
                if (OperatingSystem.IsWindows())
                    Directory.CreateDirectory(folder);
                else
                    Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Error($"The data folder cannot be made: {error.Message}");
            }
            return folder;
        }
    }

    /// <summary>
    /// The path of a file directly in the folder. Null if the name is not a plain file name: names may
    /// come from downloads and must not lead out of the folder.
    /// </summary>
    public static string? PathOf(string fileName) =>
        IsPlainName(fileName) ? System.IO.Path.Combine(Path, fileName) : null;

    public static bool IsPlainName(string name)
    {
        if (name.Length is 0 or > LongestName || name[0] == ' ' || name[^1] is ' ' or '.')
            return false;
        foreach (var character in name)
        {
            if (char.IsControl(character) || Forbidden.Contains(character))
                return false;
        }
        var stem = name.AsSpan(0, name.IndexOf('.') is var dot and >= 0 ? dot : name.Length).TrimEnd("0123456789 ");
        foreach (var device in devices)
        {
            if (stem.Equals(device, StringComparison.OrdinalIgnoreCase))
                return false;
        }
        return true;
    }
}
