namespace Velorn.Game.Devices;

/// <summary>
/// Makes a carried thing lag slightly behind the hand, to give it weight. It does not depend on the frame rate.
/// </summary>
public sealed class HandSway
{
    /// <summary>The rate at which the lag decays, as an exponent a second.</summary>
    private const float Recovery = 16;
    private const float MostDegrees = 1.2f, MostMetres = 0.05f;

    private Vector3 last;
    private Vector3 behind;

    /// <summary>Resets the lag.</summary>
    public void Rest(float yaw, float pitch, float height)
    {
        last = new Vector3(yaw, pitch, height);
        behind = Vector3.Zero;
    }

    /// <summary>Returns the lag: degrees to the right, degrees up, metres up.</summary>
    public Vector3 Follow(float yaw, float pitch, float height, float time)
    {
        if (time > 0)
        {
            var left = MathF.Exp(-Recovery * time);
            var moved = new Vector3(Angles.Difference(last.X, yaw), pitch - last.Y, height - last.Z);
            // The exact decay of a movement that is spread evenly over the frame.
            behind = behind * left - moved * ((1 - left) / (Recovery * time));
        }
        last = new Vector3(yaw, pitch, height);
        return new Vector3(Soft(behind.X, MostDegrees), Soft(behind.Y, MostDegrees), Soft(behind.Z, MostMetres));
    }

    /// <summary>A soft limit: almost linear for small values.</summary>
    private static float Soft(float value, float most) => most * MathF.Tanh(value / most);
}
