namespace Velorn.Engine.Rendering.Baking;

/// <summary>A fixed lamp as the baked light knows it.</summary>
internal sealed class BakedLamp(Light light)
{
    public readonly Light Light = light;
    public readonly Vector3 Place = light.Object.Position;
    public readonly Vector3 Aim = light.Object.Forward;
    public readonly float Range = light.Range;
    public readonly float Size = light.Size;
    public readonly LightKind Kind = light.Kind;
    public readonly (float Edge, float Steepness) Cone = LightMaths.Cone(light);

    /// <summary>The surfaces that its light reaches.</summary>
    public readonly List<BakedSurface> Surfaces = [];

    /// <summary>What it gives now: nothing while it is off.</summary>
    public Vector3 Glow = Now(light);

    /// <summary>Reads the lamp again and tells whether it has changed.</summary>
    public bool Refresh()
    {
        var now = Now(Light);
        if (now == Glow)
            return false;
        Glow = now;
        return true;
    }

    /// <summary>The light that reaches a point with nothing in the way, and where it comes from.</summary>
    public float Reach(Vector3 point, out Vector3 way, out float distance)
    {
        if (Kind == LightKind.Directional)
        {
            (way, distance) = (-Aim, 200f);
            return 1;
        }
        way = Place - point;
        var square = way.LengthSquared();
        distance = MathF.Sqrt(square);
        if (distance >= Range || distance < 1e-4f)
            return 0;
        way /= distance;
        return LightMaths.Fade(square, Range) * Math.Clamp((Vector3.Dot(-way, Aim) - Cone.Edge) * Cone.Steepness, 0f, 1f);
    }

    private static Vector3 Now(Light light) =>
        light.Exists() && light.IsActiveAndEnabled ? LightMaths.ToLight(light) : Vector3.Zero;
}
