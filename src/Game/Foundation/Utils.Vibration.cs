namespace Velorn.Game.Foundation;

/// <summary>
/// Shakes the gamepad in use. The small and the large motor, 0 to 255, are those of PlayStation gamepads; the others, 0 to 1,
/// are those of all the rest.
/// </summary>
public sealed partial class Utils
{
    public static readonly Saved<bool> Vibration = Saved.Switch("Vibration_Enabled", true);

    private Gamepad? shaken;
    private Rumble lasting, passing;
    private float passesAt;

    /// <summary>Goes on until it is stopped.</summary>
    public void Rumble(int smallMotor, int largeMotor, float leftMotor, float leftTrigger, float rightMotor, float rightTrigger) =>
        lasting = Mix(smallMotor, largeMotor, leftMotor, leftTrigger, rightMotor, rightTrigger);

    /// <summary>Lasts that many seconds, over what goes on.</summary>
    public void RumbleSequence(float duration, int smallMotor, int largeMotor, float leftMotor, float leftTrigger,
        float rightMotor, float rightTrigger)
    {
        passing = Mix(smallMotor, largeMotor, leftMotor, leftTrigger, rightMotor, rightTrigger);
        passesAt = Time.RealNow + duration;
    }

    /// <summary>What began with a sprint or with the jetpack ends with it. A short one, from a hit perhaps, ends by itself.</summary>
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
