using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// How long software drawing is left alone with a picture before the next one is prepared: drawing and preparing shall end together.
/// Where they can't, as no two frames take the same, preparing had better end first: until then, nothing is drawn.
/// </summary>
internal sealed class Patience(GL gl) : IDisposable
{
    /// <summary>Reached when the picture is drawn; 0 if nobody has asked.</summary>
    private nint whenDrawn;

    private double seconds;

    /// <summary>Waits until the picture that was begun is nearly drawn.</summary>
    public void WaitForMost()
    {
        gl.DeleteSync(whenDrawn);
        whenDrawn = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        gl.Flush();
        var start = Stopwatch.GetTimestamp();
        gl.ClientWaitSync(whenDrawn, SyncObjectMask.Bit, (ulong)(seconds * 1e9));
        // Once it is finished, nobody waits any longer.
        seconds = Math.Min(seconds, Stopwatch.GetElapsedTime(start).TotalSeconds);
    }

    /// <summary>Waits until it is drawn, if somebody has waited for most of it, and finds out how long to do so the next time.</summary>
    public void WaitForRest()
    {
        if (whenDrawn == 0)
            return;
        const double Less = 0.0005, More = 0.0001;
        var isDrawn = gl.ClientWaitSync(whenDrawn, SyncObjectMask.Bit, ulong.MaxValue) == GLEnum.AlreadySignaled;
        seconds = Math.Max(0, isDrawn ? seconds - Less : seconds + More);
        gl.DeleteSync(whenDrawn);
        whenDrawn = 0;
    }

    public void Dispose() => gl.DeleteSync(whenDrawn);
}
