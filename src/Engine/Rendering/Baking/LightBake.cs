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
    private readonly Dictionary<Light, BakedLight> byLight = [];
    private readonly string fingerprint;
    private Obstacles obstacles;

    // Of all points of all surfaces.
    private readonly Vector3[] places;
    private readonly Vector3[] normals;
    private readonly Vector3[] paints;
    private readonly float[] open;
    private readonly int[] seen;

    /// <summary>Points that lie inside something take the light of this one, a neighbour.</summary>
    private readonly int[] standIns;

    private readonly Vector3 ambient;
    private readonly Vector3 sky;

    private LightBake(BakedThings things)
    {
        fingerprint = things.Fingerprint;
        (ambient, sky) = (things.Ambient, things.Sky);
        foreach (var (i, light) in things.Lights.Index())
            lamps.Add(byLight[light] = new BakedLight(light, i));
        var solid = new Obstacles.Builder();
        var count = 0;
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
                surfaces.Add(surface = new BakedSurface(renderer, i, LightLayout.Of(mesh), count));
                byRenderer[renderer] = surface;
                count += surface.Count;
            }
            if (renderer is { IsActiveAndEnabled: true, CastsShadows: true })
                solid.Add(renderer, mesh, renderer.Object.WorldMatrix, surface);
        }
        bySize = [.. surfaces.OrderByDescending(surface => surface.Count)];
        obstacles = solid.Build();
        places = new Vector3[count];
        normals = new Vector3[count];
        paints = new Vector3[count];
        open = new float[count];
        seen = new int[count * Looks];
        standIns = new int[count];
        direct = new Vector3[count];
        ways = new Vector3[count];
        thrown = new Vector3[count];
        gathered = new Vector3[count];
        MapHeight = Pack();
        Light = new Half[MapWidth * MapHeight * 4];
        Way = new byte[MapWidth * MapHeight * 4];
    }

    public int MapHeight { get; }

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
        var bake = new LightBake(things);
        bake.ForAllSurfaces(bake.Place);
        if (kept?.Find(things.Fingerprint) is { } known && bake.TryRead(known.Span))
            return bake;
        bake.ForAllSurfaces(bake.LookAround);
        bake.ForAllSurfaces(bake.ShineAll);
        bake.Connect();
        bake.AddUpAll();
        kept?.Keep(things.Fingerprint, bake.Write(), world.Background);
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
        byRenderer.Clear();
        foreach (var surface in surfaces)
        {
            surface.Renderer = again.Renderers[surface.Index];
            surface.Mesh = surface.Renderer.Mesh!;
            byRenderer[surface.Renderer] = surface;
        }
        byLight.Clear();
        foreach (var lamp in lamps)
            lamp.Follow(again);
        foreach (var (i, light) in again.Lights.Index())
            byLight[light] = (BakedLight)lamps[i];
    }

    public BakedSurface? Find(MeshRenderer renderer) =>
        byRenderer.TryGetValue(renderer, out var surface) && surface.Place == renderer.LastPlace && surface.Mesh == renderer.Mesh
            ? surface : null;

    /// <summary>Whether the map has this lamp's light. One that came later has to be drawn like one that moves.</summary>
    public bool Holds(Light light) => byLight.TryGetValue(light, out var lamp) && lamp.IsAsBaked;

    /// <summary>Gives each surface its place in the light map, highest first, and tells the height.</summary>
    private int Pack()
    {
        int left = 0, top = 0, row = 0;
        foreach (var surface in surfaces.OrderByDescending(one => one.Layout.Height))
        {
            if (left + surface.Layout.Width > MapWidth)
                (left, top, row) = (0, top + row, 0);
            (surface.Left, surface.Top) = (left, top);
            left += surface.Layout.Width;
            row = Math.Max(row, surface.Layout.Height);
        }
        // Software drawing has one way to read textures with such heights, and another for all others.
        return (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(4, top + row));
    }
}
