using System.Diagnostics.CodeAnalysis;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// The light of fixed lamps on fixed things, worked out once for a scene: soft shadows, light that walls throw back, and dark corners.
/// What each lamp gives is kept without its colour, so it can be switched, dimmed and recoloured later by adding all up again.
/// <para>Here is only told in which order things happen. All of them work on the <see cref="LitScene"/> and its <see cref="LightTable"/>:</para>
/// <para><see cref="LampChanges"/>: a lamp goes on or out, fades or flickers, and when the map shows that.</para>
/// <para><see cref="Bounces"/>: what walls throw back of it.</para>
/// <para><see cref="Newcomers"/>: light and shadows of what came, went or came to rest while the scene was played.</para>
/// <para><see cref="MovingThings"/>: the light on all that moves.</para>
/// <para><see cref="SunShade"/>: where the sun of an open sky cannot get.</para>
/// <para><see cref="Tracing"/>: which lamps shine where, how soft shadows are, and how dark corners.</para>
/// </summary>
internal sealed partial class LightBake
{
    /// <summary>Points that take on in a frame what has changed around them.</summary>
    private const int SettlingPointsPerFrame = 20_000;

    private readonly string fingerprint, outline;
    private readonly LightTable table;
    private readonly Bounces bounces;
    private readonly LampChanges lampChanges;
    private readonly LateWork lateWork;
    private Newcomers newcomers;
    private SunShade sunShade;
    private bool isNew;

    private LightBake(BakedThings things)
    {
        (fingerprint, outline, Scene) = (things.Fingerprint, things.Outline, new LitScene(things));
        table = Scene.Table;
        bounces = new Bounces(Scene);
        lampChanges = new LampChanges(Scene, bounces);
        lateWork = new LateWork(table);
        Begin(things);
    }

    public LitScene Scene { get; }

    public MovingThings Moving { get; private set; }

    /// <summary>Computes the light of everything fixed in the world.</summary>
    /// <param name="kept">Light from earlier runs; null does without.</param>
    /// <param name="done">Counts the finished steps.</param>
    public static LightBake Make(BakedThings things, KeptLight? kept, Progress done)
    {
        var bake = new LightBake(things);
        var all = bake.Scene.FirstSurfaces;
        LightTable.ForAll(all, bake.table.FindPlaces);
        var glows = new Vector3[bake.Scene.Lamps.Count];
        var isKnown = kept?.TryRead(things.Fingerprint, file => bake.Read(file, glows)) == true;
        if (!isKnown)
            bake.WorkOut(things, done);
        bake.Scene.Connect();
        LightTable.ForAll(all, bake.sunShade.FindSunnySides);
        if (isKnown && bake.HaveSameGlow(glows))
            bake.table.AddUpKnown(all);
        else
            bake.table.AddUp(all);
        bake.isNew = !isKnown;
        return bake;
    }

    private void WorkOut(BakedThings things, Progress done)
    {
        done.Whole = 2 * Scene.Space.Points;
        var replacements = Replacers.FindObstacles(Scene, things);
        LightTable.ForAll(Scene.FirstSurfaces, surface =>
        {
            new Tracing(table, Around(surface)).LookAround(surface);
            done.Add(surface.Count);
        });
        LightTable.ForAll(Scene.FirstSurfaces, surface =>
        {
            new Tracing(table, Around(surface)).ShineAll(surface, Scene.Lamps);
            sunShade.FindShade(surface, Around(surface));
            done.Add(surface.Count);
        });

        Obstacles Around(BakedSurface surface) =>
            surface.Renderer.Replaces is { } replaced && !surface.Renderer.IsActiveAndEnabled ? replacements[replaced] : Scene.Obstacles;
    }

    /// <summary>Continues with a reloaded scene, unless something in it differs.</summary>
    /// <param name="mayDiffer">
    /// What stands elsewhere, is hidden or has another light is then taken for a change since the scene began, and worked out while
    /// it is played.
    /// </param>
    public bool TryContinueWith(BakedThings again, bool mayDiffer)
    {
        if (fingerprint != again.Fingerprint && !(mayDiffer && outline == again.Outline))
            return false;
        lateWork.GiveUp();
        Scene.Restart(again, lateWork.IsWorking);
        Begin(again);
        return true;
    }

    /// <summary>These note what has changed since the scene began, so they start anew whenever it is loaded again.</summary>
    [MemberNotNull(nameof(Moving), nameof(newcomers), nameof(sunShade))]
    private void Begin(BakedThings things)
    {
        Moving = new MovingThings(Scene);
        newcomers = new Newcomers(Scene, Moving, lateWork, things);
        sunShade = new SunShade(Scene);
    }

    /// <summary>Stops the work on other threads when the scene is unloaded.</summary>
    public void GiveUp() => lateWork.GiveUp();

    /// <summary>Follows all that has changed since the last frame. Gives the surfaces whose part of the map has changed.</summary>
    public List<BakedSurface> Update(World world)
    {
        Scene.Frame.Begin(world);
        newcomers.PassOn(world.Stage);
        sunShade.Update(world.Stage);
        newcomers.Check(world);
        // New surfaces first: they would be black until then.
        newcomers.TakeOverMore();
        lampChanges.Update(Moving, mayFade: !newcomers.AreWaiting);
        if (table.SetAround(BakedThings.LightAround(world.Stage.Surroundings)))
            bounces.RenewAll();
        bounces.GoOn();
        SettleMore();
        bounces.Throw(Scene.Frame.Changed);
        Moving.Update();
        return Scene.Frame.Changed;
    }

    /// <summary>Lets surfaces go on to their new light. Some wait until others are there: many machines come to rest together when a scene begins.</summary>
    private void SettleMore()
    {
        var (surfaces, points) = (Scene.Surfaces, 0);
        for (var i = 0; i < surfaces.Count && points < SettlingPointsPerFrame; i++)
        {
            if (surfaces[i].Settling == 0)
                continue;
            // What nobody sees is there at once.
            if (!WasDrawn(surfaces[i]))
                surfaces[i].Settle();
            Scene.Frame.Change(surfaces[i]);
            points += surfaces[i].Count;
        }
    }

    /// <summary>Whether it was drawn in the last picture.</summary>
    public bool WasDrawn(BakedSurface surface) => Scene.Frame.WasDrawn(surface);

    /// <summary>To be called before a surface is drawn. Brings it up to date with its lamps.</summary>
    public void CatchUp(BakedSurface surface) => lampChanges.CatchUp(surface);

    /// <summary>Puts a surface's part of the map at a place among the pixels.</summary>
    public void Write(BakedSurface surface, LightPixels pixels, int left, int top) => table.Write(surface, pixels, left, top, Scene.Frame.Seconds);

    /// <summary>See <see cref="SunShade.Knows"/>.</summary>
    public bool Knows(Light? sun) => sunShade.Knows(sun);

    /// <summary>See <see cref="SunShade.IsSunless"/>.</summary>
    public bool IsSunless(MeshRenderer renderer, Vector3 eye) => sunShade.IsSunless(renderer, eye);

    /// <summary>See <see cref="SunShade.SunlessSide"/>.</summary>
    public Plane? SunlessSide(MeshRenderer renderer, Vector3 eye) => sunShade.SunlessSide(renderer, eye);
}
