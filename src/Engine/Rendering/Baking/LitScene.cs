using System.Runtime.InteropServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// All that is lit, all that shines and all that stands between, as the scene began and as it is now. Whoever works on light is handed it.
/// </summary>
internal sealed partial class LitScene
{
    /// <summary>Things that move are obstacles only if they are as large, in metres. Smaller ones just have a shadow on the ground.</summary>
    public const float LeastObstacle = 2;

    /// <summary>What stood there when the scene began, and what came later or rests elsewhere. If that comes home, it has light in both places.</summary>
    private readonly Dictionary<MeshRenderer, BakedSurface> byRenderer = [], late = [];

    private readonly int firstLamps;

    public LitScene(BakedThings things)
    {
        foreach (var (i, light) in things.Lights.Index())
            Lamps.Add(new FixedLamp(light, i));
        Sun = Lamps.Find(lamp => lamp.IsSharp);
        Table = new LightTable(Sun);
        Table.SetAround((things.Ambient, things.Sky));
        Space = new MapSpace(Table);
        Parallel.ForEach(things.Renderers.Select(renderer => renderer.Mesh!).Where(mesh => mesh.IsMeasured).Distinct(), mesh => LightLayout.Of(mesh));
        var standing = new List<StandingThing>();
        foreach (var (i, renderer) in things.Renderers.Index())
        {
            var mesh = renderer.Mesh!;
            for (var part = 0; part < mesh.Parts.Count; part++)
            {
                if (GlowingSurface.Of(renderer, i, part) is { } glowing)
                    Lamps.Add(glowing);
            }
            BakedSurface? surface = null;
            if (mesh.IsMeasured)
                Surfaces.Add(surface = byRenderer[renderer] = Space.Add(renderer, i));
            if (renderer is { IsActiveAndEnabled: true, CastsShadows: true })
                standing.Add(new StandingThing(renderer, mesh, renderer.Object.WorldMatrix, surface, i));
        }
        FirstSurfaces = [.. Surfaces.OrderByDescending(surface => surface.Count)];
        Obstacles = FirstObstacles = new Obstacles([.. standing]);
        Space.Pack(Surfaces);
        firstLamps = Lamps.Count;
        RememberLamps();
    }

    public LightTable Table { get; }

    public MapSpace Space { get; }

    public LightFrame Frame { get; } = new();

    public List<BakedSurface> Surfaces { get; } = [];

    /// <summary>Those that the scene began with, the largest first.</summary>
    public BakedSurface[] FirstSurfaces { get; }

    /// <summary>Those that came later.</summary>
    public ReadOnlySpan<BakedSurface> LateSurfaces => CollectionsMarshal.AsSpan(Surfaces)[FirstSurfaces.Length..];

    public List<BakedLamp> Lamps { get; } = [];

    public ReadOnlySpan<BakedLamp> LateLamps => CollectionsMarshal.AsSpan(Lamps)[firstLamps..];

    /// <summary>See <see cref="BakedLamp.IsSharp"/>; null if there is none.</summary>
    public BakedLamp? Sun { get; }

    public Obstacles FirstObstacles { get; }

    public Obstacles Obstacles { get; private set; }

    /// <summary>Increases whenever an obstacle changes, so that remembered views can be renewed.</summary>
    public int SightVersion { get; private set; }

    /// <summary>The surface with an object's light, if the object is at its known position.</summary>
    public BakedSurface? Find(MeshRenderer renderer) => Find(renderer, byRenderer) ?? (late.Count == 0 ? null : Find(renderer, late));

    private static BakedSurface? Find(MeshRenderer renderer, Dictionary<MeshRenderer, BakedSurface> among) =>
        among.TryGetValue(renderer, out var surface) && surface.Mesh == renderer.Mesh && LightMaths.IsSamePlace(surface.Place, renderer.LastPlace)
            ? surface : null;

    /// <summary>The surface that an object got after the scene began, wherever it is now.</summary>
    public BakedSurface? LateOf(MeshRenderer renderer) => late.GetValueOrDefault(renderer);

    /// <summary>The same, or what it had before.</summary>
    public BakedSurface? LastOf(MeshRenderer renderer) => LateOf(renderer) ?? byRenderer.GetValueOrDefault(renderer);

    /// <summary>Adds what came later.</summary>
    public void Add(BakedSurface surface)
    {
        Surfaces.Add(surface);
        late[surface.Renderer] = surface;
        surface.Connect();
    }

    public void Remove(BakedSurface surface)
    {
        surface.Disconnect();
        Surfaces.Remove(surface);
        late.Remove(surface.Renderer);
        Space.Leave(surface);
    }

    /// <summary>Removes what came later and is gone.</summary>
    public void RemoveGone()
    {
        if (late.Count == 0)
            return;
        foreach (var (renderer, surface) in late)
        {
            if (!renderer.Exists())
                Remove(surface);
        }
    }

    /// <summary>Gives the light of something that came later to what was built again in its place.</summary>
    public void PassOn(BakedSurface surface, MeshRenderer next)
    {
        late.Remove(surface.Renderer);
        foreach (var thing in Obstacles.Things)
        {
            if (thing.Renderer == surface.Renderer)
                thing.ContinueWith(next);
        }
        (surface.Renderer, surface.Mesh) = (next, next.Mesh!);
        late[next] = surface;
    }

    /// <summary>Lets the lamps know what they reach.</summary>
    public void Connect()
    {
        foreach (var lamp in Lamps)
            lamp.Reaches.Clear();
        foreach (var surface in Surfaces)
            surface.Connect();
    }

    /// <summary>Adds up the light of a surface again, and a little later what others throw back on it.</summary>
    public void Renew(BakedSurface surface)
    {
        Table.AddLamps(surface);
        surface.BouncesToGo = LightTable.MostBounces;
    }

    public void SetObstacles(Obstacles now)
    {
        Obstacles = now;
        SightVersion++;
    }

    /// <summary>Goes back to how it was when the scene began, with all things built again.</summary>
    /// <param name="isWorking">See <see cref="MapSpace.Restart"/>.</param>
    public void Restart(BakedThings again, bool isWorking)
    {
        var hasChanged = Table.SetAround((again.Ambient, again.Sky));
        Lamps.RemoveRange(firstLamps, LateLamps.Length);
        Surfaces.RemoveRange(FirstSurfaces.Length, LateSurfaces.Length);
        late.Clear();
        byRenderer.Clear();
        Space.Restart(isWorking);
        SetObstacles(FirstObstacles);
        foreach (var surface in Surfaces)
        {
            hasChanged |= surface.Restart(again.Renderers[surface.Index]);
            byRenderer[surface.Renderer] = surface;
        }
        foreach (var thing in Obstacles.Things)
            thing.ContinueWith(again.Renderers[thing.Index]);
        Connect();
        foreach (var lamp in Lamps)
        {
            lamp.ContinueWith(again);
            hasChanged |= lamp.Settle();
        }
        RememberLamps();
        // Lamps that were on when the scene was left must not visibly fade out now.
        if (hasChanged)
            Table.AddUp(FirstSurfaces);
    }

    /// <summary>Everything in the map, in strips from its top to its bottom: the whole of it is large.</summary>
    public IEnumerable<(BakedSurface[] Surfaces, int Top, int Height)> Strips(int leastHeight)
    {
        var strip = new List<BakedSurface>();
        var (top, bottom) = (0, 0);
        // Surfaces lie in rows, and none reaches into the next row.
        foreach (var surface in Surfaces.OrderBy(one => one.Top))
        {
            if (surface.Top >= bottom && bottom - top >= leastHeight)
            {
                yield return ([.. strip], top, bottom - top);
                strip.Clear();
                top = surface.Top;
            }
            strip.Add(surface);
            bottom = Math.Max(bottom, surface.Top + surface.Layout.Height);
        }
        if (strip.Count > 0)
            yield return ([.. strip], top, bottom - top);
    }
}
