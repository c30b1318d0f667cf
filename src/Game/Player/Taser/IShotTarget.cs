namespace Velorn.Game.Player;

/// <summary>
/// Receives shots that hit its object or a child. Switches get the message "LaserHit"
/// instead, which laser beams send too.
/// </summary>
public interface IShotTarget
{
    /// <param name="point">The hit's position.</param>
    /// <param name="direction">The shot's direction.</param>
    void OnShot(Vector3 point, Vector3 direction);
}
