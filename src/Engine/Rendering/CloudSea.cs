namespace Velorn.Engine.Rendering;

/// <summary>
/// Cloud below an open sky, without an end. It is painted together with the sky where nothing else stands, so it costs
/// next to nothing; what reaches down into it is lost in it.
/// </summary>
public sealed class CloudSea
{
    /// <summary>Where its crests are, in metres.</summary>
    public float Height { get; set; }

    /// <summary>How far the hollows lie below the crests.</summary>
    public float Depth { get; set; } = 9;

    /// <summary>How deep one sees into it: what stands in it fades over about so many metres.</summary>
    public float Softness { get; set; } = 5;

    /// <summary>Where the sun falls on it.</summary>
    public Colour Light { get; set; } = Colour.White;

    public Colour Shade { get; set; } = new(0.5f, 0.6f, 0.65f);

    /// <summary>In red how high it lies, in green how much of the sun gets there. It repeats.</summary>
    public required Texture Billows { get; init; }

    /// <summary>The metres that one repetition covers.</summary>
    public float Size { get; set; } = 420;

    /// <summary>Metres a second, along x and z.</summary>
    public Vector2 Drift { get; set; }
}
