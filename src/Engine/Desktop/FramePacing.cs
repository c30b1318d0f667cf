using System.Diagnostics;
using SDL;

namespace Velorn.Engine.Desktop;

/// <summary>
/// Limits the frame rate. Normally the display's refresh does that; this only waits
/// when the display does not.
/// </summary>
internal sealed class FramePacing
{
    private readonly long start = Stopwatch.GetTimestamp();
    private (float RefreshRate, int TargetRate) known;
    private float highestRate = 60;
    private double next;
    private double last;
    private double leftOut;

    /// <summary>That of the window's display, or 0 if unknown.</summary>
    public float RefreshRate => known.RefreshRate;

    /// <summary>The last frame took longer than it may.</summary>
    public bool IsLate { get; private set; }

    /// <summary>The seconds that the last frame took without any waiting.</summary>
    public float Worked { get; private set; }

    /// <summary>Tells that so many seconds of this frame were spent waiting.</summary>
    public void LeaveOut(double seconds) => leftOut += seconds;

    /// <summary>The refresh interval for the target rate, and the rate above which frames are delayed.</summary>
    public static (int Interval, float HighestRate) For(float refreshRate, int targetRate)
    {
        if (refreshRate < targetRate * 0.75f)
            return (1, targetRate);
        var interval = Math.Max(1, (int)MathF.Round(refreshRate / targetRate));
        // Slightly above the display's rate, so that both don't interfere.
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
        (Worked, leftOut) = ((float)(now - last - leftOut), 0);
        IsLate = now >= next;
        if (!IsLate)
        {
            SDL3.SDL_DelayPrecise((ulong)((next - now) * 1e9));
            now = Stopwatch.GetElapsedTime(start).TotalSeconds;
        }
        // After a late frame, catch up by at most half a frame.
        next = Math.Max(next, now - 0.5 / highestRate) + 1 / highestRate;
        var taken = now - last;
        last = now;
        return (float)taken;
    }
}
