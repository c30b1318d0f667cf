using System.Buffers;
using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>Adds up the lamps' light in the light map.</summary>
internal sealed partial class LightBake
{
    /// <summary>Points whose thrown-back light is renewed in a frame after lamps have changed.</summary>
    private const int PointsPerFrame = 6_000;

    /// <summary>The same in a sixtieth of a second while night falls over a whole level, and for how many of them at once.</summary>
    private const int HurriedPoints = 50_000, MostHurried = 20;

    /// <summary>Points that take on in a frame what has changed around them.</summary>
    private const int SettlingPointsPerFrame = 20_000;

    /// <summary>The number of reflections from wall to wall.</summary>
    private const int Bounces = 3;

    private Vector3[] direct = [];
    private SmallLight[] ways = [];

    /// <summary>The sun whose light is drawn, and how much of it falls on each point: walls throw it back all the same.</summary>
    private readonly BakedLamp? sun;
    private SmallPart[] sunParts = [];

    /// <summary>What each point throws back.</summary>
    private SmallLight[] thrown = [];

    /// <summary>What each point gets from others.</summary>
    private SmallLight[] gathered = [];

    private readonly List<BakedSurface> changed = [];
    private readonly List<BakedSurface> renewed = [];

    // Both only touch a surface's own points.
    private readonly SharedWork<BakedSurface> gathering, throwing;

    private int changedPoints;
    private int next;
    private bool isHurried;
    private int frame;
    private float frameTime;

    /// <summary>The time now and in the last frame.</summary>
    private int sixtieths, lastSixtieths;

    private void AddUpAll()
    {
        // From nothing: what was gathered before would be thrown back once more, and a white room grow brighter with each start.
        Array.Clear(gathered);
        ForAllSurfaces(AddLamps);
        ForAllSurfaces(Throw);
        for (var i = 0; i < Bounces; i++)
        {
            ForAllSurfaces(Gather);
            // The last time for moving things, which are lit by what walls throw back.
            ForAllSurfaces(Throw);
        }
        foreach (var surface in surfaces)
            surface.BouncesToGo = 0;
    }

    /// <summary>The same with what others throw back from an earlier run, when its lamps had these glows.</summary>
    private void Resume(Vector3[] glows)
    {
        for (var i = 0; i < lamps.Count; i++)
        {
            if (Vector3.DistanceSquared(glows[i], lamps[i].Glow) > 1e-6f)
            {
                AddUpAll();
                return;
            }
        }
        ForAllSurfaces(AddLamps);
        ForAllSurfaces(Throw);
    }

    /// <summary>Follows the lamps. Gives the surfaces whose part of the map has changed.</summary>
    public List<BakedSurface> Update(World world)
    {
        PassOn(world.Stage);
        LookForSun(world.Stage);
        Check(world);
        TakeOverMore();
        changed.Clear();
        changedPoints = 0;
        frame++;
        frameTime = world.Time.RealDelta;
        (lastSixtieths, sixtieths) = (sixtieths, world.Stage.Sixtieths);
        // New surfaces first: they would be black until then.
        foreach (var surface in arrived)
            Change(surface);
        arrived.Clear();
        foreach (var lamp in lamps)
        {
            if (lamp.Refresh(FadingOf(lamp)))
                lamp.NoteChange(sixtieths);
            if (lamp.Faded != Vector3.Zero)
                FadeOnMoving(lamp);
            if (lamp.Glow == lamp.Given || MayWait(lamp))
                continue;
            var more = lamp.Give();
            if (lamp.IsSharp)
            {
                RenewAll();
                continue;
            }
            foreach (var share in lamp.Reaches)
            {
                Add(share, more);
                Fade(share);
                share.Surface.BouncesToGo = Bounces;
                Change(share.Surface);
            }
        }
        // Light thrown back from wall to wall takes a few frames to settle.
        var around = BakedThings.LightAround(world.Stage.Surroundings);
        if (around != (ambient, sky))
        {
            (ambient, sky) = around;
            RenewAll();
        }
        var most = isHurried ? HurriedPoints * Math.Clamp(sixtieths - lastSixtieths, 1, MostHurried) : PointsPerFrame;
        var points = 0;
        for (var i = 0; i < surfaces.Count && points < most; i++)
        {
            next = (next + 1) % surfaces.Count;
            var surface = surfaces[next];
            if (surface.BouncesToGo == 0)
                continue;
            surface.BouncesToGo--;
            renewed.Add(surface);
            points += surface.Count;
            Change(surface);
        }
        gathering.Run(renewed);
        renewed.Clear();
        isHurried &= points > 0;
        // Some wait until others have settled: many machines come to rest together when a scene begins.
        points = 0;
        for (var i = 0; i < surfaces.Count && points < SettlingPointsPerFrame; i++)
        {
            if (surfaces[i].Settling == 0)
                continue;
            // What nobody sees is there at once.
            if (!IsSeen(surfaces[i]))
                surfaces[i].Settle();
            Change(surfaces[i]);
            points += surfaces[i].Count;
        }
        throwing.Run(changed);
        UpdateMoving();
        return changed;
    }

    /// <summary>See <see cref="BakedLamp.Faded"/>.</summary>
    private static void Fade(LampShare share)
    {
        if (share.Surface.Shown is not { } shown || share.Lamp.Faded is var difference && difference == Vector3.Zero)
            return;
        for (var i = 0; i < share.At.Length; i++)
            shown[share.At[i]] += difference * share.Parts[i];
    }

    private void GatherAgain(BakedSurface surface)
    {
        // Recomputed from time to time, because rounding errors add up under a flickering lamp.
        if (surface.BouncesToGo == 0)
            AddLamps(surface);
        Gather(surface);
    }

    /// <summary>The sky or the sun has changed, which affects everything.</summary>
    private void RenewAll()
    {
        isHurried = true;
        foreach (var surface in surfaces)
            surface.BouncesToGo = Bounces;
    }

    private void Change(BakedSurface surface)
    {
        if (surface.ChangedAt == frame)
            return;
        surface.ChangedAt = frame;
        changedPoints += surface.Count;
        changed.Add(surface);
    }

    private void AddLamps(BakedSurface surface)
    {
        Array.Clear(direct, surface.First, surface.Count);
        Array.Clear(ways, surface.First, surface.Count);
        if (sun != null)
            Array.Clear(sunParts, surface.First, surface.Count);
        foreach (var share in surface.Lamps)
        {
            if (share.Lamp.Given != Vector3.Zero)
                Add(share, share.Lamp.Given);
            surface.HasWaiting |= share.Lamp.IsWaiting;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Add(LampShare share, Vector3 glow)
    {
        if (share.Lamp.IsSharp)
        {
            for (var i = 0; i < share.At.Length; i++)
                sunParts[share.Surface.First + share.At[i]] = share.Parts[i];
            return;
        }
        var strength = LightMaths.Luminance(glow);
        for (var i = 0; i < share.At.Length; i++)
        {
            var at = share.Surface.First + share.At[i];
            var part = share.Parts[i];
            direct[at] += glow * part;
            ways[at] += share.Lamp.WayFrom(places[at]) * (part * strength);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Throw(BakedSurface surface)
    {
        for (var at = surface.First; at < surface.First + surface.Count; at++)
            thrown[at] = surface.Paints[parts[at]] * (direct[at] + gathered[at]);
        if (sun == null || sun.Glow == Vector3.Zero)
            return;
        var glow = sun.Glow;
        for (var at = surface.First; at < surface.First + surface.Count; at++)
            thrown[at] += surface.Paints[parts[at]] * glow * sunParts[at];
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Gather(BakedSurface surface)
    {
        // Each point looked into a few ways only; together with its neighbours it has looked into all. They are added up along the
        // rows first, then across them, and five rows are enough at a time. Lamps that flicker bring this up in every frame, so it
        // must not ask for new memory.
        const int rows = Pattern + 1;
        var layout = surface.Layout;
        var lent = ArrayPool<Vector4>.Shared.Rent((rows + 1) * layout.Width);
        Span<float> shares = stackalloc float[rows];
        foreach (var patch in layout.Patches)
        {
            var known = 0;
            var row = lent.AsSpan(rows * layout.Width, patch.Width);
            for (var y = 0; y < patch.Height; y++)
            {
                var (from, to) = Around(y, patch.Height);
                for (; known <= to; known++)
                {
                    LookUp(surface.First + (patch.Top + known) * layout.Width + patch.Left, row);
                    AddNeighbours(row, lent.AsSpan(known % rows * layout.Width, patch.Width));
                }
                for (var v = from; v <= to; v++)
                    shares[v - from] = ShareOf(v, y, patch.Height);
                var first = surface.First + (patch.Top + y) * layout.Width + patch.Left;
                for (var x = 0; x < patch.Width; x++)
                {
                    var sum = Vector4.Zero;
                    for (var v = from; v <= to; v++)
                        sum += lent[v % rows * layout.Width + x] * shares[v - from];
                    gathered[first + x] = sum.W == 0 ? LookUp(first + x) : sum.AsVector3() / sum.W;
                }
            }
        }
        ArrayPool<Vector4>.Shared.Return(lent);
    }

    /// <summary>The neighbours that a point shares with, along a row or across it: two on either side.</summary>
    private static (int From, int To) Around(int at, int count) => (Math.Max(0, Math.Min(at - 2, count - Pattern)), Math.Min(count - 1, Math.Max(at + 2, Pattern - 1)));

    /// <summary>
    /// What one of them counts. The outermost look the same ways, so they share. Beyond the rim there are none, and those that look the
    /// same ways on this side count in their place: else the rim would be blotchy.
    /// </summary>
    private static float ShareOf(int neighbour, int at, int count)
    {
        return Near(neighbour - at) + (neighbour < Pattern ? Near(neighbour - Pattern - at) : 0) + (neighbour >= count - Pattern ? Near(neighbour + Pattern - at) : 0);

        static float Near(int apart) => Math.Abs(apart) switch { 0 or 1 => 1, 2 => 0.5f, _ => 0 };
    }

    /// <summary>Adds its neighbours to each point of a row.</summary>
    private static void AddNeighbours(ReadOnlySpan<Vector4> row, Span<Vector4> sums)
    {
        for (var x = 0; x < row.Length; x++)
        {
            if (x >= 2 && x + 2 < row.Length)
            {
                sums[x] = row[x] + row[x - 1] + row[x + 1] + (row[x - 2] + row[x + 2]) * 0.5f;
                continue;
            }
            var (from, to) = Around(x, row.Length);
            var sum = Vector4.Zero;
            for (var other = from; other <= to; other++)
                sum += row[other] * ShareOf(other, x, row.Length);
            sums[x] = sum;
        }
    }

    /// <summary>What points that lie in a row get from those that they see, and 1 each. Nothing for those that have a stand-in.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void LookUp(int first, Span<Vector4> row)
    {
        for (var i = 0; i < row.Length; i++)
            row[i] = standIns[first + i] == 0 ? new Vector4(LookUp(first + i), 1) : Vector4.Zero;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Vector3 LookUp(int point)
    {
        var sum = Vector3.Zero;
        for (var ray = point * RaysPerPoint; ray < (point + 1) * RaysPerPoint; ray++)
        {
            int at = seen[ray];
            sum += at >= 0 ? thrown[at] : at == SeesSky ? sky : ambient * 0.3f;
        }
        return sum / RaysPerPoint;
    }

    /// <summary>Everything in the map, in strips from its top to its bottom: the whole of it is large.</summary>
    public IEnumerable<(BakedSurface[] Surfaces, int Top, int Height)> Strips(int leastHeight)
    {
        var strip = new List<BakedSurface>();
        var (top, bottom) = (0, 0);
        // Surfaces lie in rows, and none reaches into the next row.
        foreach (var surface in surfaces.OrderBy(one => one.Top))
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
