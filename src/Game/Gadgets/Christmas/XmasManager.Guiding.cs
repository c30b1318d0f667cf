namespace Velorn.Game.Gadgets;

/// <summary>
/// Leads to the next bell, and whoever is cold to the next fire: by a light at the next corner of the way, and at last at the
/// place itself. While one looks elsewhere, an arrow points to the light.
/// </summary>
public sealed partial class XmasManager
{
    /// <summary>Health below which one looks for a fire.</summary>
    private const float Cold = 60;

    /// <summary>The way through the whole level.</summary>
    public Lane? lane;

    /// <summary>The light on the way to the next fire.</summary>
    public SceneObject? fireBeacon;

    /// <summary>Metres from which a bell in view is the next one, whatever the way says, and the cosine of half the view.</summary>
    private const float Near = 14, InView = 0.85f;

    /// <summary>Metres from the middle of a thing within which whatever one hits belongs to it.</summary>
    private const float BellSize = 0.4f, FireSize = 1.5f;

    private Bell? next;

    protected override void OnFrame()
    {
        if (isFeast)
        {
            Brighten();
            return;
        }
        LightAimedBell();
        if (lane == null || Controls.Instance is not { } player)
            return;
        var here = player.Object.Position;
        var arrows = new List<InGameUIManager.Pointer>();
        if (!IsToRing(next) || next!.type != activeBellType && activeBellType != BellType.NONE)
            CallFrom(lane.Nearest(here, World.All<Bell>().Where(IsToRing)));
        var eye = player.view.Camera.Object;
        if (!Sees(eye, next) && World.All<Bell>().Where(one => IsToRing(one) && Sees(eye, one)).MinBy(one => Vector3.Distance(eye.Position, one.Object.Position)) is { } seen)
            CallFrom(seen);
        if (next.Exists())
        {
            next.ShineAt(WayTo(next.Object.Position, BellSize));
            arrows.Add(new(next.beacon!.Position, next.type == BellType.RED ? Theme.Vermilion : Theme.Green, 1));
        }
        var fire = IsFreezing && player.health.Points < Cold ? NextFire() : null;
        fireBeacon?.SetActive(fire != null);
        if (fire != null)
        {
            var stop = WayTo(fire.Object.Position, FireSize);
            fireBeacon?.Position = stop;
            arrows.Add(new(stop, Theme.Amber, 1.3f));
        }
        InGameUIManager.Instance.PointTo([.. arrows]);

        HealArea? NextFire()
        {
            var fires = World.All<HealArea>().Where(one => one.canHeal).ToArray();
            return fires.Where(one => IsBefore(one.Object.Position, FireSize)).MinBy(one => Vector3.Distance(eye.Position, one.Object.Position)) ?? lane.Nearest(here, fires);
        }

        Vector3 WayTo(Vector3 goal, float size) => IsBefore(goal, size) ? goal : lane.Towards(here, goal);

        // Near, and with nothing in between.
        bool IsBefore(Vector3 goal, float size) => Vector3.Distance(eye.Position, goal) < Near
            && (!World.Physics.LineCast(eye.Position, goal, out var hit, GameLayers.Shot, hitTriggers: false) || Vector3.Distance(hit.Point, goal) < size);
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
        if (next.Exists())
            next.Call(false);
        next = bell;
        next?.Call(true);
    }
}
