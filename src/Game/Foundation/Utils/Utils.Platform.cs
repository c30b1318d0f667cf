namespace Velorn.Game.Foundation;

/// <summary>The edition's platform.</summary>
public sealed partial class Utils
{
    /// <summary>A desktop plays the touch edition, which also supports mouse, keyboard and gamepad.</summary>
    public static bool isMobilePlatform => true;

    public static bool isConsolePlatform => false;
}
