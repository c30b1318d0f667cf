namespace Velorn.Engine.Rendering.Baking;

/// <summary>A piece of the light map on its way to the graphics device.</summary>
internal sealed class LightPixels(int width, int height)
{
    public readonly int Width = width;

    public readonly int Height = height;

    /// <summary>Four numbers a point: the light that falls on it, and how far lamps make bright spots there.</summary>
    public readonly Half[] Light = new Half[width * height * 4];

    /// <summary>Where most of it comes from, and how much most is.</summary>
    public readonly byte[] Way = new byte[width * height * 4];
}
