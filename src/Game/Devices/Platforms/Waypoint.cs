namespace Velorn.Game.Devices;

/// <summary>A node of a platform's path.</summary>
public sealed class Waypoint : Component
{
    public float speedMultiplier = 1;
}
