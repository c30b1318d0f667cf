namespace Velorn.Engine.Rendering;

/// <summary>
/// An endless layer of clouds below an open sky. It is drawn together with the sky, where nothing else is visible, so it is
/// cheap. Things that reach into it fade.
/// </summary>
public sealed class CloudSea
{
    /// <summary>The height of its crests, in metres.</summary>
    public float Height { get; set; }

    /// <summary>The height of its waves, in metres.</summary>
    public float Depth { get; set; } = 9;

    /// <summary>The distance over which things in it fade, in metres.</summary>
    public float Softness { get; set; } = 5;

    /// <summary>The colour in sunlight.</summary>
    public Colour Light { get; set; } = Colour.White;

    public Colour Shade { get; set; } = new(0.5f, 0.6f, 0.65f);

    /// <summary>A repeating texture: height in red, sunlight in green.</summary>
    public required Texture Billows { get; init; }

    /// <summary>The texture's size in metres.</summary>
    public float Size { get; set; } = 420;

    /// <summary>Metres a second, along x and z.</summary>
    public Vector2 Drift { get; set; }
}
