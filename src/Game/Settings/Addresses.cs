namespace Velorn.Game.Settings;

/// <summary>All external addresses, from one asset file. Features with an empty address are not offered.</summary>
public static class Addresses
{
    private const string File = "Addresses.txt";

    private static Dictionary<string, string>? all;

    /// <summary>By name. Read on first use.</summary>
    public static Dictionary<string, string> All => all ??= Read();

    public static string Of(string name) => All.GetValueOrDefault(name, "");

    public static bool Has(string name) => Of(name).Length > 0;

    /// <summary>A file to download: from a server, or from a folder among the assets.</summary>
    public static string OfReward(string fileName)
    {
        var place = Of("Rewards");
        return place.StartsWith("http", StringComparison.OrdinalIgnoreCase)
            ? $"{place.TrimEnd('/')}/{fileName}"
            : FileAddress.Of(Path.Combine(Assets.Folder, place, fileName)).AbsoluteUri;
    }

    private static Dictionary<string, string> Read()
    {
        try
        {
            using var file = System.IO.File.OpenText(Assets.PathOf(File));
            return TextFile.Read(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The game leads nowhere outside: {error.Message}");
            return [];
        }
    }
}
