namespace Velorn.Engine.Rendering;

/// <summary>
/// Quality settings of the renderer. Changes take effect with the next
/// frame. The size of the 3D picture is <see cref="Display.RenderScale"/>.
/// </summary>
public sealed class GraphicsQuality
{
    public bool HasBloom { get; set; } = true;

    public bool HasFlares { get; set; } = true;

    /// <summary>Things that would be smaller than this part of the picture's height are left out.</summary>
    public float SmallestPart { get; set; } = 0.0055f;

    /// <summary>
    /// Edge smoothing: 0 is off, 1 is a filter, higher values are the number of samples for each pixel.
    /// Limited by the device.
    /// </summary>
    public int EdgeSamples { get; set; } = 4;

    /// <summary>The size of reflections in pixels; 0 is off.</summary>
    public int ReflectionSide { get; set; } = 64;

    /// <summary>Ambient occlusion.</summary>
    public bool HasCreases { get; set; }

    /// <summary>Normal maps and specular highlights.</summary>
    public bool HasShine { get; set; } = true;

    /// <summary>The distance of shadows in metres; 0 is off.</summary>
    public float ShadowDistance { get; set; } = 40f;

    /// <summary>The size of the shadow map in pixels.</summary>
    public int ShadowSide { get; set; } = 1024;

    /// <summary>The number of moving lights for each object, 0 to 4.</summary>
    public int LightsPerObject { get; set; } = 4;

    /// <summary>How often textures are halved: 2 is a quarter of the size.</summary>
    public int TextureLimit { get; set; }

    /// <summary>Anisotropic filtering, from 1 to 16 samples.</summary>
    public float SlopeSamples { get; set; } = 8f;

    /// <summary>Gamma correction from -1 to 1; black and white stay.</summary>
    public float Brightness { get; set; }
}
