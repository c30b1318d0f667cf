namespace Velorn.Game.Player;

/// <summary>A device that slows down the world, but not the player who carries it.</summary>
public sealed partial class TimeManipulator : Component
{
    public static bool Exists;
    public static TimeManipulator? Instance;

    public bool m_inPlayerPosession;
    public bool m_isActive;

    /// <summary>The world is slowed down, the player is not.</summary>
    public static bool IsRunning => Exists && Instance is { m_isActive: true };
}
