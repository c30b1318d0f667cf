namespace Velorn.Engine.Rendering;

/// <summary>All that can be seen of a world, for whatever draws it.</summary>
public sealed class Stage
{
    internal readonly List<MeshRenderer> Renderers = [];
    internal readonly List<Light> Lights = [];
    internal readonly List<Camera> Cameras = [];
    internal readonly List<LineRenderer> Lines = [];
    internal readonly List<ParticleSystem> Particles = [];
    internal readonly List<ReflectionProbe> Probes = [];
    internal readonly List<LensFlare> Flares = [];

    /// <summary>The sky, fog and ambient light of the scene.</summary>
    public Surroundings Surroundings { get; private set; } = new();

    public GraphicsQuality Quality { get; } = new();

    internal void SceneEnds() => Surroundings = new Surroundings();
}
