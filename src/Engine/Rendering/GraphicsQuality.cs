namespace Velorn.Engine.Rendering;

/// <summary>
/// What the settings page trades between looks and speed. It takes effect with the next
/// frame. The size of the 3D picture is <see cref="Display.RenderScale"/>.
/// </summary>
public sealed class GraphicsQuality
{
    public bool HasBloom { get; set; } = true;

    public bool HasFlares { get; set; } = true;

    /// <summary>
    /// For smooth edges: 0 leaves them as they are, 1 smooths them afterwards, more is how often each pixel is looked
    /// at. The device may manage fewer.
    /// </summary>
    public int EdgeSamples { get; set; } = 4;

    /// <summary>Pixels along a side of what smooth surfaces mirror; 0 is no reflections.</summary>
    public int ReflectionSide { get; set; } = 64;

    /// <summary>Whether corners and what lies under things are darkened finely.</summary>
    public bool HasCreases { get; set; }

    /// <summary>Whether surfaces show their bumps, and bright spots where lamps shine on them.</summary>
    public bool HasShine { get; set; } = true;

    /// <summary>How far from the camera the key light throws shadows, in metres; 0 is none.</summary>
    public float ShadowDistance { get; set; } = 40f;

    /// <summary>Pixels along a side of the key light's shadows.</summary>
    public int ShadowSide { get; set; } = 1024;

    /// <summary>How many moving lights reach one object at most, 0 to 4.</summary>
    public int LightsPerObject { get; set; } = 4;

    /// <summary>How often textures are halved: 0 is full size, 2 a quarter.</summary>
    public int TextureLimit { get; set; }

    /// <summary>How often a texture is looked at where it is seen at a slant, from 1 to 16.</summary>
    public float SlopeSamples { get; set; } = 8f;

    /// <summary>Makes what is neither black nor white brighter or darker: -1 to 1.</summary>
    public float Brightness { get; set; }
}
