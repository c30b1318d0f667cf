namespace Velorn.Game.Player;

/// <summary>How the player moves, for others to ask and to change. The classes beside it do the work.</summary>
public sealed partial class Controls
{
    public const float m_crouchedHeight = 1;

    /// <summary>The value of <see cref="Gravity.Multiplier"/> under normal gravity.</summary>
    internal const float originalGravityMultiplier = 1.2f;

    public enum GravityState { DEFAULT, INVERTED, LEFT, RIGHT, FRONT, BACK }

    public static GravityState currentGravityState;

    /// <summary>All solid layers but the player's.</summary>
    public int m_groundCheckLayerMask = Layers.Hittable;

    public SceneObject? currentGround => ground.Object;

    internal static bool IsInverted => currentGravityState == GravityState.INVERTED;

    public bool IsCustomGrounded() => ground.IsGrounded();

    public bool IsCustomBlockedAbove() => ground.IsBlockedAbove();

    public bool IsValidSlopeAngle() =>
        (ground.IsNear || ground.Object.Exists() || ride.Platform.Exists()) && ground.IsStandableSlope;

    public bool GetGroundedValues() => landing.IsDone;

    public bool CheckBlockedAboveRaycast() => ground.LookUp();

    public void OnGroundedFirstFrame() => landing.Arrive();

    public void OnUngroundedFirstFrame() => landing.WaitAnew();

    public void GroundInstantly(bool _considerTolerantAsGround = false) => landing.LandNow(_considerTolerantAsGround);

    public void UngroundInstantly() => landing.LeaveNow();

    public void SetGroundedValues(bool newState) => landing.Set(newState);

    public float m_gravityMultiplier
    {
        get => gravity.Multiplier;
        set => gravity.Multiplier = value;
    }

    public float GetOriginalGravityMultiplier() => originalGravityMultiplier;

    public float GetVerticalMovementMultiplier() => originalGravityMultiplier;

    public bool ShouldIgnoreGravityInInvertedGrav() =>
        ground.IsGrounded() && !jump.HasJustBegun && !jetpack.IsThrusting && !jetpack.IsAskedFor && !hover.IsOn
        && !PlayerIsRequestingMovement() && walk.IsStopping();

    public Vector3 CurrentPlayerInducedMovement => walk.OwnMovement;

    /// <summary>Applies a response curve to an input value above the tolerance.</summary>
    public static float GetJoystickValueWithTolerance(float _inputValue, float _tolerance, Curve _curveToUse) =>
        MathF.Abs(_inputValue) >= _tolerance
            ? _curveToUse.At(MathF.Abs(_inputValue)) * MathF.Sign(_inputValue)
            : _inputValue;

    public static float GetJoystickPixelValueWithTolerance(float _pixelInputValue, float _pixelTolerance,
        float _pixelMaxValue, Curve _curveToUse) =>
        MathF.Abs(_pixelInputValue) >= _pixelTolerance
            ? _curveToUse.At(MathF.Abs(_pixelInputValue / _pixelMaxValue)) * MathF.Sign(_pixelInputValue)
            : _pixelInputValue;

    public bool PlayerIsRequestingMovement() => Actions.Move.Value.LengthSquared() >= 1e-10f;

    public bool PlayerIsCurrentlyStopping() => walk.IsStopping();

    public float GetPlayerInducedHorizontalSpeed() => walk.ReachedSpeed();

    public float GetCurrentMaxForwardSpeed() => walk.Speed;

    public bool m_crouched => posture.IsCrouched;

    public bool IsInProcessOfCrouching() => posture.IsGoingDown();

    public bool IsInProcessOfStandingUp() => posture.IsGettingUp();

    public void SetNormalSpeed() => walk.TakeNormalSpeed();

    public void SetCrouchSpeed() => walk.TakeCrouchSpeed();

    public void SetCrouch(bool newCrouchState, bool force, bool _instant, bool _jumpAtEnd) => posture.Crouch(newCrouchState, force, _instant);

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

    public float GetMovingPlatformVerticalDifferential() =>
        ride.Platform is { currentlyMoving: true } && ride.Velocity.Y > 0 && !jump.IsUnderWay
        && !jump.HasJustBegun && gravity.Speed != 0
            ? MathF.Abs(gravity.Speed) - 0.001f
            : 0;

    public Vector3 GetCurrentPlatformTheoreticalVelocity()
    {
        if (ride.Platform is not { currentlyMoving: true } platform)
            return Vector3.Zero;
        var speed = platform.movingSpeed * (platform.currentWaypoint?.Get<Waypoint>()?.speedMultiplier ?? 1);
        var theoretical = Unit(ride.Velocity) * speed;
        return theoretical with { Y = MathF.Max(theoretical.Y, 0) };
    }

    public void EnterWind(Wind wind) => this.wind.Enter(wind);

    public void LeaveWind(Wind wind) => this.wind.Leave(wind);
}
