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

    private readonly BakedLamp? sun;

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

    /// <summary>Adds up the light of an earlier run, when the lamps had these glows.</summary>
    private void Resume(Vector3[] glows)
    {
        for (var i = 0; i < lamps.Count; i++)
        {
            if (Vector3.DistanceSquared(glows[i], lamps[i].Glow) > 1e-6f)
            {
                table.AddUp(bySize);
                return;
            }
        }
        table.AddUpKnown(bySize);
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
                table.Add(share, more);
                Fade(share);
                share.Surface.BouncesToGo = LightTable.Bounces;
                Change(share.Surface);
            }
        }
        // Light thrown back from wall to wall takes a few frames to settle.
        if (table.SetAround(BakedThings.LightAround(world.Stage.Surroundings)))
            RenewAll();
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
            table.AddLamps(surface);
        table.Gather(surface);
    }

    /// <summary>The sky or the sun has changed, which affects everything.</summary>
    private void RenewAll()
    {
        isHurried = true;
        foreach (var surface in surfaces)
            surface.BouncesToGo = LightTable.Bounces;
    }

    private void Change(BakedSurface surface)
    {
        if (surface.ChangedAt == frame)
            return;
        surface.ChangedAt = frame;
        changedPoints += surface.Count;
        changed.Add(surface);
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
