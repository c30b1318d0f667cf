namespace Velorn.Engine.Rendering.Baking;

/// <summary>A large thing that moves, with its light in the map.</summary>
internal sealed class MovingSurface(MeshRenderer renderer, BakedSurface map, LightPoint[] points)
{
    public readonly MeshRenderer Renderer = renderer;
    public readonly BakedSurface Map = map;

    /// <summary>In its own space.</summary>
    public readonly LightPoint[] Points = points;

    /// <summary>What it sees from its middle.</summary>
    public readonly Sight Sight = new();

    /// <summary>The lamps around it, and what of them four places see that lie towards its corners.</summary>
    public readonly List<(BakedLamp Lamp, Vector4 Seen)> Lamps = [];

    /// <summary>All the light around it when its own was last worked out.</summary>
    public Vector3 Around;

    /// <summary>What it shows, on its way to that.</summary>
    public readonly Vector3[] Shown = new Vector3[map.Count];

    /// <summary>Two of its sides when it set out, and when its light was last worked out.</summary>
    public readonly (Vector3 Right, Vector3 Up) First = SidesOf(renderer);
    public (Vector3 Right, Vector3 Up) Last;

    public bool WasVisible;

    /// <summary>What it is a part of.</summary>
    public readonly SceneObject? Whole = renderer.Object.Parent;

    public static (Vector3 Right, Vector3 Up) SidesOf(MeshRenderer renderer) =>
        (Vector3.TransformNormal(Vector3.UnitX, renderer.LastPlace), Vector3.TransformNormal(Vector3.UnitY, renderer.LastPlace));
}
