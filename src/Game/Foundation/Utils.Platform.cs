namespace Velorn.Game.Foundation;

/// <summary>Which edition of the game this is. The whole game asks here.</summary>
public sealed partial class Utils
{
    /// <summary>The window plays the edition for touch screens, which a mouse or a gamepad can steer, too.</summary>
    public static bool isMobilePlatform => true;

    public static bool isConsolePlatform => false;
}
