namespace Velorn.Game.Player;

/// <summary>
/// Looking around. The player object has the yaw, the camera below it the pitch. A mouse turns the view by an angle
/// per pixel; a stick and a finger turn it at a speed.
/// </summary>
public sealed partial class Controls
{
    public enum CameraJoystickType { DRAG, STICKY }

    /// <summary>Degrees per pixel of mouse movement at full sensitivity.</summary>
    private const float DegreesPerPixel = 0.2f;

    /// <summary>Degrees a second for a full stick and a rate of 1.</summary>
    private const float StickDegrees = 30;
    private const float StickRate = 12, AimingStickRate = 5;

    /// <summary>How a finger turns the view.</summary>
    public static CameraJoystickType cameraJoystickType;

    /// <summary>In degrees. The pitch is positive when looking up.</summary>
    public float m_Yaw, m_Pitch;
    public static readonly Vector2 RotationYawLimit = new(-360, 360);
    public static readonly Vector2 RotationPitchLimit = new(-90, 90);
    public float sensitivityX = 0.5f, sensitivityY = 0.5f;

    internal Vector2 cameraRotationValue;
    internal static readonly Vector2 cameraMaxDelta = new(10, 10);
    internal bool isDraggingCamera;
    internal bool justStartedCamDragMovement;
    private float yawRate, pitchRate;
    private bool looksWithMouse;

    public void UpdateSensitivity()
    {
        GameSettings.SensitivityX.SaveDefault();
        GameSettings.SensitivityY.SaveDefault();
        (sensitivityX, sensitivityY) = (GameSettings.SensitivityX.Value, GameSettings.SensitivityY.Value);
        OptionsController.aimingSensitivityMultiplier = GameSettings.AimingSensitivity.Value;
    }

    private static bool InvertsX => (OptionsController.Instance?.m_invertX ?? false) != IsInverted;

    private static bool InvertsY => OptionsController.Instance?.m_invertY ?? false;

    private bool AssistHoldsView => currentlyAutoAiming && OptionsController.autoAim && aimAssist.HasWaited;

    private void LookWithDevice()
    {
        if (AssistHoldsView || !MenuController.controllerConnected || !MenuController.UsingAttachedController
            || !canControl || !NotInCutsceneOrIsSkipped() || HandController.IsRotatingMirror)
            return;
        var mouse = Actions.Look.MouseMotion;
        var stick = Actions.Look.StickValue;
        var aims = gunController is { m_isAiming: true };

        looksWithMouse = mouse != Vector2.Zero || looksWithMouse && stick == Vector2.Zero;
        // The view must not move during a pause.
        if (mouse != Vector2.Zero && Time.Delta > 0)
            Turn(mouse * DegreesPerPixel * (aims ? OptionsController.aimingSensitivityMultiplier : 1));
        if (stick.Length() > 0.05f)
        {
            var response = new Vector2(StickResponse(stick.X, walk.SideResponse), StickResponse(stick.Y, walk.ForwardResponse));
            Turn(response * (aims ? AimingStickRate : StickRate) * StickDegrees * Time.Delta);
        }
        isDraggingCamera = Actions.Look.Value.LengthSquared() >= 1e-10f || Actions.MouseOnly.Value.LengthSquared() >= 1e-10f;
    }

    private static float StickResponse(float deflection, Curve response) =>
        MathF.Abs(deflection) > 0.01f ? GetJoystickValueWithTolerance(deflection, 0.01f, response) : 0;

    /// <summary>A level is loading, or the screen is still dark.</summary>
    internal static bool IsPictureHidden => Hud.IsDark || FrontEnd is { m_loadingPage.IsShowing: true };

    /// <summary>Turns the view right and up by degrees, times the player's sensitivity.</summary>
    private void Turn(Vector2 degrees)
    {
        // Mouse movements during loading would leave the player facing a wall.
        if (IsPictureHidden)
            return;
        m_Yaw += degrees.X * sensitivityX * (InvertsX ? -1 : 1);
        m_Pitch += degrees.Y * sensitivityY * (InvertsY ? -1 : 1);
    }

    /// <summary>Turns the view by touch, then limits both angles.</summary>
    private void LookWithFinger()
    {
        currentCameraFingerTouchDelta = Vector2.Clamp(currentCameraFingerTouchDelta, -cameraMaxDelta, cameraMaxDelta);
        if (UsesTouchControls && canControl && NotInCutsceneOrIsSkipped() && !HandController.IsRotatingMirror
            && guiController?.cameraJoystick is { } stick)
        {
            var isSticky = cameraJoystickType == CameraJoystickType.STICKY;
            cameraRotationValue = isSticky ? StickyLook(stick) : DragLook(stick);
            if (!AssistHoldsView && Time.Delta > 0)
            {
                var isFirstFrame = (stick.lastDynamicPos - stick.centerPos).LengthSquared() < 1e-10f;
                // A drag turns by its length, whatever the frame rate; a held stick turns at a speed.
                var time = isSticky ? Time.Delta : 1f / 60;
                Turn(cameraRotationValue * (isFirstFrame ? 100 : 25000) * 2 / World.Display.Width * time);
            }
        }

        m_Yaw = WrapAndClamp(m_Yaw, RotationYawLimit);
        m_Pitch = WrapAndClamp(m_Pitch, RotationPitchLimit);
    }

    private Vector2 StickyLook(GUIController.Joystick stick) => isDraggingCamera
        ? stick.deltaFromCenter / new Vector2(World.Display.Width, World.Display.Height) * 30
        : Vector2.Zero;

    private Vector2 DragLook(GUIController.Joystick stick)
    {
        // Ignore small movements; more so while the other thumb is steering.
        var steers = characterMoveFingerId >= 0 && movingCharacter && currentMovementFingerTouchDelta.Length() > 0.1f;
        var deadBand = !justStartedCamDragMovement ? 0 : steers ? 0.05f : 0.01f;
        var fromCenter = Vector2.Abs(stick.deltaFromCenter);
        if (fromCenter.X <= deadBand && fromCenter.Y <= deadBand)
        {
            currentCameraFingerTouchDelta = Vector2.Zero;
            return Vector2.Zero;
        }
        var drag = stick.deltaFromLastDynamicPos;
        if (justStartedCamDragMovement)
        {
            drag = new Vector2(LeaveBand(drag.X, deadBand), LeaveBand(drag.Y, deadBand));
            currentCameraFingerTouchDelta = drag;
        }
        justStartedCamDragMovement = false;
        return drag;
    }

    private static float LeaveBand(float value, float band) =>
        value >= band ? value - band : value <= -band ? value + band : value;

    private static float WrapAndClamp(float angle, Vector2 limit)
    {
        if (angle < -360)
            angle += 360;
        if (angle > 360)
            angle -= 360;
        return Math.Clamp(angle, limit.X, limit.Y);
    }

    /// <summary>Applies the angles to the player and camera, after he has moved.</summary>
    private void ApplyLook()
    {
        if (!canMove || !canControl || inMiniGame || !NotInCutsceneOrIsSkipped() || HandController.IsRotatingMirror)
            return;
        var isPulled = aimAssist.Step(OwnDelta);
        if (Time.Scale <= 0)
            return;
        if (!isPulled)
            LookFreely();
        aimAssist.LeaveWhenLookingAway();
    }

    private void LookFreely()
    {
        var body = player.WorldAngles;
        var yaw = Angles.Wrap(m_Yaw);
        var pitch = -m_Pitch;
        // No smoothing for the mouse, which would lag.
        if (OptionsController.useLookSmoothing && !looksWithMouse)
        {
            yaw = Smoothing.DampAngle(body.Y, yaw, ref yawRate, 0.02f, Time.Delta);
            pitch = Smoothing.DampAngle(gameCamera.LocalAngles.X, pitch, ref pitchRate, 0.02f, Time.Delta);
        }
        player.WorldAngles = body with { Y = yaw };
        gameCamera.LocalAngles = new Vector3(pitch, 0, 0);
    }

    /// <summary>Turns the player at once, looking straight ahead. Use it only while nothing is seen.</summary>
    public void TurnTo(Vector3 place)
    {
        var way = place - player.Position;
        player.WorldAngles = player.WorldAngles with { Y = MathF.Atan2(way.X, way.Z) * Angles.ToDegrees };
        gameCamera.LocalAngles = default;
        AdjustYawPitchBasedOnCurrent();
    }

    /// <summary>Reads the angles from the objects' present rotation.</summary>
    public void AdjustYawPitchBasedOnCurrent()
    {
        m_Yaw = player.WorldAngles.Y;
        m_Pitch = WrapAngleForCamPitch(gameCamera.LocalAngles.X);
    }

    /// <summary>Converts a camera angle (0 to 360) to a pitch: up is positive.</summary>
    public static float WrapAngleForCamPitch(float angle)
    {
        var rest = angle % 360;
        return rest <= 180 ? -rest : 360 - rest;
    }

    public static float WrapAngle(float angle) => WrapAngleForCamPitch(angle);
}
