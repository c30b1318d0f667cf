namespace Velorn.Game.Foundation;

/// <summary>How pickups grow when they appear: first in width, then in height and depth.</summary>
public static class Growth
{
    /// <summary>Along each axis, as scale a second.</summary>
    private static readonly Vector3 speed = new(10, 5, 5);

    public static Vector3 Towards(Vector3 scale, Vector3 full, float seconds)
    {
        var step = speed * seconds;
        if (scale.X < full.X)
            return scale with { X = MathF.Min(full.X, scale.X + step.X) };
        return new Vector3(full.X, MathF.Min(full.Y, scale.Y + step.Y), MathF.Min(full.Z, scale.Z + step.Z));
    }
}
