namespace Velorn.Game.Hud;

/// <summary>The on-screen joysticks follow the player's fingers, after he has moved.</summary>
public sealed partial class GUIController
{
    private void FollowFingers()
    {
        if (Controls.Instance is not { } player)
            return;
        if (movementJoystick.drawing)
        {
            var finger = player.characterMoveFingerId >= 0 ? player.currentMovementFingerTouchPosition : movementJoystick.dynamicPos;
            movementJoystick.Follow(finger);
            movementJoystick.Update();
        }
        if (cameraJoystick.drawing)
        {
            cameraJoystick.Follow(player.currentCameraFingerTouchPosition);
            cameraJoystick.OpenAxes();
            cameraJoystick.Update();
        }
        if (player.inKinematic)
            return;
        if (movementJoystick.drawing)
            movementJoystick.Measure(staysInside: true);
        if (cameraJoystick.drawing)
            cameraJoystick.Measure(staysInside: Controls.cameraJoystickType == Controls.CameraJoystickType.STICKY);
    }
}
