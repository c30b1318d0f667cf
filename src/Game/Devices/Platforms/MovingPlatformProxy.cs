namespace Velorn.Game.Devices;

/// <summary>On ground that is part of a platform.</summary>
public sealed class MovingPlatformProxy : Component
{
    public MovingPlatformController? movingPlatform;

    public void SetNewMovingPlatform(MovingPlatformController? platform, bool force) => movingPlatform = platform;
}
