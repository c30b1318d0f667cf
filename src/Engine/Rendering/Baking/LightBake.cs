using System.Collections.Concurrent;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// The light of fixed lamps on fixed things, worked out once for a scene: soft shadows, light thrown back by
/// walls, and dark corners. Each lamp's share is kept apart from its colour, so lamps can be switched, dimmed
/// and recoloured afterwards at the price of adding the shares up again.
/// Everything that runs over all points is compiled fully at once, as it works hardest the first time it is used.
/// </summary>
internal sealed partial class LightBake
{
    /// <summary>The width of the light map in points.</summary>
    public const int MapWidth = 1024;

    /// <summary>How many ways each point looks for light thrown back. Neighbours look different ways and share.</summary>
    private const int Looks = 6;

    /// <summary>Neighbours differ within squares of this many points a side.</summary>
    private const int Pattern = 4;

    private const int Cells = Pattern * Pattern;

    /// <summary>A wall nearer than this takes part of the ambient light away.</summary>
    private const float OpenDistance = 2.5f;

    private const int SeesSky = -1;
    private const int SeesUnknown = -2;

    private readonly List<BakedSurface> surfaces = [];
    private readonly BakedSurface[] bySize;
    private readonly List<BakedLamp> lamps = [];
    private readonly Dictionary<MeshRenderer, BakedSurface> byRenderer = [];
    private readonly string fingerprint;
    private Obstacles obstacles;

    // Of all points of all surfaces.
    private Vector3[] places = [];
    private Vector3[] normals = [];
    private Vector3[] paints = [];
    private float[] open = [];
    private int[] seen = [];

    /// <summary>Points that lie inside something take the light of this one, a neighbour.</summary>
    private int[] standIns = [];

    private readonly Vector3 ambient;
    private readonly Vector3 sky;

    private LightBake(BakedThings things)
    {
        fingerprint = things.Fingerprint;
        (ambient, sky) = (things.Ambient, things.Sky);
        foreach (var (i, light) in things.Lights.Index())
            lamps.Add(new BakedLight(light, i));
        var standing = new List<StandingThing>();
        foreach (var (i, renderer) in things.Renderers.Index())
        {
            var mesh = renderer.Mesh!;
            for (var part = 0; part < mesh.Parts.Count; part++)
            {
                if (GlowingSurface.Of(renderer, i, part) is { } glowing)
                    lamps.Add(glowing);
            }
            BakedSurface? surface = null;
            if (mesh.IsMeasured)
            {
                surfaces.Add(surface = new BakedSurface(renderer, i, LightLayout.Of(mesh), pointCount));
                byRenderer[renderer] = surface;
                pointCount += surface.Count;
            }
            if (renderer is { IsActiveAndEnabled: true, CastsShadows: true })
                standing.Add(new StandingThing(renderer, mesh, renderer.Object.WorldMatrix, surface, i));
        }
        bySize = [.. surfaces.OrderByDescending(surface => surface.Count)];
        obstacles = new Obstacles(standing);
        MakePoints(pointCount);
        Pack();
        beginning = (lamps.Count, surfaces.Count, obstacles, pointCount, mapTop);
        RememberLamps();
    }

    public int MapHeight { get; private set; }

    private void MakePoints(int count)
    {
        Array.Resize(ref places, count);
        Array.Resize(ref normals, count);
        Array.Resize(ref paints, count);
        Array.Resize(ref open, count);
        Array.Resize(ref seen, count * Looks);
        Array.Resize(ref standIns, count);
        Array.Resize(ref direct, count);
        Array.Resize(ref ways, count);
        Array.Resize(ref thrown, count);
        Array.Resize(ref gathered, count);
    }

    private void MakeMap(int height)
    {
        MapHeight = height;
        Array.Resize(ref light, MapWidth * height * 4);
        Array.Resize(ref way, MapWidth * height * 4);
    }

    /// <summary>
    /// Works out the light of everything fixed in the world. When nothing differs from the last time, that is taken over.
    /// </summary>
    /// <param name="kept">Light from earlier runs; null does without.</param>
    public static LightBake Make(World world, LightBake? last, KeptLight? kept)
    {
        var things = new BakedThings(world);
        if (last != null && last.fingerprint == things.Fingerprint)
        {
            last.Follow(things);
            return last;
        }
        // The file is read while the points find their places.
        var reading = Task.Run(() => kept?.Find(things.Fingerprint));
        var bake = new LightBake(things);
        bake.ForAllSurfaces(bake.Place);
        if (reading.GetAwaiter().GetResult() is { } known && bake.TryRead(known.Span))
            return bake;
        bake.ForAllSurfaces(surface => bake.LookAround(surface, bake.obstacles));
        bake.ForAllSurfaces(surface => bake.ShineAll(surface, bake.lamps, bake.obstacles));
        bake.Connect();
        bake.AddUpAll();
        kept?.Keep(things.Fingerprint, bake.Writer(), world.Background);
        return bake;
    }

    /// <summary>Tells the lamps what they reach.</summary>
    private void Connect()
    {
        foreach (var surface in surfaces)
        {
            foreach (var share in surface.Lamps)
                share.Lamp.Reaches.Add(share);
        }
    }

    /// <summary>The largest first, or one of them would still be at work when all others are done.</summary>
    private void ForAllSurfaces(Action<BakedSurface> work) =>
        Parallel.ForEach(Partitioner.Create(bySize, loadBalance: true), work);

    private void Follow(BakedThings again)
    {
        ForgetChanges();
        byRenderer.Clear();
        foreach (var surface in surfaces)
        {
            surface.Renderer = again.Renderers[surface.Index];
            surface.Mesh = surface.Renderer.Mesh!;
            byRenderer[surface.Renderer] = surface;
        }
        foreach (var thing in obstacles.Things)
            thing.Follow(again.Renderers[thing.Index]);
        foreach (var lamp in lamps)
        {
            lamp.Follow(again);
            lamp.Settle();
        }
        RememberLamps();
        // What shone when the scene was left must not fade out before the player's eyes.
        AddUpAll();
    }

    /// <summary>Where a thing keeps its light while it stands where it does; none when that is not known.</summary>
    public BakedSurface? Find(MeshRenderer renderer) => Find(renderer, byRenderer) ?? (late.Count == 0 ? null : Find(renderer, late));

    private static BakedSurface? Find(MeshRenderer renderer, Dictionary<MeshRenderer, BakedSurface> among) =>
        among.TryGetValue(renderer, out var surface) && surface.Mesh == renderer.Mesh && LightMaths.IsSamePlace(surface.Place, renderer.LastPlace)
            ? surface : null;

    /// <summary>Gives each surface its place in the light map, highest first.</summary>
    private void Pack()
    {
        foreach (var surface in surfaces.OrderByDescending(one => one.Layout.Height))
            Pack(surface);
        // Whatever comes later starts a row of its own.
        (mapLeft, mapTop, mapRow) = (0, mapTop + mapRow, 0);
        // Software drawing has one way to read textures with such heights, and another for all others.
        MakeMap((int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(4, mapTop)));
    }

    private void Pack(BakedSurface surface)
    {
        if (mapLeft + surface.Layout.Width > MapWidth)
            (mapLeft, mapTop, mapRow) = (0, mapTop + mapRow, 0);
        (surface.Left, surface.Top) = (mapLeft, mapTop);
        mapLeft += surface.Layout.Width;
        mapRow = Math.Max(mapRow, surface.Layout.Height);
    }
}
