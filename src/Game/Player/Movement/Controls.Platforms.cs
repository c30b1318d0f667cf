namespace Velorn.Game.Player;

/// <summary>Riding moving platforms, keeping their speed after leaving them, and being pushed by them.</summary>
public sealed partial class Controls
{
    internal readonly PlatformPush push;

    public MovingPlatformController? currentMovingPlatform;
    public bool playerOnMovingPlatform;

    /// <summary>Set by the platform that carries the player: its movement in the last step.</summary>
    public Vector3 CurrentPlatformVelocity;
    public Vector3 m_currentMovingPlatformMovement;

    /// <summary>The platform's speed that the player keeps in the air.</summary>
    public Vector3 m_movingPlatformMomentumMovement;

    internal bool previousOnMovingPlatform;
    internal bool movingPlatformGoingUp;
    internal bool movingPlatformGoingDown;

    internal void CheckPlatformDirection(MovingPlatformController? below, bool groundFound)
    {
        var platform = below ?? currentMovingPlatform;
        if (groundFound && platform.Exists())
        {
            if (!platform.playerOnThisPlatform || !platform.currentlyMoving)
                return;
            movingPlatformGoingDown = platform.currentVelocity.Y < 0;
            movingPlatformGoingUp = platform.currentVelocity.Y > 0;
        }
        else if (currentMovingPlatform.Exists() && !groundFound)
        {
            landing.IsLeaving = true;
            landing.IsUnderWay = false;
        }
    }

    /// <summary>Joins a platform, changes to another one, or leaves (null).</summary>
    public void SetAsMovingPlatform(MovingPlatformController? _newPlatform)
    {
        var old = currentMovingPlatform;
        if (_newPlatform == old)
            return;
        m_currentMovingPlatformMovement = Vector3.Zero;
        if (old != null)
            old.playerOnThisPlatform = false;
        currentMovingPlatform = _newPlatform;
        playerOnMovingPlatform = _newPlatform != null;

        if (_newPlatform != null)
        {
            _newPlatform.playerOnThisPlatform = true;
            jump.IsUnderWay = false;
            UseGroundResponse();
            if (old == null)
                push.StopFrom(_newPlatform);
            return;
        }

        CurrentPlatformVelocity = Vector3.Zero;
        if (ground.IsGrounded() || ground.Object.Exists())
            return;
        UseAirResponse();
        if (!old.Exists() || !old.currentlyMoving || m_movingPlatformMomentumMovement != Vector3.Zero)
            return;
        var kept = Unit(old.currentVelocity) * old.rawUnitsPerSecond * old.accelerationMultiplier * 0.8f;
        m_movingPlatformMomentumMovement = kept with { Y = 0 };
    }

    internal void ProcessMovingPlatformMomentum()
    {
        if (ground.IsGrounded())
            return;
        var step = 6 * OwnDelta;
        ref var kept = ref m_movingPlatformMomentumMovement;
        kept.Y = Smoothing.MoveTowards(kept.Y, 0, step);
        if (!jetpack.IsFlying)
            return;
        kept.X = Smoothing.MoveTowards(kept.X, 0, step);
        kept.Z = Smoothing.MoveTowards(kept.Z, 0, step);
    }

    public void PushPlayerIfValid() => push.PushAside();

    public bool IsGoingUpFastOnMovingPlatform() => currentMovingPlatform.Exists() && CurrentPlatformVelocity.Y > 0;

    public bool IsMovignUpFastOnPlatform() => IsGoingUpFastOnMovingPlatform();

    public bool IsGoingDownFastOnMovingPlatform() =>
        currentMovingPlatform.Exists() && CurrentPlatformVelocity.Y < 0.15f;

    public float GetMovingPlatformVerticalDifferential() =>
        currentMovingPlatform is { currentlyMoving: true } && CurrentPlatformVelocity.Y > 0 && !jump.IsUnderWay
        && !jump.HasJustBegun && m_gravityMovement.Y != 0
            ? MathF.Abs(m_gravityMovement.Y) - 0.001f
            : 0;

    public Vector3 GetCurrentPlatformTheoreticalVelocity()
    {
        if (currentMovingPlatform is not { currentlyMoving: true } platform)
            return Vector3.Zero;
        var speed = platform.movingSpeed * (platform.currentWaypoint?.Get<Waypoint>()?.speedMultiplier ?? 1);
        var theoretical = Unit(CurrentPlatformVelocity) * speed;
        return theoretical with { Y = MathF.Max(theoretical.Y, 0) };
    }

    /// <summary>The vector's direction, or zero for a zero vector.</summary>
    internal static Vector3 Unit(Vector3 vector)
    {
        var length = vector.Length();
        return length < 1e-5f ? Vector3.Zero : vector / length;
    }
}
