namespace Velorn.Engine.Rendering.Baking;

/// <summary>Light that walls throw back goes on from one to the next, on a few surfaces in each frame, until all have it.</summary>
internal sealed class Bounces
{
    /// <summary>Points whose thrown-back light is renewed in a frame after lamps have changed.</summary>
    private const int PointsPerFrame = 6_000;

    /// <summary>The same in a sixtieth of a second while night falls over a whole level, and for how many of them at once.</summary>
    private const int HurriedPoints = 50_000, MostHurried = 20;

    private readonly LitScene scene;
    private readonly List<BakedSurface> renewed = [];

    // Both only touch a surface's own points.
    private readonly SharedWork<BakedSurface> gathering, throwing;

    private int next;
    private bool isHurried;

    public Bounces(LitScene scene)
    {
        this.scene = scene;
        (gathering, throwing) = (new(Gather), new(scene.Table.Throw));
    }

    /// <summary>The sky or the sun has changed, which affects everything.</summary>
    public void RenewAll()
    {
        isHurried = true;
        foreach (var surface in scene.Surfaces)
            surface.BouncesToGo = LightTable.MostBounces;
    }

    /// <summary>Lets some surfaces gather what others throw back now.</summary>
    public void GoOn()
    {
        var (last, now) = scene.Frame.Sixtieths;
        var most = isHurried ? HurriedPoints * Math.Clamp(now - last, 1, MostHurried) : PointsPerFrame;
        var points = 0;
        for (var i = 0; i < scene.Surfaces.Count && points < most; i++)
        {
            next = (next + 1) % scene.Surfaces.Count;
            var surface = scene.Surfaces[next];
            if (surface.BouncesToGo == 0)
                continue;
            surface.BouncesToGo--;
            renewed.Add(surface);
            points += surface.Count;
            scene.Frame.Change(surface);
        }
        gathering.Run(renewed);
        renewed.Clear();
        isHurried &= points > 0;
    }

    /// <summary>Lets surfaces throw back the light that they have now.</summary>
    public void Throw(List<BakedSurface> surfaces) => throwing.Run(surfaces);

    /// <summary>All at once between a few surfaces.</summary>
    public void Finish(List<BakedSurface> surfaces)
    {
        throwing.Run(surfaces);
        for (var i = 0; i < LightTable.MostBounces; i++)
        {
            gathering.Run(surfaces);
            throwing.Run(surfaces);
        }
    }

    private void Gather(BakedSurface surface)
    {
        // Recomputed from time to time, because rounding errors add up under a flickering lamp.
        if (surface.BouncesToGo == 0)
            scene.Table.AddLamps(surface);
        scene.Table.Gather(surface);
    }
}
