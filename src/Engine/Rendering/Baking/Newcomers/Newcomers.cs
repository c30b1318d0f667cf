namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Objects and lamps that are added, copied, moved or removed after the start of a scene. While moving they are lit, and give light,
/// like all <see cref="MovingThings"/>. Once they are at rest, <see cref="LateWork"/> finds out their part of the light: their own
/// surfaces, their new shadows, and the places of their old ones. The rest of the scene stays as it is.
/// Each try has newcomers of its own.
/// </summary>
internal sealed partial class Newcomers(LitScene scene, MovingThings moving, LateWork work, BakedThings things)
{
    /// <summary>Sixtieths of a second between two checks for changes.</summary>
    private const int Patience = 8;

    /// <summary>Sixtieths of a second after which an object counts as at rest. They double each time it comes to rest again.</summary>
    private const int Rest = 12;
    private const int MostDoublings = 5;

    /// <summary>
    /// An object that often comes to rest but moves again sooner than this is a machine. It must rest
    /// very long before it counts as at rest.
    /// </summary>
    private const int MachineArrivals = 3;
    private const int ShortStay = 600;
    private const int MachineDoublings = 8;

    /// <summary>Points whose lamps are updated per frame after something came to rest.</summary>
    private const int TakenPointsPerFrame = 50_000;

    /// <summary>Objects that moved again after coming to rest. They count as machines and are lit like them.</summary>
    private readonly HashSet<MeshRenderer> restless = [];

    /// <summary>How often each object and lamp came to rest, so that machines don't cause endless work.</summary>
    private readonly Dictionary<Component, (int Times, int At)> arrivals = [];

    /// <summary>Objects that glow too little to light anything, and how much they glow.</summary>
    private readonly Dictionary<(MeshRenderer, int), Colour> faint = [];

    // Results of the last check, kept so that a check without changes is fast.
    private readonly List<StandingThing> standing = [];
    private readonly HashSet<MeshRenderer> known = [];
    private readonly List<Bounds> moved = [];
    private readonly List<BakedSurface> newSurfaces = [];
    private readonly List<BakedLamp> newLamps = [];

    /// <summary>
    /// Finished results that wait for their surfaces. They are applied one after another, because all at once would interrupt
    /// the game. Null for new surfaces, which have their light already.
    /// </summary>
    private readonly Queue<(BakedSurface Surface, (LampShare? Before, LampShare? After)[]? Shares)> waiting = [];

    private readonly Replacers replacers = new(things);
    private int nextCheck, lastCheck;

    /// <summary>Whether results still wait for their surfaces.</summary>
    public bool AreWaiting => waiting.Count > 0;

    /// <summary>Finds what came to rest or was removed, and starts computing its light.</summary>
    public void Check(World world)
    {
        // Before the first check of a new scene no positions are stored, and everything would seem to have moved.
        if (work.IsWorking || waiting.Count > 0 || world.Stage.Sixtieths < nextCheck || !world.Stage.HasLooked)
            return;
        lastCheck = world.Stage.Sixtieths;
        nextCheck = lastCheck + Patience;
        ForgetCheck();
        foreach (var thing in scene.Obstacles.Things)
        {
            if (Stands(thing))
            {
                standing.Add(thing);
                known.Add(thing.Renderer);
            }
            else
            {
                moved.Add(thing.Bounds);
                Leave(thing.Renderer);
            }
        }
        scene.ForgetLamps();
        scene.RemoveGone();
        foreach (var renderer in world.Stage.Renderers)
        {
            if (renderer.Mesh != null && Rests(renderer, renderer.MovedAt))
                Check(renderer);
        }
        foreach (var light in world.Stage.Lights)
        {
            // A carried torch casts real-time shadows, and will soon move again. Of a sun that rises later, walls throw back nothing.
            if ((light.IsFixed || light.Kind == LightKind.Point) && !light.IsSharp && !light.IsRestless && Rests(light, light.MovedAt)
                && !scene.IsRemembered(light) && !IsCarried(light))
                AddLamp(new FixedLamp(light, -1));
        }
        if (moved.Count == 0 && newSurfaces.Count == 0 && newLamps.Count == 0)
            return;
        Start(world.Background);

        bool Rests(Component thing, int movedAt) => world.Stage.RestsFor(movedAt, Rest)
            && (world.Stage.RestsFor(movedAt, Rest << MachineDoublings)
                || world.Stage.RestsFor(movedAt, Rest << arrivals.GetValueOrDefault(thing).Times));
    }

    private void ForgetCheck()
    {
        standing.Clear();
        known.Clear();
        moved.Clear();
        newSurfaces.Clear();
        newLamps.Clear();
    }

    /// <summary>A method of its own, because starting a task allocates memory.</summary>
    private void Start(BackgroundWork background)
    {
        foreach (var lamp in newLamps)
            lamp.Arrive();
        var job = new LateJob(scene.Obstacles, scene.FirstObstacles, [.. standing], WithoutHidden(), [.. moved],
            [.. scene.Surfaces], [.. scene.Lamps], [.. newSurfaces], [.. newLamps]);
        work.Start(background, job, TakeOver);
    }

    private StandingThing[]? WithoutHidden()
    {
        StandingThing[] shown = [.. standing.Where(thing => thing.Index >= 0 || thing.Renderer.IsActiveAndEnabled)];
        return newSurfaces.Count == 0 || shown.Length == standing.Count ? null : shown;
    }

    private void AddLamp(BakedLamp lamp)
    {
        scene.Remember(lamp);
        newLamps.Add(lamp);
        Arrive(lamp.Owner.Item1);
    }

    private void Arrive(Component thing)
    {
        var (times, at) = arrivals.GetValueOrDefault(thing);
        // Its glow may come together with its shadow.
        if (times == 0 || at < lastCheck)
            arrivals[thing] = (Math.Max(times, Math.Min(times + 1, MostDoublings)), lastCheck);
    }

    private void Leave(Component thing)
    {
        if (arrivals.TryGetValue(thing, out var last) && last.Times >= MachineArrivals && lastCheck - last.At < ShortStay)
            arrivals[thing] = (MachineDoublings, last.At);
    }

    private bool Stands(StandingThing thing) => thing.Renderer.Exists() && thing.Renderer.Mesh == thing.Mesh
        && (thing.Renderer.IsActiveAndEnabled ? LightMaths.IsSamePlace(thing.Renderer.LastPlace, thing.Place) : thing.Renderer.IsFixed && !replacers.HaveReplaced(thing.Renderer));

    private void Check(MeshRenderer renderer)
    {
        var isSolid = renderer.CastsShadows && !known.Contains(renderer)
            && (renderer.IsFixed || renderer.LastBounds.Size.Length() > LitScene.LeastObstacle);
        var own = scene.Find(renderer);
        if (own == null && renderer.IsFixed && renderer.Mesh!.IsMeasured && !restless.Contains(renderer) && FindSpace(renderer) is { } made)
            newSurfaces.Add(own = made);
        if (isSolid && !IsCarried(renderer))
        {
            standing.Add(new StandingThing(renderer, renderer.Mesh!, renderer.LastPlace, own));
            moved.Add(renderer.LastBounds);
            Arrive(renderer);
        }
        // Wires and lines cast neither shadows nor light.
        if (!renderer.CastsShadows)
            return;
        for (var part = 0; part < renderer.Mesh!.Parts.Count; part++)
        {
            // Screens show their own picture, which may be dark.
            if (renderer.MaterialOf(part) is { Shading: Shading.Lit } material && material.Emission != Colour.Black
                && !scene.IsRemembered(renderer, part) && faint.GetValueOrDefault((renderer, part)) != material.Emission)
                AddGlow(renderer, part, material.Emission);
        }
    }

    private void AddGlow(MeshRenderer renderer, int part, Colour emission)
    {
        if (!IsCarried(renderer) && (renderer.IsFixed || !HasLamp(renderer)) && GlowingSurface.Of(renderer, -1, part) is { } glow)
            AddLamp(glow);
        else
            faint[(renderer, part)] = emission;
    }

    /// <summary>Many machines have a separate light for all their glowing parts.</summary>
    private static bool HasLamp(MeshRenderer renderer)
    {
        const int levels = 3;
        var at = renderer.Object;
        for (var i = 0; i < levels && at != null; i++, at = at.Parent)
        {
            if (at.Get<Light>() != null)
                return true;
            for (var child = 0; child < at.Children.Count; child++)
            {
                if (at.Children[child].Get<Light>() != null)
                    return true;
            }
        }
        return false;
    }

    /// <summary>Carried objects are hardly ever at rest.</summary>
    private static bool IsCarried(Component thing) =>
        thing.Object.GetInParents<Camera>() != null || thing.Object.GetInParents<CharacterCapsule>() != null;

    private void TakeOver(LateLight light)
    {
        scene.SetObstacles(light.Obstacles);
        foreach (var box in light.Job.Moved)
            Uncover(box);
        scene.Lamps.AddRange(light.Job.NewLamps);
        moving.Show(light.Job.NewLamps);
        foreach (var surface in light.Job.NewSurfaces)
            waiting.Enqueue((surface, null));
        foreach (var surface in light.Changed)
            waiting.Enqueue(surface);
    }

    /// <summary>
    /// Ground on which something lay when its light was worked out has seen nothing but that. Only for what came later itself: a
    /// scene that is loaded again finds the rest as it was.
    /// </summary>
    private void Uncover(Bounds gone)
    {
        const float Touch = 0.02f;
        var tracing = new Tracing(scene.Table, scene.Obstacles);
        foreach (var surface in scene.LateSurfaces)
        {
            if (surface.Bounds.Overlaps(gone) && tracing.LookAgain(surface, gone.Grown(Touch)))
                scene.Renew(surface);
        }
    }

    /// <summary>Lets some surfaces take on their new light.</summary>
    public void TakeOverMore()
    {
        for (var points = 0; points < TakenPointsPerFrame && waiting.TryDequeue(out var next); points += next.Surface.Count)
        {
            if (next.Shares == null)
                Add(next.Surface);
            else
                TakeOver(next.Surface, next.Shares);
        }
    }

    private void Add(BakedSurface surface)
    {
        scene.Add(surface);
        scene.Renew(surface);
        scene.Table.Gather(surface);
        scene.Frame.Change(surface);
    }

    private void TakeOver(BakedSurface surface, (LampShare? Before, LampShare? After)[] shares)
    {
        if (scene.Frame.WasDrawn(surface, pictures: 2))
            surface.GoOver(surface.Shown ?? scene.Table.FallsOn(surface), Pace.Quick);
        else
            scene.Frame.Change(surface);
        surface.Exchange(shares);
        scene.Renew(surface);
    }

    /// <summary>Finds space in the map for an object that was added later; null when the map is full.</summary>
    private BakedSurface? FindSpace(MeshRenderer renderer)
    {
        if (scene.LateOf(renderer) is not { } before)
            return scene.Space.Find(renderer);
        restless.Add(renderer);
        scene.Remove(before);
        return null;
    }
}
