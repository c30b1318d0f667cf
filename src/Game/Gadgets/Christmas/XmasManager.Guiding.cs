namespace Velorn.Game.Gadgets;

/// <summary>
/// Leads to the next bell, and whoever is cold to the next fire: by a small light at the next corner of the way, and at last at the
/// place itself. While one looks elsewhere, or something hides the light, an arrow points to it.
/// </summary>
public sealed partial class XmasManager
{
    /// <summary>Health below which one looks for a fire.</summary>
    private const float Cold = 60;

    /// <summary>The way through the whole level.</summary>
    public Lane? lane;

    /// <summary>For the next fire.</summary>
    public Beacon? fireBeacon;

    /// <summary>Metres from which a bell in view may be the next one, whatever the way says, and the cosine of half the view.</summary>
    private const float Near = 14, InView = 0.85f;

    /// <summary>A bell in view takes the place of the chosen one only if it is so much nearer, or the light would lead to and fro.</summary>
    private const float MuchNearer = 0.5f;

    /// <summary>Metres from the middle of a thing within which whatever one hits belongs to it.</summary>
    private const float BellSize = 0.4f, FireSize = 1.5f;

    /// <summary>The arrow to a fire stands further out than that to a bell.</summary>
    private const float BesideOther = 70;

    private Bell? next;

    /// <summary>Once a sitting, when it stands at a corner for the first time and nothing else is to be read.</summary>
    private void TellOfLight()
    {
        if (Rounds.Current.KnowsLight || !hasToldOfFires || InGameUIManager.Instance.m_currentNotification != InGameUIManager.NotificationType.None)
            return;
        Rounds.Current.KnowsLight = true;
        InGameUIManager.Instance.ShowNotification(InGameUIManager.NotificationType.XmasLight, InGameUIManager.NotificationColor.Blue, 0, 5, ignoreTimeScale: true);
    }

    protected override void OnFrame()
    {
        if (isFeast)
        {
            Brighten();
            return;
        }
        HoldClock();
        LightAimedBell();
        if (lane == null || Controls.Instance is not { } player)
            return;
        var here = player.Object.Position;
        var arrows = new List<InGameUIManager.Pointer>();
        if (!IsToRing(next) || next!.type != activeBellType && activeBellType != BellType.NONE)
            CallFrom(lane.Nearest(here, World.All<Bell>().Where(IsToRing)));
        var eye = player.view.Camera.Object;
        if (!Sees(eye, next) && World.All<Bell>().Where(one => IsToRing(one) && Sees(eye, one)).MinBy(one => Vector3.Distance(eye.Position, one.Object.Position)) is { } seen
            && Vector3.Distance(eye.Position, seen.Object.Position) < MuchNearer * lane.Metres(here, next!.Object.Position))
            CallFrom(seen);
        if (next.Exists())
        {
            var stop = WayTo(next.Object.Position, BellSize);
            next.beacon?.Lead(stop, next.Object.Position);
            if (stop != next.Object.Position)
                TellOfLight();
            arrows.Add(new(stop, next.type == BellType.RED ? Theme.Vermilion : Theme.Green, 1, !IsInSight(eye.Position, stop)));
        }
        var fire = IsFreezing && player.health.Points < Cold ? NextFire() : null;
        fireBeacon?.Object.SetActive(fire != null);
        if (fire != null)
        {
            var stop = WayTo(fire.Object.Position, FireSize);
            fireBeacon?.Lead(stop, fire.Object.Position);
            arrows.Add(new(stop, Theme.Amber, 1.3f, !IsInSight(eye.Position, stop), BesideOther, "Flame"));
        }
        InGameUIManager.Instance.PointTo([.. arrows]);

        HealArea? NextFire()
        {
            var fires = World.All<HealArea>().Where(one => one.canHeal).ToArray();
            return fires.Where(one => IsBefore(one.Object.Position, FireSize)).MinBy(one => Vector3.Distance(eye.Position, one.Object.Position)) ?? lane.Nearest(here, fires);
        }

        Vector3 WayTo(Vector3 goal, float size) => IsBefore(goal, size) ? goal : lane.Towards(here, goal, stop => IsInSight(eye.Position, stop));

        // Near, and with nothing in between.
        bool IsBefore(Vector3 goal, float size) => Vector3.Distance(eye.Position, goal) < Near
            && (!World.Physics.LineCast(eye.Position, goal, out var hit, GameLayers.Shot, hitTriggers: false) || Vector3.Distance(hit.Point, goal) < size);
    }

    /// <summary>Whether one sees the light at a place. A post before it hides only a part of it.</summary>
    internal bool IsInSight(Vector3 eye, Vector3 place)
    {
        const float Half = 0.3f;
        var way = place - eye;
        var side = Vector3.Normalize(new Vector3(way.Z, 0, -way.X) + new Vector3(1e-4f, 0, 0)) * Half;
        return !IsBlocked(side) || !IsBlocked(-side);

        bool IsBlocked(Vector3 off) =>
            World.Physics.LineCast(eye, place + off, out var hit, GameLayers.Shot, hitTriggers: false) && Vector3.Distance(hit.Point, place) > Half + BellSize;
    }

    private bool Sees(SceneObject eye, Bell? bell)
    {
        if (!bell.Exists())
            return false;
        var way = bell.Object.Position - eye.Position;
        return way.Length() < Near && Vector3.Dot(Vector3.Normalize(way), eye.Forward) > InView
            && World.Physics.LineCast(eye.Position, bell.Object.Position, out var hit, GameLayers.Shot, hitTriggers: false)
            && hit.Object.GetInParents<Bell>() == bell;
    }

    private bool IsToRing(Bell? bell) =>
        bell.Exists() && bell.Object.Active && (activeBellType == BellType.NONE || bell.type == activeBellType);

    private void CallFrom(Bell? bell)
    {
        // From the bell that was rung it goes ahead to the next one.
        var from = next.Exists() ? next.beacon?.guide.Place : null;
        if (next.Exists())
            next.Call(false);
        next = bell;
        next?.Call(true, from);
    }
}
