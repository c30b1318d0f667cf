namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// How much of one lamp's light reaches the points of a surface, whatever the lamp's colour. Most lamps reach few
/// points, so only those are kept.
/// </summary>
/// <param name="at">The points, counted from the surface's first.</param>
internal sealed class LampShare(BakedLamp lamp, BakedSurface surface, int[] at, float[] parts)
{
    public readonly BakedLamp Lamp = lamp;
    public readonly BakedSurface Surface = surface;
    public readonly int[] At = at;
    public readonly float[] Parts = parts;
}

/// <summary>A fixed thing that keeps its light in the light map.</summary>
internal sealed class BakedSurface(MeshRenderer renderer, int index, LightLayout layout, int first)
{
    /// <summary>The thing itself; another one in its place when the same scene is loaded again.</summary>
    public MeshRenderer Renderer = renderer;

    /// <summary>The renderer's place among those of the scene; -1 for one that came later.</summary>
    public readonly int Index = index;

    /// <summary>Its shape when the light was worked out. Another one would find its light in the wrong places.</summary>
    public Mesh Mesh = renderer.Mesh!;

    public readonly LightLayout Layout = layout;

    /// <summary>Its place when the light was worked out. Moved from there, it is lit like a moving thing.</summary>
    public readonly Matrix4x4 Place = renderer.Object.WorldMatrix;

    public readonly int Layer = renderer.Object.Layer;

    public readonly Bounds Bounds = renderer.Mesh!.Bounds.Transformed(renderer.Object.WorldMatrix);

    /// <summary>Where its points begin in the lists of all points.</summary>
    public readonly int First = first;

    /// <summary>Its corner in the light map.</summary>
    public int Left, Top;

    /// <summary>How much of the light each part throws back.</summary>
    public Vector3[] Paints = [];

    /// <summary>Replaced as a whole, because work beside the game may be reading it.</summary>
    public LampShare[] Lamps = [];

    /// <summary>The last round of changes that it took part in.</summary>
    public int ChangedAt;

    /// <summary>Waits for light thrown back by others to be added up again.</summary>
    public int RoundsToGo;

    /// <summary>Frames until it shows what has changed around it.</summary>
    public int Settling;

    /// <summary>How much of the way to its new light it goes in each of them.</summary>
    public float Haste = 0.3f;

    /// <summary>The light that it shows meanwhile; null when it has settled.</summary>
    public Vector3[]? Shown;

    public int Count => Layout.Width * Layout.Height;
}
