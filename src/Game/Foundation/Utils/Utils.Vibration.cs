namespace Velorn.Game.Foundation;

/// <summary>
/// Gamepad vibration. The small and large motor (0 to 255) apply to PlayStation gamepads, the other values (0 to 1)
/// to all others.
/// </summary>
public sealed partial class Utils
{
    public static readonly Saved<bool> Vibration = Saved.Switch("Vibration_Enabled", true);

    private Gamepad? shaken;
    private Rumble lasting, passing;
    private float passesAt;

    /// <summary>Until <see cref="StopRumble()"/>.</summary>
    public void Rumble(int smallMotor, int largeMotor, float leftMotor, float leftTrigger, float rightMotor, float rightTrigger) =>
        lasting = Mix(smallMotor, largeMotor, leftMotor, leftTrigger, rightMotor, rightTrigger);

    /// <summary>For some seconds, overriding the continuous one.</summary>
    public void RumbleSequence(float duration, int smallMotor, int largeMotor, float leftMotor, float leftTrigger,
        float rightMotor, float rightTrigger)
    {
        passing = Mix(smallMotor, largeMotor, leftMotor, leftTrigger, rightMotor, rightTrigger);
        passesAt = Time.RealNow + duration;
    }

    /// <summary>The end of a sprint or of a flight only stops the continuous one; a short one, say from a hit, runs out by itself.</summary>
    public void StopRumble(bool sprintStopped, bool jetpackStopped)
    {
        lasting = default;
        if (!sprintStopped && !jetpackStopped)
            passing = default;
    }

    public void StopRumble() => StopRumble(false, false);

    private void Shake()
    {
        if (Time.RealNow >= passesAt)
            passing = default;
        var used = World.Input.Devices.Active as Gamepad;
        if (shaken != used)
            shaken?.Rumble = default;
        shaken = used;
        shaken?.Rumble = !Vibration.Value ? default : passing != default ? passing : lasting;
    }

    private static Rumble Mix(int small, int large, float left, float leftTrigger, float right, float rightTrigger) =>
        World.Current.Input.Devices.Active.Style is DeviceStyle.PlayStation3 or DeviceStyle.PlayStation4 or DeviceStyle.PlayStation5
            ? new Rumble(large / 255f, small / 255f)
            : new Rumble(left, right, leftTrigger, rightTrigger);
}
