namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// What nobody sees need not follow its lamps at once. A lamp that goes on pulsing or flickering waits until somebody sees what it
/// lights, and others fade in and out in one step.
/// </summary>
internal sealed partial class LightBake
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

    private readonly List<BakedSurface> caughtUp = [];

    /// <summary>Whether it was drawn in the last picture.</summary>
    public bool IsSeen(BakedSurface surface) => frame - surface.SeenAt <= 1;

    /// <summary>To be called before a surface is drawn. Brings it up to date with its lamps.</summary>
    public void See(BakedSurface surface)
    {
        surface.SeenAt = frame;
        if (!surface.HasWaiting)
            return;
        surface.HasWaiting = false;
        foreach (var share in surface.Lamps)
        {
            if (share.Lamp.IsWaiting)
                CatchUp(share.Lamp);
        }
    }

    private bool IsSeen(BakedLamp lamp)
    {
        foreach (var share in lamp.Reaches)
        {
            if (frame - share.Surface.SeenAt <= LastPictures)
                return true;
        }
        return false;
    }

    /// <summary>How much of a lamp may fade into the map or out of it.</summary>
    private float FadingOf(BakedLamp lamp)
    {
        // All that it reaches must know it by then.
        if (changedPoints >= FadingPointsPerFrame || found.Count > 0)
            return 0;
        if (lamp.Presence == 1 || IsSeen(lamp))
            return frameTime / FadingTime;
        return changedPoints < UnseenPointsPerFrame ? 1 : 0;
    }

    private bool MayWait(BakedLamp lamp)
    {
        if (lamp.IsSharp || lamp.Faded != Vector3.Zero || !lamp.IsRestless(sixtieths) || IsSeen(lamp))
            return false;
        if (!lamp.IsWaiting)
        {
            lamp.IsWaiting = true;
            foreach (var share in lamp.Reaches)
                share.Surface.HasWaiting = true;
        }
        return true;
    }

    /// <summary>Somebody has turned round: the lamp's light is there at once, and so is what walls throw back of it.</summary>
    private void CatchUp(BakedLamp lamp)
    {
        var more = lamp.Give();
        foreach (var share in lamp.Reaches)
        {
            table.Add(share, more);
            (share.Surface.BouncesToGo, share.Surface.IsBehind) = (LightTable.Bounces, true);
            caughtUp.Add(share.Surface);
        }
        throwing.Run(caughtUp);
        for (var i = 0; i < LightTable.Bounces; i++)
        {
            gathering.Run(caughtUp);
            throwing.Run(caughtUp);
        }
        caughtUp.Clear();
    }
}
