using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Software drawing fills in pixels on other threads, but only of what was handed to them. They get the next part of a picture as soon
/// as they have nothing else to do: each part has an end, where they wait for each other, so there should be no more than it takes.
/// </summary>
internal sealed class Handover(GL gl) : IDisposable
{
    /// <summary>Reached when they have finished the last part; 0 before there was any.</summary>
    private nint finished;

    private bool IsFinished => finished == 0 || gl.ClientWaitSync(finished, default(SyncObjectMask), 0) != GLEnum.TimeoutExpired;

    /// <summary>Hands on what has been drawn since the last time, if they wait for it.</summary>
    /// <returns>Whether they did.</returns>
    public bool TryNext()
    {
        if (!IsFinished)
            return false;
        gl.DeleteSync(finished);
        finished = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        gl.Flush();
        return true;
    }

    public void Dispose() => gl.DeleteSync(finished);
}
