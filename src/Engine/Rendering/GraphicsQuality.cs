namespace Velorn.Engine.Rendering;

/// <summary>
/// What the settings page trades between looks and speed. It takes effect with the next
/// frame. The size of the 3D picture is <see cref="Display.RenderScale"/>.
/// </summary>
public sealed class GraphicsQuality
{
    public bool HasBloom { get; set; } = true;

    public bool HasEdgeSmoothing { get; set; } = true;

    public bool HasFlares { get; set; } = true;

    public bool HasReflections { get; set; } = true;

    /// <summary>How far from the camera the key light throws shadows, in metres; 0 is none.</summary>
    public float ShadowDistance { get; set; } = 40f;

    /// <summary>How many moving lights reach one object at most, 0 to 4.</summary>
    public int LightsPerObject { get; set; } = 4;

    /// <summary>How often textures are halved: 0 is full size, 2 a quarter.</summary>
    public int TextureLimit { get; set; }
}
