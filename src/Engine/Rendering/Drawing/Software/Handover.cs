using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Software drawing fills in pixels on other threads, but only of what was handed to them. They get the next part of a picture as soon
/// as they have nothing else to do: each part has an end, where they wait for each other, so there should be no more than it takes.
/// </summary>
internal sealed class Handover(GL gl) : IDisposable
{
    /// <summary>Fewer rows are not worth handing on.</summary>
    private const int LeastRows = 2;

    /// <summary>Fewer pieces of grass are not either. A row has dozens of them, with thousands of corners.</summary>
    private const int LeastGrass = 4;

    /// <summary>Reached when they have finished the last part; 0 before there was any.</summary>
    private nint finished;

    private bool isOn, isGrass;

    /// <summary>What was drawn since the last part, and the least that makes one.</summary>
    private int drawn, least;

    private bool IsFinished => finished == 0 || gl.ClientWaitSync(finished, default(SyncObjectMask), 0) != GLEnum.TimeoutExpired;

    /// <summary>Solid things come next.</summary>
    /// <param name="isWorthIt">Whether there are enough pixels.</param>
    public void Begin(bool isWorthIt, bool grass)
    {
        (isOn, isGrass, least) = (isWorthIt, grass, grass ? LeastGrass : LeastRows);
        // What was drawn before the grass is handed on at once.
        drawn = grass ? least : 0;
    }

    /// <summary>Hands on what has been drawn since the last time, if it is enough and they wait for it.</summary>
    /// <param name="isNewRow">Whether the next piece is the first of its row.</param>
    public void BeforeNext(bool isNewRow)
    {
        if (!isOn || !isGrass && !isNewRow || ++drawn <= least || !IsFinished)
            return;
        gl.DeleteSync(finished);
        finished = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        gl.Flush();
        drawn = 1;
    }

    public void Dispose() => gl.DeleteSync(finished);
}
