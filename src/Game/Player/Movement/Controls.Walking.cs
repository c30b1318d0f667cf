namespace Velorn.Game.Player;

/// <summary>Walking: a velocity that follows the keys, the stick or the finger.</summary>
public sealed partial class Controls
{
    /// <summary>Below this speed there are no steps.</summary>
    internal const float SlowestStep = 0.2f;

    public float m_groundedAcceleration = 4;
    public float m_groundedDeceleration = 15;
    public const float m_airAcceleration = 2;
    public const float m_airDeceleration = 7;

    /// <summary>The response curves of a stick, sideways and forward; also used for looking.</summary>
    public Curve m_joystickH = new();
    public Curve m_joystickV = new();

    internal Vector3 m_walkingMovement;
    internal float m_currentWalkingAcceleration = 4;
    internal float m_currentWalkingDeceleration = 15;

    /// <summary>This frame's walking, for the camera, the steps and the taser.</summary>
    public Vector3 CurrentPlayerInducedMovement;

    internal float m_globalMovementTime;
    internal float m_forwardBackMovementTime;
    internal float m_leftRightMovementTime;
    internal float m_forwardStopTime;
    internal float m_leftRightStopTime;
    internal bool turnBackSlowDownComplete;

    internal void ProcessWalkingMovement()
    {
        var input = MovementInput();
        var wish = Object.DirectionToWorld(new Vector3(input.X, 0, input.Y));
        NoteTurningBack(character.Velocity with { Y = 0 }, wish);

        var top = forwardSpeed * GetSpeedUpgradeMultiplier();
        var deadZone = UsesTouchControls ? 0.05f : 0.2f;
        var own = Object.DirectionToLocal(m_walkingMovement);
        var request = new Vector3(
            RequestSpeed(input.X, deadZone, m_joystickH, top, own.X, ref m_leftRightMovementTime, ref m_leftRightStopTime),
            0,
            RequestSpeed(input.Y, deadZone, m_joystickV, top, own.Z, ref m_forwardBackMovementTime, ref m_forwardStopTime));

        m_walkingMovement += Object.DirectionToWorld(request) * Math.Clamp(OwnDelta * m_currentWalkingAcceleration, 0, 1);
        if (m_walkingMovement.LengthSquared() > top * top)
            m_walkingMovement *= top / m_walkingMovement.Length();
        ProcessWalkingDeceleration(input.X, input.Y);
        CurrentPlayerInducedMovement = m_walkingMovement;
    }

    /// <summary>Side and forward input from -1 to 1: from the keys or stick, or from the finger on the screen.</summary>
    private Vector2 MovementInput()
    {
        if (!UsesTouchControls)
        {
            var value = Actions.Move.Value;
            return value.LengthSquared() < 1e-10f ? Vector2.Zero : value;
        }
        return guiController?.movementJoystick is { drawing: true, displayedFor: > 0.05f } stick
            && characterMoveFingerId != NoFinger
                ? stick.deltaFromCenter / stick.dynamicRadius
                : Vector2.Zero;
    }

    private void NoteTurningBack(Vector3 motion, Vector3 wish)
    {
        var agreement = Vector3.Dot(motion, wish);
        if (agreement > 0 || wish == Vector3.Zero)
            turnBackSlowDownComplete = false;
        if (agreement >= -0.15f || motion.Length() <= 0.1f || m_globalMovementTime <= 0 || turnBackSlowDownComplete)
            return;
        m_leftRightMovementTime = m_forwardBackMovementTime = 0;
        m_forwardStopTime = m_leftRightStopTime = 2;
        turnBackSlowDownComplete = true;
    }

    /// <summary>The speed requested along one axis: zero when the player is already that fast.</summary>
    private float RequestSpeed(float input, float deadZone, Curve response, float top, float present,
        ref float movementTime, ref float stopTime)
    {
        if (input == 0 || MathF.Abs(input) <= deadZone)
        {
            movementTime = 0;
            stopTime += OwnDelta;
            return 0;
        }
        stopTime = 0;
        movementTime += OwnDelta;
        var isFastEnough = MathF.Abs(present) >= MathF.Abs(input) * top && MathF.Sign(present) == MathF.Sign(input);
        return isFastEnough ? 0 : top * GetJoystickValueWithTolerance(input, deadZone, response);
    }

    /// <summary>Slows down along each axis without input.</summary>
    internal void ProcessWalkingDeceleration(float h, float v)
    {
        var vertical = m_walkingMovement.Y;
        var releasedSide = MathF.Abs(h) <= 0.3f;
        var releasedForward = MathF.Abs(v) <= 0.2f;
        if (releasedSide || releasedForward)
        {
            var own = Object.DirectionToLocal(m_walkingMovement with { Y = 0 });
            var step = OwnDelta * m_currentWalkingDeceleration;
            if (releasedForward)
                own.Z = Settle(Smoothing.MoveTowards(own.Z, 0, step), 1e-5f);
            if (releasedSide)
                own.X = Settle(Smoothing.MoveTowards(own.X, 0, step), 1e-5f);
            m_walkingMovement = Object.DirectionToWorld(own with { Y = 0 });
        }
        // Only pushes add a vertical part, and it fades by itself.
        m_walkingMovement.Y = ground.IsBlockedAbove()
            ? 0
            : Settle(Smoothing.MoveTowards(vertical, 0, 5 * OwnDelta), 0.25f);
    }

    private static float Settle(float value, float smallest) => MathF.Abs(value) < smallest ? 0 : value;

    internal void HandleMovementTime()
    {
        if (movingCharacter)
            m_globalMovementTime = MathF.Min(1, m_globalMovementTime + OwnDelta);
        else
            ResetWalkingInput();
    }

    private void ResetWalkingInput() =>
        m_globalMovementTime = m_leftRightMovementTime = m_forwardBackMovementTime = 0;

    private void ResetMovementTimes()
    {
        ResetWalkingInput();
        m_forwardStopTime = m_leftRightStopTime = 0;
    }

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

    public bool PlayerIsCurrentlyStopping() =>
        m_leftRightStopTime == 0 && m_forwardStopTime > 0.05f
        || m_leftRightStopTime > 0.05f && (m_forwardStopTime > 0.05f || m_forwardStopTime == 0);

    /// <summary>The speed reached by walking: zero when walking against a wall.</summary>
    public float GetPlayerInducedHorizontalSpeed() =>
        MathF.Min((CurrentPlayerInducedMovement with { Y = 0 }).Length(), coveredSpeed);

    public float GetCurrentMaxForwardSpeed() => forwardSpeed;

    internal void UseGroundResponse() =>
        (m_currentWalkingAcceleration, m_currentWalkingDeceleration) = (m_groundedAcceleration, m_groundedDeceleration);

    internal void UseAirResponse() =>
        (m_currentWalkingAcceleration, m_currentWalkingDeceleration) = (m_airAcceleration, m_airDeceleration);

    private void TellTaserAboutWalking()
    {
        if (!gunController.Exists())
            return;
        var speed = GetPlayerInducedHorizontalSpeed();
        var walks = movingCharacter && speed > SlowestStep && !jump.HasJustBegun && (ground.IsGrounded() || playerOnMovingPlatform);
        gunController.PlayerIsWalking(walks, walks ? speed : 0);
    }
}
