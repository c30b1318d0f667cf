namespace Velorn.Game.Player;

/// <summary>
/// Touch controls: one finger walks, one looks, and a short tap uses things. Positions are screen pixels from the
/// bottom left.
/// </summary>
public sealed partial class Controls
{
    internal const int NoFinger = -1000;

    private readonly Taps taps;

    /// <summary>Finds what the player can use; a tap reaches as far as it does.</summary>
    public ActivableController? activableController;

    public static bool StaticMoveJoy;
    public static Vector2 staticJoyPos = new(200, 200);

    /// <summary>The halves of the screen for walking and looking. They are swapped for left-handed players.</summary>
    public ScreenZone characterControlRect;
    public ScreenZone cameraControlRect;

    public int characterMoveFingerId;
    public int cameraControlFingerId = NoFinger;
    public Vector2 currentMovementFingerTouchPosition;
    public Vector2 currentCameraFingerTouchPosition;
    internal Vector2 currentMovementFingerTouchDelta;
    internal Vector2 currentCameraFingerTouchDelta;

    /// <summary>A rectangle of screen pixels, from its bottom left corner.</summary>
    public readonly record struct ScreenZone(float X, float Y, float Width, float Height)
    {
        public bool Contains(Vector2 point) =>
            point.X >= X && point.X < X + Width && point.Y >= Y && point.Y < Y + Height;
    }

    private ScreenZone WalkZone => MenuController.LeftHanded ? cameraControlRect : characterControlRect;

    private ScreenZone LookZone => MenuController.LeftHanded ? characterControlRect : cameraControlRect;

    public void UpdateControlRects()
    {
        float width = World.Display.Width, height = World.Display.Height;
        var walk = MathF.Floor(width * ControlPlaces.LeftPart);
        var stick = ControlPlaces.Of(ControlsLayoutElement.ControlType.STATIC_MOVE_JOY);
        staticJoyPos = stick.Middle * width / ControlPlaces.PageSize.X;
        characterControlRect = new ScreenZone(0, 0, walk, height);
        cameraControlRect = new ScreenZone(walk, 0, width - walk, height);
        guiController?.UpdateScreenSize();
        Hud.UpdateSafeAreaElements();
    }

    private void ShowFixedJoystick()
    {
        if (!StaticMoveJoy || MenuController.controllerConnected || !canControl || pause || inKinematic
            || inCameraTransition || !alive || guiController?.movementJoystick is not { drawing: false } stick)
            return;
        guiController.ShowJoystick(GUIController.JoystickType.Movement, staticJoyPos);
        RestFixedJoystick(stick);
    }

    private static void RestFixedJoystick(GUIController.Joystick stick)
    {
        stick.deltaFromCenter = stick.deltaFromLastDynamicPos = Vector2.Zero;
        stick.dynamicPos = staticJoyPos;
    }

    private void HandleTouches()
    {
        var touches = World.Input.Touches;
        // The window's size may have changed.
        if (touches.Count > 0 && (characterControlRect.Width + cameraControlRect.Width, characterControlRect.Height) != (World.Display.Width, World.Display.Height))
            UpdateControlRects();
        if (pause || !canControl || UsesTouchControls && touches.Count == 0)
        {
            if (Utils.isMobilePlatform)
                finalMovement = Vector3.Zero;
            return;
        }
        for (var i = 0; i < touches.Count; i++)
        {
            if (!MenuController.controllerConnected)
                SteerWith(touches[i]);
            taps.Take(touches[i]);
            RecordFinger(touches[i]);
        }
    }

    private void SteerWith(in Touch touch)
    {
        var began = touch.Phase == TouchPhase.Began;
        if (began && characterMoveFingerId < 0)
            StartWalking(touch);
        if (touch.IsOver && touch.Finger == characterMoveFingerId)
            StopWalking();
        taps.Age(touch);
        if (began && cameraControlFingerId < 0 && touch.Finger != characterMoveFingerId && LookZone.Contains(touch.Position))
            StartLooking(touch);
        if (touch.IsOver && touch.Finger == cameraControlFingerId)
            StopLooking();
        if (began)
            FlyByTouch(touch);
    }

    private void StartWalking(in Touch touch)
    {
        if (touch.Finger != cameraControlFingerId && CanWalkFrom(touch.Position))
        {
            walk.ForgetInput();
            if (guiController is { activeScreenLayer: "Moving" })
                guiController.SetLayerScreenText("Moving2");
            characterMoveFingerId = touch.Finger;
            currentMovementFingerTouchDelta = Vector2.Zero;
            currentMovementFingerTouchPosition = touch.Position;
            if (!StaticMoveJoy)
                guiController?.ShowJoystick(GUIController.JoystickType.Movement, touch.Position);
        }
        if (!alive)
            respawn.Ask();
    }

    /// <summary>A joystick with a place of its own must be touched there. Otherwise a tap on a thing would be a step.</summary>
    private bool CanWalkFrom(Vector2 point) => StaticMoveJoy ? IsOnFixedJoystick(point) : WalkZone.Contains(point);

    /// <summary>It may lie on the side for looking.</summary>
    internal bool IsOnFixedJoystick(Vector2 point) =>
        StaticMoveJoy && Vector2.Distance(point, staticJoyPos) < 2 * guiController?.movementJoystick.dynamicRadius;

    private void StopWalking()
    {
        walk.OwnMovement = Vector3.Zero;
        walk.ForgetInput();
        if (guiController != null)
        {
            if (StaticMoveJoy)
                RestFixedJoystick(guiController.movementJoystick);
            else
                guiController.HideJoystick(GUIController.JoystickType.Movement);
            if (guiController.activeScreenLayer == "Moving")
                guiController.SetLayerScreenText("Moving");
        }
        characterMoveFingerId = NoFinger;
        currentMovementFingerTouchDelta = currentMovementFingerTouchPosition = Vector2.Zero;
    }

    private void StartLooking(in Touch touch)
    {
        justStartedCamDragMovement = isDraggingCamera = true;
        cameraRotationValue = Vector2.Zero;
        cameraControlFingerId = touch.Finger;
        currentCameraFingerTouchDelta = Vector2.Zero;
        currentCameraFingerTouchPosition = touch.Position;
        if (guiController == null)
            return;
        guiController.cameraJoystick.ResetValuesOnDown();
        guiController.ShowJoystick(GUIController.JoystickType.Camera, touch.Position);
        if (guiController.activeScreenLayer == "Camera")
            guiController.SetLayerScreenText("Camera2");
    }

    private void StopLooking()
    {
        isDraggingCamera = false;
        if (guiController is { } overlay)
        {
            overlay.cameraJoystick.deltaFromCenter = overlay.cameraJoystick.deltaFromLastDynamicPos = Vector2.Zero;
            if (overlay.activeScreenLayer == "Camera")
                overlay.SetLayerScreenText("Camera");
            overlay.HideJoystick(GUIController.JoystickType.Camera);
        }
        firstLesson.EndByTouch();
        jetpack.Release();
        cameraControlFingerId = NoFinger;
        currentCameraFingerTouchDelta = currentCameraFingerTouchPosition = Vector2.Zero;
    }

    private void FlyByTouch(in Touch touch)
    {
        if (fingerWithinJumpButton && !jumpKey.MayJump && hasJetPack && !jetpack.IsThrusting && !jetpack.IsAskedFor)
            jetpack.IsAskedFor = true;
        if (jetpack.IsThrusting && touch.Finger == cameraControlFingerId)
        {
            jetpack.Release();
            jetpack.IsAskedFor = false;
            if (MenuController.DebugMode)
                Log.Info("Stopped using Jetpack");
        }
    }

    private void RecordFinger(in Touch touch)
    {
        if (touch.Finger == cameraControlFingerId)
            (currentCameraFingerTouchPosition, currentCameraFingerTouchDelta) = (touch.Position, touch.Motion);
        else if (touch.Finger == characterMoveFingerId)
            (currentMovementFingerTouchPosition, currentMovementFingerTouchDelta) = (touch.Position, touch.Motion);
    }

    public void CancelCurrentTapRequest() => taps.Cancel();

    /// <summary>Forgets all fingers and stops the player.</summary>
    public void ResetTouches()
    {
        guiController?.movementJoystick.Reset();
        guiController?.cameraJoystick.Reset();
        movingCharacter = isDraggingCamera = false;
        finalMovement = Vector3.Zero;
        ResetTouchPositions();
    }

    public void ResetTouchPositions()
    {
        currentMovementFingerTouchPosition = currentMovementFingerTouchDelta = Vector2.Zero;
        currentCameraFingerTouchPosition = currentCameraFingerTouchDelta = Vector2.Zero;
        characterMoveFingerId = cameraControlFingerId = NoFinger;
    }

    public void UpdateJoystickParameterFromSave()
    {
        if (Utils.isMobilePlatform)
            cameraJoystickType = GameSettings.StickyLook.Value
                ? CameraJoystickType.STICKY
                : CameraJoystickType.DRAG;
    }

    public void SaveScreenOrientation()
    {
        // A desktop window has no orientation, so it counts as the usual one.
        if (UsesTouchControls)
            GameSettings.Orientation.Value = "Left";
    }
}
