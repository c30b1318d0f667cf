namespace Velorn.Game.Gadgets;

/// <summary>Leads to the next bell, and whoever is cold to the next fire: by a light above the roofs, and by an arrow along the way.</summary>
public sealed partial class XmasManager
{
    /// <summary>Metres along the way that an arrow looks ahead.</summary>
    private const float Ahead = 6;

    /// <summary>Health below which one looks for a fire.</summary>
    private const float Cold = 60;

    /// <summary>The way through the whole level.</summary>
    public Lane? lane;

    /// <summary>A light that is moved above the next fire.</summary>
    public SceneObject? fireBeacon;

    private Bell? next;

    protected override void OnFrame()
    {
        LightAimedBell();
        if (lane == null || Controls.Instance is not { } player)
            return;
        var here = lane.Find(player.Object.Position);
        var arrows = new List<InGameUIManager.Pointer>();
        if (!IsToRing(next) || next!.type != activeBellType && activeBellType != BellType.NONE)
            CallFrom(lane.Nearest(here, World.All<Bell>().Where(IsToRing)));
        if (next.Exists())
            arrows.Add(new(lane.Towards(here, next.Object.Position, Ahead), next.type == BellType.RED ? Theme.Vermilion : Theme.Green, 1));
        var fire = IsFreezing && player.currentHP < Cold ? lane.Nearest(here, World.All<HealArea>().Where(one => one.canHeal)) : null;
        fireBeacon?.SetActive(fire != null);
        if (fire != null)
        {
            fireBeacon?.Position = fire.Object.Position;
            arrows.Add(new(lane.Towards(here, fire.Object.Position, Ahead), Theme.Amber, 1.3f));
        }
        InGameUIManager.Instance.PointTo([.. arrows]);
    }

    private static bool IsToRing(Bell? bell) =>
        bell.Exists() && bell.Object.Active && (activeBellType == BellType.NONE || bell.type == activeBellType);

    private void CallFrom(Bell? bell)
    {
        if (next.Exists())
            next.Call(false);
        next = bell;
        next?.Call(true);
    }
}
