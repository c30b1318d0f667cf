namespace Velorn.Engine.Files;

/// <summary>
/// The folder for data that can be regenerated, such as baked light. Inside the data folder if that was set
/// explicitly.
/// </summary>
public static class CacheFolder
{
    public static string Path
    {
        get
        {
            if (!string.IsNullOrWhiteSpace(Environment.GetEnvironmentVariable("VELORN_DATA")))
                return System.IO.Path.Combine(DataFolder.Path, "Cache");
            // The folder may not exist, as for some services and in containers.
            var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);
            if (OperatingSystem.IsWindows() || home == "")
                return System.IO.Path.Combine(DataFolder.Path, "Cache");
            if (OperatingSystem.IsMacOS())
                return System.IO.Path.Combine(home, "Library", "Caches", "Velorn");
            // Relative paths are ignored there.
            var named = Environment.GetEnvironmentVariable("XDG_CACHE_HOME");
            return System.IO.Path.Combine(System.IO.Path.IsPathRooted(named) ? named : System.IO.Path.Combine(home, ".cache"), "Velorn");
        }
    }
}
