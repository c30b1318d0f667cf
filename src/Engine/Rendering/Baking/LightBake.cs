namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// The light of fixed lamps on fixed objects, computed once for a scene: soft shadows, reflected light
/// and dark corners. Each lamp's share is stored without its colour, so lamps can be switched, dimmed
/// and recoloured later by adding up the shares again.
/// </summary>
internal sealed partial class LightBake
{
    /// <summary>The width of the light map in points.</summary>
    public const int MapWidth = 1024;

    private readonly List<BakedSurface> surfaces = [];
    private readonly BakedSurface[] bySize;
    private readonly List<BakedLamp> lamps = [];
    private readonly Dictionary<MeshRenderer, BakedSurface> byRenderer = [];
    private readonly string fingerprint, outline;
    private bool isNew;
    private Obstacles obstacles;
    private readonly LightTable table;

    private LightBake(BakedThings things)
    {
        (fingerprint, outline) = (things.Fingerprint, things.Outline);
        (gathering, throwing) = (new(GatherAgain), new(surface => table!.Throw(surface)));
        foreach (var (i, light) in things.Lights.Index())
            lamps.Add(new FixedLamp(light, i));
        sun = lamps.Find(lamp => lamp.IsSharp);
        table = new LightTable(sun);
        table.SetAround((things.Ambient, things.Sky));
        Parallel.ForEach(things.Renderers.Select(renderer => renderer.Mesh!).Where(mesh => mesh.IsMeasured).Distinct(), mesh => LightLayout.Of(mesh));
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
        obstacles = new Obstacles([.. standing]);
        table.Grow(pointCount + SparePoints);
        Pack();
        beginning = (lamps.Count, surfaces.Count, obstacles, pointCount, mapTop);
        RememberLamps();
        RememberReplacers(things);
    }

    public int MapHeight { get; private set; }

    /// <summary>Puts a surface's part of the map at a place among the pixels.</summary>
    public void Write(BakedSurface surface, LightPixels pixels, int left, int top) => table.Write(surface, pixels, left, top, frameTime);

    /// <summary>Computes the light of everything fixed in the world.</summary>
    /// <param name="kept">Light from earlier runs; null does without.</param>
    /// <param name="done">Counts the finished steps.</param>
    public static LightBake Make(BakedThings things, KeptLight? kept, Progress done)
    {
        var bake = new LightBake(things);
        var glows = new Vector3[bake.lamps.Count];
        LightTable.ForAll(bake.bySize, bake.table.Place);
        if (kept?.TryRead(things.Fingerprint, file => bake.Read(file, glows)) == true)
        {
            bake.Connect();
            LightTable.ForAll(bake.bySize, bake.FindSunnySides);
            bake.Resume(glows);
            return bake;
        }
        done.Whole = 2 * bake.pointCount;
        var replacements = bake.FindReplacements(things);
        LightTable.ForAll(bake.bySize, surface =>
        {
            new Tracing(bake.table, Around(surface)).LookAround(surface);
            done.Add(surface.Count);
        });
        LightTable.ForAll(bake.bySize, surface =>
        {
            new Tracing(bake.table, Around(surface)).ShineAll(surface, bake.lamps);
            bake.FindShade(surface, Around(surface));
            done.Add(surface.Count);
        });
        bake.Connect();
        LightTable.ForAll(bake.bySize, bake.FindSunnySides);
        bake.table.AddUp(bake.bySize);
        bake.isNew = true;
        return bake;

        Obstacles Around(BakedSurface surface) =>
            surface.Renderer.Replaces is { } replaced && !surface.Renderer.IsActiveAndEnabled ? replacements[replaced] : bake.obstacles;
    }

    /// <summary>Saves the computed light for the next run.</summary>
    public void Keep(KeptLight? kept, BackgroundWork background)
    {
        if (isNew)
            kept?.Keep(fingerprint, Writer(), background);
        isNew = false;
    }

    /// <summary>Stores the surfaces that each lamp reaches.</summary>
    private void Connect()
    {
        foreach (var surface in surfaces)
        {
            foreach (var share in surface.Lamps)
                share.Lamp.Reaches.Add(share);
        }
    }

    /// <summary>Continues with a reloaded scene, unless something in it differs.</summary>
    /// <param name="mayDiffer">
    /// What stands elsewhere, is hidden or has another light is then taken for a change since the scene began, and worked out while
    /// it is played.
    /// </param>
    public bool TryFollow(BakedThings again, bool mayDiffer)
    {
        if (fingerprint != again.Fingerprint && !(mayDiffer && outline == again.Outline))
            return false;
        var hasChanged = table.SetAround((again.Ambient, again.Sky)) || firstShares.Count > 0;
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
        RememberReplacers(again);
        foreach (var lamp in lamps)
        {
            lamp.Follow(again);
            hasChanged |= lamp.Settle();
        }
        RememberLamps();
        // Lamps that were on when the scene was left must not visibly fade out now.
        if (hasChanged)
            table.AddUp(bySize);
        return true;
    }

    /// <summary>The surface with an object's light, if the object is at its known position.</summary>
    public BakedSurface? Find(MeshRenderer renderer) => Find(renderer, byRenderer) ?? (late.Count == 0 ? null : Find(renderer, late));

    private static BakedSurface? Find(MeshRenderer renderer, Dictionary<MeshRenderer, BakedSurface> among) =>
        among.TryGetValue(renderer, out var surface) && surface.Mesh == renderer.Mesh && LightMaths.IsSamePlace(surface.Place, renderer.LastPlace)
            ? surface : null;

    /// <summary>Places each surface in the light map, highest first.</summary>
    private void Pack()
    {
        foreach (var surface in surfaces.OrderByDescending(one => one.Layout.Height))
            Pack(surface);
        // Surfaces added later start a new row.
        (mapLeft, mapTop, mapRow) = (0, mapTop + mapRow, 0);
        // Software drawing reads textures with such heights in a different way than others.
        MapHeight = (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(4, mapTop));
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
