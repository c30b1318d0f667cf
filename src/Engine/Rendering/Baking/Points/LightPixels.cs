namespace Velorn.Engine.Rendering.Baking;

/// <summary>A part of the light map on its way to the graphics card.</summary>
internal sealed class LightPixels(int width, int height)
{
    public readonly int Width = width;

    public readonly int Height = height;

    /// <summary>Four numbers for each point: the light that falls on it, and how strong its highlights are.</summary>
    public readonly Half[] Light = new Half[width * height * 4];

    /// <summary>The main direction of the light, and how much comes from there.</summary>
    public readonly byte[] Way = new byte[width * height * 4];
}
