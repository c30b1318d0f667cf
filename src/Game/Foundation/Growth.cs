namespace Velorn.Game.Foundation;

/// <summary>How pickups grow when they appear: first in width, then in height and depth.</summary>
public static class Growth
{
    /// <param name="step">How far each axis may grow in this call.</param>
    public static Vector3 Towards(Vector3 scale, Vector3 full, Vector3 step)
    {
        if (scale.X < full.X)
            return scale with { X = MathF.Min(full.X, scale.X + step.X) };
        return new Vector3(full.X, MathF.Min(full.Y, scale.Y + step.Y), MathF.Min(full.Z, scale.Z + step.Z));
    }
}
