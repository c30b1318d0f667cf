namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Decides when the map follows a lamp that goes on or out, pulses or changes its colour. Usually that is in the same frame, and only what
/// walls throw back of its light takes a few more: see <see cref="Bounces"/>. There are two reasons to wait. A lamp that pulses or flickers
/// all the time is not followed until somebody sees what it lights. And when a lamp sets out or comes to rest, its light fades out of the
/// map or into it; if many do, they take turns.
/// </summary>
internal sealed class LampChanges(LitScene scene, Bounces bounces)
{
    /// <summary>A lamp is followed for so many pictures after something that it lights was drawn: a camera may leave out some of them.</summary>
    private const int LastPictures = 10;

    /// <summary>Seconds in which a lamp fades into the map or out of it.</summary>
    private const float FadingTime = 1 / 12f;

    /// <summary>
    /// Once so many points have changed in a frame, further lamps wait before they fade; those whose light nobody sees leave more
    /// time to the others.
    /// </summary>
    private const int FadingPointsPerFrame = 60_000, UnseenPointsPerFrame = 20_000;

    private readonly LightFrame frame = scene.Frame;
    private readonly List<BakedSurface> caughtUp = [];

    /// <summary>Brings the map up to date with all lamps that need not wait.</summary>
    /// <param name="mayFade">Whether lamps may fade now. All that they reach must know it by then.</param>
    public void Update(MovingThings moving, bool mayFade)
    {
        foreach (var lamp in scene.Lamps)
        {
            if (lamp.Refresh(mayFade ? FadingOf(lamp) : 0))
                lamp.NoteChange(frame.Sixtieths.Now);
            if (lamp.Faded != Vector3.Zero)
                moving.Fade(lamp);
            if (lamp.Glow == lamp.Given || MayWait(lamp))
                continue;
            var more = lamp.Give();
            if (lamp.IsSharp)
            {
                bounces.RenewAll();
                continue;
            }
            foreach (var share in lamp.Reaches)
            {
                scene.Table.Add(share, more);
                Fade(share);
                share.Surface.BouncesToGo = LightTable.MostBounces;
                frame.Change(share.Surface);
            }
        }
    }

    /// <summary>How much of a lamp may fade into the map or out of it.</summary>
    private float FadingOf(BakedLamp lamp)
    {
        if (frame.ChangedPoints >= FadingPointsPerFrame)
            return 0;
        if (lamp.Presence == 1 || WasDrawn(lamp))
            return frame.Seconds / FadingTime;
        return frame.ChangedPoints < UnseenPointsPerFrame ? 1 : 0;
    }

    /// <summary>See <see cref="BakedLamp.Faded"/>.</summary>
    private static void Fade(LampShare share)
    {
        if (share.Surface.Shown is not { } shown || share.Lamp.Faded is var difference && difference == Vector3.Zero)
            return;
        for (var i = 0; i < share.At.Length; i++)
            shown[share.At[i]] += difference * share.Parts[i];
    }

    /// <summary>Whether something that a lamp lights was drawn of late.</summary>
    private bool WasDrawn(BakedLamp lamp)
    {
        foreach (var share in lamp.Reaches)
        {
            if (frame.WasDrawn(share.Surface, LastPictures))
                return true;
        }
        return false;
    }

    private bool MayWait(BakedLamp lamp)
    {
        if (lamp.IsSharp || lamp.Faded != Vector3.Zero || !lamp.IsRestless(frame.Sixtieths.Now) || WasDrawn(lamp))
            return false;
        if (!lamp.IsWaiting)
        {
            lamp.IsWaiting = true;
            foreach (var share in lamp.Reaches)
                share.Surface.HasWaiting = true;
        }
        return true;
    }

    /// <summary>To be called before a surface is drawn. Brings it up to date with lamps that have waited.</summary>
    public void CatchUp(BakedSurface surface)
    {
        frame.Draw(surface);
        if (!surface.HasWaiting)
            return;
        surface.HasWaiting = false;
        foreach (var share in surface.Lamps)
        {
            if (share.Lamp.IsWaiting)
                CatchUp(share.Lamp);
        }
    }

    /// <summary>Somebody has turned round: the lamp's light is there at once, and so is what walls throw back of it.</summary>
    private void CatchUp(BakedLamp lamp)
    {
        var more = lamp.Give();
        foreach (var share in lamp.Reaches)
        {
            scene.Table.Add(share, more);
            (share.Surface.BouncesToGo, share.Surface.IsBehind) = (LightTable.MostBounces, true);
            caughtUp.Add(share.Surface);
        }
        bounces.Finish(caughtUp);
        caughtUp.Clear();
    }
}
