/*
 * Answers questions about moving platforms from the state that ride holds, and hands pushes to
 * push. No copy is kept here: the setters write straight into ride.
 * GetMovingPlatformVerticalDifferential also consults jump and gravity.
 */
namespace Velorn.Game.Player;

/// <summary>Access to <see cref="PlatformRide"/> and <see cref="PlatformPush"/>.</summary>
public sealed partial class Controls
{
    internal readonly PlatformPush push;

    public MovingPlatformController? currentMovingPlatform => ride.Platform;

    public bool playerOnMovingPlatform => ride.IsOn;

    public Vector3 CurrentPlatformVelocity
    {
        get => ride.Velocity;
        set => ride.Velocity = value;
    }

    public Vector3 m_currentMovingPlatformMovement
    {
        get => ride.Movement;
        set => ride.Movement = value;
    }

    public Vector3 m_movingPlatformMomentumMovement
    {
        get => ride.Momentum;
        set => ride.Momentum = value;
    }

    public void SetAsMovingPlatform(MovingPlatformController? _newPlatform) => ride.Change(_newPlatform);

    public void PushPlayerIfValid() => push.PushAside();

    public bool IsGoingUpFastOnMovingPlatform() => ride.Platform.Exists() && ride.Velocity.Y > 0;

    public bool IsMovignUpFastOnPlatform() => IsGoingUpFastOnMovingPlatform();

    public bool IsGoingDownFastOnMovingPlatform() => ride.Platform.Exists() && ride.Velocity.Y < 0.15f;

    /// <summary>
    /// Gives a value while the platform moves and rises, no jump is under way or just begun, and
    /// gravity acts; otherwise 0. A gravity movement of -1.2 gives 1.199, just short of cancelling
    /// it.
    /// </summary>
    public float GetMovingPlatformVerticalDifferential() =>
        ride.Platform is { currentlyMoving: true } && ride.Velocity.Y > 0 && !jump.IsUnderWay
        && !jump.HasJustBegun && gravity.Movement.Y != 0
            ? MathF.Abs(gravity.Movement.Y) - 0.001f
            : 0;

    public Vector3 GetCurrentPlatformTheoreticalVelocity()
    {
        if (ride.Platform is not { currentlyMoving: true } platform)
            return Vector3.Zero;
        // A missing waypoint or component counts as a multiplier of 1.
        var speed = platform.movingSpeed * (platform.currentWaypoint?.Get<Waypoint>()?.speedMultiplier ?? 1);
        var theoretical = Unit(ride.Velocity) * speed;
        // Cuts the downward part and keeps the sideways part: a ride straight down at speed 3
        // gives (0, -3, 0), then zero.
        return theoretical with { Y = MathF.Max(theoretical.Y, 0) };
    }

    /// <summary>The vector's direction, or zero for a zero vector.</summary>
    internal static Vector3 Unit(Vector3 vector)
    {
        // Dividing by a length near zero would give huge or undefined numbers.
        var length = vector.Length();
        return length < 1e-5f ? Vector3.Zero : vector / length;
    }
}
