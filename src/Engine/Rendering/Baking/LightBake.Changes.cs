using System.Collections.Concurrent;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Objects and lamps that are added, copied, moved or removed after the start of a scene. While moving they are lit, and
/// give light, like all moving things. Once they are at rest, their part of the light is computed on another thread: their
/// own surfaces, their new shadows, and the places of their old ones. The rest of the scene
/// stays as it is.
/// </summary>
internal sealed partial class LightBake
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

    /// <summary>Machines of at least this size, in metres, cast shadows on walls. Smaller ones only have one on the ground.</summary>
    private const float LeastObstacle = 2f;

    private const int HighestMap = 8192;

    /// <summary>Space for the points of later objects. Enlarging the lists would interrupt the game.</summary>
    private const int SparePoints = 80_000;

    /// <summary>Points whose lamps are updated per frame after something came to rest.</summary>
    private const int TakenPointsPerFrame = 50_000;

    /// <summary>Leaves processor cores to the game and to software drawing.</summary>
    private static readonly ParallelOptions someCores = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 4) };

    /// <param name="Shown">What stands without what came later and is hidden now; null if nothing is.</param>
    private sealed record Changes(StandingThing[] Standing, StandingThing[]? Shown, Bounds[] Moved, BakedSurface[] Surfaces, BakedLamp[] Lamps);

    private sealed record Difference(Obstacles Obstacles, Changes Changes, (BakedSurface Surface, (LampShare? Before, LampShare? After)[] Shares)[] Found);

    private readonly (int Lamps, int Surfaces, Obstacles Obstacles, int Points, int MapTop) beginning;
    private readonly Dictionary<BakedSurface, LampShare[]> firstShares = [];

    /// <summary>Objects that were added after the start, or came to rest in another place.</summary>
    private readonly Dictionary<MeshRenderer, BakedSurface> late = [];

    /// <summary>Objects that moved again after coming to rest. They count as machines and are lit like them.</summary>
    private readonly HashSet<MeshRenderer> restless = [];

    /// <summary>How often each object and lamp came to rest, so that machines don't cause endless work.</summary>
    private readonly Dictionary<Component, (int Times, int At)> arrivals = [];

    /// <summary>Free space in the map, left by removed objects.</summary>
    private readonly List<BakedSurface> abandoned = [];

    /// <summary>Objects that glow too little to light anything, and how much they glow.</summary>
    private readonly Dictionary<(MeshRenderer, int), Colour> faint = [];

    // Results of the last check, kept so that a check without changes is fast.
    private readonly List<StandingThing> standing = [];
    private readonly HashSet<MeshRenderer> known = [];
    private readonly List<Bounds> moved = [];
    private readonly List<BakedSurface> newSurfaces = [];
    private readonly List<BakedLamp> newLamps = [];

    /// <summary>Surfaces that are new in the map, or that nobody sees take on their new light.</summary>
    private readonly List<BakedSurface> arrived = [];

    /// <summary>
    /// Finished results that wait for their surfaces. They are applied one after another, because all at once would interrupt
    /// the game. Null for new surfaces, which have their light already.
    /// </summary>
    private readonly Queue<(BakedSurface Surface, (LampShare? Before, LampShare? After)[]? Shares)> found = [];

    private int pointCount;
    private int mapLeft, mapTop, mapRow;
    private int nextCheck;
    private int lastCheck;
    private bool isWorking;
    private volatile bool isGivenUp;

    /// <summary>Increases whenever an obstacle changes, so that remembered views can be renewed.</summary>
    public int SightVersion { get; private set; }

    /// <summary>Stops the work on other threads when the scene is unloaded or begins anew. They end a little later.</summary>
    public void GiveUp() => isGivenUp = true;

    /// <summary>Finds what came to rest or was removed, and starts computing its light.</summary>
    private void Check(World world)
    {
        // Before the first check of a new scene no positions are stored, and everything would seem to have moved.
        if (isWorking || found.Count > 0 || world.Stage.Sixtieths < nextCheck || !world.Stage.HasLooked)
            return;
        lastCheck = world.Stage.Sixtieths;
        nextCheck = lastCheck + Patience;
        ForgetCheck();
        foreach (var thing in obstacles.Things)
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
        ForgetLamps();
        ForgetThings();
        foreach (var renderer in world.Stage.Renderers)
        {
            if (renderer.Mesh != null && Rests(renderer, renderer.MovedAt))
                LookAt(renderer);
        }
        foreach (var light in world.Stage.Lights)
        {
            // A carried torch casts real-time shadows, and will soon move again. Of a sun that rises later, walls throw back nothing.
            if ((light.IsFixed || light.Kind == LightKind.Point) && !light.IsSharp && !light.IsRestless && Rests(light, light.MovedAt)
                && !IsRemembered(light) && !IsCarried(light))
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
        (isWorking, isGivenUp) = (true, false);
        var changes = new Changes([.. standing], WithoutHidden(), [.. moved], [.. newSurfaces], [.. newLamps]);
        BakedSurface[] oldSurfaces = [.. surfaces];
        BakedLamp[] oldLamps = [.. lamps];
        background.Run(() => WorkOut(changes, oldSurfaces, oldLamps), difference =>
        {
            isWorking = false;
            if (!isGivenUp)
                TakeOver(difference);
        });
    }

    private StandingThing[]? WithoutHidden()
    {
        StandingThing[] shown = [.. standing.Where(thing => thing.Index >= 0 || thing.Renderer.IsActiveAndEnabled)];
        return newSurfaces.Count == 0 || shown.Length == standing.Count ? null : shown;
    }

    private void AddLamp(BakedLamp lamp)
    {
        newLamps.Add(Remember(lamp));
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
        && (thing.Renderer.IsActiveAndEnabled ? LightMaths.IsSamePlace(thing.Renderer.LastPlace, thing.Place) : thing.Renderer.IsFixed && !IsReplaced(thing.Renderer));

    private void LookAt(MeshRenderer renderer)
    {
        var isSolid = renderer.CastsShadows && !known.Contains(renderer)
            && (renderer.IsFixed || renderer.LastBounds.Size.Length() > LeastObstacle);
        var own = Find(renderer);
        if (own == null && renderer.IsFixed && renderer.Mesh!.IsMeasured && !restless.Contains(renderer) && MakeRoom(renderer) is { } made)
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
                && !IsRemembered(renderer, part) && faint.GetValueOrDefault((renderer, part)) != material.Emission)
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

    /// <summary>Runs on other threads: it only reads what never changes, and writes to new objects.</summary>
    private Difference WorkOut(Changes changes, BakedSurface[] oldSurfaces, BakedLamp[] oldLamps)
    {
        var standing = changes.Moved.Length == 0 ? obstacles : new Obstacles(changes.Standing, beginning.Obstacles);
        var now = new Tracing(table, standing);
        // A roof that is hidden while one builds below it would leave new walls darker than those that came before it.
        var open = changes.Shown == null ? now : new Tracing(table, new Obstacles(changes.Shown, beginning.Obstacles));
        List<(LampShare? Before, LampShare? After)> shares = [];
        Parallel.ForEach(changes.Surfaces, someCores, surface =>
        {
            if (isGivenUp)
                return;
            table.Place(surface);
            open.LookAround(surface);
            now.ShineAll(surface, oldLamps.Concat(changes.Lamps));
        });
        Parallel.ForEach(Partitioner.Create(oldSurfaces, loadBalance: true), someCores, surface =>
        {
            if (isGivenUp)
                return;
            foreach (var lamp in changes.Lamps)
                Add(null, now.Shine(lamp, surface));
            foreach (var lamp in changes.Moved.Length == 0 ? [] : oldLamps)
            {
                if (!lamp.CanReach(surface) || !lamp.ShinesThrough(changes.Moved, surface.Bounds))
                    continue;
                var before = ShareOf(lamp, surface);
                var after = now.Shine(lamp, surface, before, lamp.Crossing(changes.Moved, surface.Bounds));
                // Most surfaces haven't changed, and adding up their light again would interrupt the game.
                if (after != before)
                    Add(before, after);
            }
        });
        return new Difference(standing, changes, [.. shares.GroupBy(share => (share.Before ?? share.After)!.Surface).Select(group => (group.Key, group.ToArray()))]);

        void Add(LampShare? before, LampShare? after)
        {
            if (before == null && after == null)
                return;
            lock (shares)
                shares.Add((before, after));
        }
    }

    private static LampShare? ShareOf(BakedLamp lamp, BakedSurface surface)
    {
        foreach (var share in surface.Lamps)
        {
            if (share.Lamp == lamp)
                return share;
        }
        return null;
    }

    private void TakeOver(Difference difference)
    {
        obstacles = difference.Obstacles;
        SightVersion++;
        foreach (var box in difference.Changes.Moved)
            Uncover(box);
        lamps.AddRange(difference.Changes.Lamps);
        ShowToMoving(difference.Changes.Lamps);
        foreach (var surface in difference.Changes.Surfaces)
            found.Enqueue((surface, null));
        foreach (var surface in difference.Found)
            found.Enqueue(surface);
    }

    /// <summary>
    /// Ground on which something lay when its light was worked out has seen nothing but that. Only for what came later itself: a
    /// scene that is loaded again finds the rest as it was.
    /// </summary>
    private void Uncover(Bounds gone)
    {
        const float Touch = 0.02f;
        var tracing = new Tracing(table, obstacles);
        foreach (var surface in surfaces)
        {
            if (surface.Index >= 0 || !surface.Bounds.Overlaps(gone))
                continue;
            if (tracing.LookAgain(surface, gone.Grown(Touch)))
                Renew(surface);
        }
    }

    private void TakeOverMore()
    {
        for (var points = 0; points < TakenPointsPerFrame && found.TryDequeue(out var next); points += next.Surface.Count)
        {
            if (next.Shares == null)
                Add(next.Surface);
            else
                TakeOver(next.Surface, next.Shares);
        }
    }

    private void Add(BakedSurface surface)
    {
        surfaces.Add(surface);
        late[surface.Renderer] = surface;
        foreach (var share in surface.Lamps)
            share.Lamp.Reaches.Add(share);
        Renew(surface);
        table.Gather(surface);
        arrived.Add(surface);
    }

    private void TakeOver(BakedSurface surface, (LampShare? Before, LampShare? After)[] shares)
    {
        if (IsSeen(surface))
            surface.GoOver(surface.Shown ?? table.FallsOn(surface), Pace.Quick);
        else
            arrived.Add(surface);
        if (surface.Index >= 0)
            firstShares.TryAdd(surface, surface.Lamps);
        // Plain loops: queries would be compiled in the middle of the game.
        var now = new List<LampShare>(surface.Lamps);
        foreach (var (before, after) in shares)
        {
            if (before != null)
            {
                now.Remove(before);
                before.Lamp.Reaches.Remove(before);
            }
            if (after != null)
            {
                now.Add(after);
                after.Lamp.Reaches.Add(after);
            }
        }
        surface.Lamps = [.. now];
        Renew(surface);
    }

    private void Renew(BakedSurface surface)
    {
        table.AddLamps(surface);
        surface.BouncesToGo = LightTable.Bounces;
    }

    /// <summary>Finds space in the map for an object that was added later; null when the map is full.</summary>
    private BakedSurface? MakeRoom(MeshRenderer renderer)
    {
        if (late.TryGetValue(renderer, out var before))
        {
            restless.Add(renderer);
            Abandon(before);
            return null;
        }
        return FindRoom(renderer);
    }

    private BakedSurface? FindRoom(MeshRenderer renderer)
    {
        var layout = LightLayout.Of(renderer.Mesh!);
        var at = abandoned.FindIndex(one => one.Layout.Width == layout.Width && one.Layout.Height == layout.Height);
        if (at >= 0)
        {
            var old = abandoned[at];
            abandoned.RemoveAt(at);
            return new BakedSurface(renderer, -1, layout, old.First) { Left = old.Left, Top = old.Top };
        }
        var surface = new BakedSurface(renderer, -1, layout, pointCount);
        if (mapTop + mapRow + layout.Height > HighestMap)
            return null;
        Pack(surface);
        while (mapTop + mapRow > MapHeight)
            MapHeight *= 2;
        pointCount += surface.Count;
        if (pointCount > table.Length)
            table.Grow(pointCount + SparePoints);
        return surface;
    }

    private void ForgetThings()
    {
        if (late.Count == 0)
            return;
        foreach (var (renderer, surface) in late)
        {
            if (!renderer.Exists())
                Abandon(surface);
        }
    }

    private void Abandon(BakedSurface surface)
    {
        foreach (var share in surface.Lamps)
            share.Lamp.Reaches.Remove(share);
        surfaces.Remove(surface);
        late.Remove(surface.Renderer);
        abandoned.Add(surface);
    }

    /// <summary>Restores the state from the start of the scene.</summary>
    private void ForgetChanges()
    {
        ForgetSun();
        GiveUp();
        ForgetCheck();
        found.Clear();
        SightVersion++;
        nextCheck = 0;
        lamps.RemoveRange(beginning.Lamps, lamps.Count - beginning.Lamps);
        surfaces.RemoveRange(beginning.Surfaces, surfaces.Count - beginning.Surfaces);
        (obstacles, mapLeft, mapTop, mapRow) = (beginning.Obstacles, 0, beginning.MapTop, 0);
        // Whoever still works for the last try writes to its points until he ends: they go to nobody else.
        if (!isWorking)
            pointCount = beginning.Points;
        foreach (var (surface, shares) in firstShares)
            surface.Lamps = shares;
        foreach (var lamp in lamps)
            lamp.Reaches.Clear();
        Connect();
        foreach (var surface in firstShares.Keys)
            Renew(surface);
        firstShares.Clear();
        late.Clear();
        moving.Clear();
        bearers.Clear();
        spinning.Clear();
        restless.Clear();
        faint.Clear();
        arrivals.Clear();
        abandoned.Clear();
        arrived.Clear();
    }
}
