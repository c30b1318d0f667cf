namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Tells on which fixed things the eye can see no sunlight, so that nobody has to look for it on each of their pixels. That must be
/// certain: the few rays for the light map may miss a beam that falls in through a slit.
/// </summary>
internal sealed partial class SunShade
{
    private readonly LitScene scene;

    /// <summary>How far the eye must be behind a side, in metres, to be sure that it does not see it.</summary>
    private const float Behind = 0.03f;

    /// <summary>Which of the things that kept the sun from others when the scene began no longer do.</summary>
    private readonly HashSet<int> gone = [];

    /// <summary>Of the things that keep the sun away, one in so many is looked at in a frame while nothing is known to have changed.</summary>
    private const int SunTurns = 8;

    private bool hasBegun;

    /// <summary>See <see cref="Stage.FixedChanges"/>.</summary>
    private int fixedChanges;

    public SunShade(LitScene scene)
    {
        this.scene = scene;
        foreach (var surface in scene.FirstSurfaces)
            surface.Shade.Uncovered = 0;
    }

    /// <summary>Whether it knows where this sun does not shine: the only one, and as it stood when the light was worked out.</summary>
    public bool Knows(Light? light) => light != null && hasBegun && scene.Sun?.Owner.Item1 == light
        && Vector3.DistanceSquared(-light.Object.Forward, ToSun) < 1e-8f;

    private Vector3 ToSun => scene.Sun!.WayFrom(default);

    /// <summary>Whether the eye sees no side of a thing on which the sun may fall.</summary>
    public bool IsSunless(MeshRenderer renderer, Vector3 eye)
    {
        if (scene.Find(renderer) is not { Shade.SunnySides: { } sides } surface)
            return false;
        foreach (var side in sides)
        {
            if (side.IsShaded && surface.Shade.Uncovered == 0)
                continue;
            if (side.Face is not { } face || Plane.DotCoordinate(face, eye) > -Behind)
                return false;
        }
        return true;
    }

    /// <summary>A large even side of a thing that the eye sees and on which no sun falls; null if there is none. All the rest lies behind it.</summary>
    public Plane? SunlessSide(MeshRenderer renderer, Vector3 eye)
    {
        if (scene.Find(renderer) is not { } surface)
            return null;
        foreach (var (face, isShaded) in surface.Shade.SunlessSides ??= FindSunlessSides(surface))
        {
            if (!(isShaded && surface.Shade.Uncovered > 0) && Plane.DotCoordinate(face, eye) > 0)
                return face;
        }
        return null;
    }

    /// <summary>
    /// Sunlight falls in as soon as a wall is gone, long before the rest of the light is worked out again. So whatever lay in its shadow
    /// counts as sunny until it is back.
    /// </summary>
    public void Update(Stage stage)
    {
        // Before the first look at a new scene, everything would seem to be gone.
        if (scene.Sun == null || !stage.HasLooked)
            return;
        // They rarely change. Only a new material or layer is told by nobody, and found a little later.
        var step = hasBegun && fixedChanges == stage.FixedChanges ? SunTurns : 1;
        (hasBegun, fixedChanges) = (true, stage.FixedChanges);
        var things = scene.FirstObstacles.Things;
        for (var i = stage.Looks % step; i < things.Length; i += step)
        {
            if (KeepsSunAway(things[i]))
            {
                if (gone.Remove(i))
                    CountGone(things[i].Bounds, -1);
            }
            else if (gone.Add(i))
            {
                CountGone(things[i].Bounds, 1);
            }
        }
    }

    private bool KeepsSunAway(StandingThing thing) => thing.Renderer is { IsActiveAndEnabled: true, CastsShadows: true, Material.IsTransparent: false } renderer
        && renderer.Mesh == thing.Mesh && Layers.Contains(scene.Sun!.Mask, renderer.Object.Layer) && LightMaths.IsSamePlace(renderer.LastPlace, thing.Place);

    /// <summary>Tells all that may lie in a thing's shadow that it is gone, or back.</summary>
    private void CountGone(Bounds thing, int change)
    {
        var toSun = ToSun * LongestShadow;
        foreach (var surface in scene.FirstSurfaces)
        {
            var (centre, half) = (surface.Bounds.Centre, surface.Bounds.Extents + new Vector3(OffSurface * 2));
            if (new Bounds(thing.Min - half, thing.Max + half).Crosses(centre, centre + toSun))
                surface.Shade.Uncovered += change;
        }
    }
}
