using System.Collections.Concurrent;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// What changes after the start of a scene: things and lamps that are added, copied, moved or taken away. While they move
/// they are lit, and give light, like anything that moves. Once they have come to rest, their part of the light is
/// worked out beside the game: their own surfaces, the shadows they throw and those they no longer throw. The rest
/// of the scene stays as it is.
/// </summary>
internal sealed partial class LightBake
{
    /// <summary>Frames between two looks for changes.</summary>
    private const int Patience = 8;

    /// <summary>Frames after which a thing counts as at rest. They double each time it comes to rest again.</summary>
    private const int RestFrames = 12;
    private const int MostDoublings = 5;

    /// <summary>
    /// What has come to rest so often, and sets out again after fewer frames than this, is a machine at work. It has to rest
    /// very long before it counts again.
    /// </summary>
    private const int MachineArrivals = 3;
    private const int ShortStay = 600;
    private const int MachineDoublings = 8;

    /// <summary>Machines throw shadows on the walls from this size on, in metres. Smaller ones have one on the ground.</summary>
    private const float LeastObstacle = 2f;

    private const int HighestMap = 8192;

    /// <summary>Room for the points of things that come later. To make more of it holds up the game.</summary>
    private const int SparePoints = 30_000;

    /// <summary>Points whose lamps are renewed in a frame after things have come to rest elsewhere.</summary>
    private const int TakenPointsPerFrame = 200_000;

    /// <summary>The game goes on meanwhile, and software drawing needs cores too.</summary>
    private static readonly ParallelOptions someCores = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 4) };

    private sealed record Changes(StandingThing[] Standing, Bounds[] Moved, BakedSurface[] Surfaces, BakedLamp[] Lamps);

    private sealed record Difference(Obstacles Obstacles, Changes Changes, List<(LampShare? Before, LampShare? After)> Shares);

    private readonly (int Lamps, int Surfaces, Obstacles Obstacles, int Points, int MapTop) beginning;
    private readonly Dictionary<BakedSurface, LampShare[]> firstShares = [];

    /// <summary>Things that came after the start, or came to rest elsewhere.</summary>
    private readonly Dictionary<MeshRenderer, BakedSurface> late = [];

    /// <summary>Fixed things that moved again after they came to rest: they are machines, and are lit like those.</summary>
    private readonly HashSet<MeshRenderer> restless = [];

    /// <summary>How often things and lamps came to rest: presses and the like must not keep the light busy for ever.</summary>
    private readonly Dictionary<Component, (int Times, long Frame)> arrivals = [];

    /// <summary>Room in the map whose things are gone.</summary>
    private readonly List<BakedSurface> abandoned = [];

    /// <summary>What glows too little to light anything, and how much that was.</summary>
    private readonly Dictionary<(MeshRenderer, int), Colour> faint = [];

    // What the last look found, kept so that a look that finds nothing costs next to nothing.
    private readonly List<StandingThing> standing = [];
    private readonly HashSet<MeshRenderer> known = [];
    private readonly List<Bounds> moved = [];
    private readonly List<BakedSurface> newSurfaces = [];
    private readonly List<BakedLamp> newLamps = [];

    /// <summary>Surfaces that are new in the map. Its part for them is empty until they are written down.</summary>
    private readonly List<BakedSurface> arrived = [];

    /// <summary>
    /// What was worked out for surfaces that have not taken it over yet; no shares for new surfaces, which have theirs. All
    /// at once would be felt.
    /// </summary>
    private readonly Queue<(BakedSurface Surface, (LampShare? Before, LampShare? After)[]? Shares)> found = [];

    private int pointCount;
    private int mapLeft, mapTop, mapRow;
    private long nextLook;
    private long lastLook;
    private bool isWorking;
    private int life;
    private volatile bool isGivenUp;

    /// <summary>Counts the changes of what stands in the light's way, for those who remember what they saw.</summary>
    public int SightVersion { get; private set; }

    /// <summary>The scene is gone: stops the work for it.</summary>
    public void GiveUp()
    {
        life++;
        isGivenUp = true;
    }

    /// <summary>Looks for what has come to rest or is gone, and has its light worked out.</summary>
    private void LookForChanges(World world)
    {
        // Before the first look nothing in a new scene has a place yet, and all of it would seem to have moved.
        if (isWorking || found.Count > 0 || world.Time.Frame < nextLook || !world.Stage.HasLooked)
            return;
        lastLook = world.Time.Frame;
        nextLook = lastLook + Patience;
        standing.Clear();
        known.Clear();
        moved.Clear();
        newSurfaces.Clear();
        newLamps.Clear();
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
            // A torch throws real shadows while it moves, and its bearer will soon move again.
            if ((light.IsFixed || light.Kind == LightKind.Point) && Rests(light, light.MovedAt)
                && !IsRemembered(light) && !IsCarried(light))
                AddLamp(new BakedLight(light, -1));
        }
        if (moved.Count == 0 && newSurfaces.Count == 0 && newLamps.Count == 0)
            return;
        Start(world.Background);

        bool Rests(Component thing, int movedAt) => world.Stage.RestsFor(movedAt, RestFrames)
            && (world.Stage.RestsFor(movedAt, RestFrames << MachineDoublings)
                || world.Stage.RestsFor(movedAt, RestFrames << arrivals.GetValueOrDefault(thing).Times));
    }

    /// <summary>Apart from looking, because handing work over asks for memory.</summary>
    private void Start(BackgroundWork background)
    {
        foreach (var lamp in newLamps)
            lamp.Arrive();
        isWorking = true;
        var (began, changes) = (life, new Changes([.. standing], [.. moved], [.. newSurfaces], [.. newLamps]));
        BakedSurface[] oldSurfaces = [.. surfaces];
        BakedLamp[] oldLamps = [.. lamps];
        background.Run(() => WorkOut(changes, oldSurfaces, oldLamps), difference =>
        {
            isWorking = false;
            if (began == life)
                TakeOver(difference);
        });
    }

    private void AddLamp(BakedLamp lamp)
    {
        newLamps.Add(Remember(lamp));
        Arrive(lamp.Owner.Item1);
    }

    private void Arrive(Component thing)
    {
        var (times, frame) = arrivals.GetValueOrDefault(thing);
        // Its glow may come together with its shadow.
        if (times == 0 || frame < lastLook)
            arrivals[thing] = (Math.Max(times, Math.Min(times + 1, MostDoublings)), lastLook);
    }

    private void Leave(Component thing)
    {
        if (arrivals.TryGetValue(thing, out var last) && last.Times >= MachineArrivals && lastLook - last.Frame < ShortStay)
            arrivals[thing] = (MachineDoublings, last.Frame);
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
        // Wires and lines throw neither shadows nor light.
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

    /// <summary>Many machines have a light of their own that stands for all that glows on them.</summary>
    private static bool HasLamp(MeshRenderer renderer)
    {
        const int levels = 3;
        var at = renderer.Object;
        for (var i = 0; i < levels && at != null; i++, at = at.Parent)
        {
            if (at.Get<Light>() != null || at.Children.Any(child => child.Get<Light>() != null))
                return true;
        }
        return false;
    }

    /// <summary>What somebody carries about is hardly ever at rest.</summary>
    private static bool IsCarried(Component thing) =>
        thing.Object.GetInParents<Camera>() != null || thing.Object.GetInParents<CharacterCapsule>() != null;

    /// <summary>Runs on other threads: only reads what never changes, and writes to new objects.</summary>
    private Difference WorkOut(Changes changes, BakedSurface[] oldSurfaces, BakedLamp[] oldLamps)
    {
        var now = changes.Moved.Length == 0 ? obstacles : new Obstacles(changes.Standing, beginning.Obstacles);
        List<(LampShare?, LampShare?)> shares = [];
        Parallel.ForEach(changes.Surfaces, someCores, surface =>
        {
            if (isGivenUp)
                return;
            Place(surface);
            LookAround(surface, now);
            ShineAll(surface, oldLamps.Concat(changes.Lamps), now);
        });
        Parallel.ForEach(Partitioner.Create(oldSurfaces, loadBalance: true), someCores, surface =>
        {
            if (isGivenUp)
                return;
            foreach (var lamp in changes.Lamps)
                Add(null, Shine(lamp, surface, now));
            foreach (var lamp in changes.Moved.Length == 0 ? [] : oldLamps)
            {
                if (!lamp.CanReach(surface) || !lamp.ShinesThrough(changes.Moved, surface.Bounds))
                    continue;
                var before = ShareOf(lamp, surface);
                var after = Shine(lamp, surface, now, before, changes.Moved);
                // Most surfaces only lie behind the place. Adding up their light again would hold up the game.
                if (after != before)
                    Add(before, after);
            }
        });
        return new Difference(now, changes, shares);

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
        lamps.AddRange(difference.Changes.Lamps);
        foreach (var surface in difference.Changes.Surfaces)
            found.Enqueue((surface, null));
        foreach (var shares in difference.Shares.GroupBy(share => (share.Before ?? share.After)!.Surface))
            found.Enqueue((shares.Key, [.. shares]));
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
        Gather(surface);
        arrived.Add(surface);
    }

    private void TakeOver(BakedSurface surface, (LampShare? Before, LampShare? After)[] shares)
    {
        surface.Shown ??= FallsOn(surface);
        if (surface.Index >= 0)
            firstShares.TryAdd(surface, surface.Lamps);
        var gone = shares.Select(share => share.Before).ToHashSet();
        var come = shares.Select(share => share.After).OfType<LampShare>().ToArray();
        surface.Lamps = [.. surface.Lamps.Where(share => !gone.Contains(share)), .. come];
        foreach (var share in gone.OfType<LampShare>())
            share.Lamp.Reaches.Remove(share);
        foreach (var share in come)
            share.Lamp.Reaches.Add(share);
        Renew(surface);
        surface.Settling = SettlingFrames;
    }

    private void Renew(BakedSurface surface)
    {
        AddLamps(surface);
        surface.RoundsToGo = Rounds;
    }

    /// <summary>Finds room in the map for a thing that came later; none when there is no more.</summary>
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
        if (pointCount > places.Length)
            MakePoints(pointCount + pointCount / 4);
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

    /// <summary>Goes back to what was there when the scene began.</summary>
    private void ForgetChanges()
    {
        life++;
        found.Clear();
        SightVersion++;
        nextLook = 0;
        lamps.RemoveRange(beginning.Lamps, lamps.Count - beginning.Lamps);
        surfaces.RemoveRange(beginning.Surfaces, surfaces.Count - beginning.Surfaces);
        (obstacles, pointCount, mapLeft, mapTop, mapRow) = (beginning.Obstacles, beginning.Points, 0, beginning.MapTop, 0);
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
