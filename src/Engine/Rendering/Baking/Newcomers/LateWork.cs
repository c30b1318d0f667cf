using System.Collections.Concurrent;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>What came or went since light was last worked out, and how all was before.</summary>
/// <param name="Before">What stood there until now.</param>
/// <param name="First">What stood there when the scene began.</param>
/// <param name="Standing">What stands there now.</param>
/// <param name="Visible">The same without what came later and is hidden now; null if nothing is.</param>
/// <param name="Moved">Where something came or went.</param>
internal sealed record LateJob(Obstacles Before, Obstacles First, StandingThing[] Standing, StandingThing[]? Visible, Bounds[] Moved,
    BakedSurface[] OldSurfaces, BakedLamp[] OldLamps, BakedSurface[] NewSurfaces, BakedLamp[] NewLamps);

/// <summary>What comes of a <see cref="LateJob"/>.</summary>
/// <param name="Changed">The old surfaces on which some lamps shine differently now.</param>
internal sealed record LateLight(LateJob Job, Obstacles Obstacles, (BakedSurface Surface, (LampShare? Before, LampShare? After)[] Shares)[] Changed);

/// <summary>
/// Works out the light of what came later, on other threads while the game goes on. It only reads what it is handed, and writes
/// to the points of new surfaces.
/// </summary>
internal sealed class LateWork(LightTable table)
{
    /// <summary>Leaves processor cores to the game and to software drawing.</summary>
    private static readonly ParallelOptions someCores = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 4) };

    private volatile bool isGivenUp;

    /// <summary>While it is, the table must not grow, and no other job may begin.</summary>
    public bool IsWorking { get; private set; }

    /// <summary>What is being worked out is no longer wanted. The threads end a little later.</summary>
    public void GiveUp() => isGivenUp = true;

    public void Start(BackgroundWork background, LateJob job, Action<LateLight> takeOver)
    {
        (IsWorking, isGivenUp) = (true, false);
        background.Run(() => WorkOut(job), light =>
        {
            IsWorking = false;
            if (!isGivenUp)
                takeOver(light);
        });
    }

    private LateLight WorkOut(LateJob job)
    {
        var standing = job.Moved.Length == 0 ? job.Before : new Obstacles(job.Standing, job.First);
        var now = new Tracing(table, standing);
        // A roof that is hidden while one builds below it would leave new walls darker than those that came before it.
        var open = job.Visible == null ? now : new Tracing(table, new Obstacles(job.Visible, job.First));
        List<(LampShare? Before, LampShare? After)> shares = [];
        Parallel.ForEach(job.NewSurfaces, someCores, surface =>
        {
            if (isGivenUp)
                return;
            table.FindPlaces(surface);
            open.LookAround(surface);
            now.ShineAll(surface, job.OldLamps.Concat(job.NewLamps));
        });
        Parallel.ForEach(Partitioner.Create(job.OldSurfaces, loadBalance: true), someCores, surface =>
        {
            if (isGivenUp)
                return;
            foreach (var lamp in job.NewLamps)
                Add(null, now.Shine(lamp, surface));
            foreach (var lamp in job.Moved.Length == 0 ? [] : job.OldLamps)
            {
                if (!lamp.CanReach(surface) || !lamp.ShinesThrough(job.Moved, surface.Bounds))
                    continue;
                var before = surface.ShareOf(lamp);
                var after = now.Shine(lamp, surface, before, lamp.Crossing(job.Moved, surface.Bounds));
                // Most surfaces haven't changed, and adding up their light again would interrupt the game.
                if (after != before)
                    Add(before, after);
            }
        });
        return new LateLight(job, standing, [.. shares.GroupBy(share => (share.Before ?? share.After)!.Surface).Select(group => (group.Key, group.ToArray()))]);

        void Add(LampShare? before, LampShare? after)
        {
            if (before == null && after == null)
                return;
            lock (shares)
                shares.Add((before, after));
        }
    }
}
