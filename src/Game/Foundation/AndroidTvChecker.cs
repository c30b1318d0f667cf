namespace Velorn.Game.Foundation;

/// <summary>Whether the game runs on a television box, which has neither touch screen nor mouse.</summary>
public static class AndroidTvChecker
{
    /// <summary>This edition runs in a desktop window.</summary>
    public static bool IsAndroidOrFireTv() => false;
}
