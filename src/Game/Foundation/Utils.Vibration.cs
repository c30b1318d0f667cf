namespace Velorn.Game.Foundation;

/// <summary>Gamepad vibration. This edition has none; the calls stay for those that do.</summary>
public sealed partial class Utils
{
    public void Rumble(int smallMotor, int largeMotor, float leftMotor, float leftTrigger, float rightMotor, float rightTrigger) { }

    public void RumbleSequence(float duration, int smallMotor, int largeMotor, float leftMotor, float leftTrigger,
        float rightMotor, float rightTrigger) { }

    public void StopRumble(bool sprintStopped, bool jetpackStopped) { }

    public void StopRumble() => StopRumble(false, false);
}
