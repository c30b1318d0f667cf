using System.Diagnostics;
using SDL;

namespace Velorn.Engine.Desktop;

/// <summary>
/// Keeps frames near the rate that the game asks for. The display's own rhythm leads; waiting here only steps in
/// when the display does not hold frames back.
/// </summary>
internal sealed class FramePacing
{
    private readonly long start = Stopwatch.GetTimestamp();
    private (float, int) known;
    private float highestRate = 60;
    private double next;
    private double last;

    /// <summary>
    /// Every how many pictures of the display a frame is due, and the rate above which frames are held back.
    /// </summary>
    public static (int Interval, float HighestRate) For(float refreshRate, int targetRate)
    {
        if (refreshRate < targetRate * 0.75f)
            return (1, targetRate);
        var interval = Math.Max(1, (int)MathF.Round(refreshRate / targetRate));
        // A little above the display's rhythm, so that the two never fight.
        return (interval, refreshRate / interval * 1.05f);
    }

    /// <summary>Waits until the next frame is due, and answers the seconds since the last one began.</summary>
    public float Wait(DesktopWindow window, int targetRate)
    {
        // The window may have moved to another display.
        var wanted = (window.RefreshRate, targetRate);
        if (wanted != known)
        {
            known = wanted;
            (var interval, highestRate) = For(window.RefreshRate, targetRate);
            window.Graphics.SetVerticalSync(interval);
        }

        var now = Stopwatch.GetElapsedTime(start).TotalSeconds;
        if (now < next)
        {
            SDL3.SDL_DelayPrecise((ulong)((next - now) * 1e9));
            now = Stopwatch.GetElapsedTime(start).TotalSeconds;
        }
        // A late frame may be made up for by half of one, not by a burst.
        next = Math.Max(next, now - 0.5 / highestRate) + 1 / highestRate;
        var taken = now - last;
        last = now;
        return (float)taken;
    }
}
