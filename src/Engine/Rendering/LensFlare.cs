namespace Velorn.Engine.Rendering;

/// <summary>A soft flare around a bright point. It fades when the point is hidden.</summary>
public sealed class LensFlare : Component
{
    public Colour Colour { get; set; } = Colour.White;

    public float Brightness { get; set; } = 0.3f;

    /// <summary>The size of the light source: a large one disappears gradually behind an edge.</summary>
    public float Radius { get; set; }

    /// <summary>How fast it appears, in parts a second. It disappears much faster: a flare on a wall that hides its source would look wrong.</summary>
    public float FadeSpeed { get; set; } = 6f;

    /// <summary>Its visible part, 0 to 1.</summary>
    [field: NotCopied]
    internal float Shown { get; set; }

    protected internal override void OnEnable() => World.Stage.Flares.Add(this);

    protected internal override void OnDisable()
    {
        World.Stage.Flares.Remove(this);
        Shown = 0;
    }
}
