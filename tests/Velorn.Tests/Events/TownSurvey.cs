namespace Velorn.Tests;

/// <summary>
/// Walks over every half metre of a level that can be reached on foot, and measures the ways. It knows nothing of the level's
/// plan: only where the ground is, and what stands in the way.
/// </summary>
internal sealed class TownSurvey
{
    private const float Step = 0.5f, Climb = 0.5f, Eyes = PlayerTemplate.Height / 2 + 0.66f, Width = PlayerTemplate.Radius + 0.05f;

    private readonly PhysicsWorld physics;
    private readonly Dictionary<(int, int, int), int> known = [];
    private readonly List<List<(int To, float Metres)>> ways = [];

    public TownSurvey(PhysicsWorld physics, Vector3 start)
    {
        this.physics = physics;
        var first = Ground(start.X, start.Z, start.Y) ?? throw new InvalidOperationException($"No ground at {start}");
        Add(first);
        for (var i = 0; i < Places.Count; i++)
            WalkFrom(i);
    }

    /// <summary>Where one can stand; the first is the start.</summary>
    public List<Vector3> Places { get; } = [];

    private void WalkFrom(int from)
    {
        var here = Places[from];
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (-1, 1), (1, -1), (-1, -1)])
        {
            if (Ground(here.X + x * Step, here.Z + z * Step, here.Y) is { } there && IsFree(here, there))
                ways[from].Add((Add(there), Vector3.Distance(here, there)));
        }
    }

    private int Add(Vector3 place)
    {
        var key = ((int)MathF.Round(place.X / Step), (int)MathF.Round(place.Z / Step), (int)MathF.Round(place.Y));
        if (known.TryGetValue(key, out var index))
            return index;
        known[key] = Places.Count;
        Places.Add(place);
        ways.Add([]);
        return Places.Count - 1;
    }

    private Vector3? Ground(float x, float z, float near) =>
        physics.RayCast(new Vector3(x, near + Climb, z), -Vector3.UnitY, 2 * Climb, out var hit, GameLayers.Ground, hitTriggers: false) ? hit.Point : null;

    /// <summary>He fits through, from his knees to his head.</summary>
    private bool IsFree(Vector3 from, Vector3 to)
    {
        var low = from + new Vector3(0, Climb + Width + 0.05f, 0);
        var high = from + new Vector3(0, PlayerTemplate.Height - Width, 0);
        var way = to - from;
        return !physics.CapsuleCast(low, high, Width, Vector3.Normalize(way), way.Length(), out _, GameLayers.Ground, hitTriggers: false);
    }

    /// <summary>From where a hand or a shot reaches it.</summary>
    public IEnumerable<int> Seeing(SceneObject target, float within)
    {
        for (var i = 0; i < Places.Count; i++)
        {
            var eye = Places[i] + new Vector3(0, Eyes, 0);
            var way = target.Position - eye;
            if (way.Length() <= within && physics.RayCast(eye, Vector3.Normalize(way), way.Length() + 1, out var hit, GameLayers.Shot, hitTriggers: false)
                && hit.Object.IsWithin(target))
                yield return i;
        }
    }

    /// <summary>How far each place is from one of them.</summary>
    public float[] MetresFrom(int start) => Search(start).Metres;

    /// <summary>The corners of the way there, with the place itself as the last.</summary>
    public IEnumerable<Vector3> WayTo(int from, int to)
    {
        var before = Search(to).Before;
        while (from != to)
        {
            // As far ahead as one can go straight.
            var next = before[from];
            for (var ahead = next; ahead >= 0 && CanGoStraight(Places[from], Places[ahead]); ahead = before[ahead])
                next = ahead;
            yield return Places[from = next];
        }
    }

    public int Nearest(Vector3 feet) => Places.Index().MinBy(place => Vector3.Distance(place.Item, feet)).Index;

    private (float[] Metres, int[] Before) Search(int start)
    {
        var (metres, before) = (new float[Places.Count], new int[Places.Count]);
        Array.Fill(metres, float.PositiveInfinity);
        Array.Fill(before, -1);
        metres[start] = 0;
        var open = new PriorityQueue<int, float>();
        open.Enqueue(start, 0);
        while (open.TryDequeue(out var here, out var so))
        {
            if (so > metres[here])
                continue;
            foreach (var (to, more) in ways[here])
            {
                if (so + more >= metres[to])
                    continue;
                (metres[to], before[to]) = (so + more, here);
                open.Enqueue(to, so + more);
            }
        }
        return (metres, before);
    }

    private bool CanGoStraight(Vector3 from, Vector3 to)
    {
        var steps = (int)MathF.Ceiling(Vector3.Distance(from, to) / Step);
        var here = from;
        for (var i = 1; i <= steps; i++)
        {
            var flat = Vector3.Lerp(from, to, i / (float)steps);
            if (Ground(flat.X, flat.Z, here.Y) is not { } there || !IsFree(here, there))
                return false;
            here = there;
        }
        return MathF.Abs(here.Y - to.Y) < 0.1f;
    }
}
