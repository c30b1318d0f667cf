namespace Velorn.Engine.Rendering;

/// <summary>Converts colours to light, and computes attenuation. Must match the shaders.</summary>
internal static class LightMaths
{
    /// <summary>An amount of light for each colour. Above 1 a colour counts as its strength.</summary>
    public static Vector3 ToLight(Colour colour)
    {
        var strength = MathF.Max(1, MathF.Max(colour.R, MathF.Max(colour.G, colour.B)));
        var shade = new Vector3(colour.R, colour.G, colour.B) / strength;
        return shade * shade * strength;
    }

    /// <summary>
    /// The visible colour of a glowing thing, and the strength of its bloom. With its
    /// full intensity, every lamp would look white.
    /// </summary>
    public static Vector4 ToGlow(Colour colour)
    {
        const float most = 1.3f, bloomRange = 8;
        var light = ToLight(colour);
        var strength = MathF.Max(light.X, MathF.Max(light.Y, light.Z));
        return new Vector4(strength > most ? light * (most / strength) : light, MathF.Max(0, strength - 1) / bloomRange);
    }

    public static Vector3 ToLight(Light lamp) => ToLight(lamp.Colour) * lamp.Intensity;

    /// <summary>Movements smaller than this, in metres, are ignored.</summary>
    public const float SamePlace = 0.001f;

    public static bool IsSamePlace(in Matrix4x4 a, in Matrix4x4 b)
    {
        if (a == b)
            return true;
        var apart = a - b;
        var most = Vector3.Max(Vector3.Max(Row(apart.M11, apart.M12, apart.M13), Row(apart.M21, apart.M22, apart.M23)),
            Vector3.Max(Row(apart.M31, apart.M32, apart.M33), Vector3.Abs(apart.Translation)));
        return MathF.Max(most.X, MathF.Max(most.Y, most.Z)) < SamePlace;

        static Vector3 Row(float x, float y, float z) => Vector3.Abs(new Vector3(x, y, z));
    }

    public static float Luminance(Vector3 light) => Vector3.Dot(light, new Vector3(0.3f, 0.6f, 0.1f));

    /// <summary>The same for four lights at a time.</summary>
    public static Vector4 Luminance(Vector4 red, Vector4 green, Vector4 blue) => red * 0.3f + green * 0.6f + blue * 0.1f;

    /// <summary>What is left of a lamp's light at a distance: soft near the lamp, nothing at the end of its range.</summary>
    public static float Fade(float distanceSquared, float range)
    {
        var part = distanceSquared / (range * range);
        if (part >= 1)
            return 0;
        var end = 1 - part * part;
        return end * end / (1 + 12 * part);
    }

    public static readonly (float Edge, float Steepness) NoCone = (-2, 1);

    /// <summary>The cosine at the edge of a spot, and how fast it gets brighter from there; a point lamp has no edge.</summary>
    public static (float Edge, float Steepness) Cone(Light lamp)
    {
        if (lamp.Kind != LightKind.Spot)
            return NoCone;
        var half = Math.Clamp(lamp.SpotAngle, 1, 179) / 2 * Angles.ToRadians;
        var edge = MathF.Cos(half);
        return (edge, 1 / MathF.Max(MathF.Cos(half * 0.7f) - edge, 1e-3f));
    }
}
