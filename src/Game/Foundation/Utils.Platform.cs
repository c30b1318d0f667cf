using System.Runtime.InteropServices;

namespace Velorn.Game.Foundation;

/// <summary>Which edition of the game this is. The whole game asks here.</summary>
public sealed partial class Utils
{
    public static bool isMobilePlatform => true;

    public static bool isAndroid => true;

    public static bool isiOS => false;

    public static bool isConsolePlatform => false;

    public static bool isPC => !isConsolePlatform && !isMobilePlatform;

    public static bool isXboxOne => false;

    public static bool isXboxOneX => false;

    public static bool isPS4 => false;

    public static bool isPS4Pro => false;

    public static bool inBuild => true;

    public static string GetPlatformStringName() => "Mobile";

    public static int GetUserID() => 0;

    public static ulong GetGamepadIDXboxOne() => 0;

    /// <summary>The level of the phone's system, which ends its description ("... API-33"); 0 for other systems.</summary>
    public static int getSDKInt()
    {
        var lastWord = RuntimeInformation.OSDescription.Split(' ')[^1];
        return int.TryParse(lastWord.Replace("API-", ""), out var level) ? level : 0;
    }
}
