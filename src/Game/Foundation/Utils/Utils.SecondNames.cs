namespace Velorn.Game.Foundation;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class Utils
{
    // Platform
    public static bool isAndroid => isMobilePlatform;
    public static bool isiOS => false;
    public static bool isPC => !isMobilePlatform && !isConsolePlatform;
    public static bool isXboxOne => isConsolePlatform;
    public static bool isXboxOneX => isConsolePlatform;
    public static bool isPS4 => isConsolePlatform;
    public static bool isPS4Pro => isConsolePlatform;
    public static bool inBuild => true;
    public static string GetPlatformStringName() => "Mobile";

    /// <summary>A routine for whoever wants to run it.</summary>
    public static IEnumerator<Wait> setActiveIn(SceneObject go, bool state, float delay)
    {
        yield return Wait.Seconds(delay);
        go.SetActive(state);
    }

    private const float DegreesPerRadian = 57.29578f;

    /// <summary>Normalises to 0 to 360, both included.</summary>
    public static float NormalizeAngle(float angle)
    {
        if (angle > 360)
            angle -= 360 * MathF.Ceiling(angle / 360 - 1);
        return angle < 0 ? angle + 360 * MathF.Ceiling(-angle / 360) : angle;
    }

    public static float ClampAngle(float angle, float min, float max)
    {
        var (wanted, low, high) = (Signed(angle), Signed(min), Signed(max));
        return wanted < low ? low : wanted > high ? high : wanted;
    }

    /// <summary>The signed angle between two directions, around an axis.</summary>
    public static float AngleSigned(Vector3 from, Vector3 to, Vector3 axis) =>
        MathF.Atan2(Vector3.Dot(axis, Vector3.Cross(from, to)), Vector3.Dot(from, to)) * DegreesPerRadian;

    /// <summary>Normalises to more than -180, up to 180.</summary>
    private static float Signed(float angle)
    {
        var normal = NormalizeAngle(angle);
        return normal > 180 ? normal - 360 : normal;
    }

    public static string GetAvatarForename() => GameProgress.AvatarName.Value;
    public static string GetAvatarLastName() => GetLoc("AvatarLastName");
    public static string GetAvatarFormalName() => $"{GetLoc("AvatarTitle")} {GetAvatarLastName()}";
    public static string GetAvatarFullName() => $"{GetLoc("AvatarTitle")} {GetAvatarForename()} {GetAvatarLastName()}";

    /// <summary>The enum member of that name, or null: names may come from a file.</summary>
    public static object? TryParseEnum(Type type, string value, out bool success)
    {
        success = Enum.IsDefined(type, value);
        return success ? Enum.Parse(type, value) : null;
    }
}
