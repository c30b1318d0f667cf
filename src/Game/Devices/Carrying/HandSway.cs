namespace Velorn.Game.Devices;

/// <summary>
/// How a carried thing lags behind the hand: just enough to feel its weight, and the same at every frame rate. More, and
/// it seems to be towed.
/// </summary>
public sealed class HandSway
{
    /// <summary>The share of the lag that is made up in a second, as an exponent.</summary>
    private const float Recovery = 16;
    private const float MostDegrees = 1.2f, MostMetres = 0.05f;

    private Vector3 last;
    private Vector3 behind;

    /// <summary>Starts anew, without any lag.</summary>
    public void Rest(float yaw, float pitch, float height)
    {
        last = new Vector3(yaw, pitch, height);
        behind = Vector3.Zero;
    }

    /// <summary>Answers how far it is behind: degrees to the right, degrees up, metres up.</summary>
    public Vector3 Follow(float yaw, float pitch, float height, float time)
    {
        if (time > 0)
        {
            var left = MathF.Exp(-Recovery * time);
            var moved = new Vector3(Angles.Difference(last.X, yaw), pitch - last.Y, height - last.Z);
            // What is left of a movement that was spread evenly over the frame.
            behind = behind * left - moved * ((1 - left) / (Recovery * time));
        }
        last = new Vector3(yaw, pitch, height);
        return new Vector3(Soft(behind.X, MostDegrees), Soft(behind.Y, MostDegrees), Soft(behind.Z, MostMetres));
    }

    /// <summary>Nearly the value itself when small, never more than the most.</summary>
    private static float Soft(float value, float most) => most * MathF.Tanh(value / most);
}
