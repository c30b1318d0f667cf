/*
 * Numbers the texture units once for both sides: Shaders.Bind adds a number to
 * TextureUnit.Texture0, and ByName pairs the same number with a sampler's name.
 */
namespace Velorn.Engine.Rendering.Drawing;

/// <summary>Which texture unit each sampler of the shaders reads.</summary>
internal static class Units
{
    public const int Surface = 0;
    public const int Bumps = 1;
    public const int EmissionMap = 2;
    public const int LightMap = 3;
    public const int LightWay = 4;
    public const int Surroundings = 5;
    public const int Source = 6;
    public const int Glow = 7;
    public const int Shadows = 8;
    public const int SunShadows = 9;
    public const int Billows = 10;
    public const int SharedValues = 11;
    public const int DressValues = 12;

    /// <summary>
    /// Names must match the samplers in the shaders exactly. Each has a number of its own, 0 to 12,
    /// so textures bound together don't replace each other.
    /// </summary>
    public static readonly (string Name, int Unit)[] ByName =
    [
        ("surface", Surface), ("bumps", Bumps), ("emissionMap", EmissionMap), ("lightMap", LightMap), ("lightWay", LightWay),
        ("surroundings", Surroundings), ("source", Source), ("glow", Glow), ("shadows", Shadows),
        ("sunShadows", SunShadows), ("billows", Billows), ("sharedValues", SharedValues), ("dressValues", DressValues),
    ];
}
