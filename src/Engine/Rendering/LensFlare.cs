namespace Velorn.Engine.Rendering;

/// <summary>A soft star around a bright point, fading when something comes before it.</summary>
public sealed class LensFlare : Component
{
    public Colour Colour { get; set; } = Colour.White;

    public float Brightness { get; set; } = 0.3f;

    /// <summary>How large the shining thing itself is: a wide one disappears bit by bit behind an edge.</summary>
    public float Radius { get; set; }

    /// <summary>How fast it comes, in parts a second. It goes much faster: on a wall that hides it, glare looks like a fault.</summary>
    public float FadeSpeed { get; set; } = 6f;

    /// <summary>How much of it can be seen now, 0 to 1.</summary>
    [field: NotCopied]
    internal float Shown { get; set; }

    protected internal override void OnEnable() => World.Stage.Flares.Add(this);

    protected internal override void OnDisable()
    {
        World.Stage.Flares.Remove(this);
        Shown = 0;
    }
}
