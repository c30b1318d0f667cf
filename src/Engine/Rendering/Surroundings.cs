namespace Velorn.Engine.Rendering;

/// <summary>What belongs to a scene as a whole. A scene sets it while it is built; it starts anew with each one.</summary>
public sealed class Surroundings
{
    /// <summary>Seen where nothing else is: a material with <see cref="Shading.Sky"/>. Null is black.</summary>
    public Material? Sky { get; set; }

    /// <summary>The light that falls from the sky, where it should not be as bright as it looks; null goes by its colours.</summary>
    public Colour? SkyLight { get; set; }

    /// <summary>Light from nowhere, so that no corner is pure black. Keep it faint and cool indoors.</summary>
    public Colour Ambient { get; set; } = new(0.1f, 0.11f, 0.13f);

    public Colour FogColour { get; set; } = new(0.05f, 0.06f, 0.08f);

    /// <summary>The part of the light that a metre of air swallows. 0.01 is a faint haze, 0.05 thick.</summary>
    public float FogDensity { get; set; }

    /// <summary>Cloud below; null is none.</summary>
    public CloudSea? Clouds { get; set; }

    /// <summary>The brightness of the picture as a whole.</summary>
    public float Exposure { get; set; } = 1f;
}
