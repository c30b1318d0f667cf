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

    public bool GetGroundedValues() => landing.IsDone;

    public float m_gravityMultiplier
    {
        get => gravity.Multiplier;
        set => gravity.Multiplier = value;
    }

    /// <summary>Applies a response curve to an input value above the tolerance.</summary>
    public static float GetJoystickValueWithTolerance(float _inputValue, float _tolerance, Curve _curveToUse) =>
        MathF.Abs(_inputValue) >= _tolerance
            ? _curveToUse.At(MathF.Abs(_inputValue)) * MathF.Sign(_inputValue)
            : _inputValue;

    public float GetPlayerInducedHorizontalSpeed() => walk.ReachedSpeed();

    public MovingPlatformController? currentMovingPlatform => ride.Platform;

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

    public void PushPlayerIfValid() => push.PushAside();

    public void EnterWind(Wind wind) => this.wind.Enter(wind);

    public void LeaveWind(Wind wind) => this.wind.Leave(wind);
}
