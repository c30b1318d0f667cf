namespace Velorn.Game.Gadgets;

/// <summary>
/// Feels a shot of the taser on itself or on anything below it: generators, bricks, boxes. Switches are sent "LaserHit"
/// instead, as beams of light do it too.
/// </summary>
public interface IShotTarget
{
    /// <param name="point">Where the shot struck.</param>
    /// <param name="direction">The way it flew.</param>
    void OnShot(Vector3 point, Vector3 direction);
}
