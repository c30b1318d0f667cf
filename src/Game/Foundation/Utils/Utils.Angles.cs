namespace Velorn.Game.Foundation;

/// <summary>Angles in degrees.</summary>
public sealed partial class Utils
{
    private const float DegreesPerRadian = 57.29578f;

    /// <summary>Normalises to 0 to 360, both included.</summary>
    public static float NormalizeAngle(float angle)
    {
        if (angle > 360)
            angle -= 360 * MathF.Ceiling(angle / 360 - 1);
        return angle < 0 ? angle + 360 * MathF.Ceiling(-angle / 360) : angle;
    }

    public static float ClampAngle(float angle, float min, float max)
    {
        var (wanted, low, high) = (Signed(angle), Signed(min), Signed(max));
        return wanted < low ? low : wanted > high ? high : wanted;
    }

    /// <summary>The signed angle between two directions, around an axis.</summary>
    public static float AngleSigned(Vector3 from, Vector3 to, Vector3 axis) =>
        MathF.Atan2(Vector3.Dot(axis, Vector3.Cross(from, to)), Vector3.Dot(from, to)) * DegreesPerRadian;

    /// <summary>Normalises to more than -180, up to 180.</summary>
    private static float Signed(float angle)
    {
        var normal = NormalizeAngle(angle);
        return normal > 180 ? normal - 360 : normal;
    }
}
