namespace Velorn.Engine.Rendering;

/// <summary>All that can be seen of a world, for whatever draws it.</summary>
public sealed class Stage
{
    /// <summary>Detailed things that would be smaller than this part of the picture's height are left out.</summary>
    private const float SmallestFinePart = 0.011f;

    private const int FineTriangles = 300;

    /// <summary>
    /// So many metres away, things begin to be mere details of whole houses, most of them behind walls. From twice as far they
    /// have to be twice as large to be drawn.
    /// </summary>
    private const float FarAway = 100;

    internal readonly List<Light> Lights = [];
    internal readonly List<Camera> Cameras = [];
    internal readonly List<LineRenderer> Lines = [];
    internal readonly List<ParticleSystem> Particles = [];
    internal readonly List<ReflectionProbe> Probes = [];
    internal readonly List<FogVolume> FogVolumes = [];
    internal readonly List<LensFlare> Flares = [];

    internal readonly Queue<PictureWish> PictureWishes = [];

    private readonly List<MeshRenderer> renderers = [];
    private int looks;
    private double seconds;

    /// <summary>The sky, fog and ambient light of the scene.</summary>
    public Surroundings Surroundings { get; private set; } = new();

    /// <summary>The rings on all water.</summary>
    public Ripples Ripples { get; private set; } = new();

    /// <summary>Where light that was worked out stays for the next run; null keeps none.</summary>
    public KeptLight? KeptLight { get; set; }

    /// <summary>
    /// While everything else stands still for a new scene and its light: told again and again how much of both is done, 0 to
    /// 1. Set by a page that covers the window; without one the last picture stays.
    /// </summary>
    public Action<float>? SceneAwaited { get; set; }

    public GraphicsQuality Quality { get; } = new();

    /// <summary>To be read only. Going through a list by a more general type would ask for memory each time.</summary>
    internal List<MeshRenderer> Renderers => renderers;

    /// <summary>Counts the scenes, so that whatever draws knows when everything is new.</summary>
    internal int SceneCount { get; private set; }

    /// <summary>Whether the places of things in this scene are known yet: a new scene is first looked at in its first frame.</summary>
    internal bool HasLooked { get; private set; }

    /// <summary>Counts the wishes for new light.</summary>
    internal int LightVersion { get; private set; }

    /// <summary>
    /// Works out the light of all fixed things again, with the next picture. Fixed things that were added after the
    /// scene began are lit like moving ones until then. It takes up to a second, so do it behind a closed curtain.
    /// </summary>
    public void RenewLight() => LightVersion++;

    internal void Add(MeshRenderer renderer)
    {
        renderer.Slot = renderers.Count;
        renderers.Add(renderer);
    }

    internal void Remove(MeshRenderer renderer)
    {
        var last = renderers[^1];
        renderers[renderer.Slot] = last;
        last.Slot = renderer.Slot;
        renderers.RemoveAt(renderers.Count - 1);
    }

    /// <summary>Tells who draws that all objects of a scene are gone, and whether the same one is built again.</summary>
    internal event Action<bool>? SceneEnded;

    internal void SceneEnds(bool comesAgain)
    {
        (Surroundings, Ripples) = (new Surroundings(), new Ripples());
        SceneCount++;
        RenewLight();
        HasLooked = false;
        SceneEnded?.Invoke(comesAgain);
    }

    /// <summary>Counts the rounds of looks.</summary>
    internal int Looks => looks;

    /// <summary>The time in sixtieths of a second, for <see cref="MeshRenderer.MovedAt"/>: frames are longer here and shorter there.</summary>
    internal int Sixtieths { get; private set; }

    /// <summary>Whether something that moved at that time has rested for so many sixtieths of a second since.</summary>
    internal bool RestsFor(int movedAt, int sixtieths) => Sixtieths - movedAt >= sixtieths;

    /// <summary>Lets all cameras look, and tells the renderers who come into view or leave it.</summary>
    internal void Look(float frameTime)
    {
        looks++;
        seconds += frameTime;
        Sixtieths = (int)(seconds * 60 + 0.5);
        HasLooked = true;
        foreach (var renderer in renderers)
            renderer.UpdateBounds(Sixtieths);
        foreach (var light in Lights)
            light.UpdatePlace(Sixtieths);
        foreach (var camera in Cameras)
            Look(camera);
        for (var i = 0; i < renderers.Count; i++)
        {
            var renderer = renderers[i];
            if (renderer.IsVisible != (renderer.SeenAt == looks))
                renderer.TellVisibility(!renderer.IsVisible);
        }
    }

    private void Look(Camera camera)
    {
        camera.Seen.Clear();
        var height = MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2);
        Gather(camera.View * camera.Projection, camera.Object.Position, camera.Mask, Quality.SmallestPart * height, camera.Seen, SmallestFinePart * height);
        foreach (var renderer in camera.Seen)
            renderer.SeenAt = looks;
    }

    /// <summary>Finds the renderers that can be seen from a place.</summary>
    /// <param name="smallest">Their least size as a part of their distance.</param>
    /// <param name="smallestFine">The same for things of many triangles, when it is more.</param>
    internal void Gather(in Matrix4x4 toPicture, Vector3 eye, int mask, float smallest, List<MeshRenderer> seen, float smallestFine = 0)
    {
        var frustum = new Frustum(toPicture);
        foreach (var renderer in renderers)
        {
            ref readonly var bounds = ref renderer.LastBounds;
            if (!Layers.Contains(mask, renderer.Object.Layer) || !frustum.Sees(bounds))
                continue;
            var distance = Vector3.Distance(bounds.Centre, eye);
            if (distance > renderer.SeenWithin)
                continue;
            var least = renderer.Mesh?.TriangleCount > FineTriangles ? MathF.Max(smallest, smallestFine) : smallest;
            least *= distance * Math.Clamp(distance / FarAway, 1, 2);
            if (bounds.Extents.LengthSquared() >= least * least)
                seen.Add(renderer);
        }
    }
}
